#pragma once

class IndexButtonBasic;
class OptionBoughtView;
class SpecialOfferPicker;
enum class WindowCloseReason;

/// What all windows with a spinner of offers have in common.
class IOptionsOfferWindow {
 public:
  virtual SpecialOfferPicker& Picker() const = 0;
  /// Leads to all that the bank sells.
  virtual IndexButtonBasic& InBankButton() const = 0;
  /// Seen once something was bought.
  virtual ::OptionBoughtView& OptionBoughtView() const = 0;
  virtual void Close(WindowCloseReason reason) = 0;

 protected:
  ~IOptionsOfferWindow() = default;
};
