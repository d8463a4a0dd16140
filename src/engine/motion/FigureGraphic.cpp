/*
 * Fits a figure into a rectangle of the canvas. It prefers the figure's own width and the height
 * that goes with it; without a figure it prefers nothing and draws nothing.
 */
#include "engine/motion/FigureGraphic.h"

#include <algorithm>

float FigureGraphic::PreferredWidth() const { return GetFigure() ? GetFigure()->Size().x : UNSET; }

float FigureGraphic::PreferredHeight(float width) const {
  return GetFigure() ? GetFigure()->Size().y * width / GetFigure()->Size().x : UNSET;
}

void FigureGraphic::OnEnable() {
  Graphic::OnEnable();
  Appear();
}

void FigureGraphic::Draw(Painter& painter) {
  if (GetFigure()) {
    const Rect room = ContentRect();
    const Vector2 whole = GetFigure()->Size();
    // A figure of 200 by 100 in a room of 100 by 100 is halved to 100 by 50, then centred.
    const Vector2 size = whole * std::min(room.width / whole.x, room.height / whole.y);
    PaintPose(painter, {room.Center().x - size.x / 2, room.Center().y - size.y / 2, size.x, size.y},
              GetColor());
  }
}

COMPONENT(FigureGraphic);
