#pragma once

#include <cstdint>

#include "framework/app/GameManager.h"

class AccountsModel;
class IAccountDataDecorator;

class AccountsManager : public GameManager {
 public:
  using GameManager::GameManager;

  virtual Ref<AccountsModel> Model() const { return {}; }
  virtual void ShowAccountWindow(Ref<IAccountDataDecorator>) { NotBuilt(__func__); }
  /// False if the player has no such account.
  virtual bool TryShowAccountWindow(uint32_t /*accountId*/) {
    NotBuilt(__func__);
    return false;
  }
  virtual bool TryShowClanAccountsWindow() {
    NotBuilt(__func__);
    return false;
  }
};
