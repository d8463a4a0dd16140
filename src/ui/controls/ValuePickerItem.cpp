/*
 * Fades a row's highlight and the colour of its label whenever the row becomes chosen or stops
 * being it.
 */
#include "ui/controls/ValuePickerItem.h"

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Text.h"

namespace {

constexpr float FADE_SECONDS = 0.3f;

}  // namespace

void ValuePickerItem::SetText(std::string_view text) { _label->SetText(text); }

void ValuePickerItem::SetSelected(bool selected) {
  // A row can change again within the fade; an old tween left running would pull towards the
  // opposite look.
  Tween::KillAll(*_selectedImage);
  Tween::KillAll(*_label);
  Tween::Alpha(*_selectedImage, selected ? 1 : 0, FADE_SECONDS);
  Tween::Color(*_label, selected ? _colorSelected : _color, FADE_SECONDS);
}

COMPONENT(ValuePickerItem);
