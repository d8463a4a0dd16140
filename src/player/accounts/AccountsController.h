#pragma once

#include "engine/Task.h"
#include "framework/AbstractController.h"
#include "framework/OpToken.h"
#include "session/accounts/AccountsEvents.h"
#include "session/accounts/AccountsModel.h"

namespace protocol {
class AccountInfo;
}

/// Follows the premium accounts that the player has.
class AccountsController final : public AbstractController<AccountsModel, AccountsEvents> {
 public:
  using AbstractController::AbstractController;

  void SetNotificationsCount(int32_t count);

 private:
  void HandleRun() override;
  void HandleStop() override;
  void HandleAccountChanged(const Shared<protocol::AccountInfo>& info);
  void HandleDictsChanged();
  Task<> CompareOptions();

  Ref<Routine> _comparing;
};
