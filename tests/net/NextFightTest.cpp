/*
 * Lets a player leave one fight for another, or lose the line in the middle, and checks that the
 * first fight still brings what it owes. The tests start logged in through PracticeGame, steer the
 * server with typed orders and with closures run by server.Do, and then compare the server's state
 * with the events the client has heard. Completion events of both combat services go into one
 * counter, resultCount. How fast fights run is set in rules shared by everybody, so a test sets
 * the pace before the steps that depend on it.
 */
#include "net/services/ClanWarsService.h"
#include "net/services/ColossusService.h"
#include "net/services/CombatService.h"
#include "net/services/MainService.h"
#include "net/services/PartyCombatService.h"
#include "net/services/TournamentsService.h"
#include "net/services/WorldService.h"
#include "practice/clans/Clan.h"
#include "practice/combat/Fights.h"
#include "practice/competition/Season.h"
#include "practice/items/Items.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModClanWar.pb.h"
#include "protocol/ModColossus.pb.h"
#include "protocol/ModCombat.pb.h"
#include "protocol/ModMain.pb.h"
#include "protocol/ModPartyCombat.pb.h"
#include "protocol/ModTournaments.pb.h"
#include "protocol/ModWorld.pb.h"
#include "tests/net/PracticeGame.h"

using namespace protocol::combat;
using practice::Fights;
using practice::GameServer;
using practice::Items;
using practice::Referee;
using std::chrono::milliseconds;

namespace {

constexpr uint64_t LUMI = practice::Hero::LUMI;

/// What a fight has brought, or still brings, stays when the player turns to another one.
class NextFightTest : public PracticeGame {
 protected:
  NextFightTest() {
    SetPace(0);
    // Both services feed the same counter, so a zero means that neither of them has reported a
    // result.
    Get<CombatService>()->CombatCompleteEvent += [this](const auto&) { ++resultCount; };
    Get<PartyCombatService>()->CombatCompleteEvent += [this](const auto&) { ++resultCount; };
  }
  void Obey(const std::string& order) { practice::Obey(server, order); }
  // The rules are remembered under EVERYBODY and not under the player, so a change holds for all
  // fights on this server. The thought time goes to zero with each call, whatever the pace.
  void SetPace(float pace) {
    server.Do([&] {
      auto& rules = server.Remembered<practice::FightRules>(GameServer::EVERYBODY);
      rules.thought = milliseconds(0);
      rules.pace = pace;
    });
  }
  void Attack(uint64_t isle) { EXPECT_EQ(Ask(Get<WorldService>()->AttackMonster(isle))->error_code(), 0); }
  // The token that JoinToCombat hands out has to be cast to the typed answer before Ask can return
  // its result.
  void Join() { Ask(As<AnswerToken<ProtoJoinToCombatAns>>(Get<CombatService>()->JoinToCombat())); }
  // The client has to notice the closed line before the session id is emptied. The id is static
  // and is put into the commands made later, so without this the next login would carry the old
  // session.
  void LoseLine() {
    Obey("cut");
    ASSERT_TRUE(test.RunUntil([&] { return connection->CurrentState().State == ConnectionStates::CLOSE; }));
    SrvCommand::SessionId.clear();
  }
  // Stops before InitComplete. The callers send that themselves, because it is the step that
  // brings the news missed meanwhile.
  void ComeBack() {
    Connect();
    LogIn();
  }
  /// As his next turn would see it.
  void LetPlayerFall() {
    // First whoever is on turn makes a chosen move, then the pace goes to 0 while the player's
    // health is taken away. Health, Tell and the new pace of 1000 share one closure, so the server
    // does nothing else between them.
    server.Do([&] {
      auto& fights = server.Remembered<Fights>();
      EXPECT_EQ(fights.Act(fights.Current()->Choose(9)), 0);
    });
    SetPace(0);
    server.Do([&] {
      auto& fights = server.Remembered<Fights>();
      fights.Current()->Set(0, Referee::HEALTH, 0);
      fights.Tell();
      server.Remembered<practice::FightRules>(GameServer::EVERYBODY).pace = 1000;
    });
    // The condition asks the server itself, so each check is a whole round trip. The helper is
    // through once the server calls the client idle.
    ASSERT_TRUE(test.RunUntil(
        [&] { return Ask(Get<MainService>()->GetClientState())->state() == protocol::main::IDLE; }));
  }
  /// Only one of them stands any more, who can't win.
  void LetRivalsFall() {
    // Side 1 loses its health both before the loop and after each Pass, until the referee calls
    // the fight over. The last Set then gives one rival a single point, so the fight is not over
    // but as good as decided.
    server.Do([&] {
      Referee& fight = *server.Remembered<Fights>().Current();
      for (fight.Set(1, Referee::HEALTH, 0); !fight.IsOver(); fight.Set(1, Referee::HEALTH, 0)) {
        fight.Pass({});
      }
      fight.Set(1, Referee::HEALTH, 1);
    });
  }
  // Read from the server's counters and not from events, so that a victory is seen even if the
  // client is told nothing.
  int64_t Victories() {
    int64_t victories = 0;
    server.Do([&] { victories = server.Remembered<practice::Counters>().totals[practice::Counters::WINS]; });
    return victories;
  }

  int resultCount = 0;
};

TEST_F(NextFightTest, LeavesTheLootOfTheLastOneInTheBag) {
  constexpr uint32_t SWORD = 22;
  constexpr uint64_t NEIGHBOUR = 11;
  Attack(LUMI);
  Join();
  Obey("fight won");
  // This order is refused while the spoils of a fight have not been acknowledged. RewardsGot at
  // the end of the test lifts that, and the same order then passes.
  EXPECT_THROW(Obey("minion"), std::runtime_error) << "she still looks at her spoils";
  Attack(NEIGHBOUR);
  Join();
  Obey("fight won");
  // Two fights are won by now. The sword counted here is the loot of the first, and the drop still
  // holds what the second has brought.
  server.Do([&] {
    const auto& items = server.Remembered<Items>();
    EXPECT_EQ(items.Count(SWORD), 1u);
    EXPECT_FALSE(items.InDrop(protocol::main::DEFAULT_DROP).empty());
  });
  Ask(Get<CombatService>()->RewardsGot());
  EXPECT_NO_THROW(Obey("minion"));
}

TEST_F(NextFightTest, IsFoughtWhileFriendsWinTheLastOne) {
  constexpr uint32_t COLOSSUS = 3;
  const auto wars = Get<ClanWarsService>();
  // The parameters depend on the kind of fight: none for the vortex, the number of the colossus
  // for the colossus.
  const auto enter = [&](CombatTypes kind, const std::vector<int64_t>& params) {
    EXPECT_EQ(Ask(Get<PartyCombatService>()->PutJoinRequest(kind, params))->error_code(), 0);
    Join();
  };
  // The war's id is known only from the answer, so both orders come first. The player becomes a
  // viewer before he asks for the fight, and this case later leaves by ending that viewing.
  const auto enterWar = [&] {
    Obey("war");
    Obey("war now");
    const uint32_t war = Ask(wars->GetActiveWarInfo())->war_info().war_info().war_id();
    Ask(wars->JoinCombatAsViewer(war));
    EXPECT_EQ(Ask(wars->RequestClanCombat(war))->error_code(), 0);
    Join();
  };
  const auto enterColossus = [&] {
    Obey("season still");
    Ask(Get<ColossusService>()->SwapPartySlot(1, 2, LUMI));
    enter(COLOSSUS_COMBAT, {COLOSSUS});
  };
  const auto comeBack = [&] {
    LoseLine();
    ComeBack();
    Ask(Get<MainService>()->InitComplete());
  };
  // How to get into a fight, how to turn away from it while it goes on, and how to see from
  // outside that it was decided.
  struct Case {
    const char* name;
    std::function<void()> enter;
    std::function<void()> leave;
    std::function<bool()> isDecided;
  };
  // The vortex leaves no trace but the victory itself, so its last check is simply true. The
  // colossus must belong to the first clan afterwards, and the war must be gone from the list of
  // active ones.
  const Case cases[] = {
      {"vortex", [&] { enter(PARTY_COMBAT, {}); }, [&] { Attack(LUMI); }, [] { return true; }},
      {"colossus", enterColossus, comeBack,
       [&] { return practice::HolderOf(server, COLOSSUS) == practice::FIRST_CLAN; }},
      {"clan war", enterWar, [&] { Ask(wars->UnjoinCombatAsViewer()); },
       [&] { return !Ask(wars->GetActiveWarInfo())->has_war_info(); }},
  };
  for (const auto& each : cases) {
    SCOPED_TRACE(each.name);
    SetPace(1000);
    each.enter();
    LetPlayerFall();
    LetRivalsFall();
    // Taken after the rivals are down to one and before the player leaves, so the difference of
    // one is what the fight brought after he had turned away.
    const int64_t before = Victories();
    each.leave();
    EXPECT_EQ(Victories(), before + 1);
    EXPECT_TRUE(each.isDecided());
    // The counter is not reset between the cases, so it must still be zero after the last of them.
    EXPECT_EQ(resultCount, 0) << "it would end the new one";
    // Clears away whatever fight is left, so that the next case can enter its own.
    server.Do([&] { server.Remembered<Fights>().Cancel(); });
  }
}

TEST_F(NextFightTest, EndsNoCupThatWasWatched) {
  const auto cup = Get<TournamentsService>();
  std::vector<int> states;
  cup->StateChangedEvent += [&](const auto& push) { states.push_back(push->state_info().current_state()); };
  protocol::ResourceSet stake;
  stake.set_money_game(100);
  Ask(cup->GetTournamentsList());
  EXPECT_EQ(Ask(cup->AddBet(1, stake))->error_code(), 0);
  Obey("stakes");
  Obey("stakes");
  SetPace(1000);
  // Asked for a second time, because the fighter to be watched is taken from the state the cup has
  // reached after both orders.
  const auto list = Ask(cup->GetTournamentsList());
  EXPECT_EQ(Ask(cup->BrowseCombat(list->tournament_list(0).state_info().fighters(0).user_info().user_id()))
                ->error_code(),
            0);
  Obey("pace 100");
  // The player begins a fight of his own while he is watching. The cup must still report FINISHED
  // to him afterwards.
  Attack(LUMI);
  EXPECT_TRUE(test.RunUntil([&] { return std::ranges::count(states, protocol::tournaments::FINISHED) > 0; }));
}

TEST_F(NextFightTest, DoesNotHideAResultThatWasMissedTwice) {
  Attack(LUMI);
  Join();
  LoseLine();
  // The fight is won while the line is down, so the result cannot be delivered at once.
  Obey("fight won");
  ComeBack();
  // InitComplete would bring the missed result, but its answer gets lost and the line closes. That
  // is why the token is not awaited here: the test waits for the closed line instead.
  server.LoseAnswer(protocol::consts::MAIN, protocol::main::INIT_COMPLETE);
  Get<MainService>()->InitComplete();
  ASSERT_TRUE(test.RunUntil([&] { return connection->CurrentState().State == ConnectionStates::CLOSE; }));
  SrvCommand::SessionId.clear();
  EXPECT_EQ(resultCount, 0);
  ComeBack();
  Ask(Get<MainService>()->InitComplete());
  // The second return brings the result that was missed both times, and it is counted once.
  EXPECT_TRUE(test.RunUntil([&] { return resultCount == 1; }));
}

}  // namespace
