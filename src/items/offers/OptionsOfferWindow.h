#pragma once

#include <string>
#include <vector>

#include "items/offers/IOptionsOfferWindow.h"
#include "ui/windows/ClosableBaseWindow.h"

class Text;
class UserData;

/// A window with a spinner of offers, as `OptionsOfferViewMediator` fills it.
template <class TArgs>
class AbstractOptionsOfferWindow : public ClosableBaseWindow<TArgs>, public IOptionsOfferWindow {
 public:
  bool IsFullscreenWindow() const override { return false; }

  SpecialOfferPicker& Picker() const override { return *_picker; }
  IndexButtonBasic& InBankButton() const override { return *_inBankButton; }
  ::OptionBoughtView& OptionBoughtView() const override { return *_optionBoughtView; }
  void Close(WindowCloseReason reason) override { BaseWindow<>::Close(reason); }

 private:
  Authored<SpecialOfferPicker> _picker{"_picker"};
  Authored<IndexButtonBasic> _inBankButton{"_inBankButton"};
  Authored<::OptionBoughtView> _optionBoughtView{"_optionBoughtView"};
};

class OptionsOfferWindowArgs final : public BaseWindowArgs {
 public:
  /// Who buys.
  Ref<UserData> User;
  /// In the order in which they are shown.
  std::vector<uint32_t> OptionIds;
  std::string Title;
  std::string Description;
};

/// Offers these options of the bank. What is bought comes as a letter.
class OptionsOfferWindow final : public AbstractOptionsOfferWindow<OptionsOfferWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/SpecialOffers/OptionsOfferWindow";

 private:
  void OnShow(OptionsOfferWindowArgs& args) override;

  Authored<Text> _title{"_title"};
  Authored<Text> _description{"_description"};
};
