/*
 * Connects the offers window to the special offers' controller through a mediator that the window
 * owns. Requested offers redraw the view and are marked as viewed, while changed user triggers or
 * a purchase make the mediator ask for the offers again.
 */
#include "items/offers/SpecialOffersWindow.h"

#include "data/player/UserData.h"

void SpecialOffersWindow::OnShow(SpecialOffersWindowArgs& args) {
  ClosableBaseWindow::OnShow(args);
  const auto& controller = args.Controller;
  Own(Make<SpecialOffersViewMediator>(_offers.Get(), controller->Model(), controller->Events(), controller));
}

void SpecialOffersViewMediator::SetupView(const Ref<OptionsOfferView>& view) {
  const auto events = As<SpecialOffersEvents>(Events());
  Listen(events, &SpecialOffersEvents::SpecialOffersRequestedEvent,
         {this, &SpecialOffersViewMediator::UpdateView});
  Listen(events, &SpecialOffersEvents::UserTriggersChangedEvent,
         {this, &SpecialOffersViewMediator::AskAgain});
  OptionsOfferViewMediator::SetupView(view);
}

void SpecialOffersViewMediator::UpdateView() {
  OptionsOfferViewMediator::UpdateView();
  // Follows the drawing, so offers count as viewed once the view has been updated with them.
  Controller()->SetViewed(true);
}

void SpecialOffersViewMediator::BuyOptionSuccessHandler(const Ref<bank::BankOptionData>& option) {
  OptionsOfferViewMediator::BuyOptionSuccessHandler(option);
  AskAgain();
}

COMPONENT(SpecialOffersWindow);
