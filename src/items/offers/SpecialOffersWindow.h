/*
 * Declares the special offers window, its arguments and its mediator. The caller passes the
 * controller in the arguments, and the mediator gets model and events from it. The mediator
 * extends the general offer mediator with requests for fresh offers.
 */
#pragma once

#include "items/offers/OptionsOfferView.h"
#include "items/offers/SpecialOffers.h"
#include "ui/windows/ClosableBaseWindow.h"

class SpecialOffersWindowArgs final : public BaseWindowArgs {
 public:
  Ref<SpecialOffersController> Controller;
};

/// The offers for this player alone.
class SpecialOffersWindow final : public ClosableBaseWindow<SpecialOffersWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/SpecialOffers/SpecialOffersWindow";

  bool IsFullscreenWindow() const override { return false; }

 private:
  void OnShow(SpecialOffersWindowArgs& args) override;

  Authored<OptionsOfferView> _offers{"_offers"};
};

class SpecialOffersViewMediator final : public OptionsOfferViewMediator {
 public:
  using OptionsOfferViewMediator::OptionsOfferViewMediator;

  // Hides the base's method of the same name to give the controller its own type, which SetViewed
  // and GetSpecialOffer need.
  Ref<SpecialOffersController> Controller() const {
    return As<SpecialOffersController>(OptionsOfferViewMediator::Controller());
  }

 private:
  void SetupView(const Ref<OptionsOfferView>& view) override;
  void UpdateView() override;
  void BuyOptionSuccessHandler(const Ref<bank::BankOptionData>& option) override;
  // A failed purchase also asks again; the base's handler isn't called here.
  void BuyOptionErrorHandler(const Ref<bank::BankOptionData>&) override { AskAgain(); }
  void AskAgain() { Controller()->GetSpecialOffer(); }
};
