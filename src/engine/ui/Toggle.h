#pragma once

#include "engine/ui/Control.h"
#include "engine/ui/ToggleGroup.h"

/// On or off; a click turns it over. It shows its marks or its looks accordingly.
class Toggle : public Control, public IPointerClickHandler {
 public:
  bool IsOn() const { return _isOn; }
  /// Raises the event if that changes it. In a group the others go off.
  void SetIsOn(bool isOn) { Set(isOn, true); }
  void SetIsOnSilently(bool isOn) { Set(isOn, false); }

  Ref<ToggleGroup> Group() const { return _group; }

  void OnPointerClick(PointerData& data) override;
  void OnEnable() override;
  void OnDisable() override;

  AuthoredEvent<bool> ChangedEvent{"changed"};

 protected:
  void ShowState() override;

 private:
  void Set(bool isOn, bool tells);
  void Join();
  void Leave();

  Authored<bool> _isOn{"_isOn", false};
  Authored<ToggleGroup> _group{"_group", Field::MAY_MISS};
  /// Shown only while it is on, and only while it is off.
  Authored<SceneObject> _onMark{"_onMark", Field::MAY_MISS};
  Authored<SceneObject> _offMark{"_offMark", Field::MAY_MISS};
  /// Looks of its box.
  Authored<std::string> _onLook{"_onLook"};
  Authored<std::string> _offLook{"_offLook"};
};
