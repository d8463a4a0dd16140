/*
 * Places cameras, sprites and texts in a scene, paints them with PaintWorld onto an offscreen
 * Surface and checks the pixels and the number of draw calls. The fixture's helpers create the
 * objects, and TestEngine supplies the screen and the frames. Pictures may arrive some frames
 * after they are first needed, so tests that use them keep drawing until the surface waits for
 * none. Pixels are compared as alpha, blue, green, red from the highest byte down, so 0xff0000ff
 * is opaque red. A few tests check only geometry or copied properties and draw nothing.
 */
#include <gtest/gtest.h>

#include <map>

#include "engine/draw/Camera.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/Surface.h"
#include "engine/draw/WorldClip.h"
#include "engine/draw/WorldText.h"
#include "engine/draw/WorldTint.h"
#include "engine/testing/TestEngine.h"

namespace {

class WorldDrawing : public testing::Test {
 protected:
  // The camera figures below rest on this size: it is twice as wide as high, and its middle is at
  // 100, 50.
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
    // White pixels let the colour set below come out unchanged. In tiled mode the size is 20 by
    // 20, whatever the size of the bitmap.
    std::fill(white.pixels.begin(), white.pixels.end(), 0xffffffffu);
    square->SetSprite(Make<Sprite>("square", Texture::Of(std::move(white))));
    square->SetDrawMode(PictureStyle::Mode::TILED);
    square->SetSize({20, 20});
    square->SetColor(color);
    square->SetSortingOrder(order);
    return square;
  }

  /// A square of a hundred pixels, drawn from a file.
  static Ref<SpriteRenderer> AddPicture(const std::string& color, Vector2 place, float size, int order) {
    const auto thing = SceneObject::New(color)->Add<SpriteRenderer>();
    const std::string svg =
        "<svg xmlns='http://www.w3.org/2000/svg' width='100' height='100'>"
        "<rect width='100' height='100' fill='" +
        color + "'/></svg>";
    thing->SetSprite(Make<Sprite>(color, Texture::Read(svg, color)));
    thing->GetObject().SetPosition({place.x, place.y, 0});
    thing->GetObject().SetLocalScale({size, size, 1});
    thing->SetSortingOrder(order);
    return thing;
  }

  /// One more frame once all pictures are there.
  void DrawWithPictures(Surface& surface) {
    // Each round steps a frame and draws, because drawing is what asks for the pictures. A failed
    // ASSERT leaves only this helper, so the calling test goes on to its own checks.
    ASSERT_TRUE(test.RunUntil([&] {
      test.StepFrame();
      surface.Draw(PaintWorld);
      return !surface.IsWaitingForPictures();
    }));
    // The last round may have been drawn before everything was there. This extra drawing makes
    // LastFrame and Screenshot describe the complete picture.
    surface.Redraw();
    surface.Draw(PaintWorld);
  }

  TestEngine test;
};

TEST_F(WorldDrawing, CamerasLeadToTheScreenAndBack) {
  EXPECT_FALSE(Camera::Main());
  auto camera = AddCamera({10, 20, -100});
  // The size is half the visible height, so 100 rows show 100 units and one unit is one pixel. The
  // distance has no influence on the extent.
  camera->SetOrthographicSize(50);
  EXPECT_EQ(Camera::Main(), camera);
  EXPECT_EQ(camera->ExtentAt(1234), (Vector2{100, 50}));
  EXPECT_EQ(camera->ToScreen({10, 20, 0}), (Vector3{100, 50, 100}));
  // The third number is the distance from the camera. The screen's corner is 100 left of and 50
  // below its middle: 10 - 100 = -90, 20 - 50 = -30, and -100 + 100 = 0.
  EXPECT_EQ(camera->ToWorld({0, 0, 100}), (Vector3{-90, -30, 0}));

  camera->SetOrthographic(false);
  camera->SetFieldOfView(90);
  // At 90 degrees half the height equals the distance, here 200, and half the width is twice that.
  const Vector2 extent = camera->ExtentAt(200);
  EXPECT_NEAR(extent.x, 400, 0.01);
  EXPECT_NEAR(extent.y, 200, 0.01);
  // The point is 200 away and 200 right of the camera, half of the extent of 400. That is 50
  // pixels right of the middle at 100.
  const Vector3 screen = camera->ToScreen({210, 20, 100});
  EXPECT_NEAR(screen.x, 150, 0.01);
  EXPECT_NEAR(camera->ToWorld(screen).x, 210, 0.01);
  EXPECT_FALSE(camera->ViewOf(-150)) << "behind it";
  // The camera stands at -100, so a thing at 100 is 200 away and beyond the limit.
  camera->SetFarLimit(150);
  EXPECT_FALSE(camera->ViewOf(100)) << "too far";

  auto main = AddCamera({0, 0, 0});
  // The tag counts more than the greater depth of this untagged camera. Once the tagged one is
  // disabled, it is passed over.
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
  // Paints anew and returns the pixel in the middle, where both squares lie.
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
  // With this property at 0 the red square no longer shows, although it is still in front, and the
  // green one appears. With that one inactive as well, the background is opaque black.
  near->Properties().Set("_Color", 0.0f);
  EXPECT_EQ(middle(), 0xff00ff00u);
  far->GetObject().SetActive(false);
  EXPECT_EQ(middle(), 0xff000000u);
}

TEST_F(WorldDrawing, WhatACameraFliesPastIsDrawnOnce) {
  Surface surface(Surface::Kind::OFFSCREEN, 200, 100);
  auto camera = AddCamera({0, 0, -100});
  camera->SetOrthographic(false);
  camera->SetFieldOfView(90);
  // Narrow stripes, which from afar are one colour.
  Bitmap stripes(512, 512);
  for (int y = 0; y < 512; ++y) {
    // Even rows are red and odd ones blue. Mixed evenly, both channels come to about 128.
    std::fill_n(stripes.Row(y), 512, y % 2 == 0 ? 0xff0000ffu : 0xffff0000u);
  }
  auto picture = SceneObject::New("Picture")->Add<SpriteRenderer>();
  picture->SetSprite(Make<Sprite>("stripes", Texture::Of(std::move(stripes))));
  picture->GetObject().SetPosition({0, 0, 20000});
  int uploads = 0;
  const auto draw = [&] {
    test.StepFrame();
    // Draw tells whether it has painted. If not, LastFrame would still hold the numbers of an
    // earlier frame, and its uploads would be counted twice.
    uploads += surface.Draw(PaintWorld) ? surface.LastFrame().uploads : 0;
  };
  draw();
  EXPECT_TRUE(surface.IsWaitingForPictures()) << "also for what is still too far away";
  ASSERT_TRUE(test.RunUntil([&] { return draw(), !surface.IsWaitingForPictures(); }));
  EXPECT_EQ(uploads, 1);
  for (const float distance : {4000.0f, 1000.0f, 300.0f, 10.0f}) {
    picture->GetObject().SetPosition({0, 0, distance});
    draw();
    const uint32_t seen = surface.Screenshot().Row(50)[100];
    // At 1000 the picture is 1100 away, so one of the 50 rows in half the screen spans 22 units
    // and mixes many stripes. Nearer by, a pixel may show a single stripe, so only its opacity is
    // checked there.
    if (distance >= 1000) {
      EXPECT_NEAR(seen & 0xff, 128, 4) << distance;
      EXPECT_NEAR(seen >> 16 & 0xff, 128, 4) << distance;
    }
    EXPECT_EQ(seen >> 24, 0xffu);
  }
  EXPECT_EQ(uploads, 1) << "in no other size";

  picture->GetObject().SetPosition({0, 0, 1000});
  // The tint sits on the parent and works on what is below it: red falls from 128 to 64.
  picture->GetObject().Parent()->Add<WorldTint>()->SetColor({0.5f, 0, 1, 1});
  draw();
  EXPECT_NEAR(surface.Screenshot().Row(50)[100] & 0xff, 64, 4);
}

/// A sky of large pictures finds room on one page, which takes one call; only where many pixels show them
/// they are drawn larger than that.
TEST_F(WorldDrawing, ASkyTakesOneCallWhereItsPicturesAreSharpEnough) {
  auto camera = AddCamera({0, 0, -100});
  camera->SetOrthographic(false);
  for (int i = 0; i < 9; ++i) {
    const auto cloud = SceneObject::New("Cloud")->Add<SpriteRenderer>();
    // The pictures have a size but no content, since only the calls are counted.
    cloud->SetSprite(Make<Sprite>(
        "cloud",
        Texture::Read("<svg xmlns='http://www.w3.org/2000/svg' width='440' height='440'/>", "cloud")));
    cloud->GetObject().SetPosition({static_cast<float>(i), 0, 0});
  }
  for (const auto& [height, calls] : std::map<int, int>{{720, 1}, {1080, 1}, {1440, 2}}) {
    // Only the height grows. A perspective camera shows the same height in more rows, so at 1440
    // each cloud covers twice as many rows as at 720.
    Surface surface(Surface::Kind::OFFSCREEN, 1280, height);
    DrawWithPictures(surface);
    EXPECT_EQ(surface.LastFrame().drawCalls, calls) << height;
  }
}

/// An isle has a text, then small things, then its interface: none of them needs a call of its own. What is
/// as large as a cloud does.
TEST_F(WorldDrawing, SmallThingsOfTheSkyAreDrawnWithWhatStandsBetweenThem) {
  auto camera = AddCamera({0, 0, -1000});
  camera->SetOrthographic(false);
  const auto write = [](int order) {
    const auto text = SceneObject::New("Text")->Add<WorldText>();
    text->SetText("isle");
    text->SetSortingOrder(order);
  };
  // Scaled by 50, the red square fills the whole view and serves as background.
  AddPicture("red", {}, 50, 0);
  write(1);
  const auto thing = AddPicture("lime", {}, 1, 2);
  write(3);
  Surface surface(Surface::Kind::OFFSCREEN, 200, 100);
  // At size 1 the red square takes one call, and both texts and the green square share the other.
  // At size 10 the green square needs its own, which also parts the two texts: four in all.
  for (const auto& [size, calls] : std::map<float, int>{{1.0f, 2}, {10.0f, 4}}) {
    thing->GetObject().SetLocalScale({size, size, 1});
    DrawWithPictures(surface);
    EXPECT_EQ(surface.LastFrame().drawCalls, calls) << size;
    EXPECT_EQ(surface.Screenshot().Row(53)[100], 0xff00ff00u);
    // The corner stays red, as the green square does not reach it at either size.
    EXPECT_EQ(surface.Screenshot().Row(2)[2], 0xff0000ffu);
  }
}

/// Large things take calls of their own, but only one if nothing else lies between them.
TEST_F(WorldDrawing, WhatTouchesNothingSmallIsDrawnWithTheLargeThingsBelow) {
  AddCamera({0, 0, -1000})->SetOrthographic(false);
  AddPicture("red", {-500, 0}, 5, 0);
  const auto text = SceneObject::New("Text")->Add<WorldText>();
  text->SetText("isle");
  text->SetSortingOrder(1);
  const auto cloud = AddPicture("lime", {500, 0}, 5, 2);
  Surface surface(Surface::Kind::OFFSCREEN, 200, 100);
  // The map goes through its keys in ascending order, so 0 comes first. There the green square
  // covers the text and must be drawn after it: three calls. At 500 it touches no text and joins
  // the red one, although the text's order lies between theirs.
  for (const auto& [x, calls] : std::map<float, int>{{500.0f, 2}, {0.0f, 3}}) {
    cloud->GetObject().SetPosition({x, 0, 0});
    DrawWithPictures(surface);
    EXPECT_EQ(surface.LastFrame().drawCalls, calls) << x;
    if (x == 0) {
      EXPECT_EQ(surface.Screenshot().Row(50)[100], 0xff00ff00u) << "it covers the text";
    }
  }
}

TEST_F(WorldDrawing, CutsWhatStandsBelowAClip) {
  AddCamera({0, 0, -10})->SetOrthographicSize(50);
  const auto holder = SceneObject::New("Holder");
  holder->SetPosition({-40, 0, 0});
  // The area is relative to the holder at -40, so it spans -50 to -30 across and -10 to 5 upwards.
  // A square reaching from -10 to 10 loses what is above 5.
  holder->Add<WorldClip>()->SetArea({-10, -10, 20, 15});
  // Keeping the world place matters, since a local -40 below the holder would end up at -80.
  AddSquare({1, 1, 1, 1}, {-40, 0, 0})->GetObject().SetParent(holder.Get(), SceneObject::Keep::WORLD);
  AddSquare({1, 1, 1, 1}, {0, 0, 0});
  Surface surface(Surface::Kind::OFFSCREEN, 200, 100);
  surface.Draw(PaintWorld);
  // Rows count from above: its upper quarter is gone, and its neighbour whole.
  const Bitmap seen = surface.Screenshot();
  // Column 60 is the clipped square at -40, and row 42 is about 8 above the middle, in the part
  // cut off. Row 48 is about 2 above it and remains.
  EXPECT_EQ(seen.Row(42)[60] & 0xff, 0);
  EXPECT_EQ(seen.Row(48)[60] & 0xff, 0xff);
  EXPECT_EQ(seen.Row(42)[100] & 0xff, 0xff);
}

TEST_F(WorldDrawing, CopiesKeepTheirLook) {
  auto square = AddSquare({0, 1, 0, 1}, {0, 0, 0}, 7);
  auto copy = square->GetObject().Copy(square->GetObject().Parent())->Get<SpriteRenderer>();
  EXPECT_EQ(copy->GetSprite(), square->GetSprite());
  EXPECT_EQ(copy->SortingOrder(), 7);
  // The bounds come from the set size of 20, centred on the object, and not from the bitmap of two
  // pixels.
  EXPECT_EQ(copy->LocalBounds(), (Rect{-10, -10, 20, 20}));
}

TEST_F(WorldDrawing, TextsStandAboutTheirPlace) {
  auto text = SceneObject::New("Text")->Add<WorldText>();
  text->SetText("<b>12</b>:30");
  // The bounds are relative to the text's own place, so a centre at zero means that it is centred
  // there, markup included.
  const Rect bounds = text->LocalBounds();
  EXPECT_GT(bounds.width, 20);
  EXPECT_NEAR(bounds.Center().x, 0, 0.01);
  EXPECT_NEAR(bounds.Center().y, 0, 0.01);
}

}  // namespace
