/*
 * Lets the player decide about missing slots: the base class asks through OfferSlots, and the
 * confirmation window gives the answer. The destructor stands here because the header only
 * declares Payer.
 */
#include "items/inventory/InventoryActionsMiddleware.h"

#include "data/cost/Payer.h"
#include "items/inventory/InventoryConfirmBuySlotWindow.h"
#include "protocol/Common.pb.h"

InventoryActionsMiddleware::InventoryActionsMiddleware(Ref<InventoryBaseModel> model, Ref<Payer> payer)
    : InventoryActionsMiddlewareBase(std::move(model)), _payer(std::move(payer)) {}
InventoryActionsMiddleware::~InventoryActionsMiddleware() = default;

Task<bool> InventoryActionsMiddleware::OfferSlots(int32_t need) {
  return InventoryConfirmBuySlotWindow::Ask(need, Model()->GetSlotPrice(static_cast<uint32_t>(need)), _payer);
}
