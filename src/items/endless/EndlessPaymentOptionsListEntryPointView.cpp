/*
 * Shows the way to the endless list while the list runs, and now and then a hint with it. The
 * mediator asks the model again after a change of options, a purchase or a timeout, so the button
 * goes with the last card or the last second. A click doesn't open the window itself: it asks the
 * server, and the window opens when the options are told to have changed.
 */
#include "items/endless/EndlessPaymentOptionsListEntryPointView.h"

#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "items/endless/EndlessPaymentOptionsListManager.h"
#include "items/endless/EndlessPaymentOptionsListWindow.h"
#include "ui/elements/IndexButtonBasic.h"
#include "ui/progress/BacktimeView.h"
#include "ui/windows/PopupController.h"

using Mediator = EndlessPaymentOptionsListEntryPointViewMediator;

namespace {
constexpr float WIDGET_SECONDS = 8;
}

IndexButtonBasic& EndlessPaymentOptionsListEntryPointView::Button() const { return *Get<IndexButtonBasic>(); }

void EndlessPaymentOptionsListEntryPointView::Awake() {
  const auto manager = Game::Find<EndlessPaymentOptionsListManager>();
  // Without the manager or its controller no mediator is made, which is why OnDestroy has to check
  // for one.
  if (manager && manager->Controller()) {
    _mediator = Make<Mediator>(this, manager->Model(), manager->Events(), manager->Controller());
  } else {
    GetObject().SetActive(false);
  }
}

// Its seconds don't run on while the main screen is away.
void EndlessPaymentOptionsListEntryPointView::OnDisable() { _widget->SetActive(false); }

void EndlessPaymentOptionsListEntryPointView::OnDestroy() {
  if (_mediator) {
    _mediator->Dispose();
  }
}

void EndlessPaymentOptionsListEntryPointView::ShowWidget() {
  _widget->SetActive(true);
  StartRoutine(HideWidgetLater());
}

Task<> EndlessPaymentOptionsListEntryPointView::HideWidgetLater() {
  co_await Seconds(WIDGET_SECONDS);
  _widget->SetActive(false);
}

void EndlessPaymentOptionsListEntryPointViewMediator::SetupView(
    const Ref<EndlessPaymentOptionsListEntryPointView>& view) {
  using Events = EndlessPaymentOptionsListEvents;
  const auto events = this->Events();
  Listen(events, &Events::OptionsChangedEvent, {this, &Mediator::HandleOptionsChanged});
  Listen(events, &Events::OptionsListTimeOutEvent, {this, &Mediator::TryShowEntryPoint});
  Listen(events, &Events::BuySuccessEvent, {this, &Mediator::TryShowEntryPoint});
  Listen(view->Button(), &IndexButtonBasic::ClickEvent, {this, &Mediator::HandleClicked});
  if (TryShowEntryPoint()) {
    const auto model = Model();
    // Counted in the model, so the count goes on when this view is made anew. With 10 as the
    // divisor the hint comes at 10, 20 and 30; zero is not allowed there.
    ++model->EntryPointShownCount;
    if (model->EntryPointShownCount % model->MultipleLobbyVisitForEntryPointWidget == 0) {
      view->ShowWidget();
    }
  }
}

bool EndlessPaymentOptionsListEntryPointViewMediator::TryShowEntryPoint() {
  const bool isShown = Model()->IsRunning();
  View()->GetObject().SetActive(isShown);
  if (isShown) {
    // IsRunning() has just found a list, so TryGetCurrentList() isn't empty here.
    View()->BackTimeView().SetBackTime(Model()->TryGetCurrentList()->BackTime);
  }
  return isShown;
}

void EndlessPaymentOptionsListEntryPointViewMediator::HandleOptionsChanged() {
  // The exchange takes the request down as it reads it, so one click opens one window.
  if (std::exchange(Model()->RequestedShowList, false)) {
    OpenWindow();
  }
  TryShowEntryPoint();
}

void EndlessPaymentOptionsListEntryPointViewMediator::HandleClicked() {
  View()->Widget().SetActive(false);
  Controller()->RequestForShow();
}

void EndlessPaymentOptionsListEntryPointViewMediator::OpenWindow() {
  // The answer may have named no list that can be found; the click then opens nothing.
  if (const auto list = Model()->TryGetCurrentList()) {
    IApp::Instance().PopupController().Show<EndlessPaymentOptionsListWindow>(
        Make<EndlessPaymentOptionsListWindowArgs>(list, Controller(), WindowOpenReasonSource::DefaultSource));
  }
}

COMPONENT(EndlessPaymentOptionsListEntryPointView);
