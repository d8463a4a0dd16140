/*
 * Plays whole fights on the screen against a practice server and checks that both agree. A finger
 * drags and taps at real places of the screen, while the state of the server is read and changed
 * inside server.Do. In between, the tests run frames until a condition holds, above all until the
 * field is open, because stones can be compared only when none is moving. On this base they cut
 * the line, leave during events, let two fights meet and count the objects that stay.
 */
#include <random>

#include "combat/core/CombatController.h"
#include "combat/core/MakeParts.h"
#include "combat/panels/SpellFieldFigure.h"
#include "combat/scene/AbstractCombatView.h"
#include "engine/draw/Camera.h"
#include "engine/testing/Finger.h"
#include "framework/time/BackTime.h"
#include "net/services/CombatService.h"
#include "net/services/ServiceFactory.h"
#include "practice/server/Console.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModMain.pb.h"
#include "session/login/SilentServer.h"
#include "tests/combat/Arena.h"
#include "tests/combat/Deserter.h"
#include "ui/elements/IndexButtonBasic.h"

using namespace protocol::combat;
using practice::Fights;
using practice::Referee;
using protocol::consts::STONE_GAME;

namespace {

/// A fight on the screen, against a practice game that loses no time.
class WholeFight : public Arena {
 protected:
  // Set before a test begins its first fight. With no pace and no thinking time the rival answers
  // at once, and the tests wait for the client alone.
  WholeFight() {
    server.Do([&] {
      auto& rules = server.Remembered<practice::FightRules>(practice::GameServer::EVERYBODY);
      rules.pace = 0;
      rules.thought = std::chrono::milliseconds(0);
    });
  }

  // Looked up afresh at each call, since the view comes and goes with its fight. It is empty when
  // there is none, and Field() needs one.
  static Ref<OneOnOneCombatView> View() { return World::Get().Root().GetBelow<OneOnOneCombatView>(); }
  static GameFieldComponent& Field() { return View()->GameField(); }
  // The order counts: Field() may be asked only after View() has been found.
  static bool IsFieldOpen() { return IsFought() && View() && Field().IsInteractive(); }
  static bool IsResultShown() {
    return View() && View()->GameOverView().GetObject().IsActive() && Fight() &&
           Fight()->GetState() == CombatStates::Complete;
  }

  /// A digit for each stone, column by column.
  static std::string SeenStones() {
    std::string stones;
    for (const auto cell : practice::StoneField::All()) {
      const auto stone = Field().TryGetStoneComponentByCoords(cell.x, cell.y);
      // A cell without a stone gives 0. The cells come in the same order as in TrueStones, so the
      // two strings can be compared directly.
      stones += std::to_string(stone ? stone->StoneType() : 0);
    }
    return stones;
  }
  // Needs a fight that is current on the server.
  std::string TrueStones() {
    std::string stones;
    server.Do([&] {
      for (const auto cell : practice::StoneField::All()) {
        stones += std::to_string(server.Remembered<Fights>().Current()->Field().At(cell));
      }
    });
    return stones;
  }
  void FillPurse() {
    practice::Obey(server, "purse energy: 25");
    // Filling the purse on the server isn't enough. The client has to hear of it, so this runs
    // until its own user has the 25.
    ASSERT_TRUE(test.RunUntil(
        [] { return ::Game::Instance()->Get<UserManager>()->User()->Money()->energy() >= 25; }));
  }
  template <class F>
  void DoInFight(F work) {
    server.Do([&] {
      auto& fights = server.Remembered<Fights>();
      // The server may be done with a fight that the screen still shows. Then the work is left
      // out.
      if (fights.Current()) {
        work(fights);
      }
    });
  }

  // Made to be called from the conditions of RunFastUntil, which are asked again and again. While
  // the field is closed it does nothing, and DoInFight passes over a fight that is already gone.
  void EndIfOpen() {
    if (IsFieldOpen()) {
      DoInFight([](Fights& fights) { fights.End(true); });
    }
  }

  void Drag(int column, int row, int toColumn, int toRow) {
    finger.Drag(PlaceOf(column, row), PlaceOf(toColumn, toRow));
  }
  /// A swap that makes a line.
  void Move() {
    // The server's field names the swap, so it makes a line as long as the screen shows the same
    // stones. Without a current fight the swap stays all zeros, and the drag ends in the cell
    // where it began.
    practice::StoneField::Swap swap{};
    DoInFight([&](Fights& fights) { swap = fights.Current()->Field().Moves(1).front(); });
    Drag(swap.from.x, swap.from.y, swap.to.x, swap.to.y);
  }
  static Vector2 PlaceOf(int column, int row) {
    // The cell times the cell size is a point in the field's own space, which goes through the
    // world to the screen. It is worked out for each touch, so it follows the field and the
    // camera.
    return Vector2(Camera::Main()->ToScreen(
        Field().GetObject().ToWorld()(Vector3{GameFieldInfo::CellSize * static_cast<float>(column),
                                              GameFieldInfo::CellSize * static_cast<float>(row), 0})));
  }

  std::vector<std::string> Faults() const {
    // Gives the texts and not their number, so a failed expectation prints what was thrown.
    std::vector<std::string> faults;
    for (const auto& entry : test.log) {
      if (entry.kind == Log::Kind::EXCEPTION) {
        faults.push_back(entry.text);
      }
    }
    return faults;
  }

  Finger finger{test};
};

TEST_F(WholeFight, ShowsTheServersStonesWhateverThePlayerDoes) {
  Enter();
  ASSERT_TRUE(Attack());
  // A fixed seed makes each run the same. The remainder is taken instead of a standard
  // distribution, whose results may differ between libraries.
  std::mt19937 random(5);
  const auto any = [&](int count) { return static_cast<int>(random() % static_cast<unsigned>(count)); };
  int casts = 0;
  for (int i = 0; i < 30; ++i) {
    SCOPED_TRACE(i);
    ASSERT_TRUE(test.RunFastUntil(IsFieldOpen));
    // Asked when the field is open again, so it judges what the turn before has left on both
    // sides.
    ASSERT_EQ(SeenStones(), TrueStones());
    // Nobody falls before all has been tried.
    DoInFight([](Fights& fights) {
      for (const int side : {0, 1}) {
        fights.Current()->Set(side, Referee::HEALTH, 1000);
        fights.Current()->Set(side, Referee::MANA, 1000);
      }
      fights.Tell();
    });
    // From 0 to 4, which leaves room for the neighbour one further on, at most 5.
    const int column = any(5);
    const int row = any(5);
    const auto whirlwind = View()->Spells().back()->Data();
    // Turns 0, 3, 6 and so on, ten of the thirty, try a random swap. The others cast the spell if
    // the mana arrives and it can be used, and otherwise play a real line.
    if (i % 3 == 0) {
      // Most make no line.
      const bool isUpward = any(2) == 0;
      Drag(column, row, column + (isUpward ? 0 : 1), row + (isUpward ? 1 : 0));
    } else if (test.RunUntil([&] { return whirlwind->Player->CurrentMana() > 30; }) && whirlwind->CanUse()) {
      // The tap chooses the spell, then its figure is dragged to the target. A frame passes before
      // the release, so that the game sees the finger in its new place. A cooldown above zero
      // shows that the cast was accepted.
      finger.Tap(*View()->Spells().back());
      finger.Press(Finger::PointOf(Field().SpellFieldFigure()));
      finger.MoveTo(PlaceOf(column, row));
      test.StepFrame();
      finger.Release();
      ASSERT_TRUE(test.RunFastUntil([&] { return whirlwind->Cooldown() > 0; }));
      ++casts;
    } else {
      Move();
    }
  }
  // Without this the spell could be passed over in all the turns and the test would still succeed.
  EXPECT_GT(casts, 2);
  EXPECT_THAT(Faults(), testing::IsEmpty());
}

TEST_F(WholeFight, GoesOnAfterALostLineAtEachOfItsStages) {
  Enter();
  // A fight is played for each entry, and the line is cut when its condition holds. Some
  // conditions also act: the sixth makes one move and is true from then on, the seventh goes on
  // moving until it meets a closed field during the fight, and the last two end the fight
  // themselves.
  const std::function<bool()> stages[] = {
      [] { return true; },
      [this] { return Count(STONE_GAME, PUT_JOIN_REQUEST) > 0; },
      [] { return Fight()->GetState() == CombatStates::Await; },
      [] { return !IsWorldShown(); },
      IsFought,
      [this] {
        if (!IsFieldOpen()) {
          return false;
        }
        Move();
        return true;
      },
      [this] {
        if (IsFieldOpen()) {
          Move();
        }
        return IsFought() && View() && !IsFieldOpen();
      },
      [this] {
        EndIfOpen();
        return Fight()->GetState() == CombatStates::Complete;
      },
      [this] {
        EndIfOpen();
        return IsResultShown();
      },
  };
  for (size_t i = 0; i < std::size(stages); ++i) {
    SCOPED_TRACE(i);
    FillPurse();
    ASSERT_TRUE(Search());
    ASSERT_TRUE(test.RunFastUntil(stages[i]));
    // Counted before the cut, so that only a later question ends the wait: the client is back and
    // asks where it stands.
    const int asked = Count(protocol::consts::MAIN, protocol::main::GET_CLIENT_STATE);
    server.Cut();
    ASSERT_TRUE(test.RunFastUntil(
        [&] { return Count(protocol::consts::MAIN, protocol::main::GET_CLIENT_STATE) > asked; }));
    test.Advance(0.5);
    // Three outcomes are accepted after the return: the world without a fight, the result on the
    // screen, or a field that is open again. In the last case the stones must still be the
    // server's.
    const auto isOver = [] { return (!Fight() && IsWorldShown()) || IsResultShown(); };
    ASSERT_TRUE(test.RunFastUntil([&] { return isOver() || IsFieldOpen(); }));
    if (IsFieldOpen()) {
      EXPECT_EQ(SeenStones(), TrueStones());
      DoInFight([](Fights& fights) { fights.End(false); });
      // If the fight is just being joined anew, it is over without a result.
      ASSERT_TRUE(test.RunFastUntil(isOver));
    }
    // A fight with a result stays until its window is closed, so the request to close is raised by
    // hand.
    if (Fight()) {
      View()->GameOverView().CloseRequestEvent(Ref<CombatGameOverView>(&View()->GameOverView()));
    }
    ASSERT_TRUE(test.RunFastUntil([] { return !Fight() && IsWorldShown(); }));
    // Drops what the server may still have, so that the next stage doesn't begin with the remains
    // of this one.
    server.Do([&] { server.Remembered<Fights>().Cancel(); });
  }
}

/// A round of a cup, which the server begins when it likes.
class RoundController final : public CombatController {
 public:
  using CombatController::CombatController;

 protected:
  // Asks nothing of the server. The tests call the fight with Fights::Begin.
  void RequestFight() override { WaitForCall(); }
};

class Round final : public AbstractCombat {
 public:
  using AbstractCombat::AbstractCombat;

 protected:
  void InitMVC() override {
    // The controller is the one part made for these tests, the model, the events and the mediator
    // are those of the game.
    MakeParts<CombatModel, ::CombatEvents, RoundController, OneOnOneCombatViewMediator>(
        {{Scenes::ArenaCombatScene}}, MakeDependencies(), ServiceFactory::GetService<CombatService>());
  }
};

TEST_F(WholeFight, AMonsterIsFoughtWhileACupsRoundWaits) {
  Enter();
  const auto user = game->Get<UserManager>()->User();
  // The player's data stands on both sides, and there is no BackTime. Who the rival is comes
  // later, with the mode that the server begins.
  const auto round = Make<Round>(game, user, user, Ref<BackTime>());
  ASSERT_TRUE(RunOrLeave(round));
  // Nobody takes the server for silent.
  test.Advance(SilentServer::PATIENCE + 0.5);
  EXPECT_FALSE(IsShown("START/SILENT_SERVER"));

  ASSERT_TRUE(Attack());
  ASSERT_TRUE(test.RunFastUntil(IsFieldOpen));
  // The round has made way for the monster but isn't over: the same object has to become current
  // further down.
  EXPECT_FALSE(round->IsCurrent());
  Move();
  ASSERT_TRUE(test.RunFastUntil([this] {
    EndIfOpen();
    return IsResultShown();
  }));

  server.Do([&] {
    practice::FightMode mode;
    mode.rival = practice::FighterOfMonster(server, 101);
    // Begin gives 0 when the fight has been taken on.
    EXPECT_EQ(server.Remembered<Fights>().Begin(std::move(mode), {}, {}), 0);
  });
  ASSERT_TRUE(test.RunFastUntil([&] { return round->IsCurrent() && IsFieldOpen(); }));
  EXPECT_EQ(SeenStones(), TrueStones());
  Move();
  ASSERT_TRUE(test.RunFastUntil([this] {
    EndIfOpen();
    return IsResultShown();
  }));
  EXPECT_THAT(Faults(), testing::IsEmpty());
}

TEST_F(WholeFight, ShowsItsResultWhateverHasComeBefore) {
  Enter();
  const auto user = game->Get<UserManager>()->User();
  ASSERT_TRUE(RunOrLeave(Make<Round>(game, user, user, Ref<BackTime>())));
  server.Do([&] {
    practice::FightMode mode;
    mode.rival = practice::FighterOfMonster(server, 101);
    // Of these two no panel tells.
    mode.mates = {practice::FighterOf(server, 11)};
    mode.rivals = {practice::FighterOfMonster(server, 102)};
    EXPECT_EQ(server.Remembered<Fights>().Begin(std::move(mode), {}, {}), 0);
  });
  ASSERT_TRUE(test.RunFastUntil(IsFieldOpen));
  // Two field changes that carry nothing but their type arrive before the true end. They may
  // neither throw nor keep the result from being shown.
  for (const auto type : {GAME_OVER, SWAP}) {
    ProtoFieldChangedEvt news;
    news.set_type(type);
    server.Push(STONE_GAME, FIELD_CHANGED, news);
  }
  DoInFight([](Fights& fights) { fights.End(true); });
  ASSERT_TRUE(test.RunFastUntil(IsResultShown));
  EXPECT_THAT(Faults(), testing::IsEmpty());
}

/// What a mode's own classes see of a fight.
struct Insight : AbstractCombat {
  static Ref<::CombatEvents> EventsOf(const ICombat& combat) {
    // The member is named through Insight, which as a derived class may reach what AbstractCombat
    // protects, but the pointer is applied to any AbstractCombat. So no Insight has to be made.
    // The cast throws std::bad_cast for a fight that isn't an AbstractCombat.
    return (dynamic_cast<const AbstractCombat&>(combat).*&Insight::Controller)()->Events();
  }
};

TEST_F(WholeFight, IsLeftForTheWorldInsideEachEvent) {
  Enter();
  bool isOver = false;
  // The moment, handed to the deserter, grows by one with each fight. The loop ends with the first
  // fight that is still there after the taps and the move, as then no event was left at which to
  // go. So the number of events needn't be known here.
  for (int moment = 0; !isOver; ++moment) {
    SCOPED_TRACE(moment);
    FillPurse();
    ASSERT_TRUE(Attack());
    const auto deserter = Make<Deserter>();
    deserter->moment = moment;
    deserter->combat = Fight();
    const auto events = Insight::EventsOf(*Fight());
    // Adds the one handler to each event of the list. It is a fold because the events differ in
    // type. An event that isn't named here isn't tried.
    const auto listen = [&](auto&... all) { ((all += {deserter, &Deserter::Hear}), ...); };
    listen(events->InitEvent, events->CombatTerminatedEvent, events->FinishAwaitCombat,
           events->CombatGameEvents, events->CombatGameEventsFinish, events->SkillsWorkedEvents,
           events->RequestPrepareView, events->SwitchTurn, events->SwapStonesRequest, events->CooldownChanged,
           events->SpellUsed, events->SpellApplied, events->SelectedSpellChanged, events->EffectsChanged,
           events->UserSkillsChanged, events->UserBalanceChanged, events->ChatEvent);
    const auto isLeft = [] { return !Fight(); };
    const auto isFree = [&] { return isLeft() || IsFieldOpen(); };
    ASSERT_TRUE(test.RunFastUntil(isFree));
    // Any event so far may have ended the fight, so this is asked again before the view is
    // touched.
    if (!isLeft()) {
      finger.Tap(*View()->Spells().back());
      finger.Tap(*View()->Spells().back());
    }
    if (!isLeft()) {
      Move();
      ASSERT_TRUE(test.RunFastUntil(isFree));
    }
    isOver = !isLeft();
    EndOnServer();
    // The old view has to be gone as well, or View() could find it during the next fight.
    ASSERT_TRUE(test.RunFastUntil([&] { return isLeft() && IsWorldShown() && !View(); }));
    deserter->combat = nullptr;
  }
  EXPECT_THAT(Faults(), testing::IsEmpty());
}

TEST_F(WholeFight, LeavesNothingOfItsSceneBehind) {
  Enter();
  // The first one also leaves the templates from which it was made.
  std::map<std::string, int> afterFirst;
  // Two equal fights: the first gives the numbers to measure by, and the second may not add to
  // them.
  for (const bool isFirst : {true, false}) {
    FillPurse();
    ASSERT_TRUE(Search());
    ASSERT_TRUE(test.RunFastUntil(IsFieldOpen));
    Move();
    ASSERT_TRUE(test.RunFastUntil([this] {
      EndIfOpen();
      return IsResultShown();
    }));
    View()->GameOverView().CloseRequestEvent(Ref<CombatGameOverView>(&View()->GameOverView()));
    ASSERT_TRUE(test.RunFastUntil([] { return !Fight() && IsWorldShown(); }));
    // Gives what is destroyed with a delay the time to go before the objects are counted.
    test.Advance(1);
    // Not const, because [] enters a missing name with 0, which is the right count for it.
    auto left = LiveObjects();
    if (isFirst) {
      afterFirst = std::move(left);
      continue;
    }
    for (const char* name :
         {"OneOnOneCombatView", "CombatPlayerView", "GameFieldComponent", "StoneComponent"}) {
      EXPECT_EQ(left[name], afterFirst[name]) << name;
    }
  }
}

}  // namespace
