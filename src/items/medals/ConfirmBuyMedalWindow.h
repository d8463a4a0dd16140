#pragma once

#include "ui/windows/BaseDialogWindow.h"
#include "views/discounts/DiscountGroup.h"
#include "views/medals/MedalView.h"

class ConfirmBuyMedalWindowArgs final : public BaseDialogWindowArgs {
 public:
  explicit ConfirmBuyMedalWindowArgs(Ref<::MedalData> medal);

  Ref<::MedalData> MedalData;
};

/// The question before a medal's next rank is bought.
class ConfirmBuyMedalWindow final : public BaseDialogWindow<ConfirmBuyMedalWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Medals/ConfirmBuyMedalWindow";

  /// `resultCallback` is called if the player wants it.
  static Ref<ConfirmBuyMedalWindow> Show(const Ref<MedalData>& medal,
                                         Callback<void(const Ref<MedalData>&)> resultCallback);

 private:
  void HandleContent() override;

  Authored<MedalView> _medalView{"_medalView"};
  Authored<DiscountGroup> _discountGroup{"_discountGroup"};
};
