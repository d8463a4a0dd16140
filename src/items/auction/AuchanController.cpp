/*
 * Loads the offer into the model and carries out purchases. A purchase checks the purse and the
 * trade account first, then finds the slots, and only then sends the request. It runs as a
 * coroutine that may outlast the window, so after a wait the model and the events are touched only
 * if the controller isn't disposed. A refusal that shows the offer to be outdated loads it again.
 */
#include "items/auction/AuchanController.h"

#include "data/cost/Payer.h"
#include "data/items/ArtifactData.h"
#include "data/player/UserData.h"
#include "data/SharedRecords.h"
#include "framework/app/IApp.h"
#include "framework/bus/AuchanScope.h"
#include "framework/EventBus.h"
#include "framework/locale/GameLocalization.h"
#include "items/auction/NoTradeAccountDialogWindow.h"
#include "net/errors/BillingErrors.h"
#include "net/errors/ItemErrors.h"
#include "net/services/AuchanService.h"
#include "net/services/ServiceFactory.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/ModAuchan.pb.h"
#include "protocol/ModMain.pb.h"
#include "session/inventory/InventoryController.h"
#include "ui/canvas/ConfirmationMessage.h"

using protocol::auchan::ProtoBuyAuchanItemAns;
using protocol::auchan::ProtoGetAuchanItemsInfoAns;

namespace {

Ref<AuchanService> Store() { return ServiceFactory::GetService<AuchanService>(); }

/// What the player was shown isn't on offer any more, or not for this price.
bool IsOutdated(int32_t errorCode) {
  return errorCode == ProtoBuyAuchanItemAns::ITEM_NOT_FOUND ||
         errorCode == ProtoBuyAuchanItemAns::ACTION_TIME_EXPIRED ||
         errorCode == ProtoBuyAuchanItemAns::INCORRECT_PRICE;
}

}  // namespace

AuchanController::AuchanController(Ref<AuchanModel> model, Ref<AuchanEvents> events, Ref<Payer> payer,
                                   Ref<InventoryController> inventory)
    : AbstractController(std::move(model), std::move(events)),
      _payer(std::move(payer)),
      _inventory(std::move(inventory)) {}
AuchanController::~AuchanController() = default;

void AuchanController::GetAuchanItemsInfo() {
  AddRequestToken(Store()->GetAuchanItemsInfo())
      ->AddResultHandler({this, &AuchanController::HandleItemsInfo});
}

void AuchanController::HandleItemsInfo(AnswerToken<ProtoGetAuchanItemsInfoAns>& token) {
  const auto& answer = token.Result();
  // Filled before the event, so that listeners already read the new offer.
  Model()->PopulateDictionaries(ShareRecords(answer, *answer->mutable_items()));
  Events()->OnAuchanItemsInfoRequestedEvent();
  // A listener may have disposed the controller during the event.
  if (!IsDisposed()) {
    CompleteInit();
  }
}

void AuchanController::BuyAuchanItem(const Ref<ArtifactData>& item, bool equip) {
  if (item->SlotType == InventorySlotType::AUCHAN) {
    Routine::Start(Buy(item, equip));
  }
}

// Takes the item by value: the coroutine keeps its own reference across the waits, where a
// reference to the caller's variable could dangle.
Task<> AuchanController::Buy(Ref<ArtifactData> item, bool equip) {
  // The server refuses any other price than the one that he has seen.
  const protocol::ResourceSet price = item->SellPrice();
  if (const Money cost = Money::FromResourceSet(price); !_payer->CanPay(cost)) {
    _payer->Refuse(cost);
    co_return;
  }
  // Before he buys a slot for it.
  if (IsOnlyForTraders(*item)) {
    NoTradeAccountDialogWindow::Show({item});
    co_return;
  }
  const auto middleware = _inventory->MiddlewareActions();
  // 0 means that it isn't to be worn, and goes to the server as such. A negative slot ends the
  // purchase before anything is sent.
  const int32_t wornSlot = equip ? middleware->ResolveEquipFromDrop(item) : 0;
  if (wornSlot < 0) {
    co_return;
  }
  // Asked for also when the item is put on at once, so a negative answer stops that purchase too.
  // The window may close during this wait.
  const int32_t freeSlot = co_await middleware->ResolveEmptySlots(1, InvetoryScope::ALL);
  if (freeSlot < 0) {
    co_return;
  }
  // None of the window's requests: what is paid for arrives, whatever becomes of the window.
  const auto request = _payer->Await(Store()->BuyAuchanItem(item->ArtifactId(), wornSlot, price));
  // The item goes to the worn slot if it is put on, else to the free one. TellRefusal gets the
  // error code together with the item.
  const bool isBought = co_await _inventory->Receive(equip ? wornSlot : freeSlot, request,
                                                     {this, &AuchanController::TellRefusal, item});
  if (!isBought) {
    co_return;
  }
  // Before the event, so that whoever redraws the quantity on it reads the lowered number.
  CountBought(*item);
  IApp::Instance().ConfirmationMessageController().Show(GameLocalization::GetValue("ITEM_BOUGHT"));
  if (!IsDisposed()) {
    Events()->OnAuchanItemBought();
  }
  // Published also after the window has closed, unlike the controller's own event above.
  EventBus::Instance().AuchanScope->AuchanBuyArtifactEvent.Publish(
      [&](auto& args) { args.ArtifactData = item; });
}

// Returns whether one of the handlers knew the code. A known code such as INCORRECT_PRICE also
// reloads the offer, so the player sees the current one; after disposal there is no model left to
// fill, and only the message remains.
bool AuchanController::TellRefusal(int32_t errorCode, const Ref<ArtifactData>& item) {
  const Callback<void()> offerAccount = [item] { NoTradeAccountDialogWindow::Show({item}); };
  const bool isRefused = ExpectedErrorsHandler::HandleErrorChain(errorCode, ExpectedAuchanError(offerAccount),
                                                                 ExpectedBillingErrors());
  if (isRefused && IsOutdated(errorCode) && !IsDisposed()) {
    GetAuchanItemsInfo();
  }
  return isRefused;
}

// An item that has left the offer, or has no info, counts as open to everybody here; the server's
// answer then decides.
bool AuchanController::IsOnlyForTraders(const ArtifactData& item) const {
  const auto offer = Model()->TryGetAuchanArtifact(item.ArtifactId());
  return offer && offer->Info() && offer->Info()->MarketAccount() &&
         !Model()->User()->Accounts()->TryGetAccount(protocol::dic::AccountDic::MARKET_ACCOUNT);
}

// Keeps the shown stock right until the next load: 5 becomes 4, and 0 stays 0 instead of going
// below. Does nothing if the offer is gone or the controller disposed.
void AuchanController::CountBought(const ArtifactData& item) {
  const auto offer =
      IsDisposed() ? Ref<AuchanArtifactData>() : Model()->TryGetAuchanArtifact(item.ArtifactId());
  if (offer && offer->Info() && offer->Info()->Quantity() > 0) {
    offer->Info()->SetQuantity(offer->Info()->Quantity() - 1);
  }
}
