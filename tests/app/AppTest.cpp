/*
 * Runs the App through its start with a TokensManager that the tests control, and checks progress,
 * log, bus events, retries and faults. The fixture registers that manager and subscribes to the
 * App before Init is called. Init then runs up to the tokens manager and waits, until a test
 * raises its InitCompleteEvent and so completes the start. This gap lets tests subscribe to the
 * bus before the last events are sent.
 */
#include <gmock/gmock.h>

#include "app/App.h"
#include "app/managers/AppBuildInfoManager.h"
#include "app/managers/EventBusManager.h"
#include "engine/scene/Templates.h"
#include "engine/scene/World.h"
#include "engine/testing/TestEngine.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "framework/app/ReadyManager.h"
#include "framework/bus/AppScope.h"
#include "framework/bus/UiScope.h"
#include "framework/EventBus.h"
#include "net/manager/ConnectionManager.h"
#include "tests/app/OwnParts.h"
#include "ui/canvas/AppCanvas.h"
#include "ui/windows/DialogWindow.h"

using testing::HasSubstr;

/// Ready when the test says so, or faulty a few times before.
class TokensManager final : public Object, public IBaseManager {
 public:
  void Init() override {
    // Each failed call uses up one fault, so with faults at 2 the third call is the first to
    // succeed.
    if (faults > 0) {
      --faults;
      throw std::runtime_error("no tokens today");
    }
    // Marks the start but raises no InitCompleteEvent; the test does that, which holds the App
    // just short of completion.
    isStarted = true;
  }
  void Deinit() override { DeinitCompleteEvent(*this); }
  std::string Name() const override { return "TokensManager"; }

  int faults = 0;
  bool isStarted = false;
};

namespace {

class AppTest : public testing::Test {
 protected:
  AppTest() {
    ConfigureWithoutBootService();
    // Hands out the fixture's own object, so a test can set faults or raise events on the very
    // manager the App uses.
    AppParts::AddManager<TokensManager>("TokensManager", [this](IApp&) { return tokens; });
    App::Instance().InitCompleteEvent += [this](IApp&) { ++completed; };
    App::Instance().ProgressEvent += [this](float share) { progress.push_back(share); };
  }

  /// The lines of the log, one after the other.
  std::string LogText() const {
    std::string text;
    for (const auto& entry : engine.log) {
      text += entry.text + "\n";
    }
    return text;
  }

  // Members are destroyed in reverse order, so parts, declared first, outlives the engine and the
  // tokens.
  OwnParts parts;
  TestEngine engine;
  Ref<TokensManager> tokens = Make<TokensManager>();
  int completed = 0;
  std::vector<float> progress;
};

TEST_F(AppTest, StartsItsManagersOneAfterTheOther) {
  App& app = App::Instance();
  app.Init({}, {});
  EXPECT_TRUE(tokens->isStarted);
  EXPECT_EQ(completed, 0);
  // Twelve of thirteen managers are done and the tokens manager is pending, so twelve shares have
  // been reported, starting at 1/13.
  ASSERT_EQ(progress.size(), 12u);
  EXPECT_FLOAT_EQ(progress[0], 1.f / 13);

  AppScope::LoadingEventArgs loading;
  // Subscribed after Init, so just the last manager's loading is heard. Its Index counts from
  // zero, 12 of 13, while the log writes 13/13.
  app.Get<EventBusManager>()->EventBus()->AppScope->AppLoadingEvent +=
      [&](const AppScope::LoadingEventArgs& args) { loading = args; };
  tokens->InitCompleteEvent(*tokens);
  EXPECT_EQ(completed, 1);
  EXPECT_EQ(progress.back(), 1);
  EXPECT_EQ(loading.Name, "TokensManager");
  EXPECT_EQ(loading.Index, 12);
  EXPECT_EQ(loading.Total, 13);
  EXPECT_EQ(loading.App.Get(), &app);
  EXPECT_EQ(app.Get<TokensManager>(), tokens);
  EXPECT_EQ(app.Get<AppBuildInfoManager>()->GetVersion(), "1.0.0");
  // A manager that was not registered comes back as an empty reference.
  EXPECT_FALSE(app.Get<ConnectionManager>());

  const std::string log = LogText();
  EXPECT_THAT(log, HasSubstr("App: MANAGER_EventBusManager_1/13 INIT_START"));
  EXPECT_THAT(log, HasSubstr("WELCOME TO: V: 1.0.0"));
  EXPECT_LT(log.find("App: MANAGER_TokensManager_13/13 INIT_COMPLETE"),
            log.find("ZUK Analytics device ID: ***"));
  EXPECT_THAT(log, HasSubstr("App: INIT_COMPLETED"));
}

TEST_F(AppTest, TheBusHearsOfWindowsAndFrames) {
  App& app = App::Instance();
  app.Init({}, CopyOf(Templates::Get().Find<AppCanvas>("Prefabs/App/AppCanvas"), &World::Get().Root()));
  EXPECT_EQ(app.AppCanvas().VersionLabel().GetText(), "V: 1.0.0");
  tokens->InitCompleteEvent(*tokens);

  std::string heard;
  const auto& bus = app.Get<EventBusManager>()->EventBus();
  bus->UiScope->WindowOpenedEvent += [&](const auto& args) { heard += "+" + args.WindowId; };
  bus->UiScope->WindowClosedEvent += [&](const auto& args) { heard += "-" + args.WindowId; };
  float fps = 0;
  bus->AppScope->AverageFpsCalculatedEvent += [&](const auto& args) { fps = args.FPS; };
  DialogWindow::Show("Title", "closed soon")->Close(WindowCloseReason::unknown);
  EXPECT_EQ(heard, "+Prefabs/UI/Windows/DialogWindow-Prefabs/UI/Windows/DialogWindow");
  // The average is not sent on each frame; eleven seconds are enough for one to arrive.
  engine.Advance(11);
  EXPECT_NEAR(fps, 60, 1);
}

TEST_F(AppTest, AManagerThatFailsIsStartedAgain) {
  tokens->faults = 2;
  App::Instance().Init({}, {});
  // The failed start leaves a button on screen. The click alone doesn't get the manager started;
  // within the next 2.1 seconds the third call succeeds.
  EXPECT_TRUE(World::Get().Find<Button>());
  World::Get().Find<Button>()->Click();
  EXPECT_FALSE(tokens->isStarted);
  engine.Advance(2.1);
  EXPECT_TRUE(tokens->isStarted);
  tokens->InitCompleteEvent(*tokens);
  // Gives the screen one frame to remove the button before the last check looks for it.
  engine.StepFrame();
  EXPECT_EQ(completed, 1);
  EXPECT_FALSE(World::Get().Find<Button>());
}

TEST_F(AppTest, FaultsReachTheBusOnceAndEndNothing) {
  App& app = App::Instance();
  app.Init({}, {});
  int faults = 0;
  auto& scope = *app.Get<EventBusManager>()->EventBus()->AppScope;
  scope.UnhandledExceptionEvent += [&](const AppScope::UnhandledExceptionEventArgs& args) {
    ++faults;
    EXPECT_THAT(args.Condition, HasSubstr("broken"));
    // A listener that throws while being told of a fault must not cause another report, or faults
    // would go past 1.
    throw std::runtime_error("a listener's own");
  };
  scope.AppInitCompleteEvent += [](const auto&) { throw std::runtime_error("broken"); };
  // A logged error is not an exception, so it must not be counted.
  Log::Error("only an error");
  // Completing the start raises the event whose listener throws "broken"; the start must still
  // count as completed.
  tokens->InitCompleteEvent(*tokens);
  EXPECT_EQ(faults, 1);
  EXPECT_EQ(completed, 1);
}

}  // namespace
