/*
 * Setters write the wish straight into the object's own `BoxStyle` and mark it for a rebuild, so
 * nothing is stored here and templates and code change the same fields.
 */
#include "engine/ui/LayoutElement.h"

#include <cmath>

#include "engine/ui/RectTransform.h"

namespace {

// `UNSET` is NaN, which equals nothing, itself included; only `isnan` can find it.
float WishOf(float size) { return std::isnan(size) ? -1 : size; }

template <class T>
void Set(RectTransform& rect, T BoxStyle::*member, T value) {
  rect.Style().*member = value;
  rect.MarkForRebuild();
}

}  // namespace

float LayoutElement::PreferredWidth() const { return WishOf(GetRect().Style().width); }
void LayoutElement::SetPreferredWidth(float width) {
  Set(GetRect(), &BoxStyle::width, width < 0 ? UNSET : width);
}
float LayoutElement::PreferredHeight() const { return WishOf(GetRect().Style().height); }
void LayoutElement::SetPreferredHeight(float height) {
  Set(GetRect(), &BoxStyle::height, height < 0 ? UNSET : height);
}
void LayoutElement::SetIgnoresLayout(bool ignoresLayout) {
  Set(GetRect(), &BoxStyle::isFloating, ignoresLayout);
}

COMPONENT(LayoutElement);
