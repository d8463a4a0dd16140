/*
 * Fills either the window about a colossus or the one about the clan's equipment, as the authored
 * page says. Start makes the practice game, then a user with money and a payer for him, and calls
 * the method for the page. The rating of clans is written as a server's answer and turned into
 * rows by ReadColossusRating, while the equipment rows are put together here from owners, dolls
 * and artifacts. OnDestroy disposes of the payer before it resets the practice game.
 */
#include <optional>

#include "competition/season/ClanEquipmentWindow.h"
#include "competition/season/ColossusInfoWindow.h"
#include "data/cost/Payer.h"
#include "data/items/ArtifactData.h"
#include "data/player/UserData.h"
#include "data/tables/DictExt.h"
#include "framework/time/BackTime.h"
#include "protocol/Dic.pb.h"
#include "protocol/ModColossus.pb.h"
#include "tests/gallery/PracticeGame.h"
#include "ui/states/ButtonWithCost.h"

namespace samples {

using namespace protocol::colossus;

/// Windows about a colossus and about what the clan fights in for him.
class ColossusSample final : public Component {
 public:
  enum class Page { COLOSSUS, EQUIPMENT };

  void Start() override {
    _practice.emplace();
    protocol::ResourceSet money;
    money.set_money_game(9000);
    const auto user = User(1, "Aurelian");
    user->SetMoney(money);
    // The balance of 9000 covers the attack price of 2000 set in ShowColossus.
    _payer = Make<BalancePayer>(user);
    *_page == Page::COLOSSUS ? ShowColossus(*user) : ShowEquipment();
  }
  void OnDestroy() override {
    if (const auto payer = std::exchange(_payer, {})) {
      payer->Dispose();
    }
    _practice.reset();
  }

 private:
  // Spreads the looks by remainder, so that any id gives a level from 24 to 30, an apr from 1 to
  // 12 and a cult from 1 to 6. Id 7 gets level 24, apr 1 + 35 % 12 = 12 and cult 2.
  Ref<UserData> User(uint32_t id, const char* nick) const {
    const auto info = std::make_shared<protocol::UserInfo>();
    info->set_user_id(id);
    info->set_nick(nick);
    info->set_level(24 + id % 7);
    info->set_apr_id(1 + id * 5 % 12);
    info->set_cult_id(1 + id % 6);
    return UserData::Create(info, *_practice->dicts);
  }

  void ShowColossus(const UserData& user) const {
    constexpr const char* CLANS[] = {"Crimson Hand",  "Hollow Lanterns", "Frost Tide",  "Ember Wardens",
                                     "Silent Drakes", "Iron Grove",      "Moonlit Oath"};
    const Dicts& dicts = _practice->dicts->D();
    const auto window = GetObject().GetBelow<ColossusInfoWindow>();
    window->Init(*DictExt::GetColossusDic(dicts, 1));
    window->ShowStatus(ColossusBattleData(DictExt::GetColossusDic(dicts, 1)));
    window->ShowSquad("Your squad: First squad", "Your class: Healer");
    window->SetAttackLabel("Attack");
    window->ShowAction(ColossusInfoWindow::Action::ATTACK);
    protocol::ResourceSet price;
    price.set_money_game(2000);
    window->AttackButton().Price().Init(_payer, Money::FromResourceSet(price));
    GetObject().GetBelow<TabBar>()->Init<int>({{"Rating", 0}, {"About", 1}, {"Treasury", 2}});
    GetObject().GetBelow<TabBar>()->SelectByIndex(0);
    ProtoGetColossusRatingAns answer;
    for (uint32_t i = 0; i < std::size(CLANS); ++i) {
      auto& clan = *answer.add_rating();
      clan.mutable_clan_info()->set_clan_id(i + 1);
      clan.mutable_clan_info()->set_title(CLANS[i]);
      clan.mutable_clan_info()->set_cult_id(1 + i * 4 % 6);
      // Scores fall by 3940 from clan to clan, from 48200 to 24560 for the seventh, so they are
      // already in rating order.
      clan.add_scores(48'200 - 3'940 * i);
    }
    const auto ranking = GetObject().GetBelow<ClansRanking>(true);
    ranking->GetObject().SetActive(true);
    const auto rating = ReadColossusRating(answer, user, dicts);
    ranking->SetRows(rating.Rows);
    // Index 3 needs at least four rows from the answer, which lists seven clans.
    ranking->SetMyRow(rating.Rows[3]);
  }

  void ShowEquipment() const {
    constexpr const char* NICKS[] = {"Marisol", "Old Bram", "Elowen", "Aurelian", "Corvin", "Isolde"};
    const auto window = GetObject().GetBelow<ClanEquipmentWindow>();
    std::vector<Ref<ClanMemberDollsListElementArgs>> rows;
    for (uint32_t i = 0; i < std::size(NICKS); ++i) {
      const auto owner = Make<ClanEquipmentModel::DollsOwner>();
      owner->UserData = User(i + 2, NICKS[i]);
      owner->Dolls.push_back({.DollId = 1});
      // The owners get 10, 8, 6, 4, 2 and 0 artifacts, so the last one has an empty doll. The sum
      // is unsigned: a seventh nick would make 5 - i wrap round to a huge count, so the list must
      // not grow beyond six without a change here.
      for (uint32_t item = 0; item < 2 * (5 - i); ++item) {
        const auto info = std::make_shared<protocol::ArtifactInfo>();
        // Each owner has a hundred ids to himself, and ten items at most keep them apart: 1 to 10
        // for the first, 101 to 108 for the second.
        info->set_art_id(100 * i + item + 1);
        info->set_artikul_id(61 + item % 4);
        owner->Dolls[0].Artifacts.push_back(ArtifactData::Create(info, owner->UserData, *_practice->dicts));
      }
      rows.push_back(Make<ClanMemberDollsListElementArgs>(owner));
    }
    rows.front()->SetSelected(true);
    window->Members().SetItems(rows);
    window->InfoBox().Init(rows.front()->Owner->AllArtifacts(), *rows.front()->Owner->UserData);
    window->Filter().Init({{.Title = "Guardian", .AssetId = "emoji/🛡️"},
                           {.Title = "Sorceress", .AssetId = "emoji/🔥"},
                           {.Title = "Healer", .AssetId = "emoji/🌿"}});
  }

  Authored<Page> _page{"_page"};
  std::optional<PracticeGame> _practice;
  Ref<BalancePayer> _payer;
};

}  // namespace samples

COMPONENT(samples::ColossusSample);
