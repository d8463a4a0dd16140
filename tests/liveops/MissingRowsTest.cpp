/*
 * Takes one row out of the static data that the client downloads, while the practice server goes
 * on naming it, and checks that the player loses nothing but that row. TakeOut() swaps the HTTP
 * script before Start(), so that the game doesn't get the full tables. The parameterised test then
 * opens the place in question, lets the server tell its news and waits until whatever doesn't need
 * the row is there. Afterwards the log must hold the expected number of warnings and no exception,
 * and the player must still be able to travel.
 */
#include <google/protobuf/message.h>

#include "competition/portals/Portals.h"
#include "competition/portals/PortalsWindow.h"
#include "competition/ratings/RatingWindow.h"
#include "data/medals/MedalData.h"
#include "data/player/UserData.h"
#include "items/school/School.h"
#include "liveops/inbox/AnnouncementsWindow.h"
#include "liveops/inbox/GameEvents.h"
#include "practice/server/Console.h"
#include "protocol/Consts.pb.h"
#include "protocol/DicLiveEvents.pb.h"
#include "session/combat/CombatManager.h"
#include "session/inventory/InventoryModel.h"
#include "session/isles/IsleOpeners.h"
#include "session/isles/WorldModel.h"
#include "session/links/IRouter.h"
#include "session/managers/InventoryManager.h"
#include "session/managers/MedalsManager.h"
#include "session/managers/ThemeDuelStateManager.h"
#include "session/managers/WorldManager.h"
#include "session/user/UserManager.h"
#include "tests/session/WholeGame.h"

namespace {

/// The server knows a row that the player's static data lack.
struct MissingRow {
  // Name of the repeated field in the static data message. TakeOut() looks it up by this text, so
  // a renamed table shows up when the test runs, not when it is compiled.
  const char* table;
  /// The row's first field.
  uint64_t id;
  /// For the server, before the player comes and once he is there.
  const char* before;
  const char* news;
  /// What the warning says, and how often the server names the row; "" if nobody is to be warned.
  const char* warning;
  int times;
  /// What doesn't need the row.
  std::function<bool()> isRestThere;
  /// Where the player looks first.
  std::function<void()> look = [] {};
};

// Both questions are needed: a journey that is still under way must not pass for an arrival.
bool IsAway() {
  const auto sky = ::Game::Find<WorldManager>()->Model();
  return !sky->IsAtHome() && !sky->IsMovingOnWorldLevel;
}

class MissingRows : public WholeGame, public testing::WithParamInterface<MissingRow> {
 protected:
  // Works by reflection, so that one method serves tables of different row types. It has to run
  // before Start(), because the new script answers only those requests that are made after it is
  // set.
  void TakeOut(const std::string& table, uint64_t id) {
    // A copy is changed, so content itself keeps the row.
    auto tables = content.Tables();
    const auto& reflection = *tables.GetReflection();
    const auto* field = tables.GetDescriptor()->FindFieldByName(table);
    ASSERT_TRUE(field) << table;
    const int size = reflection.FieldSize(tables, field);
    int kept = 0;
    for (int i = 0; i < size; ++i) {
      const auto& row = reflection.GetRepeatedMessage(tables, field, i);
      // field(0) is the first field declared in the message, not one numbered 0.
      const auto* key = row.GetDescriptor()->field(0);
      // Ids are read as 64 or as 32 bits, because reflection aborts if the getter doesn't fit the
      // field's type.
      const uint64_t number = key->cpp_type() == key->CPPTYPE_UINT64
                                  ? row.GetReflection()->GetUInt64(row, key)
                                  : row.GetReflection()->GetUInt32(row, key);
      if (number != id) {
        // Kept rows move up in their order and the unwanted one drifts to the end: with ids 1, 2,
        // 3 and 2 to go, swapping places 1 and 2 gives 1, 3, 2.
        reflection.SwapElements(&tables, field, kept++, i);
      }
    }
    // Exactly one row must have matched. With an unknown id kept would equal size, and
    // RemoveLast() would take a row that has nothing to do with the case.
    ASSERT_EQ(kept, size - 1) << table << " " << id;
    reflection.RemoveLast(&tables, field);
    // The former script is copied into the new one before it is replaced, so requests for anything
    // but the static data are answered as before. The tables are packed once, here, and not at
    // each request.
    test.http.script = [usual = test.http.script,
                        lacking = practice::PackStaticData(tables)](const auto& message) {
      return message.url.find(practice::ContentServer::DATA_PATH) != std::string::npos
                 ? ScriptedHttp::Ok(lacking)
                 : usual(message);
    };
  }
};

TEST_P(MissingRows, CostNothingElse) {
  const MissingRow& row = GetParam();
  TakeOut(row.table, row.id);
  // A scripted answer, such as the one to GET_CLIENT_STATE, must be in place before the client
  // starts and asks.
  if (*row.before) {
    practice::Obey(server, row.before);
  }
  Start();
  ASSERT_TRUE(GetsIntoGame());
  // Comes before the news, so that the news meets a window that is already open.
  row.look();
  if (*row.news) {
    practice::Obey(server, row.news);
  }
  EXPECT_TRUE(test.RunFastUntil(row.isRestThere));
  // Goes on a little after the awaited state, so that a late or repeated warning is in the log
  // before the count.
  test.Advance(1);

  // An empty text would be found in any entry, hence the check of *row.warning: cases without a
  // warning count 0.
  const auto warnings = std::ranges::count_if(test.log, [&](const Log::Entry& entry) {
    return entry.kind == Log::Kind::WARNING && *row.warning &&
           entry.text.find(row.warning) != std::string::npos;
  });
  EXPECT_EQ(warnings, row.times);
  for (const auto& entry : test.log) {
    EXPECT_NE(entry.kind, Log::Kind::EXCEPTION) << entry.text;
  }
  // He can go on.
  EXPECT_FALSE(::Game::Find<CombatManager>()->CurrentCombat());
  // Whatever look() or the news has opened is closed before the journey.
  IApp::Instance().PopupController().CloseAllForce();
  const auto sky = ::Game::Find<WorldManager>();
  const uint64_t next = sky->Model()->OwnUserIsle->Id() + 1;
  sky->GoToUserIsleById(next);
  EXPECT_TRUE(test.RunFastUntil(IsAway));
}

void Follow(const char* link) {
  EXPECT_EQ(::Game::Instance()->Get<IRouter>()->Follow(link), Followed::DONE) << link;
}
// Takes no arguments, so an instance such as IsOpen<RatingWindow> can stand in the table of cases
// directly as isRestThere.
template <class Window>
bool IsOpen() {
  return IApp::Instance().PopupController().HasOpenWindow<Window>();
}
/// The newest letter, open.
bool ReadsLetter() {
  const auto letters = As<GameEvents>(::Game::Find<GameEventsManager>());
  const auto& all = letters->Model()->Events();
  if (all.empty()) {
    return false;
  }
  // The last entry is chosen anew at each call, so polling moves on to a letter that arrives
  // meanwhile. A letter without a title doesn't count as read.
  letters->Controller()->SetCurrentReadEvent(all.rbegin()->second);
  return !all.rbegin()->second->Title().empty();
}

bool HasSpell(uint32_t id) { return ::Game::Find<School>()->Controller()->Model()->Spells.contains(id); }
bool HasThing(uint64_t id) { return bool(::Game::Find<InventoryManager>()->Model()->GetArtifactById(id)); }

// Where one message names both the missing row and a known one, isRestThere waits for the known
// one: medals 2 and 23 come together, and 23 must arrive though 2 is lacking. Warnings are matched
// as substrings, blanks included; the blank at the end of "id: 1 " keeps an id such as 10 from
// matching.
INSTANTIATE_TEST_SUITE_P(
    Of, MissingRows,
    testing::Values(
        MissingRow{"monsters", 120,
                   "answer MAIN GET_CLIENT_STATE state: WAITING_MINION_BATTLE params: [60000, 120]", "",
                   "Monsters  with id: 120", 1,
                   [] { return ::Game::Find<WorldManager>()->Model()->IsAtHome(); }},
        MissingRow{"monsters", 120, "",
                   "push PORTAL MONSTER_INFO_CHANGED info { monster_id: 120 attack_cost { energy: 1 } }",
                   "Monsters  with id: 120", 1,
                   [] { return bool(::Game::Find<Portals>()->Model()->Monster()); },
                   [] { ::Game::Find<Portals>()->ShowPortalsWindow(); }},
        MissingRow{"spells", 1, "", "push SCHOOL LEARN_SPELL_STARTED spell_id: 1 user_id: 1 backtimer: 9000",
                   "Spells  with id: 1 ", 2, [] { return HasSpell(2); },
                   [] {
                     IsleOpeners::Open(protocol::consts::BUILDING_SCHOOL,
                                       ::Game::Find<WorldManager>()->Model()->OwnUserIsle);
                   }},
        MissingRow{"medals", 2, "", "push MAIN NEW_MEDALS medals { medal_id: 2 } medals { medal_id: 23 }",
                   "medal 2", 1, [] { return ::Game::Find<MedalsManager>()->Model()->HasMedal(23); }},
        MissingRow{"aprs", 5, "", "push WORLD USER_APR_CHANGED user_id: 1 apr_id: 5", "Aprs  with id: 5", 1,
                   [] { return ::Game::Find<UserManager>()->User()->Apr()->Id() == 5; }},
        MissingRow{
            "artikuls", 42, "",
            "push MAIN INVENTORY_CHANGED artifacts { slot_id: 70 artifact { art_id: 9001 artikul_id: 42 } } "
            "artifacts { slot_id: 71 artifact { art_id: 9002 artikul_id: 5 } }",
            "Artikuls  with id: 42", 1, [] { return HasThing(9002); }},
        MissingRow{"medal_ranks", 1, "", "push MAIN NEW_MEDALS medals { medal_id: 23 }", "", 0,
                   [] { return ::Game::Find<MedalsManager>()->Model()->HasMedal(23); }},
        MissingRow{"announcements", 2, "answer ANNOUNCEMENTS READ error_code: 0",
                   "push ANNOUNCEMENTS NEW_ANNOUNCEMENT announcements { announcement_id: 2 } "
                   "announcements { announcement_id: 3 }",
                   "", 0, IsOpen<AnnouncementsWindow>},
        // The player's own one, and others'.
        MissingRow{"cults", 1, "", "push MAIN NEW_MEDALS medals { medal_id: 23 }", "", 0,
                   [] { return ::Game::Find<MedalsManager>()->Model()->HasMedal(23); },
                   [] { Follow("zenthrania:/home/user_info"); }},
        MissingRow{"cults", 2, "", "", "", 0, IsOpen<RatingWindow>,
                   [] { Follow("zenthrania:/home/common_ratings"); }},
        MissingRow{"clan_cults", 1, "", "", "", 0, IsAway, [] { Follow("zenthrania:/clan_home"); }},
        MissingRow{"user_levels", 13, "", "push MAIN NEW_LEVEL level: 13", "", 0,
                   [] { return ::Game::Find<UserManager>()->User()->Level() == 13; }},
        MissingRow{"game_events", 1, "", "letter 5", "", 0, ReadsLetter,
                   [] { ::Game::Find<GameEventsManager>()->OpenListView({}); }},
        MissingRow{"theme_duel_event", 1, "", "ball again", "", 0,
                   [] { return !::Game::Find<ThemeDuelStateManager>()->CurrentThemeDuel(); }},
        // A portal that nobody can describe is none.
        MissingRow{"portals", 1, "", "portal next", "", 0, [] { return !IsOpen<PortalsWindow>(); },
                   [] { ::Game::Find<Portals>()->ShowPortalsWindow(); }},
        MissingRow{"portal_stages", 1, "", "portal next", "", 0, IsOpen<PortalsWindow>,
                   [] { ::Game::Find<Portals>()->ShowPortalsWindow(); }}),
    [](const auto& info) {
      // The index keeps the names apart, as googletest demands: monsters 120 stands in the list
      // twice and gives monsters120_0 and monsters120_1.
      return std::string(info.param.table) + std::to_string(info.param.id) + "_" + std::to_string(info.index);
    });

}  // namespace
