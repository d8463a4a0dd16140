/*
 * Shows on a button how many notifications the accounts have, and opens the accounts list on a
 * click. The count is read once at the start and then follows the event of the accounts manager.
 */
#include "framework/app/Game.h"
#include "session/accounts/AccountsModel.h"
#include "session/managers/AccountsManager.h"
#include "session/managers/GameFeatureRouterManager.h"
#include "ui/elements/CounterAutoHide.h"
#include "ui/elements/IndexButtonBasic.h"

namespace {

/// The main screen's way to the premium accounts.
class AccountsButtonView final : public Component {
 public:
  void Start() override {
    const auto accounts = Game::Find<AccountsManager>();
    // Without the manager or its model nothing is listened to, so a click does nothing.
    if (accounts && accounts->Model()) {
      // The event tells only of changes, so the present count must be fetched here.
      ShowCount(accounts->Model()->NotificationsCount);
      Listen(accounts->Events(), &AccountsEvents::NotificationsCountChangedEvent,
             {this, &AccountsButtonView::ShowCount});
      Listen(_button, &IndexButtonBasic::ClickEvent, {this, &AccountsButtonView::HandleClick});
    }
  }

 private:
  void ShowCount(int32_t count) { _button->Counter().SetValue(count); }
  void HandleClick() { Game::Instance()->Get<GameFeatureRouterManager>()->ShowAccountsListWindow(); }

  Authored<IndexButtonBasic> _button{"_button"};
};

}  // namespace

COMPONENT(AccountsButtonView);
