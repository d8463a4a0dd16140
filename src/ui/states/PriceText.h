#pragma once

#include "framework/UpperCall.h"
#include "ui/states/ButtonWithCost.h"

class Text;

/// What a price that is written out asks of the amounts and purses above.
struct PriceCalls {
  static PriceCalls& Get();

  /// "1 500 crystals"
  UpperCall<std::string(const Money&)> ToText{"PriceCalls::ToText"};
  UpperCall<bool(const Ref<IBalanceSource>&, const Money&)> CanPay{"PriceCalls::CanPay", true};
  /// Tells the player what is missing.
  UpperCall<void(const Ref<IBalanceSource>&, const Money&)> Refuse{"PriceCalls::Refuse"};
};

/// A price in words, as dialogs show it on their buttons.
class PriceText final : public Component, public IPriceView {
 public:
  void Init(const Ref<IBalanceSource>& balance, const std::shared_ptr<const Money>& price) override;
  bool Accept() override;

 private:
  bool CanPay() const { return !_price || PriceCalls::Get().CanPay(_balance, *_price); }

  Authored<Text> _text{"_text"};
  Ref<IBalanceSource> _balance;
  std::shared_ptr<const Money> _price;
};
