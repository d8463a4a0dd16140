#pragma once

#include "app/signin/AbstractPlatformSigninProvider.h"

class IAppHolder;
class IPlatformAuth;

/// The player's Google account. It signs in again only when the token of the last time has run out.
class PlatformSigninProvider final : public AbstractPlatformSigninProvider {
 public:
  PlatformSigninProvider(const IAppHolder& holder, protocol::consts::ClientPlatform platform);

  /// Any number may wait for one sign-in.
  Task<> UpdateSigninRecord() override;
  void SignOut() override;

 private:
  Task<> SignInOrUpdate();

  const Ref<IPlatformAuth> _platformAuth;
  Ref<Routine> _signingIn;
};
