#pragma once

#include "framework/AbstractController.h"
#include "player/linking/AccountLinker.h"

class ExistNickResolverWindow;
class VellmoraSiteHelper;
namespace protocol::auth2 {
enum Provider : int;
}

/// Whether the player's progress is safe: kept by more than this device.
class ProgressSaverModel final : public AbstractModel {
 public:
  ProgressSaverModel(Ref<IGame> game, Ref<UserData> user)
      : AbstractModel(std::move(user)), _game(std::move(game)) {}
  void Dispose() override;

  const Ref<IGame>& Game() const { return _game; }

  /// The player's name where he signs in; empty for the device's own account.
  std::string PlatformNick() const;
  /// Of the present session. Never log it.
  const std::string& Email() const;
  void SetEmail(std::string email);
  bool IsEmailActivated() const;
  bool IsLinkedTo(protocol::auth2::Provider provider) const;

 private:
  Ref<IGame> _game;
};

class ProgressSaverEvents final : public AbstractMVCEvents {
 public:
  Event<> SetEmailPasswordSuccessEvent;
  Event<> SetEmailPasswordFailedEvent;
  Event<> ProgressSavedSuccessEvent;
};

/// Follows a sign-in until the progress is safe, and gives the account an e-mail address.
class ProgressSaverController final : public AbstractController<ProgressSaverModel, ProgressSaverEvents> {
 public:
  ProgressSaverController(Ref<ProgressSaverModel> model, Ref<ProgressSaverEvents> events,
                          Ref<::AccountLinker> accountLinker);
  ~ProgressSaverController() override;

  const Ref<::AccountLinker>& AccountLinker() const { return _accountLinker; }

  void SetEmailAndPassword(const std::string& email, const std::string& password);
  void InvokeOAuth(protocol::auth2::Provider provider);

 private:
  void HandleRun() override;
  void HandleSigninStarted() { _isSigningIn = true; }
  void HandleSigninFailed() { _isSigningIn = false; }
  void HandleLinked();
  void HandleInvalidNick(const std::string& nick, uint32_t aprId, const std::vector<std::string>& variants);
  void HandleNickSelected(const std::string& nick, uint32_t aprId);
  void HandleNickWindowClosed();
  void HandleEmailSet();
  void HandleEmailError(int32_t code);

  const Ref<::AccountLinker> _accountLinker;
  const Ref<VellmoraSiteHelper> _siteHelper;
  Ref<ExistNickResolverWindow> _nickWindow;
  bool _isSigningIn = false;
};
