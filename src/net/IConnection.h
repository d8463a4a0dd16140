#pragma once

#include "engine/Event.h"
#include "net/ConnectionState.h"

class SrvCommand;
struct SrvAnswer;

/// What the services need of the line to the game server. All of it belongs to the main thread, also the
/// calls that the connection makes.
class IConnection {
 public:
  using ServiceEventHandler = Callback<void(const SrvAnswer&)>;

  /// The latest state, perhaps before its event is raised.
  virtual ConnectionState CurrentState() const = 0;
  virtual Event<const ConnectionState&>& OnStateChangedEvent() = 0;

  /// Queues a command for sending. It is answered by `SrvCommand::Execute`, or never if the line is lost.
  virtual void Push(Ref<SrvCommand> command) = 0;

  /// Hands the handler all pushes of one of the server's modules. An equal handler is held once.
  virtual void AddServiceEventHandler(int16_t serviceId, ServiceEventHandler handler) = 0;
  virtual void RemoveServiceEventHandler(int16_t serviceId, const ServiceEventHandler& handler) = 0;

 protected:
  ~IConnection() = default;
};
