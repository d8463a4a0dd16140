/*
 * Draws a sprite found by its name, as large as fits the content rectangle without distortion, and
 * centred. The sprite is looked up on first need, by measuring or drawing, and kept until the name
 * changes.
 */
#include "engine/ui/Picture.h"

#include <algorithm>

#include "engine/draw/Painter.h"
#include "engine/draw/Pictures.h"

void Picture::SetName(std::string_view name) {
  if (*_picture != name) {
    _picture = std::string(name);
    _sprite = {};
    MarkForLayout();
  }
}

Ref<Sprite> Picture::GetSprite() const {
  // Only a hit is kept; a name that wasn't found is looked up again at the next call.
  if (!_sprite && !_picture->empty()) {
    _sprite = Pictures::Get().Find(*_picture);
  }
  return _sprite;
}

float Picture::PreferredWidth() const {
  const auto sprite = GetSprite();
  return sprite ? sprite->Size().x : UNSET;
}

float Picture::PreferredHeight(float width) const {
  const auto sprite = GetSprite();
  // Shrinks with the width but never grows beyond the sprite: 200 by 100 wants 50 at width 100,
  // and 100 at width 400.
  return sprite ? std::min(sprite->Size().y, width * sprite->Size().y / std::max(1.0f, sprite->Size().x))
                : UNSET;
}

void Picture::Draw(Painter& painter) {
  const auto sprite = GetSprite();
  if (!sprite) {
    return;
  }
  const Rect room = ContentRect();
  const Vector2 size = sprite->Size();
  const float scale = std::min(room.width / size.x, room.height / size.y);
  const Rect rect{room.Center().x - size.x * scale / 2, room.Center().y - size.y * scale / 2, size.x * scale,
                  size.y * scale};
  PictureStyle style;
  style.isRound = _round;
  if (_shade > 0) {
    style.color = Color{0, 0, 0, _shade * Alpha()};
    // The shade is the same shape in black, drawn first and lower by a twentieth of the height, at
    // least 1: at height 40 it is 2.
    const float down = std::max(1.0f, rect.height * 0.05f);
    painter.DrawPicture(*sprite, {rect.x, rect.y - down, rect.width, rect.height}, style);
  }
  style.color = GetColor();
  painter.DrawPicture(*sprite, rect, style);
}

COMPONENT(Picture);
