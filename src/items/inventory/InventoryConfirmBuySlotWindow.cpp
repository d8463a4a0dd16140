/*
 * Asks whether the player wants more slots at a given price and hands the answer to a waiting
 * coroutine. Ask fills the arguments, shows the window and waits for their Answer, which the
 * button completes with true and closing with false. The caller does the buying itself.
 */
#include "items/inventory/InventoryConfirmBuySlotWindow.h"

#include "data/cost/Payer.h"
#include "data/cost/ResourceSetExt.h"
#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "protocol/Common.pb.h"
#include "protocol/Consts.pb.h"
#include "session/clans/CloseWithOwnClan.h"
#include "session/managers/ClansManager.h"
#include "session/managers/DiscountsManager.h"
#include "session/user/UserManager.h"
#include "ui/windows/PopupController.h"
#include "views/discounts/DiscountGroup.h"

using GameLocalization::GetValue;

namespace {

/// Only the player's own slots are ever cheaper, not those of his clan.
Ref<DiscountData> DiscountFor(const Ref<Payer>& payer) {
  const auto users = Game::Find<UserManager>();
  const auto discounts = Game::Find<DiscountsManager>();
  // Told apart by the payer object: a discount is looked up only if it is the very one the user
  // manager holds.
  return users && discounts && users->Payer() == payer
             ? discounts->DiscountsProvider()->TryGetDiscount(protocol::consts::SLOTS)
             : Ref<DiscountData>();
}

}  // namespace

Task<bool> InventoryConfirmBuySlotWindow::Ask(int32_t quantity, protocol::ResourceSet price,
                                              Ref<Payer> payer) {
  const auto args = Make<InventoryConfirmBuySlotWindowArgs>();
  args->Title = GetValue("INVENTORY/CONFIRM_BUY_SLOT_WINDOW/TITLE");
  args->Description = StringExt::Replacer(
      GetValue("INVENTORY/CONFIRM_BUY_SLOT_WINDOW/DESCRIPTION"),
      {{"slots_count", std::to_string(quantity)}, {"price", ResourceSetExt::ToLocaleString(price)}});
  args->DiscountData = DiscountFor(payer);
  // The callback captures the answer itself and not the window, so it does not depend on the
  // window's lifetime.
  args->Buttons = {{.Label = GetValue("BUY"),
                    .Price = PriceHolder{std::make_shared<Money>(Money::FromResourceSet(price)), payer},
                    .ButtonCallback = [answer = args->Answer](BaseWindow<>&) { answer->Complete(true); }}};
  const auto window = IApp::Instance().PopupController().Show<InventoryConfirmBuySlotWindow>(args);
  // With the clan as payer, the question makes sense only as long as the player belongs to it.
  if (const auto clans = Game::Find<ClansManager>(); clans && payer == Ref<Payer>(clans->Payer())) {
    CloseWithOwnClan(*window);
  }
  const bool isWanted = co_await args->Answer->Result();
  co_return isWanted;
}

void InventoryConfirmBuySlotWindow::HandleContent() {
  BaseDialogWindow::HandleContent();
  // The group is switched on only if there is a discount to fill it with.
  if (const auto discount = WindowArgs()->DiscountData) {
    _discountGroup->Init(*discount);
    _discountGroup->GetObject().SetActive(true);
  }
}

void InventoryConfirmBuySlotWindow::OnClose() {
  // Also reached after Buy has answered, so the earlier true has to outlast this false. Without it
  // a window closed in another way would leave Ask waiting forever.
  WindowArgs()->Answer->Complete(false);
  BaseDialogWindow::OnClose();
}

COMPONENT(InventoryConfirmBuySlotWindow);
