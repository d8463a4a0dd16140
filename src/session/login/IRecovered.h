#pragma once

#include "engine/Task.h"

// What is done anew when a lost line is back, in this order.

namespace protocol::auth2 {
class LoginCmd_Ans;
}

class ILoginProvider {
 public:
  using LoginCallback = Callback<void(const protocol::auth2::LoginCmd_Ans&)>;

  /// Logs in with a sign-in record that is asked for anew. The callback hears the answer, also a refusal.
  virtual void RequestLogin(LoginCallback callback) = 0;

 protected:
  ~ILoginProvider() = default;
};

class ILocation {
 public:
  /// Tells the server once more where the player is.
  virtual Task<> ForwardLocation() = 0;

 protected:
  ~ILocation() = default;
};

class IClientState {
 public:
  /// Asks what the player is doing, and tells nobody if that has changed. False if no answer came.
  virtual Task<bool> ForceRequestClientState() = 0;

 protected:
  ~IClientState() = default;
};
