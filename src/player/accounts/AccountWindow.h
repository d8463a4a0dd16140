#pragma once

#include "player/accounts/ClanAccountView.h"
#include "ui/windows/ClosableBaseWindow.h"

class AccountWindowArgs final : public BaseWindowArgs {
 public:
  AccountWindowArgs(Ref<AccountsController> controller, Ref<AccountDataDecorator> account);
  ~AccountWindowArgs() override;

  const Ref<AccountsController> Controller;
  const Ref<AccountDataDecorator> Account;
};

/// The window of one account. If somebody works for the player while he has it, that one is here too.
class AccountWindow final : public ClosableBaseWindow<AccountWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Accounts/AccountWindow";

 private:
  void OnShow(AccountWindowArgs& args) override;
  void OnClose() override;
  void HandleAccountChanged(const Ref<AccountDataDecorator>& account);
  void ShowView();
  /// Also without the account, as long as he holds something of the player's.
  bool HasAssistant() const;

  Authored<SceneObject> _viewContainer{"_viewContainer"};
  Template<AccountView> _defaultViewTemplate{"_defaultViewTemplate"};
  /// Beside the assistant.
  Template<AccountView> _manufactureViewTemplate{"_manufactureViewTemplate"};
  Template<ClanAccountView> _clanViewTemplate{"_clanViewTemplate"};
  Ref<AbstractAccountView> _view;
  bool _showsAssistant = false;
};
