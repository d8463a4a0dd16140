#pragma once

#include "net/services/AbstractService.h"

namespace protocol::system {
enum DisconnectCode : int;
}  // namespace protocol::system

/// What the server says of the line itself.
class SystemService final : public AbstractService {
 public:
  SystemService();

  /// Acts as if the server had closed the line; for developers.
  void EmulateDisconect(protocol::system::DisconnectCode code) { ConnectionClosedEvent(code); }

  /// Why the server is closing the line. The code may be one that the protocol does not name.
  Event<protocol::system::DisconnectCode> ConnectionClosedEvent;
  Event<> ServerReadyToStopEvent;

 protected:
  void ServerEventHandler(const SrvAnswer& push) override;
};
