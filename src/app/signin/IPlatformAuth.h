#pragma once

#include <optional>

#include "app/signin/SigninRecord.h"
#include "engine/Task.h"
#include "framework/JWT.h"

/// Signs the player in to an account outside of the game.
class IPlatformAuth {
 public:
  /// Ends with the record; with none if the player couldn't be signed in. Cancelled by `SignOut`.
  using Signin = CompletionSource<Ref<SigninRecord>>;

  /// The player's name there; empty while signed out.
  virtual std::string GetNick() const = 0;
  /// The token of the last sign-in, until the player signs out.
  virtual const std::optional<JWT>& IdToken() const = 0;
  virtual Ref<Signin> SignInOrUpdate() = 0;
  virtual void SignOut() = 0;

 protected:
  ~IPlatformAuth() = default;
};
