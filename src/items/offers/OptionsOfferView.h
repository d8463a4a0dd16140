#pragma once

#include "framework/AbstractViewMediator.h"
#include "items/offers/OptionsOfferModel.h"
#include "items/offers/SpecialOfferPicker.h"

class IndexButtonBasic;

/// Thanks for a purchase, and the way to it.
class OptionBoughtView final : public Component {
 public:
  void Init();
  ::Button& Button() const { return *_button; }

 private:
  Authored<Text> _title{"_title"};
  Authored<Text> _description{"_description"};
  Authored<::Button> _button{"_button"};
};

/// The offers of a window, on a spinner.
class OptionsOfferView final : public Component {
 public:
  SpecialOfferPicker& Picker() const { return *_picker; }
  /// Leads to all that the bank sells.
  IndexButtonBasic& InBankButton() const { return *_inBankButton; }
  /// Seen once something was bought: in the middle, or beside the offers that are left.
  ::OptionBoughtView& OptionBoughtView() const { return *_optionBoughtView; }
  void ShowBought();
  /// Finds room for so many offers, the thanks, or a word that there is nothing.
  void Arrange(size_t offersCount);

 private:
  Authored<SpecialOfferPicker> _picker{"_picker"};
  Authored<IndexButtonBasic> _inBankButton{"_inBankButton"};
  Authored<::OptionBoughtView> _optionBoughtView{"_optionBoughtView"};
  Authored<SceneObject> _notice{"_notice"};
};

class OptionsOfferViewMediator
    : public AbstractCozyViewMediator<OptionsOfferModel, OptionsOfferEvents, OptionsOfferControllerBase,
                                      OptionsOfferView> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

 protected:
  void SetupView(const Ref<OptionsOfferView>& view) override;
  virtual void UpdateView();
  virtual void BuyOptionSuccessHandler(const Ref<bank::BankOptionData>& option);
  virtual void BuyOptionErrorHandler(const Ref<bank::BankOptionData>& /*option*/) {}

 private:
  void Buy(const Ref<bank::BankOptionData>& option);
  void HandleExchanged(const Ref<bank::BankOptionData>& option);
  void HandleSelection(const SpecialOfferPicker::Card& card);
  void OpenInbox();
  void OpenBank();
};
