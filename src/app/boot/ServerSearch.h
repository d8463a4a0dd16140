#pragma once

#include "engine/Task.h"

class CuratorDataProvider;
class IServerConnection;
struct ConnectionState;

/// Finds a game server that has moved: after every few attempts in vain the boot service is asked anew, and
/// the line's next attempt goes to the server that it names. Without that a stored address could keep the
/// player out for ever.
class ServerSearch final : public Object {
 public:
  ServerSearch(Ref<CuratorDataProvider> curator, Ref<IServerConnection> connection);

  /// To be told of each state of the connection.
  void HandleState(const ConnectionState& state);

 private:
  Task<> Ask();

  const Ref<CuratorDataProvider> _curator;
  const Weak<IServerConnection> _connection;  // which keeps this object
  int _failures = 0;
  Ref<Routine> _asking;
};
