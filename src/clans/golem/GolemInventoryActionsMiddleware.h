#pragma once

#include "session/inventory/InventoryActionsMiddlewareBase.h"

class ClansManager;

/// The golem's: only the clan's head buys slots, for the treasury's money. Others are told whom to ask.
class GolemInventoryActionsMiddleware final : public InventoryActionsMiddlewareBase {
 public:
  GolemInventoryActionsMiddleware(Ref<InventoryBaseModel> model, Ref<ClansManager> clans);
  ~GolemInventoryActionsMiddleware() override;

 private:
  Task<bool> OfferSlots(int32_t need) override;

  const Ref<ClansManager> _clans;
};
