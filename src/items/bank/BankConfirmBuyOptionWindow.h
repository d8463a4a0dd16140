#pragma once

#include "items/bank/BankOptionView.h"
#include "ui/windows/BaseDialogWindow.h"

class BankConfirmBuyOptionWindowArgs final : public BaseDialogWindowArgs {
 public:
  BankConfirmBuyOptionWindowArgs();

  Ref<bank::BankOptionData> BankOptionData;
  Callback<void(const Ref<bank::BankOptionData>&)> ResultCallback;
};

/// Shows an offer's card once more; its button confirms the purchase.
class BankConfirmBuyOptionWindow final : public BaseDialogWindow<BankConfirmBuyOptionWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Bank/BankConfirmBuyOptionWindow";

  /// The callback is called only if the player confirms.
  static Ref<BankConfirmBuyOptionWindow> Show(
      Ref<bank::BankOptionData> option, Callback<void(const Ref<bank::BankOptionData>&)> resultCallback);

 private:
  void HandleContent() override;
  void HandleConfirmed();

  Authored<BankOptionView> _bankOptionView{"_bankOptionView"};
};
