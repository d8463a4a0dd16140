#pragma once

#include <gtest/gtest.h>

#include <optional>

#include "engine/draw/Surface.h"
#include "engine/scene/Templates.h"
#include "engine/scene/World.h"
#include "engine/testing/Finger.h"
#include "engine/testing/TestEngine.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Canvases.h"

/// A screen of 1280 by 720 with a canvas on which tests show templates and touch them.
class CanvasFixture : public testing::Test {
 protected:
  CanvasFixture() {
    canvas = SceneObject::New("Canvas");
    canvas->Add<Canvas>();
  }

  /// Laid out on return.
  Ref<SceneObject> Show(std::string_view xml) {
    auto object = CopyOf(Templates::Get().Parse(xml), canvas.Get());
    engine.StepFrame();
    return object;
  }
  template <class T>
  Ref<T> Show(std::string_view xml) {
    return Show(xml)->template Get<T>();
  }
  template <class T>
  Ref<T> Find(std::string_view path) {
    return canvas->Find(path)->template Get<T>();
  }
  /// From the upper left of the canvas, as templates count.
  static Rect Place(const SceneObject& object) {
    const Rect rect = const_cast<SceneObject&>(object).GetRect().WorldRect();
    return {rect.x, 720 - rect.Top(), rect.width, rect.height};
  }

  TestEngine engine;
  Finger finger{engine};
  Ref<SceneObject> canvas;
};
