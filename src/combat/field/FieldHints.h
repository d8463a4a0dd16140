#pragma once

#include "combat/field/StoneComponent.h"
#include "engine/motion/Tween.h"

/// The field's frame and its cells.
class FieldBoard final : public Renderer {
 public:
  void SetCells(int32_t columns, int32_t rows) {
    _cells = {static_cast<float>(columns), static_cast<float>(rows)};
  }

  Rect LocalBounds() const override;
  void Paint(Painter& painter) const override;

 private:
  Authored<Vector2> _cells{"_cells", {6, 6}};
  Authored<float> _frameWidth{"_frameWidth", 12};
  /// At each corner.
  Authored<Ref<Sprite>> _stud{"_stud"};
  Authored<float> _studSize{"_studSize", 38};
};

/// A look of the style file over a cell, clear at first.
class CellMark final : public Renderer {
 public:
  float Alpha() const { return _alpha; }
  void SetAlpha(float value) { _alpha = value; }

  Rect LocalBounds() const override;
  void Paint(Painter& painter) const override;

 private:
  Authored<std::string> _markLook{"_markLook"};
  float _alpha = 0;
};

/// Shows that a stone belongs to a swap that the player could make.
class StoneGlow final : public Component, public IPoolElement<StoneGlow> {
 public:
  /// Gives its length, in seconds.
  float Glow(bool isGoal);
  void StopGlow();

 private:
  Authored<CellMark> _ring{"_ring"};
  /// Where the moved stone goes.
  Authored<CellMark> _goalRing{"_goalRing"};
  Authored<float> _defaultDuration{"_defaultDuration", 1};
};

/// An arrow from a cell to its neighbour.
class TurnHint final : public Component {
 public:
  bool Visible() const { return GetObject().IsActiveSelf(); }
  void SetVisible(bool value);
  void Move(int32_t srcX, int32_t srcY, int32_t dstX, int32_t dstY);

 private:
  Authored<SceneObject> _arrow{"_arrow"};
  Tween _bobbing;
};
