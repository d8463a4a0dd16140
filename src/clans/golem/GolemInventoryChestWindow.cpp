/*
 * Shows the golem's chest window and lets slots be bought one at a time. The window makes a
 * mediator over the manager's shared model and controller, and the mediator draws the price, the
 * hint and the buy button. A click leads to a question, and consent leads to the controller's
 * purchase.
 */
#include "clans/golem/GolemInventoryChestWindow.h"

#include "clans/golem/GolemInventory.h"
#include "data/cost/Payer.h"
#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "framework/locale/GameLocalization.h"
#include "items/inventory/InventoryConfirmBuySlotWindow.h"
#include "protocol/Common.pb.h"
#include "session/clans/CloseWithOwnClan.h"
#include "session/managers/ClansManager.h"
#include "session/managers/InventoryManager.h"
#include "ui/toasts/ToastController.h"

COMPONENT(GolemInventoryChestWindow);

namespace {

Ref<ClansManager> Clans() { return Game::Instance()->Get<ClansManager>(); }

// The controller is taken by value, so the coroutine holds it while the question is open.
Task<> OfferSlot(Ref<InventoryBaseController> controller) {
  const bool isWanted =
      co_await InventoryConfirmBuySlotWindow::Ask(1, controller->Model()->GetSlotPrice(1), Clans()->Payer());
  if (isWanted) {
    const bool isBought = co_await controller->BuySlots(1);
    static_cast<void>(isBought);
  }
}

}  // namespace

void GolemInventoryChestWindow::OnShow(InventoryChestWindowOptions& args) {
  InventoryChestWindow::OnShow(args);
  CloseWithOwnClan(*this);
}

Ref<InventoryBaseViewMediator> GolemInventoryChestWindow::CreateMediator() {
  const auto manager = Game::Instance()->Get<GolemInventoryManager>();
  // There has to be a controller here, which is why ShowChestWindow opens the window only while it
  // has one.
  const auto controller = manager->InventoryController();
  return Make<GolemInventoryViewMediator>(controller->Model(), manager->Events(), controller);
}

void GolemInventoryViewMediator::SetupView(const Ref<InventoryChestWindow>& view) {
  InventoryBaseViewMediator::SetupView(view);
  // The bag in this window is the player's, so its changes are told by the player's inventory and
  // not by the golem's events.
  Listen(Game::Instance()->Get<InventoryManager>()->Events(), &InventoryEvents::InventoryChangedEvent,
         {this, &GolemInventoryViewMediator::HandleInventoryChanged});
  Listen(Events(), &InventoryBaseEvents::InventoryChangedEvent,
         {this, &GolemInventoryViewMediator::ShowHint});
  view->ChestSlotsInfoView().BuyButton().GetObject().SetActive(Clans()->IsHead());
  ShowHint();
}

void GolemInventoryViewMediator::ShowHint() {
  As<GolemInventoryChestWindow>(View())->ShowHint(Model()->ChestArtifacts().empty());
}

void GolemInventoryViewMediator::RenderSlotsPrice() {
  ButtonWithCost& button = View()->ChestSlotsInfoView().BuyButton();
  // What the static data can't price can't be bought.
  button.SetInteractable(false);
  // GetSlotPrice throws when there is no price. The button then stays disabled, because the line
  // that enables it is not reached.
  button.Price().Init(Clans()->Payer(), Money::FromResourceSet(Model()->GetSlotPrice(1)));
  button.SetInteractable(true);
}

void GolemInventoryViewMediator::BuySlotClickHandler() {
  // With a limit of 20, a chest of 19 slots leads to the offer and one of 20 to the toast.
  if (Model()->ChestTotalSlotsNum() < Model()->MaxChestSlots()) {
    Routine::Start(OfferSlot(Controller()));
  } else {
    IApp::Instance().ToastController().Show(
        ToastTheme::Info, GameLocalization::GetValue("ERRORS/BUY_SLOT/SLOTS_NOT_ENOUGH_TOAST"));
  }
}
