/*
 * Switches a marker on while the bank has at least one ad option that the validator accepts. The
 * view makes its mediator on Start and disposes of it on destruction; the mediator checks once at
 * setup and again when promotions or rewards change.
 */
#include "items/bank/AdOptionInBankValidatorView.h"

#include "items/bank/Bank.h"

void AdOptionInBankValidatorView::Start() {
  // Without a running bank no mediator is made, and nothing here touches the marker.
  if (const auto manager = Bank::Running()) {
    _mediator = Make<AdOptionInBankValidatorViewMediator>(this, manager->BankModel(), manager->BankEvents(),
                                                          manager->BankController());
  }
}

void AdOptionInBankValidatorView::OnDestroy() {
  if (const auto mediator = std::exchange(_mediator, {})) {
    mediator->Dispose();
  }
}

void AdOptionInBankValidatorViewMediator::SetupView(const Ref<AdOptionInBankValidatorView>&) {
  using Self = AdOptionInBankValidatorViewMediator;
  Listen(Events(), &bank::BankEvents::ActivePromotionsReceivedEvent, {this, &Self::Validate});
  Listen(Events(), &bank::BankEvents::OptionsRewardsChangedEvent, {this, &Self::Validate});
  Validate();
}

void AdOptionInBankValidatorViewMediator::Validate() {
  View()->AdMarker().SetActive(Model()->AnyBankOption([&](const bank::BankOptionData& option) {
    return option.IsAdOption() && Model()->OptionValidator->IsOptionValid(option);
  }));
}

COMPONENT(AdOptionInBankValidatorView);
