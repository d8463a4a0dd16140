#pragma once

#include "items/chest/InventoryBaseViewMediator.h"

/// The player's chest. He pays for slots himself.
class InventoryChestViewMediator final : public InventoryBaseViewMediator {
 public:
  using InventoryBaseViewMediator::InventoryBaseViewMediator;

 private:
  void SetupView(const Ref<InventoryChestWindow>& view) override;
  void ShowDiscount();
  void BuySlotClickHandler() override;
  void RenderSlotsPrice() override;
};
