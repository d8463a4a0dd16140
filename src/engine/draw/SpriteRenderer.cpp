#include "engine/draw/SpriteRenderer.h"

#include "engine/draw/Pictures.h"

COMPONENT(SpriteRenderer);

void SpriteRenderer::Awake() {
  if (!_sprite && !_picture->empty()) {
    _sprite = Pictures::Get().Find(*_picture);
  }
}

Vector2 SpriteRenderer::Size() const {
  const Vector2 size = _size;
  const bool isOwn = DrawMode() != PictureStyle::Mode::STRETCHED && size != Vector2{};
  return isOwn ? size : _sprite ? _sprite->Size() : Vector2{};
}

Rect SpriteRenderer::LocalBounds() const {
  const Vector2 size = Size();
  const Vector2 pivot = _sprite ? _sprite->Pivot() : Vector2{0.5f, 0.5f};
  return {-(_flipX ? 1 - pivot.x : pivot.x) * size.x, -pivot.y * size.y, size.x, size.y};
}

void SpriteRenderer::Paint(Painter& painter) const {
  if (_sprite) {
    painter.DrawPicture(*_sprite, LocalBounds(), {.mode = _drawMode, .isMirrored = _flipX, .color = _color});
  }
}
