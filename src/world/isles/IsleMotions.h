#pragma once

#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/Authored.h"
#include "engine/scene/Component.h"
#include "world/isles/BaseIsleView.h"

namespace world {

/// Rises, sinks and turns to and fro about where it rests: an isle in the air, a tree in the wind.
class Swaying final : public Component {
 public:
  void Awake() override;
  void Update() override;

 private:
  /// How far up and down.
  Authored<float> _rise{"_rise", 0};
  /// By how many degrees to each side, about a point seen from here.
  Authored<float> _turn{"_turn", 0};
  Authored<Vector2> _about{"_about"};
  Authored<float> _seconds{"_seconds", 6};
  /// Each begins somewhere else; what belongs together doesn't.
  Authored<bool> _isAlone{"_isAlone", false};
  Vector3 _rest;
  double _start = 0;
};

/// A light behind a building's window, and on nothing that isn't built.
class WindowLight final : public Component {
 public:
  void Awake() override;
  void Update() override;

 private:
  Authored<BaseIsleBuildingView> _building{"_building", Field::MAY_MISS};
  double _start = 0;
};

/// A light behind a fruit, which swells and fades as long as the fruit hangs there.
class FruitGlow final : public Component {
 public:
  void Awake() override;
  void Update() override;

 private:
  Authored<SpriteRenderer> _fruit{"_fruit"};
  double _start = 0;
};

/// A picture that runs down without end, as long as its box, at whose foot it fades.
class FlowingWater final : public Renderer {
 public:
  Rect LocalBounds() const override;
  void Paint(Painter& painter) const override;

 private:
  Authored<Ref<Sprite>> _sprite{"_sprite"};
  Authored<float> _length{"_length", 100};
  /// Units a second.
  Authored<float> _speed{"_speed", 60};
};

}  // namespace world
