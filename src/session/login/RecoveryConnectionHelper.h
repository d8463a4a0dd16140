#pragma once

#include "engine/Task.h"
#include "net/manager/SessionCalls.h"

namespace protocol::auth2 {
class LoginCmd_Ans;
}

/// Brings a session back when the line is there again: logs the player in, tells the server that the client
/// is ready and where he is, and asks what he is doing.
///
/// A game that was still starting begins anew, and so does one whose player isn't the one who was logged in.
class RecoveryConnectionHelper final : public Object, public IRecoveryConnection {
 public:
  void Resolve() override;
  void Dispose() override;

 private:
  void HandleLogin(const protocol::auth2::LoginCmd_Ans& answer, uint64_t userId);
  Task<> Restore();
};
