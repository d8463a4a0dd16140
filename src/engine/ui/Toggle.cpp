/*
 * Switches a flag and keeps the other toggles of its group in step. Clicks and setters go through
 * `Set`, while `Join` settles a conflict on enabling, without events. Toggles are in the group's
 * list only between `Join` and `Leave`, so `Set` switches off none that is disabled.
 */
#include "engine/ui/Toggle.h"

#include "engine/ui/RectTransform.h"

void Toggle::Set(bool isOn, bool tells) {
  if (_isOn == isOn) {
    return;
  }
  std::vector<Ref<Toggle>> others;
  ToggleGroup* group = _group.Get();
  if (group && isOn) {
    // Noted even while the toggle isn't live, so that `Join` can let the one chosen last win once
    // it is enabled.
    group->_latest = Ref<Toggle>(this);
  }
  if (group && IsLive()) {
    // Where one has to stay on, a live toggle refuses to go off by itself, so a click on it
    // changes nothing.
    if (!isOn && !group->AllowsNone()) {
      return;
    }
    for (Toggle* other : group->_toggles) {
      if (isOn && other != this && other->_isOn) {
        others.push_back(other);
      }
    }
  }
  Ref<Toggle> alive(this);
  _isOn = isOn;
  for (const auto& other : others) {
    other->_isOn = false;
  }
  ShowState();
  for (const auto& other : others) {
    other->ShowState();
    if (tells) {
      other->ChangedEvent(false);
    }
  }
  if (tells) {
    ChangedEvent(isOn);
  }
}

void Toggle::Join() {
  if (ToggleGroup* group = _group.Get()) {
    if (const auto other = group->ActiveToggle(); _isOn && other) {
      // Code may have chosen among them while they were hidden.
      const Ref<Toggle> loser = group->_latest.Get() == this ? other : Ref<Toggle>(this);
      loser->_isOn = false;
      loser->ShowState();
    }
    group->_toggles.push_back(this);
  }
}

void Toggle::Leave() {
  if (ToggleGroup* group = _group.Get()) {
    std::erase(group->_toggles, this);
  }
}

void Toggle::OnPointerClick(PointerData&) {
  if (IsUsable()) {
    SetIsOn(!IsOn());
  }
}

void Toggle::OnEnable() {
  Join();
  Control::OnEnable();
}

void Toggle::OnDisable() {
  Leave();
  Control::OnDisable();
}

void Toggle::ShowState() {
  Control::ShowState();
  if (_onMark) {
    _onMark->SetActive(_isOn);
  }
  if (_offMark) {
    _offMark->SetActive(!_isOn);
  }
  if (const std::string& look = _isOn ? _onLook : _offLook; !look.empty()) {
    GetRect().SetLook(look);
  }
}

COMPONENT(Toggle);
OPERATION(Toggle, SetIsOn);
