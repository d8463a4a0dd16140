/*
 * Shows the first theme duel event of the practice tables on its rules or its shop page, without a
 * server. Start builds the practice game, hands the event to the window, sets up the tabs and then
 * fills the chosen page directly. Both page methods switch their view on before they fill it, and
 * the shop also makes up a payer, a user and the offers.
 */
#include "competition/shop/PointsPayer.h"
#include "competition/themeduel/ThemeDuelWindow.h"
#include "data/items/ArtifactData.h"
#include "data/player/UserData.h"
#include "data/rows/DicLiveEventsExt.h"
#include "protocol/DicLiveEvents.pb.h"
#include "tests/gallery/PracticeGame.h"

namespace samples {

/// The practice world's event of theme duels, on one of its pages.
class ThemeDuelSample final : public Component {
 public:
  enum class Page { RULES, SHOP };

  void Start() override {
    // Built at the start and not with the component, so that it exists just between Start and
    // OnDestroy.
    _practice.emplace();
    // Index 0 requires that the practice tables hold at least one such event.
    const auto event = PartOf(_practice->dicts->D(), _practice->dicts->D()->theme_duel_event(0));
    GetObject().GetBelow<ThemeDuelWindow>()->ShowEvent(event);
    const auto tabs = GetObject().GetBelow<TabBar>();
    tabs->Init<int>({{"Rules", 1}, {"Rating", 2}, {"Shop", 3}});
    // The selection goes by position and not by the value beside the title: the shop has value 3
    // but index 2.
    tabs->SelectByIndex(*_page == Page::SHOP ? 2 : 0);
    *_page == Page::SHOP ? ShowShop(*event) : ShowRules(*event);
  }
  void OnDestroy() override { _practice.reset(); }

 private:
  void ShowRules(const protocol::dic::ThemeDuelDic& event) {
    const auto rules = GetObject().GetBelow<ThemeDuelRulesView>(true);
    rules->GetObject().SetActive(true);
    rules->SetCurrentState(ThemeDuelStage::DUELS);
    rules->Description().SetText(ThemeDuelDicExt::GetDescription(event));
    rules->Goods().SetAssetId(ThemeDuelDicExt::GetImgForRulesAssetId(event));
    rules->CombatStageBackTimer().SetBackTime(Make<BackTime>(110'400.0f));
    rules->InDuelButton().Price().Init({}, Money::FromResource(MoneyType::ENERGY, 10));
  }

  void ShowShop(const protocol::dic::ThemeDuelDic& event) {
    const auto shop = GetObject().GetBelow<ThemeDuelShopView>(true);
    shop->GetObject().SetActive(true);
    shop->Timer().GetObject().SetActive(true);
    shop->Timer().SetBackTime(Make<BackTime>(240'000.0f));
    // The callback is left empty, since nothing has to happen here when the payer calls it.
    const auto payer = Make<PointsPayer>(MoneyType::THEME_DUEL_POINTS, Callback<void()>());
    payer->SetIcon(ThemeDuelDicExt::GetIcon32AssetId(event));
    // With 1240 points all offers below can be paid except the one for 5000, so both kinds of
    // price are seen.
    payer->SetBalance(1240);
    const auto info = std::make_shared<protocol::UserInfo>();
    info->set_user_id(1);
    info->set_apr_id(1);
    const auto user = UserData::Create(info, *_practice->dicts);
    std::vector<EventOffer> offers;
    // The first pair is spelled out to give the list its type; the others follow it.
    for (const auto& [kind, price] : {std::pair{41, 1200},
                                      {28, 780},
                                      {24, 5000},
                                      {25, 640},
                                      {22, 1050},
                                      {5, 40},
                                      {51, 40},
                                      {33, 60},
                                      {34, 50},
                                      {52, 450}}) {
      const auto item = std::make_shared<protocol::ArtifactInfo>();
      item->set_artikul_id(static_cast<uint32_t>(kind));
      EventOffer offer;
      offer.Item = ArtifactData::Create(item, user, *_practice->dicts);
      // The same user is given to Create and set as the owner, so both lead to one person.
      offer.Item->OwnerUser = user;
      offer.Price = Money::FromResource(MoneyType::THEME_DUEL_POINTS, price);
      offers.push_back(offer);
    }
    // The offers are moved into the shop, so the list must not be used after this.
    shop->Shop().Show(std::move(offers), payer);
  }

  Authored<Page> _page{"_page", Page::RULES};
  std::optional<PracticeGame> _practice;
};

}  // namespace samples

COMPONENT(samples::ThemeDuelSample);
