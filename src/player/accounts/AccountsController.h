#pragma once

#include "engine/Task.h"
#include "framework/AbstractController.h"
#include "framework/OpToken.h"
#include "framework/time/DelayedCall.h"
#include "session/accounts/AccountsEvents.h"
#include "session/accounts/AccountsModel.h"

namespace protocol {
class AccountInfo;
}
namespace protocol::services {
class ProtoGetAccountOptionsAns;
}

/// Follows the premium accounts that the player has, and buys them.
class AccountsController final : public AbstractController<AccountsModel, AccountsEvents> {
 public:
  using OptionsToken = AnswerToken<protocol::services::ProtoGetAccountOptionsAns>;
  using Option = Ref<bank::AccountOptionData>;

  using AbstractController::AbstractController;

  /// Asks what is on sale. Later handlers find the accounts' `Options` up to date.
  Ref<OptionsToken> RequestAvailOptions();
  /// Asks first if some time of it is left.
  void StartBuyAccount(const AccountDataDecorator& account, const Option& option);
  void SetNotificationsCount(int32_t count);

 private:
  void HandleRun() override;
  void HandleStop() override;
  void HandleLoggedInAgain() override;
  void HandleAccountChanged(const Shared<protocol::AccountInfo>& info);
  /// After a lost line, some may have begun of which the server's news are lost.
  void HandleAccountsKnown();
  void HandleChanged(const Ref<AccountDataDecorator>& account);
  void TellChanged(const Ref<AccountDataDecorator>& account);
  /// The server says nothing when one ends.
  void AwaitNextEnd();
  void HandleEnded(const Ref<AccountDataDecorator>& account);
  void HandleOptions(OptionsToken& token);
  void BuyAccount(const Option& option);
  void HandleDictsChanged();
  void StopComparing();
  Task<> CompareOptions();

  Ref<Routine> _comparing;
  Ref<BackTime::DelayedCall> _nextEnd;
};
