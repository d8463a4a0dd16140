/*
 * Runs the premium accounts of a session and opens their windows. Start builds the model and, if
 * there is one, a controller over it; End takes the controller down before the base ends. The list
 * opens at once, while the window of a single account waits for the server's answer about what is
 * on sale. Clan accounts share one window, that of their group.
 */
#include "framework/app/GameManagers.h"
#include "framework/app/IApp.h"
#include "player/accounts/AccountsController.h"
#include "player/accounts/AccountsListWindow.h"
#include "player/accounts/AccountWindow.h"
#include "protocol/DicPlayer.pb.h"
#include "session/managers/AccountsManager.h"
#include "ui/windows/PopupController.h"

namespace {

class Accounts final : public AccountsManager {
 public:
  using AccountsManager::AccountsManager;

  void ShowAccountsListWindow() override {
    Game()->Application().PopupController().Show<AccountsListWindow>(Make<AccountsListWindowArgs>());
    _controller->SetNotificationsCount(0);
  }
  void ShowAccountWindow(Ref<AccountDataDecorator> account) override {
    // The controller's own handler was added to the token first, so the accounts' Options are
    // filled before the window opens.
    _controller->RequestAvailOptions()->AddResultHandler({this, &Accounts::OpenAccountWindow, account});
  }
  // An account of type CLAN leads to the window of the whole clan group. False means that nothing
  // was found to show.
  bool TryShowAccountWindow(uint32_t accountId) override {
    const auto account = Model()->TryGetAccount(accountId);
    if (account && account->AccountDic()->type_id() == protocol::dic::AccountDic::CLAN) {
      return TryShowClanAccountsWindow();
    }
    if (account) {
      ShowAccountWindow(account);
    }
    return bool(account);
  }
  bool TryShowClanAccountsWindow() override {
    const auto& accounts = Model()->ClanAccountGroup;
    if (accounts) {
      ShowAccountWindow(accounts);
    }
    return bool(accounts);
  }

 private:
  void OpenAccountWindow(const Ref<AccountDataDecorator>& account) {
    auto& windows = Game()->Application().PopupController();
    if (const auto open = windows.GetLastWindow<AccountWindow>()) {
      // An open window that lies under another, or shows another account, is closed and made anew.
      if (open == windows.TopWindow() && open->WindowArgs()->Account == account) {
        // He has pressed twice.
        return;
      }
      open->Close(WindowCloseReason::outside);
    }
    windows.Show<AccountWindow>(Make<AccountWindowArgs>(_controller, account));
  }

  void Start() override {
    BuildModel();
    if (Model()) {
      _controller = Make<AccountsController>(Model(), Events());
      _controller->Run();
    }
    ReportReady();
  }
  void End() override {
    if (const auto controller = std::exchange(_controller, {})) {
      controller->Stop();
      controller->Dispose();
    }
    AccountsManager::End();
  }

  // Null before Start, after End, and if no model was built.
  Ref<AccountsController> _controller;
};

const bool IS_KNOWN = GameManagers::Add<AccountsManager, Accounts>("AccountsManager");

}  // namespace
