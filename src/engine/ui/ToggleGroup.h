#pragma once

#include <vector>

#include "engine/scene/Authored.h"

class Toggle;

/// Of its toggles at most one is on, or exactly one if `_allowsNone` is false. When one goes on, all flags
/// are set before the first event.
class ToggleGroup : public Component {
 public:
  /// The first one that is on; none if all are off.
  Ref<Toggle> ActiveToggle() const;
  bool AllowsNone() const { return _allowsNone; }
  void SetAllowsNone(bool allowsNone) { _allowsNone = allowsNone; }
  void SetAllOff(bool tells = true);

 private:
  friend class Toggle;

  Authored<bool> _allowsNone{"_allowsNone", false};
  std::vector<Toggle*> _toggles;
};
