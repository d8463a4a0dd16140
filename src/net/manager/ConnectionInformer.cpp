/*
 * Turns changes of the connection's state into notices for the player. While the line is open, the
 * monitor's events are passed on to PlayerNotices; when it closes, they are cut off, and the
 * maintenance dialog appears either at once or after repeated closes over a long enough time. The
 * deadline, the shown flag and the function that closes the dialog belong together: opening the
 * line or closing the dialog resets all three.
 */
#include "net/manager/ConnectionInformer.h"

#include "engine/Time.h"
#include "framework/locale/GameLocalization.h"
#include "net/ConnectionState.h"
#include "net/latency/LowResponseAbilityMonitor.h"
#include "net/manager/DefaultSystemDisconnectResolver.h"
#include "net/PlayerNotices.h"

ConnectionInformer::ConnectionInformer(double connectTimeoutToWarning, Ref<LowResponseAbilityMonitor> monitor,
                                       Ref<DefaultSystemDisconnectResolver> disconnectResolver)
    : _connectTimeoutToWarning(connectTimeoutToWarning),
      _monitor(std::move(monitor)),
      _disconnectResolver(std::move(disconnectResolver)) {}

void ConnectionInformer::Dispose() {
  // _monitor is null after the first call, so disposing again doesn't touch it.
  if (_monitor) {
    StopListening();
  }
  std::exchange(_closeMaintenance, {})();
  _monitor = nullptr;
  _disconnectResolver = nullptr;
}

void ConnectionInformer::SetState(const ConnectionState& state) {
  switch (state.State) {
    case ConnectionStates::CLOSE:
      HandleClose(state.Reason.ErrorCode);
      break;
    case ConnectionStates::OPEN:
      HandleOpen();
      break;
    // An attempt to connect is no success yet, so the deadline goes on running through it.
    case ConnectionStates::PENNDING_OPEN:
      break;
  }
}

void ConnectionInformer::HandleClose(int32_t errorCode) {
  StopListening();
  _disconnectResolver->TryNotify();
  // With these two codes the host wasn't reached at all, so there is no waiting for the deadline.
  if (errorCode == COULD_NOT_RESOLVE_HOST || errorCode == TIMEOUT_ERROR_CODE) {
    ShowMaintenance();
    return;
  }
  const double now = Time::SinceStart();
  // Only the first close sets the deadline; later ones must not push it back. With a timeout of 8
  // seconds and a first close at 100, a close at 105 shows nothing and one at 109 shows the
  // dialog. No timer runs: it is checked only when the line closes.
  if (!_awaitToWarningExpireTime) {
    _awaitToWarningExpireTime = now + _connectTimeoutToWarning;
  }
  if (now > *_awaitToWarningExpireTime) {
    ShowMaintenance();
  }
}

void ConnectionInformer::HandleOpen() {
  _monitor->ResponseAbilityChangedEvent.AddOnce({this, &ConnectionInformer::HandleResponseAbilityChanged});
  _monitor->ResponseTimeExceededEvent.AddOnce({this, &ConnectionInformer::HandleResponseTimeExceeded});
  // What was overdue when the last line closed won't come any more.
  HandleResponseTimeExceeded(_monitor->IsResponseTimeExceeded());
  _awaitToWarningExpireTime.reset();
  // The function is taken out of the field before it runs, so HandleMaintenanceClosed can clear
  // the field meanwhile without harm.
  std::exchange(_closeMaintenance, {})();
  _isMaintenanceShown = false;
}

void ConnectionInformer::ShowMaintenance() {
  // Each failed attempt may come here again, and one dialog is enough.
  if (_isMaintenanceShown) {
    return;
  }
  DialogNotice notice = DialogNotice::Alert(GameLocalization::GetValue("SERVER_MAINTENANCE_DESCRIPTION"));
  notice.Title = GameLocalization::GetValue("SERVER_MAINTENANCE_TITLE");
  notice.IsSystem = true;
  notice.Closed = {this, &ConnectionInformer::HandleMaintenanceClosed};
  _closeMaintenance = PlayerNotices::Get().ShowDialog(notice);
  _isMaintenanceShown = true;
}

// The player has closed the dialog. Its close function is dropped, as there is nothing left for it
// to close, and the deadline starts anew with the next close of the line.
void ConnectionInformer::HandleMaintenanceClosed() {
  _isMaintenanceShown = false;
  _closeMaintenance = {};
  _awaitToWarningExpireTime.reset();
}

bool ConnectionInformer::TryNotifyServerReadyToStop() {
  // The flag falls only when the player closes the dialog, whatever the connection does meanwhile.
  if (_isServerReadyToStopShown) {
    return false;
  }
  DialogNotice notice =
      DialogNotice::Alert(GameLocalization::GetValue("SERVER_READY_TO_STOP_DIALOG_DESCRIPTION"));
  notice.Closed = {this, &ConnectionInformer::HandleServerReadyToStopClosed};
  PlayerNotices::Get().ShowDialog(notice);
  _isServerReadyToStopShown = true;
  return true;
}

// Both handlers go while the line is down, so that the monitor's findings don't show up beside the
// notices about the lost connection.
void ConnectionInformer::StopListening() {
  _monitor->ResponseAbilityChangedEvent -= {this, &ConnectionInformer::HandleResponseAbilityChanged};
  _monitor->ResponseTimeExceededEvent -= {this, &ConnectionInformer::HandleResponseTimeExceeded};
}

void ConnectionInformer::HandleResponseAbilityChanged(ResponseAbilityStatus status) {
  PlayerNotices::Get().ShowResponseAbility(status);
}

void ConnectionInformer::HandleResponseTimeExceeded(bool isExceeded) {
  PlayerNotices::Get().ShowResponseTimeExceeded(isExceeded);
}
