#pragma once

#include "engine/motion/Tween.h"
#include "engine/scene/Authored.h"
#include "engine/scene/Component.h"
#include "ui/windows/BaseWindow.h"

class DialogWindow;
enum class ResponseAbilityStatus;

/// Pulses while its object is active, then hides itself.
class WarnIconView final : public Component {
 public:
  /// There and back are two loops. A pulse under way goes on as it is.
  void Show(int loops);

  void OnEnable() override;
  void OnDisable() override { _tween.Kill(); }

 private:
  void HandleOver() { GetObject().SetActive(false); }

  Authored<float> _fadeoutDuration{"FadeoutDuration", 0.7f};
  Tween _tween;
  int _loops = Tween::ENDLESS;
};

/// Tells how well the game server answers: a pulsing mark when it is slow, a dialog that restarts the game
/// when that is of no use any more.
class LowNetworkResponseAbilityInformerView final : public Component {
 public:
  void SetStatus(ResponseAbilityStatus status);

 private:
  void ShowCritical();
  void HandleConfirmed();

  Authored<WarnIconView> _warnImage{"_warnImage"};
  Weak<DialogWindow> _dialog;
};

/// What the interface shows of the connection.
class InformerView final : public Component {
 public:
  LowNetworkResponseAbilityInformerView& LowNetworkResponseAbilityInformer() const { return *_informer; }
  /// Seen while an answer is overdue.
  SceneObject& NetworkResponseTimeExceeded() const { return *_networkResponseTimeExceeded; }

  void Awake() override;

 private:
  Authored<LowNetworkResponseAbilityInformerView> _informer{"lowNetworkResponseAbilityInformer"};
  Authored<SceneObject> _networkResponseTimeExceeded{"_networkResponseTimeExceeded"};
};
