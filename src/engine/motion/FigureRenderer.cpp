/*
 * Centres a figure of its own size on the object's origin and paints it there in its colour;
 * without a figure the bounds are empty.
 */
#include "engine/motion/FigureRenderer.h"

Rect FigureRenderer::LocalBounds() const {
  const Vector2 size = GetFigure() ? GetFigure()->Size() : Vector2{};
  return {-size.x / 2, -size.y / 2, size.x, size.y};
}

void FigureRenderer::Paint(Painter& painter) const { PaintPose(painter, LocalBounds(), _color); }

COMPONENT(FigureRenderer);
