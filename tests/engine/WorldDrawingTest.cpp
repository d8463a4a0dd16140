#include <gtest/gtest.h>

#include "engine/draw/Camera.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/Surface.h"
#include "engine/draw/WorldText.h"
#include "engine/testing/TestEngine.h"

namespace {

class WorldDrawing : public testing::Test {
 protected:
  WorldDrawing() { test.device.screen = {200, 100}; }

  Ref<Camera> AddCamera(Vector3 place, const char* name = "Camera") {
    auto object = SceneObject::New(name);
    object->SetPosition(place);
    return object->Add<Camera>();
  }
  Ref<SpriteRenderer> AddSquare(Color color, Vector3 place, int order = 0) {
    auto object = SceneObject::New("Square");
    object->SetPosition(place);
    auto square = object->Add<SpriteRenderer>();
    Bitmap white(2, 2);
    std::fill(white.pixels.begin(), white.pixels.end(), 0xffffffffu);
    square->SetSprite(Make<Sprite>("square", Texture::Of(std::move(white))));
    square->SetDrawMode(PictureStyle::Mode::TILED);
    square->SetSize({20, 20});
    square->SetColor(color);
    square->SetSortingOrder(order);
    return square;
  }

  TestEngine test;
};

TEST_F(WorldDrawing, CamerasLeadToTheScreenAndBack) {
  EXPECT_FALSE(Camera::Main());
  auto camera = AddCamera({10, 20, -100});
  camera->SetOrthographicSize(50);
  EXPECT_EQ(Camera::Main(), camera);
  EXPECT_EQ(camera->ExtentAt(1234), (Vector2{100, 50}));
  EXPECT_EQ(camera->ToScreen({10, 20, 0}), (Vector3{100, 50, 100}));
  EXPECT_EQ(camera->ToWorld({0, 0, 100}), (Vector3{-90, -30, 0}));

  camera->SetOrthographic(false);
  camera->SetFieldOfView(90);
  const Vector2 extent = camera->ExtentAt(200);
  EXPECT_NEAR(extent.x, 400, 0.01);
  EXPECT_NEAR(extent.y, 200, 0.01);
  const Vector3 screen = camera->ToScreen({210, 20, 100});
  EXPECT_NEAR(screen.x, 150, 0.01);
  EXPECT_NEAR(camera->ToWorld(screen).x, 210, 0.01);
  EXPECT_FALSE(camera->ViewOf(-150)) << "behind it";
  camera->SetFarLimit(150);
  EXPECT_FALSE(camera->ViewOf(100)) << "too far";

  auto main = AddCamera({0, 0, 0});
  AddCamera({0, 0, 0})->SetDepth(5);
  main->GetObject().SetTag("MainCamera");
  EXPECT_EQ(Camera::Main(), main);
  main->SetEnabled(false);
  EXPECT_NE(Camera::Main(), main);
}

TEST_F(WorldDrawing, LayerOrderAndDistanceDecideWhatIsInFront) {
  Surface surface(Surface::Kind::OFFSCREEN, 200, 100);
  AddCamera({0, 0, -10})->SetOrthographicSize(50);
  const Color red{1, 0, 0, 1};
  const Color green{0, 1, 0, 1};
  const auto middle = [&] {
    surface.Draw(PaintWorld);
    return surface.Screenshot().Row(50)[100];
  };
  auto near = AddSquare(red, {0, 0, 0});
  auto far = AddSquare(green, {0, 0, 5});
  EXPECT_EQ(middle(), 0xff0000ffu) << "the nearer one";
  far->SetSortingOrder(1);
  EXPECT_EQ(middle(), 0xff00ff00u) << "the order counts before the distance";
  near->SetSortingLayerName("Front");
  EXPECT_EQ(middle(), 0xff0000ffu) << "the layer counts before the order";
  EXPECT_EQ(near->SortingLayerName(), "Front");
  near->Properties().Set("_Color", 0.0f);
  EXPECT_EQ(middle(), 0xff00ff00u);
  far->GetObject().SetActive(false);
  EXPECT_EQ(middle(), 0xff000000u);
}

TEST_F(WorldDrawing, CopiesKeepTheirLook) {
  auto square = AddSquare({0, 1, 0, 1}, {0, 0, 0}, 7);
  auto copy = square->GetObject().Copy(square->GetObject().Parent())->Get<SpriteRenderer>();
  EXPECT_EQ(copy->GetSprite(), square->GetSprite());
  EXPECT_EQ(copy->SortingOrder(), 7);
  EXPECT_EQ(copy->LocalBounds(), (Rect{-10, -10, 20, 20}));
}

TEST_F(WorldDrawing, TextsStandAboutTheirPlace) {
  auto text = SceneObject::New("Text")->Add<WorldText>();
  text->SetText("<b>12</b>:30");
  const Rect bounds = text->LocalBounds();
  EXPECT_GT(bounds.width, 20);
  EXPECT_NEAR(bounds.Center().x, 0, 0.01);
  EXPECT_NEAR(bounds.Center().y, 0, 0.01);
}

}  // namespace
