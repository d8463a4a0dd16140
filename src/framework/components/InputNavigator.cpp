/*
 * Keeps a place in the list of live controls and moves the selection from there when the action is
 * performed. The list is built anew for each step, so a control that appears or goes between two
 * presses is taken into account.
 */
#include "framework/components/InputNavigator.h"

#include <algorithm>

#include "engine/ui/Input.h"
#include "engine/ui/Selection.h"
#include "engine/ui/TextField.h"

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
  // It goes on from what was pressed meanwhile.
  const auto items = VisibleItems();
  // If the selected object isn't in the list, the place from the last step remains the base.
  const auto current = std::ranges::find_if(
      items, [](const auto& item) { return Selection::Get().Current() == &item->GetObject(); });
  if (current != items.end()) {
    _index = static_cast<int>(current - items.begin());
  }
  SetIndex(Input::Get().IsShiftHeld() ? _index - 1 : _index + 1);
}

std::vector<Ref<Control>> InputNavigator::VisibleItems() const {
  auto visible = _items.All();
  // This is tested before the filter: a form whose listed controls are all hidden selects nothing
  // and doesn't fall back to the text fields.
  if (visible.empty()) {
    const auto fields = GetObject().AllBelow<TextField>();
    visible.assign(fields.begin(), fields.end());
  }
  std::erase_if(visible, [](const auto& item) { return !item->IsLive(); });
  return visible;
}

void InputNavigator::SetIndex(int index) {
  const auto visible = VisibleItems();
  if (visible.empty()) {
    return;
  }
  const int count = static_cast<int>(visible.size());
  // With three controls, -1 becomes 2 and 3 becomes 0.
  _index = index < 0 ? count - 1 : index >= count ? 0 : index;
  Selection::Get().Select(&visible[static_cast<size_t>(*_index)]->GetObject());
}
