/*
 * Checks the loading screen made from the real preloader templates: what its scene leaves behind,
 * how its progress and titles change over simulated time, and the line that names the user and the
 * build.
 */
#include <gtest/gtest.h>

#include <set>

#include "engine/scene/Templates.h"
#include "engine/scene/World.h"
#include "engine/testing/TestEngine.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "framework/locale/GameLocalization.h"
#include "framework/screen/AppSize.h"
#include "framework/screen/GameScaler.h"
#include "ui/preloader/PreloaderView.h"

namespace {

TEST(LoadingScreen, ItsSceneKnowsTheScreen) {
  TestEngine test;
  test.device.screen = {2400, 1080};
  const auto scene = Templates::Get().FindObject("Scenes/Preloader")->Copy(&World::Get().Root());
  test.StepFrame();
  // The frame after Destroy lets the removal take effect before the instances are looked up.
  scene->Destroy();
  test.StepFrame();
  ASSERT_TRUE(AppSize::Instance() && GameScaler::Instance()) << "they outlive it";
  EXPECT_EQ(AppSize::Instance()->OrthographicSize(), 1080);
}

TEST(LoadingScreen, CountsUpAndChangesItsTitles) {
  TestEngine test;
  // Only the view is copied out of the scene, so it needs a canvas of its own as parent.
  const auto canvas = SceneObject::New("Canvas")->Add<Canvas>();
  const auto view = Templates::Get()
                        .FindObject("Scenes/Preloader")
                        ->Find("view")
                        ->Copy(&canvas->GetObject())
                        ->Get<PreloaderView>();
  const auto bar = view->GetBelow<PreloaderProgressBar>();
  struct Case {
    float progress;
    const char* text;
  };
  // Both fractions are exact in binary, so the halves are real: 12.5 becomes 12 and 37.5 becomes
  // 38, which is rounding half to even.
  for (const Case& each : {Case{0.125f, "12%"}, Case{0.375f, "38%"}, Case{1, "100%"}}) {
    view->SetProgress(each.progress);
    test.Advance(0.2);
    // Setting the same target again while the bar is still moving must not keep it from arriving.
    view->SetProgress(each.progress);
    test.Advance(0.6);
    EXPECT_EQ(bar->Text(), each.text);
    EXPECT_FLOAT_EQ(bar->Value(), each.progress);
  }

  const std::string titles = GameLocalization::GetValue("PRELOADER/TITLES");
  std::set<std::string> seen;
  // Samples the title over 160 simulated seconds. The set drops repeats, so its size counts
  // different titles.
  for (int i = 0; i < 40; ++i) {
    seen.insert(view->GetBelow<Text>()->GetText());
    test.Advance(4);
  }
  EXPECT_GT(seen.size(), 3u);
  for (const std::string& title : seen) {
    // The commas around both strings make a title match only as a whole entry: "b" isn't found in
    // ",ab,c,".
    EXPECT_NE(("," + titles + ",").find("," + title + ","), std::string::npos) << title;
  }
}

TEST(LoadingScreen, TellsWhoPlaysWhichBuild) {
  EXPECT_EQ(PreloaderView::PreloaderInfo().ToString(), "");
  AppBuildInfo build;
  build.Version = {1, 2, 3};
  EXPECT_EQ((PreloaderView::PreloaderInfo{.UserId = 12345, .BuildInfo = build}).ToString(),
            "UserId: 12345 | V: 1.2.3");
}

}  // namespace
