#pragma once

#include <cstdint>

#include "framework/app/GameManager.h"
#include "session/accounts/AccountsEvents.h"

class AccountsModel;

/// The premium accounts. The model is there whatever else is built.
class AccountsManager : public GameManager {
 public:
  using GameManager::GameManager;

  virtual Ref<AccountsModel> Model() const { return _model; }
  /// Always there.
  const Ref<AccountsEvents>& Events() const { return _events; }
  virtual void ShowAccountsListWindow() { NotBuilt(__func__); }
  virtual void ShowAccountWindow(Ref<AccountDataDecorator>) { NotBuilt(__func__); }
  /// False if the player has no such account.
  virtual bool TryShowAccountWindow(uint32_t /*accountId*/) {
    NotBuilt(__func__);
    return false;
  }
  virtual bool TryShowClanAccountsWindow() {
    NotBuilt(__func__);
    return false;
  }

 protected:
  /// `BuildModel` comes first in a body's own.
  void Start() override;
  void End() override;
  void BuildModel();

 private:
  Ref<AccountsModel> _model;
  const Ref<AccountsEvents> _events = Make<AccountsEvents>();
};
