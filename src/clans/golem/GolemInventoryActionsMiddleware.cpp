/*
 * Answers a lack of free slots in the golem's inventory. The clan's head sees the price of the
 * missing number and agrees or declines, and anyone else gets a dialog and a refusal. True means
 * consent alone: no slot has been bought by then.
 */
#include "clans/golem/GolemInventoryActionsMiddleware.h"

#include "clans/golem/GolemDialogs.h"
#include "data/cost/Payer.h"
#include "items/inventory/InventoryConfirmBuySlotWindow.h"
#include "protocol/Common.pb.h"
#include "session/managers/ClansManager.h"

GolemInventoryActionsMiddleware::GolemInventoryActionsMiddleware(Ref<InventoryBaseModel> model,
                                                                 Ref<ClansManager> clans)
    : InventoryActionsMiddlewareBase(std::move(model)), _clans(std::move(clans)) {}
GolemInventoryActionsMiddleware::~GolemInventoryActionsMiddleware() = default;

Task<bool> GolemInventoryActionsMiddleware::OfferSlots(int32_t need) {
  if (!_clans->IsHead()) {
    NoFreeSlotsDialogWindow::Show();
    co_return false;
  }
  const bool isWanted = co_await InventoryConfirmBuySlotWindow::Ask(
      need, Model()->GetSlotPrice(static_cast<uint32_t>(need)), _clans->Payer());
  co_return isWanted;
}
