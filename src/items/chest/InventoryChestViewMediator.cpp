/*
 * Adds slot purchases and discounts to the common chest mediator. The base setup draws the window
 * and its price first; then the discount is shown, and both are drawn again whenever discounts are
 * requested anew. It works only with a UserInventoryChestWindow, to which ShowDiscount casts the
 * view.
 */
#include "items/chest/InventoryChestViewMediator.h"

#include "data/cost/Payer.h"
#include "data/rows/DicBankExt.h"
#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "framework/locale/GameLocalization.h"
#include "protocol/Common.pb.h"
#include "protocol/Consts.pb.h"
#include "protocol/DicBank.pb.h"
#include "session/discounts/DiscountData.h"
#include "session/discounts/DiscountsController.h"
#include "session/inventory/InventoryController.h"
#include "session/managers/DiscountsManager.h"
#include "session/managers/InventoryManager.h"
#include "session/user/UserManager.h"
#include "ui/toasts/ToastController.h"

void InventoryChestViewMediator::SetupView(const Ref<InventoryChestWindow>& view) {
  InventoryBaseViewMediator::SetupView(view);
  ShowDiscount();
  // There may be no controller; the discount shown above then simply isn't updated.
  if (const auto discounts = Game::Instance()->Get<DiscountsManager>()->Controller()) {
    using Self = InventoryChestViewMediator;
    Listen(discounts->Events(), &DiscountsEvents::DiscountsRequestedEvent, {this, &Self::ShowDiscount});
    Listen(discounts->Events(), &DiscountsEvents::DiscountsRequestedEvent, {this, &Self::RenderSlotsPrice});
  }
  // Comes last, when the listeners are already connected.
  Game::Instance()->Get<InventoryManager>()->Controller()->RetryFirstData();
}

void InventoryChestViewMediator::ShowDiscount() {
  const auto discounts = Game::Instance()->Get<DiscountsManager>()->DiscountsProvider();
  const auto discount = discounts->TryGetDiscount(protocol::consts::SLOTS);
  As<UserInventoryChestWindow>(View())->ShowDiscount(
      discount ? DiscountsDicExt::GetDiscountDescription(*discount->Dic) : "");
}

void InventoryChestViewMediator::RenderSlotsPrice() {
  ButtonWithCost& button = View()->ChestSlotsInfoView().BuyButton();
  // What the static data can't price can't be bought.
  button.SetInteractable(false);
  // If pricing throws, the line that enables the button isn't reached and it stays disabled.
  // During setup the base class guards this call, so the window still opens.
  button.Price().Init(Game::Instance()->Get<UserManager>()->Payer(),
                      Money::FromResourceSet(Model()->GetSlotPrice(1)));
  button.SetInteractable(true);
}

void InventoryChestViewMediator::BuySlotClickHandler() {
  // One slot is offered, the same number that was priced. With a maximum of 50, a chest of 49 gets
  // the offer and one of 50 gets the toast.
  if (Model()->ChestTotalSlotsNum() < Model()->MaxChestSlots()) {
    Game::Instance()->Get<InventoryManager>()->OfferSlots(1);
  } else {
    IApp::Instance().ToastController().Show(
        ToastTheme::Info, GameLocalization::GetValue("ERRORS/BUY_SLOT/SLOTS_NOT_ENOUGH_TOAST"));
  }
}
