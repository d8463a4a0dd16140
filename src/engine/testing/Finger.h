#pragma once

#include <string_view>

#include "engine/Geometry.h"
#include "engine/Object.h"
#include "engine/ui/KeyHandler.h"

class Component;
class SceneObject;
class TestEngine;
class Text;

/// Does in a test what a player's finger does. Each move lasts one frame of the test engine.
class Finger {
 public:
  explicit Finger(TestEngine& engine) : _engine(engine) {}

  /// The middle of what is seen of the object.
  static Vector2 PointOf(const SceneObject& object);
  static Vector2 PointOf(const Component& component);
  /// What lies on top if several have this text; none if nothing on the screen has.
  static Ref<Text> FindText(std::string_view text);

  void Press(Vector2 point);
  void Press(const Component& component) { Press(PointOf(component)); }
  void MoveTo(Vector2 point);
  void Release();
  void Tap(Vector2 point);
  void Tap(const Component& component) { Tap(PointOf(component)); }
  /// What has this text; fails if nothing on the screen has.
  void Tap(std::string_view text);
  /// Presses, moves there in a number of seconds, and lets go.
  void Drag(Vector2 from, Vector2 to, double seconds = 0.2);
  void Type(std::string_view text);
  void PressKey(Key key, bool isShift = false);

 private:
  TestEngine& _engine;
  Vector2 _point;
};
