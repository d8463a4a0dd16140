#include "player/linking/SignInVariants.h"

#include "app/signin/PlatformSigninManager.h"
#include "framework/app/IApp.h"
#include "protocol/Consts.pb.h"
#include "protocol/ModAuth2.pb.h"

using namespace protocol::auth2;

COMPONENT(SignInVariants);

SignInVariantsStates SignInVariants::CurrentOf(const IApp& application) {
  const auto signin = application.Get<PlatformSigninManager>();
  switch (signin->CurrentProvider().Platform()) {
    case protocol::consts::WEBGL:
      return States::EMAIL_AND_OAUTH;
    case protocol::consts::ANDROID:
      return signin->IsTargetSignin() ? States::GPGS_SIGIN_COMPLETE : States::GPGS_SIGIN;
    default:
      return States::UNKNOWN;
  }
}

void SignInVariants::Start() {
  for (const Provider provider : {GOOGLE, HUAWEI}) {
    Listen(*OAuthButton(provider), &Button::ClickedEvent, {this, &SignInVariants::InvokeOAuth, provider});
  }
}

Button* SignInVariants::OAuthButton(Provider provider) const {
  return provider == GOOGLE ? _googleButton.Get() : provider == HUAWEI ? _huaweiButton.Get() : nullptr;
}
