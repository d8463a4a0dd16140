/*
 * Lists the current discounts in a window and shows the button that opens it. The button passes
 * its controller to the window, whose mediator asks that controller for the discounts. When
 * `DiscountsRequestedEvent` comes, the mediator fills the list from the model or closes the window
 * if there are none. A press on a row announces the click and then runs the discount's action.
 */
#include "views/discounts/DiscountsWindow.h"

#include <algorithm>

#include "data/player/UserData.h"
#include "data/rows/DicBankExt.h"
#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "framework/bus/DiscountsScope.h"
#include "framework/EventBus.h"
#include "protocol/DicBank.pb.h"
#include "session/discounts/DiscountData.h"
#include "session/managers/DiscountsManager.h"
#include "ui/windows/PopupController.h"

// The leading `::` is needed because the member `DiscountData` hides the type of that name inside
// the class.
DiscountListElementArgs::DiscountListElementArgs(Ref<::DiscountData> discount)
    : DiscountData(std::move(discount)) {}
DiscountListElementArgs::~DiscountListElementArgs() = default;

void DiscountListElement::OnInit(const Ref<DiscountListElementArgs>& args) {
  const auto& row = *args->DiscountData->Dic;
  _bg->SetAssetId(DiscountsDicExt::GetIconAssetId(row));
  _title->SetText(DiscountsDicExt::GetTitle(row));
  _description->SetText(DiscountsDicExt::GetDescription(row));
  _backTime->SetBackTime(args->DiscountData->BackTime);
}

void DiscountListElement::HandleClicked() {
  // An own reference keeps the discount alive while listeners and the action run, even if they
  // rebuild the list or close the window.
  const Ref<DiscountData> discount = Args()->DiscountData;
  EventBus::Instance().DiscountsScope->DiscountClickEvent.Publish(
      [&](auto& args) { args.DiscountData = discount; });
  // A discount may have no action; then the click is only published.
  if (discount->Action) {
    discount->Action();
  }
}

void DiscountsWindow::OnShow(DiscountsWindowArgs& args) {
  WindowWhitCloseButton::OnShow(args);
  const auto& controller = args.Controller;
  Own(Make<DiscountsViewMediator>(this, controller->Model(), controller->Events(), controller));
}

void DiscountsWindow::Init(std::vector<Ref<DiscountData>> discounts) {
  // Sorts the parameter, which is a separate vector, and keeps discounts with the same
  // `sort_order` in the order they came in.
  std::ranges::stable_sort(discounts, {}, [](const auto& discount) { return discount->Dic->sort_order(); });
  GenericListArgs<DiscountListElementArgs> rows;
  for (const auto& discount : discounts) {
    rows.list.push_back(Make<DiscountListElementArgs>(discount));
  }
  _contentParent->Init(rows);
}

void DiscountsViewMediator::SetupView(const Ref<DiscountsWindow>&) {
  // Listening comes before the request, so that an answer given at once isn't missed.
  Listen(Events(), &DiscountsEvents::DiscountsRequestedEvent,
         {this, &DiscountsViewMediator::HandleDiscountsRequested});
  Controller()->GetDiscounts();
}

void DiscountsViewMediator::HandleDiscountsRequested() {
  // Runs at every such event, so an open window also closes when a later answer leaves nothing.
  if (Model()->Discounts().empty()) {
    View()->Close(WindowCloseReason::unknown);
  } else {
    View()->Init(Model()->Discounts());
  }
}

void DiscountsButton::Start() {
  const auto discounts = Game::Find<DiscountsManager>();
  _controller = discounts ? discounts->Controller() : Ref<DiscountsController>();
  if (_controller) {
    // `ShowState` depends on both the discounts and the user's level, hence the two subscriptions.
    Listen(_controller->Events(), &DiscountsEvents::DiscountsRequestedEvent,
           {this, &DiscountsButton::ShowState});
    Listen(_controller->Model()->User(), &UserData::OnUserLevelChangedEvent,
           {this, &DiscountsButton::ShowState});
    Listen(_button, &Button::ClickedEvent, {this, &DiscountsButton::HandleClicked});
    // The events only tell of later changes; this call sets the state at the start.
    ShowState();
  }
}

void DiscountsButton::ShowState() {
  const auto model = _controller->Model();
  _button->GetObject().SetActive(DiscountsManager::AllowShowDiscounts(*model->User()) &&
                                 !model->Discounts().empty());
}

void DiscountsButton::HandleClicked() {
  const auto args = Make<DiscountsWindowArgs>();
  args->Controller = _controller;
  IApp::Instance().PopupController().Show<DiscountsWindow>(args);
}

COMPONENT(DiscountsButton);
COMPONENT(DiscountListElement);
COMPONENT(DiscountList);
COMPONENT(DiscountsWindow);
