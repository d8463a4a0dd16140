#pragma once

#include "engine/Task.h"
#include "ui/windows/BaseDialogWindow.h"

class DiscountData;
class DiscountGroup;
class Money;
class Payer;
namespace protocol {
class ResourceSet;
}

class InventoryConfirmBuySlotWindowArgs final : public BaseDialogWindowArgs {
 public:
  /// Empty if they cost as much as ever.
  Ref<::DiscountData> DiscountData;
  /// Whether the player wants them; ends however the window closes.
  const Ref<CompletionSource<bool>> Answer = Make<CompletionSource<bool>>();
};

/// Asks whether the player wants more slots in a chest: his own, or his clan's golem's.
class InventoryConfirmBuySlotWindow final : public BaseDialogWindow<InventoryConfirmBuySlotWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Inventory/InventoryConfirmBuySlotWindow";

  /// True after "Buy", which he can press only if `payer` has so much. Nothing is paid yet.
  static Task<bool> Ask(int32_t quantity, protocol::ResourceSet price, Ref<Payer> payer);

  void OnClose() override;

 private:
  void HandleContent() override;

  Authored<DiscountGroup> _discountGroup{"_discountGroup"};
};
