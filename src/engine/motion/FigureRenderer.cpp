#include "engine/motion/FigureRenderer.h"

#include "engine/draw/Painter.h"

Rect FigureRenderer::LocalBounds() const {
  const Vector2 size = GetFigure() ? GetFigure()->Size() : Vector2{};
  return {-size.x / 2, -size.y / 2, size.x, size.y};
}

void FigureRenderer::Paint(Painter& painter) const {
  if (const Ref<Texture> pose = Pose()) {
    painter.DrawPicture(*pose, LocalBounds(), {.color = _color});
  }
}

COMPONENT(FigureRenderer);
