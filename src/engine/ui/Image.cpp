#include "engine/ui/Image.h"

#include <algorithm>

#include "engine/draw/Pictures.h"
#include "engine/scene/Operation.h"

namespace {

/// The largest rectangle of the given proportions inside another one, in its middle.
Rect Fitted(const Rect& rect, Vector2 size) {
  const float scale = size.x > 0 && size.y > 0 ? std::min(rect.width / size.x, rect.height / size.y) : 0;
  const Vector2 fitted = size * scale;
  return {rect.x + (rect.width - fitted.x) / 2, rect.y + (rect.height - fitted.y) / 2, fitted.x, fitted.y};
}

}  // namespace

Ref<Sprite> Image::GetSprite() const {
  if (!_sprite && !_spriteName->empty()) {
    _sprite = Pictures::Get().Find(*_spriteName);
  }
  return _sprite;
}

void Image::SetSprite(Ref<Sprite> sprite) {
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

void Image::SetNaturalSize() {
  if (const auto sprite = GetSprite()) {
    GetRect().SetSize(sprite->Size());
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
  const Rect rect = ContentRect();
  if (!sprite) {
    painter.DrawBox(GetColor(), rect);
    return;
  }
  PictureStyle style;
  style.mode = _mode;
  style.fillFrom = _fillFrom;
  style.fill = _fillAmount;
  style.color = GetColor();
  painter.DrawPicture(*sprite, _keepsAspect ? Fitted(rect, sprite->Size()) : rect, style);
}

COMPONENT(Image);
OPERATION(Image, SetFillAmount);
