/*
 * Signs in through Play Games, whose answer comes back to `AuthenticateCallback`. One `Signin`
 * travels through all the attempts, so the caller waits once, even if the player has to be asked
 * again. The record is built from the id token.
 */
#include "app/signin/GooglePlayGamesAuth.h"

#include "app/platform/OutsideServices.h"
#include "engine/EnumNames.h"
#include "framework/Debug.h"
#include "protocol/ModAuth2.pb.h"

namespace {

IPlayGames& Platform() { return *OutsideServices::Get().PlayGames; }

}  // namespace

std::string GooglePlayGamesAuth::GetNick() const { return Platform().UserDisplayName(); }

Ref<IPlatformAuth::Signin> GooglePlayGamesAuth::SignInOrUpdate() {
  // Cancels an attempt under way and drops the old token, so the new attempt starts from a
  // signed-out state.
  SignOut();
  const auto signin = _signin = Make<Signin>();
  SignIn(SignInInteractivity::CanPromptOnce, signin);
  return signin;
}

void GooglePlayGamesAuth::SignIn(SignInInteractivity interactivity, Ref<Signin> signin) {
  try {
    Debug::Log("GPGS START Authenticate Signin GPGS_APP_IS_INSTALLED: {} IS_AUTH: {} ",
               Platform().IsSupported(), Platform().IsAuthenticated());
    Platform().Authenticate(interactivity, {this, &GooglePlayGamesAuth::AuthenticateCallback, signin});
  } catch (const std::exception& fault) {
    Debug::LogWarning("GPGS Handle Exception from PlayGamesPlatform.Instance.Authenticate {} ***",
                      fault.what());
    // Passes the fault on to whoever waits for the result, who would otherwise wait on.
    signin->Fail(std::current_exception());
  }
}

void GooglePlayGamesAuth::AuthenticateCallback(SignInStatus status, Ref<Signin> signin) {
  Debug::Log("GPGS Complete Signin status: {}", EnumName(status));
  // An answer that comes after `SignOut` is dropped.
  if (signin->IsOver()) {
    return;
  }
  // The first attempt may prompt once. If the platform says that it needs its dialog, the second
  // may prompt whenever it has to.
  if (status == SignInStatus::UiSignInRequired) {
    SignIn(SignInInteractivity::CanPromptAlways, signin);
    return;
  }
  Ref<SigninRecord> record;
  if (status == SignInStatus::Success && Platform().IsAuthenticated()) {
    const std::string token = Platform().IdToken();
    _jwt = JWT::TryParse(token);
    // The user id comes from the token's `sub`, so without a readable token there is no record,
    // and the sign-in ends with none despite the success status.
    if (_jwt) {
      Debug::Log(_jwt->ToString());
      record = Make<SigninRecord>(
          SigninFields{.ProviderId = protocol::auth2::GOOGLE, .UserId = _jwt->Content().sub, .Token = token});
    }
  }
  signin->Complete(record);
}

void GooglePlayGamesAuth::SignOut() {
  if (Platform().IsAuthenticated()) {
    Platform().SignOut();
  }
  _jwt.reset();
  if (_signin) {
    std::exchange(_signin, nullptr)->Cancel();
  }
}
