#pragma once

#include <vector>

#include "engine/scene/Authored.h"

class Control;
class InputAction;

/// Moves the selection through the controls of a form: a key selects the next one, with Shift the one before.
/// Controls that can't be seen or are switched off are left out; after the last comes the first.
class InputNavigator final : public Component {
 public:
  /// By the place among those that can be selected now. Below 0 is the last one, beyond the end the first.
  void SetIndex(int index);

  void Start() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  void HandlePerformed(InputAction&);
  std::vector<Ref<Control>> VisibleItems() const;

  /// The name of the input action.
  Authored<std::string> _selectElementAction{"_selectElementAction", "SelectElement"};
  Authored<bool> _selectOnStart{"_selectOnStart", false};
  Authored<int> _index{"_index", 0};
  /// In the order of the form; without them all text fields below.
  AuthoredList<Control> _items{"_items"};
};
