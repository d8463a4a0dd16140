/*
 * Connects notices about the connection to what the player sees. `InformerView::Awake` installs
 * two callbacks: one switches a marker for overdue answers, the other passes the status to the
 * informer. That one pulses the warning mark or opens a dialog, whose button restarts the game.
 */
#include "ui/canvas/InformerView.h"

#include "framework/locale/GameLocalization.h"
#include "net/latency/LowResponseAbilityMonitor.h"
#include "net/manager/SessionCalls.h"
#include "net/PlayerNotices.h"
#include "ui/windows/DialogWindow.h"

namespace {

// Two pulses, there and back each; at the default 0.7 for a loop they take 2.8 seconds.
constexpr int WARNING_LOOPS = 4;
constexpr float PULSE_SCALE = 1.4f;

}  // namespace

void WarnIconView::Show(int loops) {
  // Set before the activation, because `OnEnable` reads it.
  _loops = loops;
  GetObject().SetActive(true);
}

void WarnIconView::OnEnable() {
  // A pulse that was cut off may have left the object enlarged.
  GetObject().SetLocalScale(1);
  _tween = Tween::Scale(*this, PULSE_SCALE, _fadeoutDuration)
               .Loops(_loops, LoopKind::BACK_AND_FORTH)
               .OnComplete({this, &WarnIconView::HandleOver});
}

void LowNetworkResponseAbilityInformerView::SetStatus(ResponseAbilityStatus status) {
  // One dialog says it all.
  if (_dialog && _dialog->IsAlive()) {
    return;
  }
  if (status == ResponseAbilityStatus::Warning) {
    _warnImage->Show(WARNING_LOOPS);
  } else if (status == ResponseAbilityStatus::Critical) {
    // Ends a running pulse too, as `OnDisable` kills the tween, before the mark becomes content of
    // the dialog.
    _warnImage->GetObject().SetActive(false);
    ShowCritical();
  }
}

void LowNetworkResponseAbilityInformerView::ShowCritical() {
  const auto args = Make<AlertArgs>();
  args->Layer = LayerId::System;
  args->Title = GameLocalization::GetValue("APP/MONITOR/LOW_RESPONSE_ABILITY/CRITICAL_STATUS_TITLE");
  args->Description =
      GameLocalization::GetValue("APP/MONITOR/LOW_RESPONSE_ABILITY/CRITICAL_STATUS_DESCRIPTION");
  args->Content = {&_warnImage->GetObject()};
  args->Buttons = {{.Label = DialogWindow::OK_LABEL(),
                    .ButtonCallback = {this, &LowNetworkResponseAbilityInformerView::HandleConfirmed}}};
  _dialog = Alert::Show(args);
}

void LowNetworkResponseAbilityInformerView::HandleConfirmed() {
  // Forgotten before the restart, so that a later status isn't held back by this dialog.
  _dialog = {};
  SessionCalls::Get().RestartGame();
}

void InformerView::Awake() {
  auto& notices = PlayerNotices::Get();
  // The callbacks are held outside this view, so they keep weak references and do nothing once
  // their target is gone.
  notices.ShowResponseAbility =
      [view = Weak<LowNetworkResponseAbilityInformerView>(_informer.Get())](auto status) {
        if (view) {
          view->SetStatus(status);
        }
      };
  notices.ShowResponseTimeExceeded =
      [marker = Weak<SceneObject>(_networkResponseTimeExceeded.Get())](bool isExceeded) {
        if (marker) {
          marker->SetActive(isExceeded);
        }
      };
}

COMPONENT(WarnIconView);
COMPONENT(LowNetworkResponseAbilityInformerView);
COMPONENT(InformerView);
