/*
 * Checks what becomes of the player's scene and fights when the server tells his client state: at
 * a restart, after a lost line, and when an answer is handled directly. PlainCombat plays the
 * fight; it enters the CombatManager when made and writes what is done to it into a shared list,
 * which the tests compare in order. The WholeGame fixture supplies the scripted server and the
 * running game, so most of these tests first start it and wait to get in.
 */
#include "app/SceneAppManager.h"
#include "framework/app/GameManagers.h"
#include "net/manager/ConnectionManager.h"
#include "net/manager/SessionCalls.h"
#include "net/ServerConnection.h"
#include "net/services/MainService.h"
#include "net/services/ServiceFactory.h"
#include "practice/server/ReadText.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModCombat.pb.h"
#include "protocol/ModMain.pb.h"
#include "session/combat/CombatManager.h"
#include "session/login/GameRestart.h"
#include "session/state/ClientStateHandlers.h"
#include "session/state/ClientStateManager.h"
#include "tests/session/WholeGame.h"

using protocol::combat::CLASH_COMBAT;
using protocol::consts::MAIN;
using protocol::main::GET_CLIENT_STATE;
using testing::ElementsAre;

namespace {

// Outlives the single test, so each test that reads it clears it first, by the fixture's
// constructor or by hand.
std::vector<std::string> told;

// The state and the place on screen are set freely by the tests, while running depends on
// isWilling: an unwilling fight refuses TryRun.
class PlainCombat final : public Object, public ICombat {
 public:
  PlainCombat(Ref<CombatManager> combats, std::string name, bool isWilling = true)
      : _combats(std::move(combats)), _name(std::move(name)), _isWilling(isWilling) {}

  bool IsRun() const override { return _isRun; }
  CombatStates GetState() const override { return state; }
  bool IsCurrent() const override { return _combats->CurrentCombat() == this; }
  bool IsOnScreen() const override { return isOnScreen; }
  // The assignment is intended: it stores the outcome and returns it, so a refused fight also
  // stays not running.
  bool TryRun() override { return _isRun = _isWilling; }
  bool TryRun(const protocol::ResourceSet&) override { return TryRun(); }
  void Stop() override {
    told.push_back("stop " + _name);
    _isRun = false;
  }
  void Dispose() override {
    // Writes a line just when the manager still held the fight, so disposing it twice is told
    // once.
    if (_combats->TryRemove(*this)) {
      told.push_back("dispose " + _name);
    }
  }
  void Leave() override {
    // Written before Dispose, hence the fixed pair "leave x", "dispose x".
    told.push_back("leave " + _name);
    Dispose();
  }

  CombatStates state = CombatStates::Process;
  bool isOnScreen = true;

 private:
  void OnMade() override { _combats->Add(this); }

  const Ref<CombatManager> _combats;
  const std::string _name;
  const bool _isWilling;
  bool _isRun = false;
};

class PlainLocation final : public Object, public ILocation {
 public:
  // Waits for nothing, so going on to this location can't hold up a recovery.
  Task<> ForwardLocation() override { co_return; }
};

class ClientStateTest : public WholeGame {
 protected:
  ClientStateTest() { told.clear(); }
};

TEST(CombatManager, EndsWhatIsLeft) {
  told.clear();
  const auto manager = Make<CombatManager>(Ref<IGame>());
  EXPECT_THROW(manager->StopCurrentCombat(), std::logic_error);
  const auto a = Make<PlainCombat>(manager, "a");
  const auto b = Make<PlainCombat>(manager, "b");
  const auto c = Make<PlainCombat>(manager, "c");
  EXPECT_TRUE(RunOrLeave(b));
  // The fight added last is the current one, even though b is the one that runs.
  EXPECT_TRUE(c->IsCurrent());
  manager->StopCurrentCombat();
  EXPECT_TRUE(b->IsCurrent());
  manager->Deinit();
  EXPECT_FALSE(manager->CurrentCombat());
  // Only b was run, so only b is stopped before it is disposed. StopCurrentCombat took c away and
  // made b current; Deinit then ended a and b.
  EXPECT_THAT(told, ElementsAre("dispose c", "dispose a", "stop b", "dispose b"));
}

/// Whatever the player was doing, he sees something.
TEST_F(ClientStateTest, NothingKeepsTheFirstSceneAway) {
  // TryRun returns false here, so RunOrLeave leaves the fight at once and the player must still
  // reach the world.
  ClientStateHandlers::AddFight(CLASH_COMBAT, [](const Ref<IGame>& game, const auto&) {
    RunOrLeave(Make<PlainCombat>(game->Get<CombatManager>(), "refused", false));
  });
  Start();
  ASSERT_TRUE(GetsIntoGame());
  for (const char* state :
       {"", "state: IDLE", "state: RT_COMBAT", "state: COMBAT", "state: COMBAT params: [ 0, 99 ]",
        "state: COMBAT params: [ 0, 8 ]", "state: PORTAL_COMBAT", "state: DUEL", "state: HORDE"}) {
    server.On(MAIN, GET_CLIENT_STATE, state);
    // The old game may still count as being in game, so the wait below also asks for a different
    // instance.
    const auto before = ::Game::Instance();
    IApp::Instance().GameRestart()->Restart(before);
    ASSERT_TRUE(test.RunUntil([&] { return ::Game::Instance() != before && IsInGame(); })) << state;
    EXPECT_THAT(SceneAppManager::Instance().CurrentScenes(),
                ElementsAre(Scenes::AppLoader, Scenes::WorldScene))
        << state;
  }
  // A single pair for nine states: one of them reaches the handler above, and the others make no
  // such fight.
  EXPECT_THAT(told, ElementsAre("leave refused", "dispose refused"));
}

/// The server sends away whoever isn't logged in, and then all starts anew.
TEST_F(ClientStateTest, NobodyAsksForAnythingBeforeTheSessionIsBack) {
  Start();
  ASSERT_TRUE(GetsIntoGame());
  const auto game = ::Game::Instance();
  // Asks as soon as the line is open, which is before the login is done. The count below shows
  // that this early request adds nothing to what the server gets.
  ServerConnection::Get().OnStateChangedEvent() += [&](const ConnectionState& state) {
    if (state.State == ConnectionStates::OPEN) {
      ServiceFactory::GetService<MainService>()->GetClientState();
    }
  };
  const int before = Count(MAIN, GET_CLIENT_STATE);
  server.Cut();
  ASSERT_TRUE(test.RunUntil([&] { return Count(MAIN, GET_CLIENT_STATE) > before; }));
  // Leaves time for a second request to arrive, which would otherwise go unnoticed.
  test.Advance(0.1);
  EXPECT_EQ(Count(MAIN, GET_CLIENT_STATE), before + 1) << "only what follows the login";
  // The session is resumed within the same game, not restarted.
  EXPECT_EQ(::Game::Instance(), game);
}

TEST_F(ClientStateTest, EndsTheFightThatIsOverWithIt) {
  Start();
  ASSERT_TRUE(GetsIntoGame());
  const auto combats = ::Game::Instance()->Get<CombatManager>();
  struct {
    // isUnseen puts the fight behind by the manager, while isOnScreen is what the fight says of
    // itself. The first two cases differ in the former alone: on IDLE a waiting fight is left, but
    // kept if it was put behind.
    const char* state;
    CombatStates fight;
    bool isOnScreen;
    bool isUnseen;
    bool isLeft;
  } const cases[] = {
      {"state: IDLE", CombatStates::Await, false, false, true},
      {"state: IDLE", CombatStates::Await, false, true, false},
      {"state: COLOSSUS_COMBAT", CombatStates::Process, true, false, true},
      {"state: COMBAT params: [ 0, 99 ]", CombatStates::Await, false, true, true},
      // Else it would lie dead behind the window of what the player does now.
      {"state: DUEL", CombatStates::Process, true, false, true},
      // One that was lost before it was joined, as by who wanted to watch.
      {"state: GLADIATORS_TOURNAMENT_VIEWER", CombatStates::Await, true, false, true},
      // The player still reads how it has ended.
      {"state: DUEL", CombatStates::Complete, true, false, false},
      // It may be that very duel, which still waits.
      {"state: DUEL", CombatStates::Await, false, false, false},
  };
  for (const auto& [state, fight, isOnScreen, isUnseen, isLeft] : cases) {
    SCOPED_TRACE(state);
    const auto combat = Make<PlainCombat>(combats, "one");
    combat->state = fight;
    combat->isOnScreen = isOnScreen;
    if (isUnseen) {
      combats->PutBehind(*combat);
    }
    protocol::main::ProtoGetClientStateAns answer;
    practice::ReadText(state, "the test's state", answer);
    // Handled directly, without a server's round trip, so the outcome can be read on the next
    // line.
    ClientStateHandlers::Handle(::Game::Instance(), answer);
    EXPECT_EQ(!combats->CurrentCombat(), isLeft);
    // Takes away a fight that was kept, so the next case begins with none; for one already left it
    // does nothing.
    combat->Dispose();
  }
}

TEST_F(ClientStateTest, AFightIsTakenUpAfterALostLine) {
  Start();
  ASSERT_TRUE(GetsIntoGame());
  const auto combats = ::Game::Instance()->Get<CombatManager>();
  ClientStateHandlers::AddFight(
      CLASH_COMBAT, [&](const Ref<IGame>&, const auto&) { RunOrLeave(Make<PlainCombat>(combats, "new")); });
  IApp::Instance().Get<ConnectionManager>()->RecoveryConnection().Location = Make<PlainLocation>();
  int changes = 0;
  const auto states = ::Game::Instance()->Get<ClientStateManager>();
  // Counts over the whole test and must stay at zero: a recovery replaces the current state
  // without raising this event.
  states->OnClientStateChangedEvent += [&](auto&, auto&) { ++changes; };
  constexpr const char* FIGHT = "state: COMBAT params: [ 0, 8 ]";
  struct {
    const char* state;
    // None means that no old fight is made for the case.
    CombatStates known;
    bool isLeft;
    bool isTakenUp;
  } const cases[] = {
      // He was attacked meanwhile, and no other fight would let him in.
      {FIGHT, CombatStates::None, false, true},
      {"state: COMBAT params: [ 3000, 8 ]", CombatStates::None, false, true},
      {FIGHT, CombatStates::Complete, true, true},
      {FIGHT, CombatStates::Process, true, true},
      // He still reads how it has ended.
      {"state: IDLE", CombatStates::Complete, false, false},
      {"state: IDLE", CombatStates::Process, true, false},
  };
  for (const auto& [state, known, isLeft, isTakenUp] : cases) {
    SCOPED_TRACE(std::string(state) + ", known: " + std::to_string(static_cast<int>(known)));
    told.clear();
    if (known != CombatStates::None) {
      // No reference is kept here; the manager holds the fight since it was made.
      Make<PlainCombat>(combats, "old")->state = known;
    }
    server.On(MAIN, GET_CLIENT_STATE, state);
    const auto before = states->CurrentState();
    server.Cut();
    // The same state text comes twice in a row, so the wait relies on each answer giving a state
    // that differs from the one before, whatever it says.
    EXPECT_TRUE(test.RunUntil([&] { return states->CurrentState() != before; }));
    test.Advance(0.1);
    // The flag counts as 1 or 0, so a fight that is to be left must be left exactly once.
    EXPECT_EQ(std::ranges::count(told, "leave old"), isLeft);
    EXPECT_EQ(combats->CurrentCombat() && combats->CurrentCombat()->IsRun(), isTakenUp);
    // Goes over a copy, because Dispose removes the fight from the manager's own list.
    for (const auto& combat : std::vector(combats->Combats())) {
      combat->Dispose();
    }
  }
  EXPECT_EQ(changes, 0);
}

}  // namespace
