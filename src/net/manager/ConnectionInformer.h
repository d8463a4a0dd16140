#pragma once

#include <optional>

#include "engine/Callback.h"

class DefaultSystemDisconnectResolver;
class LowResponseAbilityMonitor;
enum class ResponseAbilityStatus;
struct ConnectionState;

/// Tells the player how the connection stands: that the server can't be reached or is about to stop, and
/// while the line is open, how well it answers.
class ConnectionInformer final : public Object {
 public:
  /// A server that can't be reached for so long, in seconds, counts as under maintenance.
  ConnectionInformer(double connectTimeoutToWarning, Ref<LowResponseAbilityMonitor> monitor,
                     Ref<DefaultSystemDisconnectResolver> disconnectResolver);
  void Dispose() override;

  void SetState(const ConnectionState& state);
  /// The server is about to stop. False if the player is reading that already.
  bool TryNotifyServerReadyToStop();

 private:
  void HandleClose(int32_t errorCode);
  void HandleOpen();
  void ShowMaintenance();
  void HandleMaintenanceClosed();
  void HandleServerReadyToStopClosed() { _isServerReadyToStopShown = false; }
  void StopListening();
  void HandleResponseAbilityChanged(ResponseAbilityStatus status);
  void HandleResponseTimeExceeded(bool isExceeded);

  const double _connectTimeoutToWarning;
  Ref<LowResponseAbilityMonitor> _monitor;
  Ref<DefaultSystemDisconnectResolver> _disconnectResolver;
  std::optional<double> _awaitToWarningExpireTime;
  bool _isMaintenanceShown = false;
  Callback<void()> _closeMaintenance;
  bool _isServerReadyToStopShown = false;
};
