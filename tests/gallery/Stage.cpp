#include "tests/gallery/Stage.h"

#include <algorithm>

#include "engine/draw/Camera.h"
#include "engine/draw/WorldGraphic.h"
#include "engine/io/WholeFile.h"
#include "engine/scene/Templates.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Canvases.h"

Ref<SceneObject> ShowSample(const SceneObject& original, TestEngine& engine, Surface& surface) {
  auto stage = SceneObject::New("Stage");
  Ref<SceneObject> parent = stage;
  if (original.HasRect()) {
    const auto canvas = SceneObject::New("Canvas", stage.Get())->Add<Canvas>();
    const auto backdrop =
        Templates::Get().Parse(WholeFile::Read("tests/gallery/Backdrop.xml").value_or(""), "Backdrop.xml");
    backdrop->Copy(&canvas->GetObject());
    // Some bring a canvas of their own.
    parent = original.Get<Canvas>() ? stage : &canvas->GetObject();
  } else {
    const auto camera = SceneObject::New("Camera", stage.Get())->Add<Camera>();
    camera->GetObject().SetLocalPosition({0, 0, -1000});
    // Screens of any shape see at least 1280 x 720 units of it.
    const Vector2 size = surface.Size();
    camera->SetOrthographicSize(std::max(360.0f, 640 * size.y / size.x));
  }
  original.Copy(parent.Get());
  // What glides into its place has arrived by then.
  engine.Advance(0.8);
  // A few frames, since views may fill themselves when they start and pictures sharpen once they rest.
  for (int i = 0; i < 4 || (surface.WantsFrame() && i < 100); ++i) {
    engine.StepFrame();
    surface.Draw([](Painter& painter) {
      PaintWorld(painter);
      Canvases::Get().Paint(painter);
    });
  }
  return stage;
}
