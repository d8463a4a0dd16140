#include "framework/components/InputNavigator.h"

#include "engine/ui/Control.h"
#include "engine/ui/Input.h"
#include "engine/ui/Selection.h"

COMPONENT(InputNavigator);

void InputNavigator::Start() {
  if (_selectOnStart) {
    SetIndex(_index);
  }
}

void InputNavigator::OnEnable() {
  InputAction& action = Input::Get().Action(*_selectElementAction);
  action.PerformedEvent += {this, &InputNavigator::HandlePerformed};
  action.SetEnabled(true);
  Input::Get().Bind(Key::TAB, action.Name());
}

// Another form may still use the action.
void InputNavigator::OnDisable() {
  Input::Get().Action(*_selectElementAction).PerformedEvent -= {this, &InputNavigator::HandlePerformed};
}

void InputNavigator::HandlePerformed(InputAction&) {
  SetIndex(Input::Get().IsShiftHeld() ? _index - 1 : _index + 1);
}

void InputNavigator::SetIndex(int index) {
  auto visible = _items.All();
  std::erase_if(visible, [](const auto& item) { return !item->IsLive(); });
  if (visible.empty()) {
    return;
  }
  const int count = static_cast<int>(visible.size());
  _index = index < 0 ? count - 1 : index >= count ? 0 : index;
  Selection::Get().Select(&visible[static_cast<size_t>(*_index)]->GetObject());
}
