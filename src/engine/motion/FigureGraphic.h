#pragma once

#include "engine/motion/FigurePlayer.h"
#include "engine/ui/Graphic.h"

/// A figure on the canvas. It keeps its proportions inside its rectangle and lets the pointer through.
class FigureGraphic : public Graphic, public FigurePlayer {
 public:
  FigureGraphic() : Graphic(false) {}

  float PreferredWidth() const override;
  float PreferredHeight(float width) const override;
  void Awake() override { Wake(); }
  void OnEnable() override;
  void Update() override { Advance(); }
  void Draw(Painter& painter) override;

 private:
  void HandlePoseChanged() override { MarkForPainting(); }
};
