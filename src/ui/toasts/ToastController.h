#pragma once

#include <deque>

#include "engine/motion/Tween.h"
#include "engine/scene/Authored.h"
#include "engine/scene/Component.h"
#include "framework/ToastTheme.h"

class GameRawImage;
class ToastPlace;
class ToastView;

/// What a toast says. Its content stands beside the text: an item, a medal, or the icon of its theme.
class ToastData final : public Object {
 public:
  /// With the icon of the theme, once the game knows it.
  static Ref<ToastData> Create(ToastTheme theme, std::string message);
  /// `content` is an object that stands nowhere yet, or none; it belongs to the toast.
  static Ref<ToastData> Create(ToastTheme theme, std::string message, Ref<SceneObject> content);

  ToastTheme Theme = ToastTheme::Unknown;
  std::string Title;
  std::string Message;
  Ref<SceneObject> Content;

  /// Ends the content, wherever it stands.
  void Dispose() override;
};

/// Short notices that slide in at a fixed place, stay a moment and fade out. The oldest leaves first, sooner
/// if others wait; the rest then moves up. While a fight is played they are dropped.
class ToastController final : public Component {
 public:
  void Show(ToastTheme theme, std::string message);
  void Show(Ref<ToastData> data);
  /// Removes all that are visible and all that wait.
  void StopAll();

  /// To a place of the scene, until that goes.
  void MoveTo(const ToastPlace& place);
  void MoveBack(const ToastPlace& place);

  void Awake() override { _home = PlaceOf(GetRect()); }
  void OnDestroy() override { StopAll(); }

  const Template<GameRawImage>& IconTemplate() const { return _gameRawImageTemplate; }

 private:
  struct Place {
    Vector2 anchorMin, anchorMax, pivot, position;
    float width;
  };
  static Place PlaceOf(const RectTransform& rect);
  void StandAt(const Place& place);
  void HandleQueue();
  void ShiftQueue();
  void HandleShifted();
  float GetSpeedCoef() const;

  Template<ToastView> _toastViewTemplate{"_toastViewTemplate"};
  Template<GameRawImage> _gameRawImageTemplate{"_gameRawImageTemplate"};
  Authored<SceneObject> _container{"_container"};
  Authored<float> _defaultDuration{"DefaultDuration", 3};
  Authored<float> _shiftDuration{"ShiftDuration", 0.3f};
  Authored<int> _maxToastCount{"_maxToastCount", 3};
  Authored<int> _elementSize{"_elementSize", 96};
  Authored<float> _maxSpeedCoef{"_maxSpeedCoef", 1};
  Authored<int> _maxSpeedQueueSize{"_maxSpeedQueueSize", 10};

  Place _home;
  Tween _move;
  Weak<const ToastPlace> _place;
  std::deque<Ref<ToastData>> _toastQueue;
  std::vector<Ref<ToastView>> _currentToastView;
  Tween _updateQueueDelayedCall;
  Tween _shiftToastsDelayedCall;
};
