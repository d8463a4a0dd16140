#pragma once

#include "engine/ui/Control.h"

enum class ScrollDirection : uint8_t { LEFT_TO_RIGHT, RIGHT_TO_LEFT, BOTTOM_TO_TOP, TOP_TO_BOTTOM };

/// A handle on a track: its place and its size are shares from 0 to 1. Serves scroll areas, and as a bar that
/// shows how far something is.
class Scrollbar : public Control, public IDragHandler {
 public:
  float Value() const { return _value; }
  void SetValue(float value) { Set(value, true); }
  void SetValueSilently(float value) { Set(value, false); }
  float Size() const { return _size; }
  void SetSize(float size);
  ScrollDirection Direction() const { return _direction; }
  void SetDirection(ScrollDirection direction);
  /// The part that moves in the track.
  RectTransform* Handle() const;
  /// Shows how much of something long is in view, and where; hidden if all is.
  void ShowView(float view, float whole, float value);

  /// A thin one along the edge of a scrolling object, over its content.
  static Ref<Scrollbar> Along(SceneObject& object, std::string_view look);

  void OnPointerDown(PointerData& data) override;
  void OnDrag(PointerData& data) override;
  void Awake() override;

  AuthoredEvent<float> ChangedEvent{"changed"};

 protected:
  void ShowState() override;

 private:
  /// Where the pointer is along the track, from the start.
  float ShareAt(const PointerData& data) const;
  void Set(float value, bool tells);
  void Place();

  Authored<float> _value{"_value", 0};
  Authored<float> _size{"_handleSize", 0.2f};
  Authored<ScrollDirection> _direction{"_direction", ScrollDirection::LEFT_TO_RIGHT};
  Authored<SceneObject> _handle{"_handle", Field::MAY_MISS};
  float _grip = 0;
};
