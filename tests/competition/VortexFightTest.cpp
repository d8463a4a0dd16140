/*
 * Checks the squad fight and how fights look on screen. The squad tests replace the controller's
 * request with nothing, hand it a finished answer for joining and then raise the service's events
 * directly, so that each message arrives exactly when the test wants it. The scene tests copy
 * templates into an empty world and compare positions as the camera shows them on several screen
 * sizes. The last tests cover the figures that take turns in front and the pointer that counts
 * down a turn.
 */
#include "combat/panels/FighterFigure.h"
#include "competition/vortex/SquadStage.h"
#include "competition/vortex/TurnStatePointerArrows.h"
#include "competition/vortex/VortexCombatController.h"
#include "engine/draw/Camera.h"
#include "engine/EnumNames.h"
#include "engine/scene/Templates.h"
#include "engine/testing/Finger.h"
#include "engine/ui/Canvas.h"
#include "framework/bus/CombatScope.h"
#include "framework/screen/AppSize.h"
#include "framework/screen/GameScaler.h"
#include "net/services/PartyCombatService.h"
#include "protocol/ModPartyCombat.pb.h"
#include "session/audio/IGameAudio.h"
#include "tests/combat/ScriptedFight.h"

using namespace protocol::combat;
using testing::ElementsAre;
namespace party = protocol::partycombat;

namespace {

// Opens HandleJoined to the tests and sends no request of its own, so a fight starts only with the
// answer a test passes in.
class SquadController final : public VortexCombatController {
 public:
  using VortexCombatController::HandleJoined;
  using VortexCombatController::VortexCombatController;

 private:
  void RequestFight() override {}
};

class SquadCombat final : public AbstractCombat {
 public:
  SquadCombat(Ref<IGame> game, Ref<UserData> user, Ref<PartyCombatService> service, Ref<ScriptedUsers> users)
      : AbstractCombat(std::move(game), user, user, {}),
        _service(std::move(service)),
        _users(std::move(users)) {}

  Ref<VortexCombatModel> Model() const { return As<VortexCombatModel>(AbstractCombat::Model()); }
  Ref<SquadController> Controller() const { return As<SquadController>(AbstractCombat::Controller()); }

 private:
  void InitMVC() override {
    // The cache of users has to be replaced before the parts are made from these dependencies.
    const auto dependencies = MakeDependencies(Make<CombatPlayerFactoryOf<VortexCombatPlayer>>(),
                                               Make<CombatSpellDataFactoryOf<VortexCombatSpellData>>());
    dependencies->UserCache = _users;
    // The service is handed over as a new reference, because the member has to keep its own.
    MakeParts<VortexCombatModel, VortexCombatEvents, SquadController, ScriptedMediator>(
        {{Scenes::VortexCombatScene}}, dependencies, Ref(_service));
  }

  Ref<PartyCombatService> _service;
  Ref<ScriptedUsers> _users;
};

/// The player and 3 fight against 2 and 4. The player knows the spells 11 and 12.
class SquadFight : public ScriptedFight {
 protected:
  SquadFight() {
    squads->TryRun();
    // Adds two more players to the common answer: 3 on side 1 and 4 on side 2.
    squads->Controller()->HandleJoined(0, Record<JoinToCombatInfo>(JOINED + R"(
        players { user_info { user_id: 3 } user_side: 1 }
        players { user_info { user_id: 4 } user_side: 2 })"));
    test.Advance(1);
    user->SetMoney(protocol::ResourceSet());
  }
  // Raises the event of the service as if the server had announced whose turn it is.
  void Turn(uint64_t userId) {
    party->SwitchTurnEvent(Record<ProtoSwitchTurnEvt>("user_id: " + std::to_string(userId)));
  }
  Ref<CombatSpellData> Spell(size_t index) const { return squads->Model()->MyPlayer()->Spells().at(index); }

  // Has to stand before the combat: members are initialised in the order of their declaration, and
  // the combat takes this service.
  Ref<PartyCombatService> party = Make<PartyCombatService>();
  Ref<SquadCombat> squads = Make<SquadCombat>(game, user, party, users);
};

TEST_F(SquadFight, SpellsMayBeCastInAFriendsTurnByWhoStillStands) {
  std::vector<std::string> seen;
  // Notes whether the first spell can be used at the moment of the event, so the spells must be up
  // to date before the listeners hear of the turn.
  squads->Controller()->Events()->SwitchTurn +=
      [&](TurnStates state) { seen.push_back(TurnStates_Name(state) + (Spell(0)->CanUse() ? " +" : " -")); };
  // A friend, an enemy, the player, and an id that takes no part. The last one gives NO_TURN and
  // locks the spells.
  for (const uint64_t id : {3, 2, 1, 9}) {
    Turn(id);
  }
  party->SkillsChangedEvent(Record<party::ProtoSkillsChangedEvt>(R"(
      player_skills { user_id: 1 skills: [{}, {absolute_value: 100}, {absolute_value: 40}, {}, {absolute_value: 20}] })"));
  // The same friend's turn as at first, but after the new skills the player no longer stands, and
  // the spell is locked.
  Turn(3);
  EXPECT_THAT(seen,
              ElementsAre("LEFT_PLAYER +", "RIGHT_PLAYER -", "MY_TURN +", "NO_TURN -", "LEFT_PLAYER -"));
  EXPECT_TRUE(As<VortexCombatPlayer>(squads->Model()->TryGetPlayer(3))->IsTurn);
}

TEST_F(SquadFight, SpellsThatAreNotNamedKeepResting) {
  const auto rest = [&](const std::string& items) {
    party->CooldownChangedEvent(Record<ProtoSpellCoolDownChangedEvt>(items));
  };
  rest("items { spell_key { spell_id: 11 } value: 3 }");
  // Names spell 12 and one that the player doesn't know. The unknown one is passed over, and spell
  // 11 isn't reset for being left out.
  rest("items { spell_key { spell_id: 12 } value: 1 } items { spell_key { spell_id: 99 } value: 5 }");
  // 3 from the first message and 1 from the second. Had the second one cleared spell 11, the sum
  // would be 1.
  EXPECT_EQ(Spell(0)->Cooldown() + Spell(1)->Cooldown(), 4u);
}

TEST_F(SquadFight, ItsEndIsToldOnceAndNamesThePlayer) {
  int told = 0;
  // A win adds 1 and a defeat 100, so a total of 1 proves one single report, and that of a win.
  const auto count = Callback<void(const CombatScope::CombatFinishedEventArgs&)>(
      [&](const auto& args) { told += args.IsWin ? 1 : 100; });
  bus->CombatScope->CombatFinishedEvent += count;
  const auto end =
      Record<party::ProtoCombatCompleteEvt>("is_win: true opponent_id: 4 player_profit { experience: 7 }");
  party->CombatCompleteEvent(end);
  party->CombatCompleteEvent(end);
  // The handler refers to a local variable, so it has to be off the bus before the test returns.
  bus->CombatScope->CombatFinishedEvent -= count;
  EXPECT_EQ(told, 1);
  const auto& gameOver = squads->Model()->GameOver;
  // The player is entered here although the fight was won.
  EXPECT_EQ(gameOver->LoosePlayer, squads->Model()->MyPlayer());
  EXPECT_EQ(gameOver->PlayerProfit.Data->experience(), 7);
  // Nobody answers this service.
  squads->Model()->RewardsGotCount = 1;
}

/// Fights as the screen of a player shows them.
class FightScenes : public testing::Test {
 protected:
  // One wide screen and three tall ones, with different proportions.
  static constexpr std::array<ScreenSize, 4> SCREENS{{{1280, 720}, {600, 900}, {1080, 1920}, {2160, 3840}}};

  FightScenes() {
    const auto screen = SceneObject::New("Screen");
    screen->Add<AppSize>();
    screen->Add<GameScaler>();
  }
  // The short wait lets the scene adapt to the new size before anything is measured.
  void ShowOn(const ScreenSize& screen) {
    test.device.screen = screen;
    test.Advance(0.1);
  }

  // Declared before the world, so that the engine exists when the first object is made and is
  // still there when the last one goes.
  TestEngine test;
  Ref<SceneObject> world = SceneObject::New("World");
};

TEST_F(FightScenes, ShowTheWholeFieldOnEveryScreen) {
  for (const char* text : {"<FightScene/>", "<SquadScene/>"}) {
    const auto scene = Templates::Get().Parse(text)->Copy(world.Get());
    // Taken once for all sizes: this holds as long as the field itself stays where it is and only
    // the view adapts.
    const auto toWorld = scene->GetBelow<GameFieldComponent>()->GetObject().ToWorld();
    for (const ScreenSize& size : SCREENS) {
      ShowOn(size);
      const Rect all{0, 0, static_cast<float>(size.width), static_cast<float>(size.height)};
      // In units of cells, measured from their centres: half a cell beyond cells 0 and 5 gives the
      // outer corners of a field of six by six.
      for (const Vector2 corner : {Vector2{-0.5f, -0.5f}, {5.5f, 5.5f}}) {
        const Vector2 place = toWorld(corner * GameFieldInfo::CellSize);
        EXPECT_TRUE(all.Contains(Camera::Main()->ToScreen(place)))
            << text << " " << size.width << "x" << size.height;
      }
    }
    // Removed before the next scene is copied, so the two never share the world.
    scene->Destroy();
  }
}

TEST_F(FightScenes, FightersAreStruckAndSpeakWhereTheyAreSeen) {
  const auto scene = Templates::Get().Parse("<FightScene/>")->Copy(world.Get());
  const auto view = scene->GetBelow<OneOnOneCombatView>();
  // As they stand once the fight has begun.
  const std::array feet{scene->Find("left")->Position(), scene->Find("right")->Position()};
  const std::array targets{scene->Find("canvas/leftPower"), scene->Find("canvas/rightPower")};
  const std::array bubbles{&view->LeftPlayerChat(), &view->RightPlayerChat()};
  for (const ScreenSize& size : SCREENS) {
    for (size_t side = 0; side < feet.size(); ++side) {
      SceneObject& bubble = bubbles[side]->GetObject();
      // Switched on before the size changes, so that the bubble takes part in the new layout.
      bubble.SetActive(true);
      ShowOn(size);
      // Tells whether the object's centre lies above this fighter's feet: at most 60 to either
      // side and between the two heights. The box is given in the world and compared on the
      // screen, since the object belongs to the canvas.
      const auto stands = [&](SceneObject& object, float from, float to) {
        const Vector2 lower = Camera::Main()->ToScreen(feet[side] + Vector3{-60, from});
        const Vector2 upper = Camera::Main()->ToScreen(feet[side] + Vector3{60, to});
        return Rect::Between(lower, upper).Contains(object.GetRect().WorldRect().Center());
      };
      // Blows land between 100 and 300 above the feet, and speech begins above that, so the two
      // ranges don't overlap.
      EXPECT_TRUE(stands(*targets[side], 100, 300)) << side << " " << size.width << "x" << size.height;
      EXPECT_TRUE(stands(bubble, 300, 450)) << side << " " << size.width << "x" << size.height;
    }
  }
}

TEST(SquadStageTest, WhoFallsInFrontMakesWayForTheNext) {
  TestEngine test;
  const auto world = SceneObject::New("World");
  const auto stage =
      Templates::Get().FindObject("Templates/Fights/SquadFigures")->Copy(world.Get())->Get<SquadStage>();
  const auto first = stage->Add("");
  const auto second = stage->Add("");
  test.Advance(1);
  // Noted after a second, when the figures have come to rest, because the later checks ask for
  // exactly this position.
  const Vector3 front = first->GetObject().LocalPosition();
  EXPECT_NE(second->GetObject().LocalPosition(), front);
  // The figure in front gives up its place, and the second one has to arrive at precisely the same
  // spot.
  stage->MakeWay();
  test.Advance(2);
  EXPECT_EQ(second->GetObject().LocalPosition(), front);
  // Whoever acts meanwhile stays in front.
  stage->MakeWay();
  // Comes right after the call to make way and wins over it: the first figure ends up in front.
  stage->StepForward(first);
  test.Advance(2);
  EXPECT_EQ(first->GetObject().LocalPosition(), front);
}

// Counts the sounds chosen by their enum value and ignores music and sounds given as assets.
class HeardAudio final : public Object, public IGameAudio {
 public:
  void PlayMusic(PlayLists) override {}
  void PlaySound(Sounds) override { ++ticks; }
  void PlaySound(const Row<protocol::dic::AssetDic>&) override {}
  void StopMusic() override {}

  int ticks = 0;
};

TEST(SquadTurnTest, TicksOnlyForThePlayerAndKeepsTellingThatTimeIsUp) {
  TestEngine test;
  const auto canvas = SceneObject::New("Canvas");
  canvas->Add<Canvas>();
  const auto pointer = Templates::Get()
                           .FindObject("Templates/Fights/SquadTurn")
                           ->Copy(canvas.Get())
                           ->Get<TurnStatePointerArrows>();
  const auto audio = Make<HeardAudio>();
  int ends = 0;
  pointer->SetGameAudio(audio);
  pointer->TimeOutEvent += [&] { ++ends; };
  // After half a second 4.9 seconds are left, and these are shown as "05", not cut down to 04.
  pointer->SetTurnState(LEFT_PLAYER, 5.4f);
  test.Advance(0.5);
  EXPECT_TRUE(Finger::FindText("05"));
  test.Advance(4.5);
  // 5 of the 5.4 seconds are gone, so the last seconds have been passed in silence: it was another
  // player's turn.
  EXPECT_EQ(audio->ticks, 0);
  // The same side again: only the time begins anew.
  pointer->SetTurnState(MY_TURN, 4.5f);
  // A repeated state must not start a second countdown beside the first, which would double the
  // ticks.
  pointer->SetTurnState(MY_TURN, 4.5f);
  test.Advance(3);
  // From 4.5 down to 1.5 the clock passes 4, 3 and 2, which makes three ticks.
  EXPECT_EQ(audio->ticks, 3);
  EXPECT_EQ(ends, 0);
  test.Advance(4);
  // The time has been up for 2.5 seconds by now, and the event is raised again and again until
  // someone stops the pointer.
  EXPECT_GE(ends, 2);
  pointer->Stop();
  const int before = ends;
  test.Advance(3);
  // After Stop, three more seconds bring no further event.
  EXPECT_EQ(ends, before);
}

}  // namespace
