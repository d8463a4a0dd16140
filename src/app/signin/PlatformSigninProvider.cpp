/*
 * Puts one provider in front of the two ways to reach a Google account. `UpdateSigninRecord`
 * decides whether a sign-in is needed and lets callers share one, while `SignInOrUpdate` runs it
 * and turns its end into a state and a record.
 */
#include "app/signin/PlatformSigninProvider.h"

#include "app/signin/GoogleAuth.h"
#include "app/signin/GooglePlayGamesAuth.h"
#include "engine/EnumNames.h"
#include "engine/io/Assets.h"
#include "framework/app/IAppHolder.h"
#include "framework/config/ResourcesConfigPaths.h"
#include "framework/Debug.h"
#include "protocol/Consts.pb.h"

namespace {

Ref<IPlatformAuth> MakeAuth(const IAppHolder& holder) {
  if (holder.IsGooglePlayGamesPC()) {
    return Make<GooglePlayGamesAuth>();
  }
  return Make<GoogleAuth>(Assets::Get()
                              .Settings<GoogleSettingsDataAsset>(ResourcesConfigPaths::GoogleSettings)
                              .Google.WebClientId);
}

}  // namespace

PlatformSigninProvider::PlatformSigninProvider(const IAppHolder& holder,
                                               protocol::consts::ClientPlatform platform)
    : AbstractPlatformSigninProvider(platform), _platformAuth(MakeAuth(holder)) {}

Task<> PlatformSigninProvider::UpdateSigninRecord() {
  // With a token that is still good, the record and state stay as they are. A missing or expired
  // one leads to a new sign-in.
  if (const auto& jwt = _platformAuth->IdToken(); jwt && !jwt->IsExpired()) {
    Debug::Log("PlatformSigninProvider Update Signin Record has been Refuse. {}", jwt->ToString());
    co_return;
  }
  if (CurrentState() == SigninState::SIGNIN_PENDDING) {
    Debug::LogWarning("SignIn Start and Refuse. Signin  is: {}", EnumName(CurrentState()));
  } else {
    _signingIn = Routine::Start(SignInOrUpdate());
  }
  // The copy keeps the routine alive for this caller, even if a later sign-in replaces
  // `_signingIn`.
  const Ref<Routine> signingIn = _signingIn;
  co_await signingIn;
}

Task<> PlatformSigninProvider::SignInOrUpdate() {
  // Has to come before the first wait, since this state makes further callers join instead of
  // starting a second sign-in.
  SetCurrentState(SigninState::SIGNIN_PENDDING);
  try {
    const auto signin = _platformAuth->SignInOrUpdate();
    const Ref<::SigninRecord> record = co_await signin->Result();
    // Cancelling is no failure, so the state goes back to `DEFAULT`.
    if (signin->IsCancelled()) {
      SetCurrentState(SigninState::DEFAULT);
      co_return;
    }
    // Set even if it is none, so that no old record outlives a failed sign-in.
    SetSigninRecord(record);
    if (record) {
      SetNick(_platformAuth->GetNick());
    }
    SetCurrentState(record ? SigninState::SIGNIN_SUCCESS : SigninState::SIGNIN_FAILED);
  } catch (const std::exception& fault) {
    Debug::LogWarning("*** Handle Exception from PlatformAuth {} ***", fault.what());
    SetCurrentState(SigninState::SIGNIN_FAILED);
  }
}

void PlatformSigninProvider::SignOut() {
  // The waiting routine and the base class both set `DEFAULT`, so it doesn't matter which of them
  // comes last.
  _platformAuth->SignOut();
  AbstractPlatformSigninProvider::SignOut();
}
