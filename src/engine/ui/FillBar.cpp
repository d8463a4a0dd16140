#include "engine/ui/FillBar.h"

#include <algorithm>

#include "engine/draw/Painter.h"
#include "engine/scene/Operation.h"

void FillBar::SetValue(float value) {
  value = value > 0 ? std::min(value, 1.0f) : 0;
  if (_value != value) {
    _value = value;
    MarkForPainting();
  }
}

void FillBar::SetFill(std::string_view look) {
  _fill = std::string(look);
  MarkForPainting();
}

void FillBar::Draw(Painter& painter) {
  const Look* look = Looks::Get().Find(*_fill);
  Rect rect = ContentRect();
  rect = {rect.x + _inset, rect.y + _inset, rect.width - 2 * _inset, rect.height - 2 * _inset};
  if (!look || _value <= 0 || rect.width <= 0 || rect.height <= 0) {
    return;
  }
  // Never narrower than its round ends; what is too much is cut off.
  Painter::Saved saved(painter);
  const float width = rect.width * _value;
  const float whole = std::max(width, std::min(rect.height, rect.width));
  painter.Clip({rect.x, rect.y, width, rect.height});
  painter.Tint(GetColor());
  painter.DrawBox(*look, {rect.x + width - whole, rect.y, whole, rect.height});
}

COMPONENT(FillBar);
OPERATION(FillBar, SetValue);
