/*
 * Draws a look over a share of the content rectangle, less the inset, beginning at the left. The
 * setters ask for painting alone, as the value has no effect on the size.
 */
#include "engine/ui/FillBar.h"

#include <algorithm>

#include "engine/draw/Painter.h"
#include "engine/scene/Operation.h"

void FillBar::SetValue(float value) {
  // NaN fails the comparison and becomes 0.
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
  // Zero must end here because of the least width below: at 200 by 10, a value of 0.01 still gets
  // 10, not 2.
  if (!look || _value <= 0 || rect.width <= 0 || rect.height <= 0) {
    return;
  }
  // Never narrower than its round ends.
  const float width = std::max(rect.width * _value, std::min(rect.height, rect.width));
  Painter::Saved saved(painter);
  painter.Tint(GetColor());
  painter.DrawBox(*look, {rect.x, rect.y, width, rect.height});
}

COMPONENT(FillBar);
OPERATION(FillBar, SetValue);
