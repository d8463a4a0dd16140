/*
 * Supplies the requests for the player's own inventory: each Send method awaits one of them and
 * turns the answer into slot changes or records that the base class applies. The whole inventory
 * comes through RequestFirstData and later changes through a push, and both end in the base's
 * parsing. Selling and restoring are reported as done on the server's yes, while the model gets
 * their result from a push.
 */
#include "session/inventory/InventoryController.h"

#include "data/cost/Payer.h"
#include "data/items/ArtifactData.h"
#include "data/player/UserData.h"
#include "framework/app/Game.h"
#include "framework/bus/InventoryScope.h"
#include "framework/Completed.h"
#include "framework/Debug.h"
#include "framework/EventBus.h"
#include "framework/locale/GameLocalization.h"
#include "net/errors/BillingErrors.h"
#include "net/errors/ItemErrors.h"
#include "net/services/MainService.h"
#include "net/services/ServiceFactory.h"
#include "net/services/ServicesService.h"
#include "protocol/Common.pb.h"
#include "protocol/ModMain.pb.h"
#include "protocol/ModServices.pb.h"
#include "session/inventory/DismantleMiddleware.h"
#include "session/ThingToasts.h"
#include "session/user/UserManager.h"

using ExpectedErrorsHandler::HandleErrorChain;
using StackAction = ExpectedStackableChangesErrors::Action;
namespace main = protocol::main;

namespace {

Ref<MainService> Main() { return ServiceFactory::GetService<MainService>(); }
Ref<ServicesService> Services() { return ServiceFactory::GetService<ServicesService>(); }

/// Until the answer nothing else can be paid.
template <class Token>
Ref<Token> Pay(Ref<Token> request) {
  return Game::Instance()->Get<UserManager>()->Payer()->Await(std::move(request));
}

}  // namespace

InventoryController::InventoryController(Ref<InventoryModel> model, Ref<InventoryEvents> events,
                                         Ref<InventoryActionsMiddlewareBase> middleware,
                                         Ref<DismantleMiddleware> dismantle)
    : InventoryBaseController(std::move(model), std::move(events), std::move(middleware)),
      _dismantle(std::move(dismantle)) {}
InventoryController::~InventoryController() = default;

// Hides the base's Model with the narrower type; the cast fits because the constructor takes only
// an InventoryModel.
Ref<InventoryModel> InventoryController::Model() const {
  return As<InventoryModel>(InventoryBaseController::Model());
}

// All items

void InventoryController::HandleRun() {
  InventoryBaseController::HandleRun();
  Listen(Main(), &MainService::InventoryChangedEvent, {this, &InventoryController::HandleInventoryChanged});
}

void InventoryController::RequestFirstData() {
  // From here on the map gathers just the marks set after this request, which its answer may not
  // know yet.
  _newFavorites.clear();
  AddRequestToken(Main()->GetUserArtifacts(Model()->User()->UserId()))
      ->AddResultHandler({this, &InventoryController::HandleUserArtifacts});
}

void InventoryController::RetryFirstData() {
  if (Model()->HighestSlot() == 0) {
    RequestFirstData();
  }
}

void InventoryController::HandleUserArtifacts(AnswerToken<main::ProtoGetUserArtifactsAns>& token) {
  const auto answer = token.Result();
  if (answer->changes().empty()) {
    Debug::LogError("The server has told of no slot");
  }
  SlotChanges changes =
      FillEmptySlots(ChangesOf(answer, *answer->mutable_changes()), Model()->TotalSlotsAvailable());
  for (SlotChange& change : changes) {
    // The player's newer choice beats the one in the answer: an item marked while the request was
    // out stays marked even if the answer says otherwise. Free slots look up 0, and SetArtifact
    // ignores a favourite on them.
    if (const auto found = _newFavorites.find(change.artifact ? change.artifact->art_id() : 0);
        found != _newFavorites.end()) {
      change.favorite = found->second;
    }
  }
  ParseAllSlots(changes);
}

void InventoryController::HandleInventoryChanged(const Shared<main::ProtoInventoryChangedEvt>& message) {
  if (message->doll_id() == 0) {
    ParseSlotChanges(ChangesOf(message, *message->mutable_artifacts()));
  }
}

// One item

void InventoryController::SetArtifactFavorite(const Ref<ArtifactData>& artifact, bool favorite) {
  // Shown at once, since the request isn't awaited; the choice is also kept for an inventory
  // answer that is still on its way.
  if (Holds(artifact)) {
    Model()->SetFavorite(artifact, favorite);
    _newFavorites[artifact->ArtifactId()] = favorite;
    Main()->ChangeFavoriteArtifact(artifact->ArtifactId(), favorite);
    NoteChange();
  }
}

Task<std::optional<SlotChanges>> InventoryController::SendMove(int32_t from, int32_t to) {
  const auto request = AddRequestToken(Main()->SwapSlots(from, to));
  const bool isAnswered = co_await Completed(request);
  // `isAnswered` is tested first, because the result is read only from a request that was
  // answered.
  if (!isAnswered || HandleErrorChain(request->Result()->error_code(), ExpectedStackableChangesErrors())) {
    co_return std::nullopt;
  }
  SlotChanges changes;
  for (const auto& slot : request->Result()->slots_diff()) {
    // The answer names only ids, so the records come from the model. An id that isn't held gives
    // an empty record, which frees the slot: for item 50 moved from 3 to a free 7, slot 3 comes
    // with no such item and is emptied, and 7 gets the record of 50. Nothing is applied yet, so
    // both items of a swap are still found.
    const auto artifact = Model()->GetArtifactById(slot.art_id());
    changes.push_back({static_cast<int32_t>(slot.slot_id()),
                       artifact ? artifact->ArtifactInfo() : Shared<protocol::ArtifactInfo>(),
                       {}});
  }
  co_return changes;
}

// Succeeds with an empty list rather than nullopt, so SellItem ends as true, possibly while the
// model still holds the item.
Task<std::optional<SlotChanges>> InventoryController::SendSell(int32_t slotId) {
  const auto request = AddRequestToken(Main()->SellArtifact(slotId));
  const bool isAnswered = co_await Completed(request);
  if (!isAnswered || HandleErrorChain(request->Result()->error_code(), ExpectedItemErrors())) {
    co_return std::nullopt;
  }
  Debug::Log("InventoryController: SellItem success: {0} - {1}", request->Result()->error_code(),
             request->Result()->error_message());
  // A push empties the slot.
  co_return SlotChanges();
}

Task<std::optional<SlotChanges>> InventoryController::SendBuySlots(uint32_t quantity) {
  const auto request = AddRequestToken(Pay(Services()->BuyUserSlots(quantity)));
  const bool isAnswered = co_await Completed(request);
  if (!isAnswered ||
      HandleErrorChain(request->Result()->error_code(), ExpectedBillingErrors(), ExpectedBuySlotErrors())) {
    co_return std::nullopt;
  }
  co_return ChangesOf(request->Result(), *request->Result()->mutable_changes());
}

void InventoryController::HandleSlotsBought(uint32_t quantity, const protocol::ResourceSet& price) {
  EventBus::Instance().InventoryScope->BuySlotEvent.Publish([&](auto& args) {
    args.Quantity = quantity;
    // Copied, as `price` refers to a local of BuySlots that is gone once that coroutine ends.
    args.Price = std::make_shared<protocol::ResourceSet>(price);
  });
}

Task<std::optional<InventoryBaseController::Infos>> InventoryController::SendRepair(
    std::vector<uint32_t> slotIds) {
  const auto request = AddRequestToken(Pay(Services()->RepairUserItem(slotIds)));
  const bool isAnswered = co_await Completed(request);
  if (!isAnswered || HandleErrorChain(request->Result()->error_code(), ExpectedBillingErrors())) {
    co_return std::nullopt;
  }
  co_return ShareRecords(request->Result(), *request->Result()->mutable_artifacts_info());
}

Task<std::optional<InventoryBaseController::Infos>> InventoryController::SendReforge(int32_t slotId) {
  const auto request = AddRequestToken(Pay(Services()->ReforgeUserItem(static_cast<uint32_t>(slotId))));
  const bool isAnswered = co_await Completed(request);
  if (!isAnswered || HandleErrorChain(request->Result()->error_code(), ExpectedBillingErrors())) {
    co_return std::nullopt;
  }
  const auto answer = request->Result();
  // Points into the answer and shares its ownership, so the record lives as long as anyone holds
  // it.
  co_return Infos{Shared<protocol::ArtifactInfo>(answer, answer->mutable_artifact_info())};
}

// The mark goes as soon as the server has agreed, possibly before the new record has come, so a
// caller can't count on restored values when this ends as true.
Task<bool> InventoryController::RestoreItem(Ref<ArtifactData> artifact) {
  const Work work(*this, artifact);
  if (!work) {
    co_return false;
  }
  const auto slotId = static_cast<uint32_t>(artifact->SlotId());
  const auto request = AddRequestToken(Pay(Services()->RestoreUserItem(slotId)));
  const bool isAnswered = co_await Completed(request);
  if (!isAnswered || HandleErrorChain(request->Result()->error_code(), ExpectedBillingErrors())) {
    co_return false;
  }
  // A push brings its new record.
  ThingToasts::Get().ShowItem(ToastTheme::Inventory, GameLocalization::GetValue("ARTIFACT_HAS_BEEN_RESTORED"),
                              artifact);
  co_return true;
}

// The base calls this after the slot changes are applied, so the item may have left the model by
// now.
void InventoryController::HandleSuccessDismantle(const Ref<ArtifactData>& artifact) {
  _dismantle->Notify(*artifact);
}

// Piles

Task<bool> InventoryController::FinishStackChange(Ref<AnswerToken<main::ProtoStackableChangesAns>> request,
                                                  StackAction action) {
  // Sets no mark of its own: the callers keep their Work while they await this.
  const bool isAnswered = co_await Completed(request);
  if (!isAnswered || HandleErrorChain(request->Result()->error_code(), ExpectedStackableChangesErrors(action),
                                      ExpectedItemErrors())) {
    co_return false;
  }
  // A pile that has grown, say from 5 to 8 by merging, is marked as fresh here.
  ParseSlotChanges(ChangesOf(request->Result(), *request->Result()->mutable_changes()));
  co_return true;
}

Task<bool> InventoryController::MergeAllStackableItems(Ref<ArtifactData> artifact) {
  const Work work(*this, artifact);
  if (!work) {
    co_return false;
  }
  // Only the given pile is marked as under way; what becomes of the others is told by the answer's
  // changes.
  const auto slotId = static_cast<uint32_t>(artifact->SlotId());
  const bool isDone =
      co_await FinishStackChange(AddRequestToken(Main()->MergeAllStackableItems(slotId)), StackAction::MERGE);
  co_return isDone;
}

Task<bool> InventoryController::SplitArtifact(Ref<ArtifactData> artifact, uint32_t quantity) {
  const Work work(*this, artifact);
  if (!work) {
    co_return false;
  }
  const auto slotId = static_cast<uint32_t>(artifact->SlotId());
  // If the split-off pile comes with an id that the model doesn't hold, ParseSlotChanges marks it
  // as fresh; the old pile, now smaller, gets no new mark.
  const bool isDone = co_await FinishStackChange(
      AddRequestToken(Main()->SplitStackableItems(slotId, quantity)), StackAction::SPLIT);
  co_return isDone;
}
