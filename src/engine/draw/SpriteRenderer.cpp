/*
 * Works out the rectangle that a sprite covers around its pivot and lets the painter fill it, so
 * that what is drawn and what counts as visible are the same.
 */
#include "engine/draw/SpriteRenderer.h"

COMPONENT(SpriteRenderer);

Vector2 SpriteRenderer::Size() const {
  const Vector2 size = _size;
  const bool isOwn = DrawMode() != PictureStyle::Mode::STRETCHED && size != Vector2{};
  return isOwn ? size : GetSprite() ? GetSprite()->Size() : Vector2{};
}

Rect SpriteRenderer::LocalBounds() const {
  const Vector2 size = Size();
  const Vector2 pivot = GetSprite() ? GetSprite()->Pivot() : Vector2{0.5f, 0.5f};
  // Mirroring turns the pivot too: at 0.25 of a width of 100 the rectangle begins at -25, flipped
  // at -75.
  return {-(_flipX ? 1 - pivot.x : pivot.x) * size.x, -pivot.y * size.y, size.x, size.y};
}

void SpriteRenderer::Paint(Painter& painter) const {
  if (GetSprite()) {
    painter.DrawPicture(*GetSprite(), LocalBounds(),
                        {.mode = _drawMode, .isMirrored = _flipX, .color = _color});
  }
}
