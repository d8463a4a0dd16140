#pragma once

#include "engine/Task.h"
#include "framework/OpToken.h"

class IServerConnection;
namespace protocol::main {
class ProtoPingAns;
}

/// Keeps a logged-in session alive: asks the server for a sign of life at a steady interval, as long as the
/// line is open.
class Ping final : public Object {
 public:
  Ping(Ref<IServerConnection> connection, int32_t intervalMilliseconds);
  /// For good.
  void Dispose() override;

  void Run();
  void Stop();

  /// Asks once more. None while nobody is logged in.
  Ref<AnswerToken<protocol::main::ProtoPingAns>> TrySend();

 private:
  Task<> KeepAlive();

  Ref<IServerConnection> _connection;
  const double _interval;
  Ref<Routine> _routine;
};
