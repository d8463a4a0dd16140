/*
 * Asks the player to confirm a purchase by showing the offer's card again in a dialog. Show stores
 * the option and the callback in the arguments, HandleContent puts the option on the card, and a
 * press on the card's buy button runs the callback and closes the window.
 */
#include "items/bank/BankConfirmBuyOptionWindow.h"

#include "framework/app/IApp.h"
#include "framework/locale/GameLocalization.h"
#include "ui/windows/PopupController.h"

BankConfirmBuyOptionWindowArgs::BankConfirmBuyOptionWindowArgs() {
  Title = GameLocalization::GetValue("BANK/CONFIRM_BUY_TITLE");
  Description = "";
  IsResourceBarInteractive = false;
}

Ref<BankConfirmBuyOptionWindow> BankConfirmBuyOptionWindow::Show(
    Ref<bank::BankOptionData> option, Callback<void(const Ref<bank::BankOptionData>&)> resultCallback) {
  const auto args = Make<BankConfirmBuyOptionWindowArgs>();
  args->BankOptionData = std::move(option);
  args->ResultCallback = std::move(resultCallback);
  return IApp::Instance().PopupController().Show<BankConfirmBuyOptionWindow>(args);
}

void BankConfirmBuyOptionWindow::HandleContent() {
  BaseDialogWindow::HandleContent();
  _bankOptionView->SetData(Make<BankOptionViewArgs>(WindowArgs()->BankOptionData));
  _bankOptionView->BuyButtonClickEvent += {this, &BankConfirmBuyOptionWindow::HandleConfirmed};
}

void BankConfirmBuyOptionWindow::HandleConfirmed() {
  const auto args = WindowArgs();
  // The callback runs while the window is still open. Closing it in another way doesn't come
  // through here.
  args->ResultCallback(args->BankOptionData);
  Close(WindowCloseReason::button);
}

COMPONENT(BankConfirmBuyOptionWindow);
