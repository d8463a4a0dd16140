/*
 * Shows one order's label, mark and arrow, while the sort control decides which order is chosen. A
 * click only raises `SelectEvent`; the control answers through `SetIsOnWithoutNotify` and
 * `SetIsDescending`.
 */
#include "ui/filters/SortControlView.h"

#include "engine/ui/Text.h"

void SortControlOptionView::Awake() {
  _toggle->ChangedEvent += {this, &SortControlOptionView::HandleToggled};
}

void SortControlOptionView::Start() {
  ShowDirection();
  SetIsOnWithoutNotify(_toggle->IsOn());
}

void SortControlOptionView::SetLabel(std::string_view text) { _label->SetText(text); }

void SortControlOptionView::SetIsDescending(bool isDescending) {
  if (isDescending != _isDescending) {
    _isDescending = isDescending;
    ShowDirection();
  }
}

void SortControlOptionView::SetIsOnWithoutNotify(bool isOn) {
  // Silent, because `Select` calls this for each option and an event would lead back into it. It
  // also switches the chosen option on again after a click has turned it off.
  _toggle->SetIsOnSilently(isOn);
  _sortImagesOwner->SetActive(isOn);
}

void SortControlOptionView::ShowDirection() {
  _backwardImage->SetActive(_isDescending);
  _forwardSortImage->SetActive(!_isDescending);
}

COMPONENT(SortControlOptionView);
