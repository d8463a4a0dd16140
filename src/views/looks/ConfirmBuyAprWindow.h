#pragma once

#include "ui/windows/BaseDialogWindow.h"
#include "views/looks/AprDiscountView.h"

class ConfirmBuyAprWindowArgs final : public BaseDialogWindowArgs {
 public:
  explicit ConfirmBuyAprWindowArgs(Ref<aprs::AprData> apr);
  ~ConfirmBuyAprWindowArgs() override;

  Ref<aprs::AprData> AprData;
};

/// The question before a look is bought.
class ConfirmBuyAprWindow final : public BaseDialogWindow<ConfirmBuyAprWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Aprs/ConfirmBuyAprWindow";

  /// `resultCallback` is called if the player wants it.
  static Ref<ConfirmBuyAprWindow> Show(const Ref<aprs::AprData>& apr, Callback<void()> resultCallback);

  /// To be shown by the feature's `DiscountHandler`.
  Ref<AprDiscountView> DiscountView() const { return Ref<AprDiscountView>(_discountView.Get()); }

 private:
  void HandleContent() override;

  Authored<AprView> _aprView{"_aprView"};
  Authored<AprDiscountView> _discountView{"_discountView"};
};
