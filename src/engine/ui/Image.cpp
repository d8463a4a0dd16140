/*
 * Draws a sprite, or a plain area, into the content rectangle. The sprite is set directly or
 * looked up by its name when first needed and then kept. An override replaces it in Draw alone, so
 * the preferred size still comes from the sprite beneath, and setting an override asks for
 * painting but not for layout.
 */
#include "engine/ui/Image.h"

#include <algorithm>

#include "engine/draw/Pictures.h"
#include "engine/scene/Operation.h"

namespace {

/// A rectangle of the given proportions about the middle of another one: the largest inside or, for
/// `isAround`, the smallest around it.
Rect Fitted(const Rect& rect, Vector2 size, bool isAround) {
  // A sprite of 100 by 50 in 200 by 200 gives the factors 2 and 4: inside it becomes 200 by 100,
  // around it 400 by 200. A side of zero gives the factor 0, not a division by zero.
  const float across = size.x > 0 ? rect.width / size.x : 0;
  const float along = size.y > 0 ? rect.height / size.y : 0;
  const Vector2 fitted = size * (isAround ? std::max(across, along) : std::min(across, along));
  return {rect.x + (rect.width - fitted.x) / 2, rect.y + (rect.height - fitted.y) / 2, fitted.x, fitted.y};
}

}  // namespace

Ref<Sprite> Image::GetSprite() const {
  // If nothing is found, the next call asks again.
  if (!_sprite && !_spriteName->empty()) {
    _sprite = Pictures::Get().Find(*_spriteName);
  }
  return _sprite;
}

void Image::SetSprite(Ref<Sprite> sprite) {
  // A name that is still set has to go even if the sprite is the same, or GetSprite would look it
  // up after the sprite was set to none.
  if (_sprite != sprite || !_spriteName->empty()) {
    _sprite = std::move(sprite);
    _spriteName = std::string();
    MarkForLayout();
  }
}

void Image::SetOverrideSprite(Ref<Sprite> sprite) {
  _override = std::move(sprite);
  MarkForPainting();
}

void Image::SetFillAmount(float amount) {
  amount = amount > 0 ? std::min(amount, 1.0f) : 0;
  if (_fillAmount != amount) {
    _fillAmount = amount;
    MarkForPainting();
  }
}

float Image::PreferredWidth() const {
  const auto sprite = GetSprite();
  return sprite ? sprite->Size().x : UNSET;
}

float Image::PreferredHeight(float) const {
  const auto sprite = GetSprite();
  return sprite ? sprite->Size().y : UNSET;
}

void Image::Draw(Painter& painter) {
  const Ref<Sprite> sprite = _override ? _override : GetSprite();
  Rect rect = ContentRect();
  if (!sprite) {
    // A picture that is missing leaves its place empty.
    if (_spriteName->empty()) {
      painter.DrawBox(GetColor(), rect);
    }
    return;
  }
  PictureStyle style;
  style.mode = _mode;
  style.fillFrom = _fillFrom;
  style.fill = _fillAmount;
  style.isRound = _round;
  style.color = GetColor();
  if (_fit == ImageFit::INSIDE) {
    rect = Fitted(rect, sprite->Size(), false);
  } else if (_fit == ImageFit::COVER && rect.width > 0 && rect.height > 0) {
    // The rectangle stays and `part` picks the share of the sprite that shows. For 100 by 50 in
    // 200 by 200, the whole is 400 by 200 and begins 100 further left, so the part is {0.25, 0,
    // 0.5, 1}.
    const Rect whole = Fitted(rect, sprite->Size(), true);
    style.part = {(rect.x - whole.x) / whole.width, (rect.y - whole.y) / whole.height,
                  rect.width / whole.width, rect.height / whole.height};
  }
  painter.DrawPicture(*sprite, rect, style);
}

COMPONENT(Image);
OPERATION(Image, SetFillAmount);
