#pragma once

#include "engine/draw/Renderer.h"
#include "engine/motion/FigurePlayer.h"

/// A figure in the world, with its middle on the object's place.
class FigureRenderer : public Renderer, public FigurePlayer {
 public:
  Color GetColor() const { return _color; }
  void SetColor(Color color) { _color = color; }

  void Awake() override { Wake(); }
  void OnEnable() override { Appear(); }
  void Update() override { Advance(); }
  Rect LocalBounds() const override;
  void Paint(Painter& painter) const override;

 private:
  Authored<Color> _color{"_color", WHITE};
};
