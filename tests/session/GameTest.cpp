/*
 * Checks how GameDefault starts its 53 managers one after the other and ends them again: in order,
 * while one keeps it waiting, in the midst of its own start, and when one fails. Vault and Broken
 * take the place of real managers through GameManagers::Add, which has to come before Init. Much
 * is read from the log, where the managers' steps are numbered, and the loading event gives the
 * same steps to the tests as they happen.
 */
#include <gmock/gmock.h>

#include "engine/scene/World.h"
#include "framework/AbstractController.h"
#include "framework/app/Feature.h"
#include "framework/app/Game.h"
#include "framework/bus/AppScope.h"
#include "framework/EventBus.h"
#include "protocol/Consts.pb.h"
#include "session/game/GameDefault.h"
#include "session/isles/IsleOpeners.h"
#include "session/managers/BankManager.h"
#include "session/managers/ClansManager.h"
#include "session/managers/WorldManager.h"
#include "tests/session/OwnManagers.h"
#include "tests/ui/TestApp.h"

using testing::HasSubstr;
using testing::Not;
using testing::StartsWith;

namespace {

class VaultEvents final : public AbstractMVCEvents {
 public:
  Event<> OpenedEvent;
};

class VaultController final : public AbstractController<AbstractModel, VaultEvents> {
 public:
  using AbstractController::AbstractController;
  // Plays the server's answer: completing the controller is what makes the Vault ready.
  void HandleAnswer() { CompleteInit(); }
};

/// A bank that is ready when its server has answered.
class Vault final : public BankManager {
 public:
  using BankManager::BankManager;

  Feature<AbstractModel, VaultEvents, VaultController> feature;
  int opened = 0;

  using GameManager::Rebuild;

 private:
  // Build comes first, since the events and the controller are taken from the feature, and Run
  // last, when the listeners are in place. The manager isn't ready on return; it becomes so at
  // InitEvent.
  void Start() override {
    feature.Build(Make<AbstractModel>(Ref<UserData>()));
    Listen(feature.Events, &VaultEvents::OpenedEvent, {this, &Vault::HandleOpened});
    ReadyAt(feature.Events, &VaultEvents::InitEvent);
    feature.Controller->Run();
  }
  void End() override { feature.End(); }
  void HandleOpened() { ++opened; }
};

class Broken final : public ClansManager {
 public:
  using ClansManager::ClansManager;

 private:
  void Start() override { throw std::runtime_error("no clan today"); }
};

class GameTest : public testing::Test {
 protected:
  // Also runs after tests that have ended the game themselves, so Deinit must bear being called
  // again.
  ~GameTest() override { game->Deinit(); }

  /// Without the time, one line after the other.
  std::string LogText() const {
    std::string text;
    for (const auto& entry : app.test.log) {
      // Cuts through the first "] ", so "[time] text" becomes "text". An entry without that mark
      // would lose its first letter instead.
      text += entry.text.substr(entry.text.find("] ") + 2) + "\n";
    }
    return text;
  }

  // Members go in reverse order, so the game and the bus are gone before the app and the managers'
  // table.
  OwnManagers managers;
  TestApp app;
  Ref<EventBus> bus = Make<EventBus>();
  Ref<GameDefault> game = Make<GameDefault>(Ref<IAuthDataProvider>());
};

TEST_F(GameTest, StartsAndEndsAllItsManagersInOrder) {
  std::vector<std::string> loaded;
  int32_t lastIndex = 0;
  bus->AppScope->GameLoadingEvent += [&](const AppScope::LoadingEventArgs& args) {
    EXPECT_EQ(args.Total, 53);
    loaded.push_back(args.Name);
    lastIndex = args.Index;
  };
  game->Init(app);
  EXPECT_TRUE(game->IsInit());
  ASSERT_EQ(loaded.size(), 53u);
  EXPECT_EQ(loaded.front(), "CombatManager");
  EXPECT_EQ(loaded.back(), "RoutingManager");
  // The event counts from 0, the log from 1: index 52 is step 53/53.
  EXPECT_EQ(lastIndex, 52);
  EXPECT_THAT(LogText(), HasSubstr("MANAGER_RoutingManager_53/53_INIT_COMPLETE\n"
                                   "Core.Gameplay.GameDefault_INIT_COMPLETED!"));

  app.test.log.clear();
  game->Deinit();
  game->Deinit();
  EXPECT_FALSE(game->IsInit());
  EXPECT_FALSE(game->Get<WorldManager>());
  // Two lines for each manager and one for the game make 107, so the second Deinit writes nothing.
  EXPECT_EQ(app.test.log.size(), 2 * 53 + 1u);
  // The end runs backwards from the manager started last.
  EXPECT_THAT(LogText(), StartsWith("MANAGER_RoutingManager_53/53_DE_INIT_START"));
  EXPECT_THROW(game->Application(), NullReference);
  // The test's own reference is the one left; a higher count would mean that something still holds
  // the ended game.
  EXPECT_EQ(game->RefCount(), 1);
}

TEST_F(GameTest, WaitsForAManagerAndHearsItOnce) {
  GameManagers::Add<BankManager, Vault>("BankManager");
  game->Init(app);
  const Ref<Vault> vault = game->Get<Vault>();
  EXPECT_EQ(game->Get<BankManager>(), vault);
  // Init has returned in the middle of the start, which stands still at this manager.
  EXPECT_EQ(game->Awaited(), vault);
  EXPECT_FALSE(game->IsInit());

  // Carries the start through the remaining managers before it returns.
  vault->feature.Controller->HandleAnswer();
  EXPECT_TRUE(game->IsInit());

  // Built anew, it is no step of the start, and hears its events once.
  vault->Rebuild();
  vault->Rebuild();
  vault->feature.Controller->HandleAnswer();
  vault->feature.Events->OpenedEvent();
  // A listener left over from before a rebuild would make this more than 1.
  EXPECT_EQ(vault->opened, 1);
  EXPECT_THAT(LogText(), Not(HasSubstr("54/53")));
}

TEST_F(GameTest, EndsWhileAManagerStarts) {
  GameManagers::Add<BankManager, Vault>("BankManager");
  game->Init(app);
  const Ref<Vault> vault = game->Get<Vault>();
  // Kept apart, so it can still be asked after the manager has ended its feature.
  const Ref<VaultController> controller = vault->feature.Controller;
  app.test.log.clear();
  game->Deinit();
  // Managers after the 27th were never started, so the end begins with the one that was still
  // starting.
  EXPECT_THAT(LogText(), StartsWith("MANAGER_BankManager_27/53_DE_INIT_START"));
  EXPECT_TRUE(controller->IsDisposed());
  // A late word of completion must not set the ended game's start going again.
  vault->InitCompleteEvent(*vault);
  EXPECT_THAT(LogText(), Not(HasSubstr("GameDefault_INIT_COMPLETED")));
}

/// The game ends inside each of the calls that its start makes.
TEST_F(GameTest, MayEndInsideItsOwnStart) {
  // The first step, one in the middle and the last.
  for (const int32_t last : {0, 30, 52}) {
    const auto other = Make<GameDefault>(Ref<IAuthDataProvider>());
    auto& event = bus->AppScope->GameLoadingEvent;
    const auto end = [&](const AppScope::LoadingEventArgs& args) {
      // Once the game has ended, no further step may be announced.
      EXPECT_LE(args.Index, last);
      if (args.Index == last) {
        other->Deinit();
      }
    };
    event += end;
    other->Init(app);
    // The handler refers to variables of this round and must be gone before they are.
    event.Clear();
    EXPECT_FALSE(other->IsInit());
    EXPECT_EQ(other->RefCount(), 1);
  }
  game->InitCompleteEvent += [](IGame& it) { it.Deinit(); };
  game->Init(app);
  EXPECT_FALSE(game->IsInit());
  // Gives anything put off until later the time to run against the ended game.
  app.test.Advance(2);
}

TEST_F(GameTest, GoesOnWithoutAManagerThatFails) {
  GameManagers::Add<ClansManager, Broken>("ClansManager");
  game->Init(app);
  EXPECT_TRUE(game->IsInit());
  EXPECT_THAT(LogText(), HasSubstr("no clan today"));
}

TEST_F(GameTest, LeavesAFailedManagerToWhoeverWatchesTheStart) {
  // With someone listening to StartFailedEvent, the start stops at the failed manager until
  // GoOnWithout is called; with nobody listening, as in the test before, it goes on by itself.
  GameManagers::Add<ClansManager, Broken>("ClansManager");
  std::string failed;
  game->StartFailedEvent += [&](GameManager& manager) { failed = manager.Name(); };
  game->Init(app);
  EXPECT_EQ(failed, "ClansManager");
  ASSERT_TRUE(game->Awaited());
  game->GoOnWithout(*game->Awaited());
  EXPECT_TRUE(game->IsInit());
}

TEST_F(GameTest, TellsWhatIsNotThereYet) {
  // No manager has this name, so the entry is reported in the log.
  GameManagers::Add<BankManager, Vault>("BankManger");
  game->Init(app);
  EXPECT_THAT(LogText(), HasSubstr("no row for BankManger"));

  app.test.log.clear();
  game->Get<ClansManager>()->ShowClanOfficeWindow();
  EXPECT_FALSE(IsleOpeners::Open(protocol::consts::BUILDING_SHOP, {}));
  // One line for each of the two calls above, which do nothing more than say what was asked.
  ASSERT_EQ(app.test.log.size(), 2u);
  EXPECT_EQ(app.test.log[0].kind, Log::Kind::INFO);
  EXPECT_THAT(app.test.log[0].text, HasSubstr("ClansManager::ShowClanOfficeWindow"));
  EXPECT_THAT(app.test.log[1].text, HasSubstr("BUILDING_SHOP"));
}

}  // namespace
