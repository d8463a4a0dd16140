/*
 * Opens the bank's windows and ties its button on the main screen to the count kept in the model.
 * The class registers itself as the body of BankManager, and callers reach it under that type. Its
 * model and controller may be missing, so ShowBankWindow and SetView check for them before use.
 */
#include "items/bank/Bank.h"

#include "framework/app/Game.h"
#include "framework/app/GameManagers.h"
#include "framework/app/IApp.h"
#include "framework/Debug.h"
#include "items/bank/BankOptionInfoWindow.h"
#include "items/bank/BankWindow.h"
#include "protocol/DicBank.pb.h"
#include "ui/elements/CounterAutoHide.h"
#include "ui/windows/PopupController.h"

namespace {

// The value itself isn't read here; the constant exists for its initializer, which does the
// registering.
const bool IS_KNOWN = GameManagers::Add<BankManager, Bank>("BankManager");

}  // namespace

void BankEntryPointViewMediator::SetupView(const Ref<IndexButtonBasic>& button) {
  Listen(Events(), &bank::BankEvents::EpNotificationsCountChangedEvent,
         {this, &BankEntryPointViewMediator::ShowCount});
  Listen(button, &IndexButtonBasic::ClickEvent, {this, &BankEntryPointViewMediator::HandleClicked});
  // The event tells only of changes, so the present count has to be shown once by hand.
  ShowCount(Model()->EpNotificationCount);
}

void BankEntryPointViewMediator::ShowCount(int32_t count) { View()->Counter().SetValue(count); }

void BankEntryPointViewMediator::HandleClicked() {
  Game::Instance()->Get<BankManager>()->ShowBankWindow(protocol::dic::OptionTypesDic::DIAMOND,
                                                       WindowOpenReasonSource::DefaultSource);
  Controller()->SetEpNotifications(0);
}

Ref<BankManager> Bank::Running() {
  const auto manager = Game::Find<BankManager>();
  // A manager without a model counts as none, so callers may use the model of what they get
  // without a check of their own.
  return manager && manager->BankModel() ? manager : Ref<BankManager>();
}

void Bank::ShowBankWindow(protocol::dic::OptionTypesDic_OptionType optionType,
                          WindowOpenReasonSource source) {
  if (!BankModel()) {
    Debug::LogWarning("The bank stays shut: there is no way to pay");
    return;
  }
  auto& popups = IApp::Instance().PopupController();
  // A bank window that is already open is used again, and the source is then dropped: it is
  // recorded only for a new window.
  if (const auto open = popups.GetLastWindow<BankWindow>()) {
    // Who runs out of something in there is led to where there is more.
    open->Select(optionType);
    popups.BringWindowToFront(*open);
    return;
  }
  const auto args = Make<BankWindowArgs>(optionType);
  args->Source = source;
  popups.Show<BankWindow>(args);
}

void Bank::ShowBankOptionInfoWindow(const Ref<bank::BankOptionData>& option) {
  IApp::Instance().PopupController().Show<BankOptionInfoWindow>(Make<BankOptionInfoWindowArgs>(option));
}

void Bank::SetView(const Ref<IndexButtonBasic>& bankButton) {
  // The mediator is made once and kept; later calls just give it the new button. Without a
  // controller none is made, and the button is left alone.
  if (!_entryPoint && BankController()) {
    _entryPoint = Make<BankEntryPointViewMediator>(BankModel(), BankEvents(), BankController());
  }
  if (_entryPoint) {
    _entryPoint->SetView(bankButton);
  }
}

void Bank::End() {
  // The field is emptied before Dispose, so a second End finds nothing to dispose of.
  if (const auto entryPoint = std::exchange(_entryPoint, {})) {
    entryPoint->Dispose();
  }
  BankManager::End();
}
