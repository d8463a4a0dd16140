/*
 * Ties the inventory's slot handling to a payer, who is shown the price and asked before any slots
 * are bought.
 */
#pragma once

#include "session/inventory/InventoryActionsMiddlewareBase.h"

class Payer;

/// The player's: he pays for slots himself.
class InventoryActionsMiddleware final : public InventoryActionsMiddlewareBase {
 public:
  InventoryActionsMiddleware(Ref<InventoryBaseModel> model, Ref<Payer> payer);
  ~InventoryActionsMiddleware() override;

 private:
  Task<bool> OfferSlots(int32_t need) override;

  const Ref<Payer> _payer;
};
