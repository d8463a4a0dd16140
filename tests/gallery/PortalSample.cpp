/*
 * Shows a portal of the practice world on the page chosen in the scene, with fixed state in place
 * of a server's answers. Start builds the game, then the model, then the parts common to all
 * pages, and hands over to one Show method. Messages are written as text and parsed by Read, so a
 * sample's state can be read where it is used. The Show methods rely on the model and view that
 * Start has set.
 */
#include "competition/portals/PortalsMyBets.h"
#include "competition/portals/PortalsShop.h"
#include "competition/portals/PortalsTotalizator.h"
#include "competition/portals/PortalsView.h"
#include "competition/portals/PortalsWindow.h"
#include "competition/shop/PointsPayer.h"
#include "data/caches/UserCacheBasicInfo.h"
#include "data/cost/Payer.h"
#include "data/items/ArtifactData.h"
#include "data/player/UserData.h"
#include "data/rows/DicLiveEventsExt.h"
#include "data/rows/DicPlayerExt.h"
#include "practice/server/ReadText.h"
#include "protocol/DicLiveEvents.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/ModPortal.pb.h"
#include "tests/gallery/PracticeGame.h"
#include "ui/filters/FilterRows.h"
#include "ui/filters/MetaFiltersView.h"

namespace samples {

/// The portal of the practice world, on one of its pages.
class PortalSample final : public Component {
 public:
  // The order matters: a page's number is also its tab index, so BETS selects tab 1, MY_BETS tab 2
  // and SHOP tab 3. MONSTER returns before the tabs are set up.
  enum class Page { MONSTER, BETS, MY_BETS, SHOP };

  void Start() override {
    // Must come first, as MakeUser and the model both read from the game.
    _practice.emplace();
    _model = Make<PortalsModel>(MakeUser(1), _practice->game);
    // Set before CurrentPortalDic is asked for below, since this message says which portal is
    // current.
    _model->SetPortalInfo(Read<protocol::portal::PortalInfo>("portal_id: 1"));
    _model->SetUserInfo(Read<protocol::portal::PortalUserInfo>("balance: 3480 wins: 1 drop_chance: 60"));
    _view = GetObject().GetBelow<PortalsView>();
    const auto& portal = *_model->CurrentPortalDic();
    _view->LeftTitle->SetText(PortalDicExt::GetMessage(portal, portal.TITLE));
    _view->LeftButton->GetObject().SetActive(false);
    if (*_page == Page::MONSTER) {
      ShowMonster();
      return;
    }
    _view->SetCurrentState(PortalsState::RIGHT);
    _view->TabBarView->Init(PortalsModel::GetTabBarItemData());
    _view->TabBarView->SelectByIndex(static_cast<int>(*_page));
    _view->TotalizatorInfoButton->GetObject().SetActive(*_page == Page::BETS);
    *_page == Page::BETS ? ShowBets() : *_page == Page::MY_BETS ? ShowMyBets() : ShowShop();
  }
  void OnDestroy() override {
    // The model was made with the game, so it is let go before the game ends.
    _model = nullptr;
    _practice.reset();
  }

 private:
  /// All players of the bets.
  struct Users final : Object, IUserInfoWrapper {
    explicit Users(Ref<IDictProvider> dicts) : dicts(std::move(dicts)) {}
    // Makes fresh user data at each call; nothing is cached, so two calls with the same info give
    // two objects.
    Ref<UserData> GetData(const Shared<protocol::UserInfo>& info) override {
      return UserData::Create(info, *dicts);
    }
    // Ignores its input and gives an empty list; only the single form above makes users.
    std::vector<Ref<UserData>> GetData(const std::vector<Shared<protocol::UserInfo>>&) override { return {}; }

    const Ref<IDictProvider> dicts;
  };

  // Parses text into a new message of type T. The name "a sample" goes along to ReadText and is
  // the same for every message.
  template <class T>
  static Shared<T> Read(const std::string& text) {
    const auto message = std::make_shared<T>();
    practice::ReadText(text, "a sample", *message);
    return Shared<T>(message);
  }
  // Needs a running practice game for its tables. Only the id varies; nick, level and picture are
  // the same for all ids.
  Ref<UserData> MakeUser(uint64_t id) const {
    return UserData::Create(
        Read<protocol::UserInfo>("user_id: " + std::to_string(id) + " nick: \"Lumi\" level: 12 apr_id: 1"),
        *_practice->dicts);
  }
  // A new list of three bets at each call. ShowBets addresses the users by position, so keep at
  // least three.
  static Shared<protocol::portal::BetList> Bets() {
    return Read<protocol::portal::BetList>(R"(
      id: 10482 accept_price { money_real: 20 } refresh_price { money_game: 500 }
      bets { user_index: 17 user_rating: 3120 choice: WIN user_info { user_id: 11 nick: "Marisol" level: 31 apr_id: 7 cult_id: 3 } }
      bets { user_index: 4 user_rating: 2870 choice: LOSS user_info { user_id: 12 nick: "Torvald" level: 29 apr_id: 3 cult_id: 2 } }
      bets { user_index: 52 user_rating: 2455 choice: WIN user_info { user_id: 13 nick: "Isolde" level: 27 apr_id: 8 cult_id: 4 } })");
  }

  void ShowMonster() {
    _view->SetCurrentState(PortalsState::MONSTER);
    PortalsMonsterInfoView& panel = *_view->MonsterInfoView;
    // The 60 is the same figure as drop_chance in Start but is written separately, so changing one
    // leaves the other as it was.
    const PortalMonsterData guard(Read<protocol::portal::PortalMonsterInfo>("monster_id: 120"), 60,
                                  *_practice->dicts);
    const auto& monster = *guard.Monster();
    panel.SetMonsterTitle(monster.Title());
    panel.SetLevel(monster.Level());
    panel.SetMonsterImageAssetId(AprDicExt::GetImageInfoAssetId(*monster.Apr()->Data()));
    panel.SetRewards(guard.GetRewards(*_model->User(), _model->Dict()));
    panel.AttackButton().Price().Init({}, Money::FromResource(MoneyType::ENERGY, 10));
    PortalsRewardView& reward = *_view->RewardView;
    // Fetched once and used for both the reward panel and the stage progress, so the two show the
    // same icon.
    const std::string icon = PortalDicExt::GetRewardIcon(*_model->CurrentPortalDic());
    reward.GetObject().SetActive(true);
    reward.SetTitle("Stage 2 of 3");
    reward.SetProgress(3, 5);
    reward.SetRewardCount(120);
    reward.SetIcon(icon);
    _view->StageProgress->GetObject().SetActive(true);
    _view->StageProgress->SetCurrentState(StageProgressState::STAGE);
    _view->StageProgress->SetStageTitle("Stage 2");
    _view->StageProgress->SetProgress(64, 100);
    _view->StageProgress->SetIcon(icon);
  }

  void ShowBets() {
    PortalsTotalizatorView& bets = *_view->TotalizatorTab;
    PortalsTotalizatorModel model(_model, Make<Users>(_practice->dicts));
    model.SetCurrentBetList(Bets());
    // Repeats the choices in the text of Bets(): WIN, LOSS, WIN. These lines follow
    // SetCurrentBetList, as they index the users made from that list.
    model.Users()[0]->Choice = protocol::portal::Bet::WIN;
    model.Users()[1]->Choice = protocol::portal::Bet::LOSS;
    model.Users()[2]->Choice = protocol::portal::Bet::WIN;
    bets.GetObject().SetActive(true);
    bets.SetCurrentState(PortalsTotalizatorState::DO_BET);
    bets.SetTexts("Who wins, who loses? Guess them all.", "", "");
    bets.UsersScrollView().SetItems(model.Users());
    bets.SetPicks(model.Users());
    // Prices are asked of the model, so they come after the bet list, whose text carries an accept
    // price and a refresh price.
    bets.DoBetButton().Price().Init({}, model.AcceptPrice());
    bets.UpdateListButton().Price().Init({}, model.UpdatePrice());
  }

  void ShowMyBets() {
    using protocol::portal::BetHistoryRow;
    PortalsMyBetsModel model(_model, Make<Users>(_practice->dicts));
    // Covers three cases: a row with no state given, a win with its resources and a loss. The
    // first has the same id as the list in Bets(), and the dates run from newest to oldest.
    model.PopulateHistory(
        {Read<BetHistoryRow>("id: 10482 stage_id: 2 reg_date: 1798110000000"),
         Read<BetHistoryRow>(
             "id: 9915 stage_id: 1 reg_date: 1798050000000 state: WIN resources { money_real: 60 }"),
         Read<BetHistoryRow>("id: 9871 stage_id: 1 reg_date: 1798040000000 state: LOSS")});
    _view->MyBetsTab->GetObject().SetActive(true);
    _view->MyBetsTab->SetHistory(model.History(), {});
    _view->MyBetsTab->SetCurrentState(PortalsMyBetsState::HISTORY);
  }

  void ShowShop() {
    PortalsShopView& shop = *_view->ShopTab;
    shop.GetObject().SetActive(true);
    const std::string icon = PortalDicExt::GetCurrencyIcon32(*_model->CurrentPortalDic());
    shop.SetExchange(100, 1, icon);
    shop.SetBackTime(Make<BackTime>(187'900.0f));
    shop.MetaFiltersView().Init(PortalsShopModel::FilterType, FilterRows::ById(PortalsShopModel::FilterType));
    // Pays in portal points and gets an empty callback, since nothing here has to follow a
    // payment.
    const auto payer = Make<PointsPayer>(MoneyType::PORTAL_POINTS, Callback<void()>());
    payer->SetIcon(icon);
    // The balance is the 3480 from Start. Of the prices below only 9000 is above it, so the list
    // holds offers within the player's means and one beyond them.
    payer->SetBalance(_model->Balance());
    std::vector<EventOffer> offers;
    // Only the first pair names its type, which settles the type of the whole list; the others are
    // converted to it.
    for (const auto& [kind, price] :
         {std::pair{23, 2400}, {41, 1150}, {28, 9000}, {22, 840}, {24, 1600}, {5, 60}, {51, 60}, {33, 320}}) {
      EventOffer offer;
      offer.Item = ArtifactData::Create(Read<protocol::ArtifactInfo>("artikul_id: " + std::to_string(kind)),
                                        _model->User(), *_practice->dicts);
      offer.Item->OwnerUser = _model->User();
      offer.Price = Money::FromResource(MoneyType::PORTAL_POINTS, price);
      offers.push_back(offer);
    }
    // The offers are moved into the shop, so the local vector must not be read after this.
    shop.Shop().Show(std::move(offers), payer);
  }

  // The monster page is shown unless the scene names another.
  Authored<Page> _page{"_page", Page::MONSTER};
  std::optional<PracticeGame> _practice;
  Ref<PortalsModel> _model;
  Ref<PortalsView> _view;
};

}  // namespace samples

COMPONENT(samples::PortalSample);
