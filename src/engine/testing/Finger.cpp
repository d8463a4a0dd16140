/*
 * Feeds presses, moves, text and keys into Input and steps the test engine a frame after each, so
 * that a frame has passed when a call returns. Taps and drags are built from Press, MoveTo and
 * Release. PointOf and FindText turn objects and texts into points to press.
 */
#include "engine/testing/Finger.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "engine/device/Device.h"
#include "engine/scene/World.h"
#include "engine/testing/TestEngine.h"
#include "engine/ui/Canvases.h"
#include "engine/ui/Input.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"

Vector2 Finger::PointOf(const SceneObject& object) {
  Canvases::Get().Update();
  const ScreenSize screen = Device::Get().Screen();
  Vector2 min;
  Vector2 max{static_cast<float>(screen.width), static_cast<float>(screen.height)};
  // What is cut off by those above can't be touched.
  for (const SceneObject* at = &object; at && at->HasRect(); at = at->Parent()) {
    const RectTransform& rect = const_cast<SceneObject*>(at)->GetRect();
    // The object's own rectangle always counts, a parent's only if it clips: a row from y -20 to
    // 40 in a list that begins at 0 is touched at y 20.
    if (at == &object || rect.Style().clips) {
      const Rect seen = rect.WorldRect();
      min = {std::max(min.x, seen.x), std::max(min.y, seen.y)};
      max = {std::min(max.x, seen.Right()), std::min(max.y, seen.Top())};
    }
  }
  return (min + max) / 2;
}

Vector2 Finger::PointOf(const Component& component) { return PointOf(component.GetObject()); }

Ref<Text> Finger::FindText(std::string_view text) {
  const auto texts = World::Get().Root().AllBelow<Text>();
  // Searched from the back, since the later ones lie on top.
  const auto found =
      std::find_if(texts.rbegin(), texts.rend(), [&](const auto& each) { return each->GetText() == text; });
  return found == texts.rend() ? Ref<Text>() : *found;
}

void Finger::Press(Vector2 point) {
  _point = point;
  Input::Get().Press(point);
  _engine.StepFrame();
}

void Finger::MoveTo(Vector2 point) {
  _point = point;
  Input::Get().Move(point);
  _engine.StepFrame();
}

void Finger::Release() {
  Input::Get().Release();
  _engine.StepFrame();
}

void Finger::Tap(Vector2 point) {
  Press(point);
  Release();
}

void Finger::Tap(std::string_view text) {
  const Ref<Text> found = FindText(text);
  if (!found) {
    std::string all;
    // Lists the texts that are there, so that a failed test shows what could have been meant.
    for (const auto& each : World::Get().Root().AllBelow<Text>()) {
      all += each->GetText().empty() ? "" : "\n  " + each->GetText();
    }
    throw std::invalid_argument("nothing on the screen says \"" + std::string(text) + "\"; it says" +
                                (all.empty() ? " nothing" : all));
  }
  Tap(*found);
}

void Finger::Drag(Vector2 from, Vector2 to, double seconds) {
  Press(from);
  // 0.2 seconds make 12 frames. At least one is needed, or a very short drag would never get to
  // its end.
  const int frames = std::max(1, static_cast<int>(std::lround(seconds * 60)));
  for (int i = 1; i <= frames; ++i) {
    MoveTo(from + (to - from) * (static_cast<float>(i) / static_cast<float>(frames)));
  }
  Release();
}

void Finger::Type(std::string_view text) {
  Input::Get().Type(text);
  _engine.StepFrame();
}

void Finger::PressKey(Key key, bool isShift) {
  const KeyPress press{key, isShift};
  Input::Get().PressKey(press);
  // In the same frame as the press, so the key isn't held from one frame to the next.
  Input::Get().ReleaseKey(press);
  _engine.StepFrame();
}
