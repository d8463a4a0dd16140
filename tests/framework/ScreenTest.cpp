/*
 * Checks how canvases, cameras and world bounds follow the size of the screen, and how a scene's
 * spare camera gives way to a main one. Scenes are built from template texts, and Resize changes
 * the device and lets frames pass before the numbers are compared.
 */
#include <gmock/gmock.h>

#include "engine/draw/Camera.h"
#include "engine/scene/SceneLoader.h"
#include "framework/screen/AppSize.h"
#include "framework/screen/BoundsExt.h"
#include "framework/screen/FlickerFixer.h"
#include "framework/screen/GameScaler.h"
#include "framework/screen/SceneScalableContent.h"
#include "tests/engine/CanvasFixture.h"

namespace {

class ScreenTest : public CanvasFixture {
 protected:
  void Resize(int width, int height) {
    engine.device.screen = {width, height};
    engine.StepFrame();
    engine.StepFrame();
  }
};

TEST_F(ScreenTest, FitsCanvasesAndCamerasToTheScreen) {
  auto app = SceneObject::New("App");
  app->Add<AppSize>();
  auto scaler = app->Add<GameScaler>();
  int scaled = 0;
  scaler->GameContentScaledEvent += [&] { ++scaled; };
  auto scene = CopyOf(Templates::Get().Parse(R"(
      <Object with="SceneScalableContent">
        <Canvas field="_canvases"/>
        <Camera field="_cameras"/>
      </Object>)"),
                      SceneObject::New("Scene").Get());
  const auto camera = scene->GetBelow<Camera>();
  const auto sceneCanvas = scene->GetBelow<Canvas>();
  // The factor is the smaller of width / 1280 and height / 720: for 1024 by 768 that is 0.8
  // against 1.07. Half the height divided by it gives 1440 / 2 / 2 = 360 and 768 / 2 / 0.8 = 480.
  // For 720 by 1280 the same sum would give about 1138, but 640 is expected.
  for (const auto& [width, height, factor, halfHeight] : std::vector<std::tuple<int, int, float, float>>{
           {2560, 1440, 2, 360}, {1024, 768, 0.8f, 480}, {720, 1280, 0.5625f, 640}}) {
    Resize(width, height);
    EXPECT_FLOAT_EQ(sceneCanvas->ScaleFactor(), factor) << width;
    EXPECT_FLOAT_EQ(camera->OrthographicSize(), halfHeight) << width;
  }
  scaled = 0;
  engine.Advance(0.1);
  EXPECT_EQ(scaled, 0);

  // A second call in the same frame that changes nothing.
  auto other = SceneObject::New("Other")->Add<Camera>();
  // One camera is new and the other already known, yet the frame raises the event once. The new
  // one gets 640 from the last size, 720 by 1280.
  scaler->AddCamera(other);
  scaler->AddCamera(camera);
  engine.StepFrame();
  EXPECT_FLOAT_EQ(other->OrthographicSize(), 640);
  EXPECT_EQ(scaled, 1);

  engine.log.clear();
  SceneObject::New("App2")->Add<GameScaler>();
  EXPECT_EQ(engine.log.size(), 1u);
  // A second scaler leaves one line in the log and does not take the place of the first.
  EXPECT_EQ(GameScaler::Instance(), scaler);
}

TEST_F(ScreenTest, TellsTheHeightForTheWorldsPictures) {
  auto size = SceneObject::New("App")->Add<AppSize>();
  // Four of the five equal 1280 * height / width, so 1024 by 768 gives 960 just as 1600 by 1200
  // does. The wide 2400 by 1080 would give 576 that way, but 1080 is expected.
  for (const auto& [width, height, expected] : std::vector<std::tuple<int, int, float>>{
           {2400, 1080, 1080}, {1280, 960, 960}, {1024, 768, 960}, {1600, 1200, 960}, {640, 360, 720}}) {
    Resize(width, height);
    EXPECT_NEAR(size->OrthographicSize(), expected, 0.01f) << width;
  }
}

struct Skin final : Component, ISkinResolver {
  void Resolve() override { ++resolved; }
  int resolved = 0;
};

}  // namespace

COMPONENT(Skin);

namespace {

TEST_F(ScreenTest, ShowsItsOwnCameraOnlyWithoutAMainOne) {
  auto fixer = CopyOf(Templates::Get().Parse(R"(
      <FlickerFixer>
        <Camera field="_camera"/><Object field="_stub" name="stub"/><Skin field="_skinResolver"/>
      </FlickerFixer>)"),
                      SceneObject::New("Scene").Get());
  const auto camera = fixer->GetBelow<Camera>();
  const auto stub = fixer->Find("stub");
  auto world = SceneObject::New("World");
  world->Add<Camera>();
  SceneLoader::Get().LoadedEvent("World");
  EXPECT_FALSE(camera->IsEnabled());
  EXPECT_FALSE(stub->IsActive());
  world->Destroy();
  engine.StepFrame();
  for (int i = 0; i < 2; ++i) {
    SceneLoader::Get().UnloadedEvent("World");
    EXPECT_TRUE(camera->IsEnabled());
    EXPECT_TRUE(stub->IsActive());
  }
  // One for the loading and one for each of the two unloadings, though the second changed nothing.
  EXPECT_EQ(fixer->GetBelow<Skin>()->resolved, 3);
}

TEST_F(ScreenTest, FindsWorldObjectsOnTheScreen) {
  auto camera = SceneObject::New("Camera")->Add<Camera>();
  camera->SetOrthographicSize(720);
  const Rect bounds{-40, 60, 80, 40};
  // Both place the middle of the bounds, x -40 + 80 / 2 = 0 and y 60 + 40 / 2 = 80, at 640 and
  // 400. ToRect halves the size of 80 by 40, while ToRectFor2D keeps it.
  EXPECT_EQ(BoundsExt::ToRect(bounds, 10, *camera), (Rect{640, 400, 40, 20}));
  EXPECT_EQ(BoundsExt::ToRectFor2D(bounds, 10, *camera), (Rect{640, 400, 80, 40}));
}

}  // namespace
