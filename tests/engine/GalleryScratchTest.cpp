/*
 * Renders a template from a file to a PNG, steered by environment variables, and is skipped unless
 * GALLERY names the file. HOVER, PRESS and TAP take paths of objects in the canvas and TYPE takes
 * a text; they act in this order before the picture is taken.
 */
#include <fstream>
#include <sstream>

#include "tests/engine/CanvasFixture.h"
TEST(Scratch, Gallery) {
  const char* file = std::getenv("GALLERY");
  if (!file) GTEST_SKIP();
  std::stringstream text;
  text << std::ifstream(file).rdbuf();
  TestEngine engine;
  Surface surface(Surface::Kind::OFFSCREEN, 1280, 720);
  auto canvas = SceneObject::New("Canvas");
  canvas->Add<Canvas>();
  auto object = CopyOf(Templates::Get().Parse(text.str()), canvas.Get());
  // The layout has to be done before a path can be turned into a point to touch.
  engine.StepFrame();
  Finger finger(engine);
  auto at = [&](const char* path) {
    auto o = canvas->Find(path);
    EXPECT_TRUE(o) << path;
    return Finger::PointOf(*o);
  };
  if (std::getenv("HOVER")) {
    finger.MoveTo(at(std::getenv("HOVER")));
  }
  if (std::getenv("PRESS")) {
    finger.Press(at(std::getenv("PRESS")));
  }
  if (std::getenv("TAP")) {
    finger.Tap(at(std::getenv("TAP")));
  }
  if (std::getenv("TYPE")) {
    finger.Type(std::getenv("TYPE"));
  }
  engine.Advance(0.2);
  for (int i = 0; i < 3; ++i)
    surface.Draw([](Painter& p) { Canvases::Get().Paint(p); }, {0.3f, 0.5f, 0.8f, 1});
  // OUT must be set along with GALLERY.
  surface.Screenshot().SavePng(std::getenv("OUT"));
}
