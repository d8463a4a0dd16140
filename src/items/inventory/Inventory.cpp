/*
 * Builds the player's inventory when the manager starts, takes it down when it ends, and opens the
 * windows for selling, buying slots, the chest and comparing artifacts. Start makes the model and
 * controller first and then the comparer, which works on that model; End goes the opposite way.
 * Static initialisers register the manager and fill in the functions that error handling and the
 * dev menu call, so neither has to know this class. Selling and buying slots wait for the player's
 * answer and check `_controller` again afterwards, as the inventory may have ended meanwhile.
 */
#include "items/inventory/Inventory.h"

#include "data/caches/CacheManager.h"
#include "data/cost/Payer.h"
#include "framework/app/Game.h"
#include "framework/app/GameManagers.h"
#include "framework/app/IApp.h"
#include "items/chest/InventoryChestWindow.h"
#include "items/comparer/ArtifactComparerWindow.h"
#include "items/inventory/InventoryActionsMiddleware.h"
#include "items/inventory/InventoryConfirmBuySlotWindow.h"
#include "net/errors/FeatureCalls.h"
#include "protocol/Common.pb.h"
#include "protocol/Consts.pb.h"
#include "session/inventory/DismantleMiddleware.h"
#include "session/managers/GameFeatureRouterManager.h"
#include "session/user/UserManager.h"
#include "ui/dev/DevMenuCalls.h"
#include "ui/windows/PopupController.h"
#include "views/dialogs/ConfirmSellUserArtifactWindow.h"

namespace {

const bool IS_KNOWN = GameManagers::Add<InventoryManager, Inventory>("InventoryManager");

// Makes room for `count` items and then repeats the call that had failed for want of it. Without a
// positive slot id the call is not repeated.
Task<> ResolveEmptySlots(int32_t count, Callback<void()> repeat) {
  const auto controller = Game::Instance()->Get<InventoryManager>()->Controller();
  if (!controller) {
    co_return;
  }
  const int32_t slotId =
      co_await controller->MiddlewareActions()->ResolveEmptySlots(count, InvetoryScope::ALL);
  if (slotId > 0) {
    repeat();
  }
}

// The array exists for its initialisers: each assigns a function, and the conversion to bool only
// gives the assignment a place to stand.
const bool ARE_DONE[] = {
    bool(FeatureCalls::Get().ShowNotAvaliableSlotsWindow =
             InventoryActionsMiddlewareBase::ShowNotAvaliableSlotsWindow),
    bool(FeatureCalls::Get().ResolveEmptySlots =
             [](int32_t count, const Callback<void()>& repeat) {
               Routine::Start(ResolveEmptySlots(count, repeat));
             }),
    bool(DevMenuCalls::Get().SetArtifactComparerDebugMode =
             [](bool isOn) {
               // The switch may be used while no inventory exists, hence Find and the checks. The
               // cast is needed because the comparer's model belongs to this class, not to
               // InventoryManager.
               const auto inventory = As<Inventory>(Game::Find<InventoryManager>());
               if (const auto comparer = inventory ? inventory->ComparerModel() : nullptr) {
                 comparer->DebugMode = isOn;
               }
             }),
};

}  // namespace

void Inventory::Start() {
  const auto player = Game()->Get<UserManager>();
  const auto dictionaries = Game()->Get<IDictProvider>();
  _model = Make<InventoryModel>(dictionaries, Game()->Get<CacheManager>()->Artifacts(), player->User());
  _controller = Make<InventoryController>(
      _model, Events(), Make<InventoryActionsMiddleware>(_model, player->Payer()),
      Make<DismantleMiddleware>(dictionaries, Game()->Get<GameFeatureRouterManager>(),
                                protocol::consts::ARTIKUL_CRAFT_SCHEME));
  // Asked for before Run, so that an InitEvent raised while the controller starts is not missed.
  ReadyAt(Events(), &InventoryEvents::InitEvent);
  _controller->Run();

  _comparerEvents = Make<ArtifactComparerEvents>();
  _comparerModel = Make<ArtifactComparerModel>(player->User(), _model);
  _comparerController = Make<ArtifactComparerController>(_comparerModel, _comparerEvents, Events());
  _comparerController->Run();
}

void Inventory::End() {
  // The field is emptied before End is called, so whatever asks for the controller during the
  // shutdown already finds none.
  if (const auto comparer = std::exchange(_comparerController, {})) {
    comparer->End();
  }
  _comparerModel = nullptr;
  if (const auto controller = std::exchange(_controller, {})) {
    controller->End();
  }
  _model = nullptr;
}

uint32_t Inventory::GetArtikulCount(uint32_t artikulId) const {
  return _model ? _model->GetCount(artikulId) : 0;
}

void Inventory::SellItem(Ref<ArtifactData> artifact) {
  // Nothing is sold here: SellItems is the callback of the confirmation window and gets the
  // artifacts from it.
  ConfirmSellUserArtifactWindow::Show(artifact->OwnerUser, {this, &Inventory::SellItems}, {artifact});
}
void Inventory::SellItems(const InventoryBaseModel::Items& artifacts) {
  for (const auto& artifact : artifacts) {
    if (_controller) {
      // Each artifact is sold by its own routine, and none waits for another.
      Routine::Start(_controller->SellItem(artifact));
    }
  }
}

void Inventory::ShowChestWindow() {
  const auto open = IApp::Instance().PopupController().GetLastWindow<UserInventoryChestWindow>();
  // Only this overload reuses an open window. The one with options shows a new one, as the options
  // are handed over when it is made.
  open ? open->BringToFront() : ShowChestWindow({});
}
void Inventory::ShowChestWindow(ChestWindowOptions options) {
  IApp::Instance().PopupController().Show<UserInventoryChestWindow>(
      Make<InventoryChestWindowOptions>(std::move(options)));
}

void Inventory::ShowArtifactComparerWindow(Ref<ArtifactData> artifact) {
  const auto args = Make<ArtifactComparerWindowArgs>();
  args->ArtifactData = std::move(artifact);
  args->Model = _comparerModel;
  args->Events = _comparerEvents;
  args->Controller = _comparerController;
  ArtifactComparerWindow::Show(args);
}

void Inventory::OfferSlots(uint32_t quantity) { Routine::Start(AskForSlots(quantity)); }

Task<> Inventory::AskForSlots(uint32_t quantity) {
  const auto price = _model->GetSlotPrice(quantity);
  const bool isWanted = co_await InventoryConfirmBuySlotWindow::Ask(static_cast<int32_t>(quantity), price,
                                                                    Game()->Get<UserManager>()->Payer());
  // The window may stay open for long, so the controller is looked at again once the answer is
  // there.
  if (isWanted && _controller) {
    const bool isBought = co_await _controller->BuySlots(quantity);
    // Nothing here depends on whether the purchase went through, so the result is dropped on
    // purpose.
    static_cast<void>(isBought);
  }
}
