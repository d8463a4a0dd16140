/*
 * Fills the window of the last chance from the list it was opened with and, once the player
 * confirms, leads on to the window with the cards. OnShow makes the mediator and owns it; the
 * mediator takes texts and banner from the list's row. The discount is applied on confirmation and
 * not before.
 */
#include "items/endless/EndlessPaymentOptionsListDiscountWindow.h"

#include "data/rows/DicBankExt.h"
#include "framework/app/IApp.h"
#include "items/endless/EndlessPaymentOptionsListWindow.h"
#include "protocol/DicBank.pb.h"
#include "ui/windows/PopupController.h"

using Mediator = EndlessPaymentOptionListDiscountWindowMediator;

void EndlessPaymentOptionsListDiscountWindow::OnShow(EndlessPaymentOptionsListDiscountWindowArgs& args) {
  ClosableBaseWindow::OnShow(args);
  const auto& controller = args.Controller;
  Own(Make<Mediator>(this, controller->Model(), controller->Events(), controller));
}

void EndlessPaymentOptionListDiscountWindowMediator::SetupView(
    const Ref<EndlessPaymentOptionsListDiscountWindow>& view) {
  const auto& row = *view->WindowArgs()->ListData->ListDic;
  view->Title().SetText(EndlessPaymentOptionListDicExt::GetDiscountChanceTitle(row));
  view->Description().SetText(EndlessPaymentOptionListDicExt::GetDiscountChanceDescription(row));
  view->DiscountBanner().SetActive(row.show_discount());
  Listen(view->ConfirmButton(), &Button::ClickedEvent, {this, &Mediator::HandleConfirm});
  // On this the manager takes its own popup for free cards off the schedule for good.
  Events()->DiscountWindowShownEvent();
}

void EndlessPaymentOptionListDiscountWindowMediator::HandleConfirm() {
  const auto view = View();
  const auto list = view->WindowArgs()->ListData;
  // Another one may have taken its place meanwhile.
  if (Model()->TryGetCurrentList() == list) {
    // Comes before the window is shown, so that it finds the cheaper cards in the model.
    Controller()->ApplyDiscount(*list);
    IApp::Instance().PopupController().Show<EndlessPaymentOptionsListWindow>(
        Make<EndlessPaymentOptionsListWindowArgs>(list, Controller(), WindowOpenReasonSource::Window));
  }
  view->Close(WindowCloseReason::button);
}

COMPONENT(EndlessPaymentOptionsListDiscountWindow);
