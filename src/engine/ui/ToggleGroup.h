#pragma once

#include <vector>

#include "engine/scene/Authored.h"

class Toggle;

/// Of its toggles at most one is on, or exactly one if `_allowsNone` is false: the first, if nobody has
/// chosen another by the time the group starts. When one goes on, all flags are set before the first event.
class ToggleGroup : public Component {
 public:
  /// The first one that is on; none if all are off.
  Ref<Toggle> ActiveToggle() const;
  bool AllowsNone() const { return _allowsNone; }
  void SetAllowsNone(bool allowsNone) { _allowsNone = allowsNone; }

  void Start() override;

 private:
  friend class Toggle;

  Authored<bool> _allowsNone{"_allowsNone", false};
  std::vector<Toggle*> _toggles;
  /// The last one that was set on, live or not.
  Weak<Toggle> _latest;
};
