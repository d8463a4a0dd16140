#include "ui/elements/Buttons.h"

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "framework/locale/GameLocalization.h"
#include "ui/elements/CounterAutoHide.h"

void ToggleButton::SetSelected(bool selected) {
  _selected = selected;
  _image->SetSprite(selected ? _spriteSelected : _spriteDefault);
}

void ToggleButton::OnPointerEnter(PointerData&) {
  _scale.Kill();
  _scale = Tween::Scale(*this, 1.1f, 0.15f).Ease(Ease::OUT_QUAD);
}

void ToggleButton::OnPointerExit(PointerData&) {
  _scale.Kill();
  _scale = Tween::Scale(*this, 1, 0.4f).Ease(Ease::OUT_QUAD);
}

void GreenToggle::OnPointerClick(PointerData&) {
  SetIsEnabled(!_isOn);
  ChangedEvent();
}

void GreenToggle::Switch(bool isOn, float duration) {
  _fade.Kill();
  _slide.Kill();
  _isOn = isOn;
  _fade = Tween::Alpha(*_greenBg, isOn ? 1 : 0, duration);
  // The knob hangs on one end of the ground and moves to the other.
  RectTransform& knob = _toggleView->GetRect();
  const float reach = GetRect().Size().x / 2 - _togglePadding;
  _slide = Tween::AnchoredMoveX(knob, isOn ? reach : -reach, duration).Ease(Ease::OUT_QUAD);
  if (_label) {
    _label->SetAlign(isOn ? TextAlign::LEFT : TextAlign::RIGHT);
    _label->SetText(GameLocalization::GetTranslation(isOn ? *_enabledText : *_disabledText));
  }
}

void SelectedButton::OnPointerClick(PointerData& data) {
  SetSelected(!Selected());
  ClickEvent(*this, data);
}

void IndexButtonBasic::Setup(bool hasDiscount) { _discountWidget->SetActive(hasDiscount); }

void IndexButtonBasic::OnPointerClick(PointerData&) {
  const Ref<IndexButtonBasic> alive(this);
  ClickEvent(*this);
  ResolveEvent(*this);
}

COMPONENT(ToggleButton);
COMPONENT(GreenToggle);
COMPONENT(SelectedButton);
COMPONENT(IndexButtonBasic);
