#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "engine/ui/TextField.h"
#include "ui/states/ComponentWithStates.h"

class IApp;
namespace protocol::auth2 {
enum Provider : int;
}

enum class SignInVariantsStates { UNKNOWN = 0, GPGS_SIGIN = 2, EMAIL_AND_OAUTH = 3, GPGS_SIGIN_COMPLETE = 4 };

/// The ways to keep an account: that of the platform, or an e-mail address and those of other sites.
class SignInVariants final : public ComponentWithStates<SignInVariantsStates> {
 public:
  using States = SignInVariantsStates;
  /// What this platform offers the player.
  static States CurrentOf(const IApp& application);

  Button& GpgsSigninButton() const { return *_gpgsSigninButton; }
  Button& SaveEmailPasswordButton() const { return *_saveEmailPasswordButton; }
  TextField& EmailTextField() const { return *_emailTextField; }
  TextField& PasswordTextField() const { return *_passwordTextField; }
  Text& StatusMessage() const { return *_statusMessage; }
  /// None for a provider without a button.
  Button* OAuthButton(protocol::auth2::Provider provider) const;

  /// An account of another site was chosen.
  Event<protocol::auth2::Provider> OnOAuthEvent;

  void Start() override;

 private:
  void InvokeOAuth(protocol::auth2::Provider provider) { OnOAuthEvent(provider); }

  Authored<Button> _gpgsSigninButton{"_gpgsSigninButton"};
  Authored<Button> _saveEmailPasswordButton{"_saveEmailPasswordButton"};
  Authored<TextField> _emailTextField{"_emailTextField"};
  Authored<TextField> _passwordTextField{"_passwordTextField"};
  Authored<Text> _statusMessage{"_statusMessage"};
  Authored<Button> _googleButton{"_googleButton"};
  Authored<Button> _huaweiButton{"_huaweiButton"};
};
