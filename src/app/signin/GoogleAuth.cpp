/*
 * Runs one sign-in with Google as a routine and reports through the `Signin` that the caller
 * holds.
 */
#include "app/signin/GoogleAuth.h"

#include "framework/Debug.h"
#include "protocol/ModAuth2.pb.h"

Ref<IPlatformAuth::Signin> GoogleAuth::SignInOrUpdate() {
  const auto signin = _signin = Make<Signin>();
  Routine::Start(SignIn(signin));
  return signin;
}

Task<> GoogleAuth::SignIn(Ref<Signin> signin) {
  const auto google = OutsideServices::Get().GoogleSignIn;
  if (!google) {
    signin->Complete({});
    co_return;
  }
  try {
    GoogleUser user = co_await google->SignIn(_webClientId);
    // `SignOut` may have cancelled the sign-in while the dialog was open. A late answer must not
    // bring the cleared user back.
    if (signin->IsOver()) {
      co_return;
    }
    if (user.UserId.empty()) {
      signin->Complete({});
      co_return;
    }
    _user = std::move(user);
    // An unreadable token doesn't fail the sign-in, but `IdToken` then stays empty, so the next
    // update asks Google again.
    _jwt = JWT::TryParse(_user.IdToken);
    Debug::Log("GoogleAuth SignIn Success Token: {}", _jwt ? _jwt->ToString() : "unreadable");
    signin->Complete(Make<SigninRecord>(
        SigninFields{.ProviderId = protocol::auth2::GOOGLE, .UserId = _user.UserId, .Token = _user.IdToken}));
  } catch (...) {
    signin->Fail(std::current_exception());
  }
}

void GoogleAuth::SignOut() {
  if (const auto& google = OutsideServices::Get().GoogleSignIn) {
    google->SignOut();
  }
  _user = {};
  _jwt.reset();
  if (_signin) {
    // The field is emptied first, so code that runs on the cancel finds no old sign-in there.
    std::exchange(_signin, nullptr)->Cancel();
  }
}
