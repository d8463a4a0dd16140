/*
 * Fills the rating page and the duel window with mages from a practice game. The two components
 * don't depend on each other: each makes its own game in Start and drops it in OnDestroy. They
 * share MakeMage, which turns a small number into a user, so the same number gives the same mage
 * in both.
 */
#include <optional>

#include "competition/duels/DuelWindow.h"
#include "competition/ratings/RatingView.h"
#include "data/cost/Money.h"
#include "data/cost/Payer.h"
#include "data/player/UserData.h"
#include "data/rows/DicPlayerExt.h"
#include "protocol/DicPlayer.pb.h"
#include "tests/gallery/PracticeGame.h"
#include "ui/tabs/TabBar.h"

namespace samples {
namespace {

// The id indexes the ten nicks, so it must lie between 0 and 9. Multiplying by 7 mixes the looks
// without repeating an apr, as 7 and 12 have no common factor. Id 9 gives 69 % 12 = 9, hence apr
// 10 and cult 1 + 9 / 2 = 5.
Ref<UserData> MakeMage(const IDictProvider& dicts, uint32_t id) {
  static constexpr const char* NICKS[] = {"Malgrim", "Marisol", "Old Bram", "Elowen", "Torvald",
                                          "Lucan",   "Isolde",  "Corvin",   "Wren",   "Aurelian"};
  const auto info = std::make_shared<protocol::UserInfo>();
  info->set_user_id(id + 1);
  info->set_nick(NICKS[id]);
  info->set_level(40 - id);
  info->set_apr_id(1 + (id * 7 + 6) % 12);
  info->set_cult_id(1 + (id * 7 + 6) % 12 / 2);
  return UserData::Create(info, dicts);
}

}  // namespace

class RatingPageSample final : public Component {
 public:
  void Start() override {
    _practice.emplace();
    const auto& dicts = *_practice->dicts;
    // The numbers are the tabs' values, not their indexes: index 0 below is Players, whose value
    // is 1.
    GetObject().GetBelow<TabBar>()->Init<int>({{"Players", 1}, {"Clans", 2}, {"Cults", 3}});
    GetObject().GetBelow<TabBar>()->SelectByIndex(0);
    const auto view = GetObject().GetBelow<RatingView>();
    view->PeriodFilter().Init({{.Title = "Today"}, {.Title = "Yesterday"}, {.Title = "All time"}});
    std::vector<FilterListElement::FilterData> cults;
    for (const auto& cult : dicts.D()->cults()) {
      cults.push_back({.AssetId = CultDicExt::GetIcon64AssetId(cult)});
    }
    view->ExtraFilter().Init(cults);
    view->SubRatings()->SetData(SubRatingsListArgs::OfUsers(dicts.D()));
    view->Description().SetTitle("Masters of the Duel");
    view->Description().SetDescription("Every duel you win brings stars.");
    view->Description().SetDescription2("Counted every 15 min, prizes at 21:00");
    std::vector<Ref<UserInRatingListElementArgs>> rows;
    for (uint32_t place = 1; place <= 10; ++place) {
      const auto& row = rows.emplace_back(Make<UserInRatingListElementArgs>());
      row->UserData = MakeMage(dicts, place - 1);
      row->Place = static_cast<int32_t>(place);
      // Runs from 16870 down to 4540. The arithmetic is unsigned and would wrap from place 14 on.
      row->Rating = 18'240 - 1370 * place;
    }
    view->TopLeaders().Init(rows, [](TopLeader& leader, const auto& row) {
      leader.Init(row.UserData, static_cast<int64_t>(row.Rating));
    });
    view->Users()->GetObject().SetActive(true);
    view->Users()->SetRows(rows);
    // The last row is mage 9, Aurelian, who is also the player in the duel window.
    view->Users()->SetMyRow(rows.back());
  }
  void OnDestroy() override { _practice.reset(); }

 private:
  std::optional<PracticeGame> _practice;
};

class DuelWindowSample final : public Component {
 public:
  void Start() override {
    _practice.emplace();
    const auto& dicts = *_practice->dicts;
    const auto view = GetObject().GetBelow<DuelWindow>();
    GetObject().GetBelow<DuelStates>()->SetCurrentState(DuelState::DEFENDER);
    view->Player().Init(MakeMage(dicts, 9), {});
    view->Opponent().Init(MakeMage(dicts, 0), {});
    SkillCollection own;
    SkillCollection others;
    for (int32_t id = 2; id <= 11; ++id) {
      own[id].AbsoluteValue = 1240 / id;
      // Lets each side lead in some skills. Multiples of 3 are equal, other even ids favour the
      // opponent and other odd ids the player: skill 2 is 620 against 655, skill 3 is 413 for
      // both, and skill 5 is 248 against 1310 / 6 = 218.
      others[id].AbsoluteValue = id % 3 ? 1310 / (id + id % 2) : 1240 / id;
    }
    view->SkillsComparer().Init(own, others, dicts.D());
    view->Timer().SetDuration(42);
    view->ActionButton().Price().Init({}, Money::FromResource(MoneyType::CRYSTALS, 150));
  }
  void OnDestroy() override { _practice.reset(); }

 private:
  std::optional<PracticeGame> _practice;
};

}  // namespace samples

COMPONENT(samples::DuelWindowSample);
COMPONENT(samples::RatingPageSample);
