#pragma once

#include "engine/ui/Control.h"

/// A number between two limits that the player pulls along a track.
///
/// `_fill` is stretched from the start to the value, `_handle` stands there; both lie in the slider's
/// rectangle.
class Slider : public Control, public IDragHandler {
 public:
  float Value() const { return _value; }
  /// Keeps it within the limits; raises the event if that changes the value.
  void SetValue(float value) { Set(value, true); }
  void SetValueSilently(float value) { Set(value, false); }
  float Min() const { return _min; }
  float Max() const { return _max; }
  /// Each brings the value within the limits.
  void SetMin(float min);
  void SetMax(float max);

  void OnPointerDown(PointerData& data) override;
  void OnDrag(PointerData& data) override;
  void Awake() override;

  AuthoredEvent<float> ChangedEvent{"changed"};

 protected:
  void ShowState() override;

 private:
  void Set(float value, bool tells);
  void Follow(const PointerData& data);
  void Place();

  Authored<float> _value{"_value", 0};
  Authored<float> _min{"_min", 0};
  Authored<float> _max{"_max", 1};
  Authored<bool> _whole{"_whole", false};
  Authored<SceneObject> _fill{"_fill", Field::MAY_MISS};
  Authored<SceneObject> _handle{"_handle", Field::MAY_MISS};
};
