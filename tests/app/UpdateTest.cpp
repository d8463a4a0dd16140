/*
 * Checks how the app installs, demands and recommends updates from a store, with the store and the
 * update button played by fakes. The fixture registers the fake store with OutsideServices before
 * a test body runs, so the update classes get their requests from it. Starting or installing
 * leaves an open request in the store; the test then changes that request, steps a frame and reads
 * the outcome from the screen, the counters and the fake view. A request must therefore have been
 * opened before it can be finished.
 */
#include <gmock/gmock.h>

#include "app/platform/OutsideServices.h"
#include "app/update/AppUpdateInstall.h"
#include "app/update/AppUpdateRecommended.h"
#include "app/update/AppUpdateRequired.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "net/errors/FeatureCalls.h"
#include "tests/ui/TestApp.h"
#include "ui/toasts/ToastView.h"

using testing::HasSubstr;

namespace {

/// A store with an update; the test decides how each request goes.
class ScriptedStore final : public Object, public IAppUpdates {
 public:
  Ref<AppUpdateRequest> GetInfo() override {
    ++checks;
    const auto request = Make<AppUpdateRequest>();
    // The answer is already done when it is handed out, so a check needs no further step from the
    // test. A change to info or error counts from the next check on.
    request->Info = info;
    request->Error = error;
    request->IsDone = true;
    return request;
  }
  Ref<AppUpdateRequest> Start(const AppUpdateInfo&, AppUpdateType type) override {
    started.push_back(type);
    // Kept as well as returned: the caller and the test hold the same request, so the test can
    // move it on later.
    running = Make<AppUpdateRequest>();
    running->Status = AppUpdateStatus::Pending;
    return running;
  }
  Ref<AppUpdateRequest> Complete() override {
    ++installs;
    return running = Make<AppUpdateRequest>();
  }
  void Finish(AppUpdateStatus status, AppUpdateErrorCode result = AppUpdateErrorCode::NoError) {
    // Needs a request from Start or Complete, as running is empty before that. The done flag is
    // set last, so whoever sees it finds the result in place.
    running->Status = status;
    running->Error = result;
    running->IsDone = true;
  }

  AppUpdateInfo info{.Availability = UpdateAvailability::UpdateAvailable, .IsImmediateAllowed = true};
  AppUpdateErrorCode error = AppUpdateErrorCode::NoError;
  Ref<AppUpdateRequest> running;
  std::vector<AppUpdateType> started;
  int checks = 0;
  int installs = 0;
};

class View final : public Object, public IAppUpdateView {
 public:
  void SetShown(bool isShown) override { shown = isShown; }
  void ShowIdle() override { state = "idle"; }
  void ShowReadyToInstall() override { state = "ready"; }
  void ShowInProgress() override { state = "loading"; }
  void SetValue(float progress) override { value = progress; }

  bool shown = true;
  std::string state;
  float value = 0;
};

class UpdateTest : public testing::Test {
 protected:
  // The body runs after app and store have been built, so there is a store to register.
  UpdateTest() { OutsideServices::Get().AppUpdates = store; }

  /// Whether a text on the screen contains this one.
  bool IsShown(std::string_view words) {
    const auto texts = app.AppCanvas().GetObject().AllBelow<Text>();
    return std::ranges::any_of(
        texts, [&](const auto& text) { return text->GetText().find(words) != std::string::npos; });
  }

  TestApp app;
  Ref<ScriptedStore> store = Make<ScriptedStore>();
};

TEST_F(UpdateTest, AtTheStartADownloadedUpdateIsInstalled) {
  Make<AppUpdateInstall>()->Run();
  EXPECT_EQ(store->installs, 0);
  EXPECT_THAT(app.test.log.back().text, HasSubstr("AppUpdateInstall Downloaded Update Install Skip"));

  // Just the status differs from the first run: an available update is skipped, a downloaded one
  // is installed.
  store->info.Status = AppUpdateStatus::Downloaded;
  Make<AppUpdateInstall>()->Run();
  EXPECT_EQ(store->installs, 1);
  app.test.StepFrame();
  EXPECT_FALSE(IsShown("Information"));
  store->Finish(AppUpdateStatus::Failed, AppUpdateErrorCode::ErrorUpdateFailed);
  app.test.Advance(1);
  EXPECT_TRUE(IsShown("(ErrorUpdateFailed)"));
  app.finger.Tap("OK");
  EXPECT_THAT(app.test.device.openedUrls, testing::ElementsAre(HasSubstr("/store/apps/details?id=")));
}

TEST_F(UpdateTest, TheLoginCanAskForAnUpdate) {
  FeatureCalls::Get().RequireAppUpdate();
  EXPECT_EQ(store->started, std::vector{AppUpdateType::IMMEDIATE});
}

TEST_F(UpdateTest, ATooOldClientIsUpdatedAtOnce) {
  const auto update = Make<AppUpdateRequired>();
  update->Run();
  EXPECT_EQ(store->started, std::vector{AppUpdateType::IMMEDIATE});
  // One run at a time: a second one without Stop in between throws.
  EXPECT_THROW(update->Run(), std::logic_error);
  bool hasQuit = false;
  app.test.engine.QuittingEvent += [&] { hasQuit = true; };
  // Refusing a required update ends the game without a message.
  store->Finish(AppUpdateStatus::Canceled, AppUpdateErrorCode::ErrorUserCanceled);
  app.test.StepFrame();
  EXPECT_FALSE(IsShown("Information"));
  // Ends at once, as the game has been told to quit.
  app.test.engine.Run();
  EXPECT_TRUE(hasQuit);

  update->Stop();
  // With the immediate kind forbidden nothing is started, so the count stays at the 1 from the
  // first run and the player gets a text instead.
  store->info.IsImmediateAllowed = false;
  update->Run();
  EXPECT_EQ(store->started.size(), 1u);
  EXPECT_TRUE(IsShown("The update isn't available here yet."));
}

TEST_F(UpdateTest, ARecommendedOneIsOfferedLoadedAndInstalled) {
  const auto view = Make<View>();
  bool isRecommended = false;
  // The lambda holds the flag by reference, so the change below is seen by the second Run.
  const auto update = Make<AppUpdateRecommended>(app, view, [&] { return isRecommended; });
  update->Run();
  EXPECT_FALSE(view->shown);
  update->Stop();
  isRecommended = true;
  update->Run();
  EXPECT_TRUE(view->shown);
  EXPECT_EQ(view->state, "idle");

  const auto agree = [&] {
    view->ClickedEvent();
    app.test.Advance(1);
    app.finger.Tap("Update");
    app.test.Advance(1);
  };
  agree();
  EXPECT_EQ(view->state, "loading");
  // The player ends it in the store; the client looks anew.
  store->running->Status = AppUpdateStatus::Canceled;
  app.test.StepFrame();
  EXPECT_EQ(store->checks, 3);
  EXPECT_EQ(view->state, "idle");

  agree();
  store->running->Status = AppUpdateStatus::Downloading;
  store->running->DownloadProgress = 0.5f;
  app.test.StepFrame();
  EXPECT_EQ(view->value, 0.5f);
  view->ClickedEvent();
  EXPECT_TRUE(app.AppCanvas().GetObject().GetBelow<ToastView>());
  store->Finish(AppUpdateStatus::Downloaded);
  app.test.StepFrame();
  EXPECT_EQ(view->state, "ready");
  view->ClickedEvent();
  // The second click falls into the running install and must not order another.
  view->ClickedEvent();
  EXPECT_EQ(store->installs, 1);

  update->Dispose();
  view->ClickedEvent();
  EXPECT_EQ(store->installs, 1);
}

}  // namespace
