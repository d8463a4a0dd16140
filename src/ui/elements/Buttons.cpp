/*
 * Gives buttons and switches their look and their reaction to the pointer. ToggleButton and
 * FilterButton only report a click and wait for their owner to call SetSelected, while GreenToggle
 * and SelectedButton change their own state first and then raise the event, so listeners read the
 * new state.
 */
#include "ui/elements/Buttons.h"

#include "engine/scene/Operation.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "framework/locale/GameLocalization.h"
#include "ui/assets/AssetTable.h"
#include "ui/assets/GameImage.h"

void GrowingButton::OnPointerEnter(PointerData&) {
  // A pointer that leaves within the 0.15 seconds of growing would otherwise have two tweens
  // pulling at the same scale.
  _scale.Kill();
  _scale = Tween::Scale(*this, 1.1f, 0.15f).Ease(Ease::OUT_QUAD);
}

void GrowingButton::OnPointerExit(PointerData&) {
  _scale.Kill();
  _scale = Tween::Scale(*this, 1, 0.4f).Ease(Ease::OUT_QUAD);
}

void ToggleButton::SetSelected(bool selected) {
  _selected = selected;
  _image->SetSprite(selected ? _spriteSelected : _spriteDefault);
}

void FilterButton::Awake() {
  _imageOff->SetAssetId(AssetTable::Get().GetUIResourceAssetId(_defaultImagePath));
  _imageOn->SetAssetId(AssetTable::Get().GetUIResourceAssetId(_selectedImagePath));
  // Brings both pictures in line with the stored state, so a selection made before this point is
  // kept.
  SetSelected(_selected);
}

void FilterButton::SetSelected(bool selected) {
  _selected = selected;
  _imageOn->GetObject().SetActive(selected);
  _imageOff->GetObject().SetActive(!selected);
}

void GreenToggle::Awake() {
  GetRect().SizeChangedEvent += {this, &GreenToggle::HandleResized};
  // With no duration the knob and ground take their places at once, without a slide when the
  // toggle first appears.
  Switch(_isEnabled, 0);
}

void GreenToggle::OnPointerClick(PointerData&) {
  SetIsEnabled(!_isEnabled);
  ChangedEvent();
}

void GreenToggle::Switch(bool isEnabled, float duration) {
  _tweenContainer.StopAllTweens();
  _isEnabled = isEnabled;
  _tweenContainer.AddTween(Tween::Alpha(*_greenBg, isEnabled ? 1 : 0, duration));
  // The knob moves about the middle: a width of 100 and a padding of 16 give 34 to the right when
  // on and -34 when off. It depends on the width, so a resize runs this again.
  const float reach = GetRect().Size().x / 2 - _togglePadding;
  _tweenContainer.AddTween(
      Tween::AnchoredMoveX(*_toggleView, isEnabled ? reach : -reach, duration).Ease(Ease::OUT_QUAD));
  _label->SetAlign(isEnabled ? TextAlign::LEFT : TextAlign::RIGHT);
  _label->SetText(GameLocalization::GetTranslation(isEnabled ? *_enabledText : *_disabledText));
}

void SelectedButton::OnPointerClick(PointerData& data) {
  SetSelected(!Selected());
  ClickEvent(*this, data);
}

OPERATION(FilterButton, ClickedHandler);
COMPONENT(ToggleButton);
COMPONENT(FilterButton);
COMPONENT(GreenToggle);
COMPONENT(SelectedButton);
