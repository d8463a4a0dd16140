#pragma once

#include "engine/ui/ListStore.h"

/// An endless list of labels, of which the second one in sight is chosen.
class ValuePickerScrollSpinner final : public ScrollList {
 public:
  /// Another row was chosen. Comes while the list glides, also when it snaps after a drag; on the way to a
  /// row only that one counts.
  Event<int> CurrentSelectedIndexChangedEvent;

  /// Turns to the row. False, and nothing happens, if it is turning already.
  bool TurnTo(int index);

  ListStore<std::string>& Data() { return _data; }
  /// -1 until the list has glided for the first time.
  int CurrentSelectedIndex() const { return _currentSelectedIndex; }

  void Update() override;

 private:
  Ref<ListHolder> CreateViewsHolder(int index) override;
  void UpdateViewsHolder(ListHolder& holder) override;
  void Select(int index);

  ListStore<std::string> _data{*this};
  int _currentSelectedIndex = -1;
  int _wantedIndex = -1;  // while it turns to a row
};
