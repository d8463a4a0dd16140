#pragma once

#include <string>
#include <vector>

#include "framework/AbstractModel.h"
#include "framework/AbstractMVCEvents.h"

class IGame;
class SigninRecord;

/// What a code or a platform's account has brought.
class AccountLinkerModel final : public AbstractModel {
 public:
  AccountLinkerModel(Ref<IGame> game, Ref<UserData> user);
  ~AccountLinkerModel() override;
  void Dispose() override;

  const Ref<IGame>& Game() const { return _game; }

  /// Who can be chosen to go on with, the present player first.
  std::vector<Ref<UserData>> CurrentAdditionalUsers;
  Ref<UserData> CurrentSelectedUser;
  /// The last one that the player has got. Never log it.
  std::string CurrentCode;
  /// The account that an entered code belongs to: with it the chosen player logs in.
  Ref<SigninRecord> CodeRecord;
  bool SignToTargetProviderInProgress = false;

 private:
  Ref<IGame> _game;
};

class AccountLinkerEvents final : public AbstractMVCEvents {
 public:
  /// With the code for another device.
  Event<const std::string&> CodeReadyEvent;
  Event<> SetCodeErrorEvent;
  /// The line went before the server had answered to this code. It can be sent again.
  Event<const std::string&> SetCodeLostEvent;
  /// It is known who can be chosen, also if there is nobody.
  Event<> StartResolveAdditionalUsersEvent;
  Event<> SigninTargetProviderStartedEvent;
  /// The game's server knows the platform's account as the player's.
  Event<> SigninTargetProviderSuccessEvent;
  Event<> SigninTargetProviderFailedEvent;
  Event<> LinkageProcessSuccessEvent;
  /// The chosen player is in place.
  Event<> SetUserSuccessEvent;
  /// The account can't be made with this nick and look; other nicks follow.
  Event<const std::string&, uint32_t, const std::vector<std::string>&> InvalidNickErrorEvent;
};
