/*
 * Carries the golem's inventory between the server and its model. The first request fills all
 * slots, and later news and answers change single ones. Requests for moving, selling, buying,
 * repairing and reforging return the changes to apply, or nullopt if they failed. Giving an item
 * to the golem touches two inventories, so that method applies the changes to both itself.
 */
#include "clans/golem/GolemInventoryController.h"

#include "data/cost/Payer.h"
#include "data/items/ArtifactData.h"
#include "data/player/UserData.h"
#include "framework/app/Game.h"
#include "net/errors/BillingErrors.h"
#include "net/errors/ItemErrors.h"
#include "net/services/ClansService.h"
#include "net/services/ServiceFactory.h"
#include "net/services/ServicesService.h"
#include "protocol/Common.pb.h"
#include "protocol/ModMain.pb.h"
#include "protocol/ModServices.pb.h"
#include "session/inventory/InventoryController.h"
#include "session/managers/InventoryManager.h"

using ExpectedErrorsHandler::HandleErrorChain;
using protocol::main::ProtoStackableChangesAns;

namespace {

Ref<ClansService> Clans() { return ServiceFactory::GetService<ClansService>(); }
Ref<ServicesService> Services() { return ServiceFactory::GetService<ServicesService>(); }

}  // namespace

GolemInventoryController::GolemInventoryController(Ref<GolemInventoryModel> model,
                                                   Ref<GolemInventoryEvents> events,
                                                   Ref<InventoryActionsMiddlewareBase> middleware,
                                                   Ref<BalancePayer> payer)
    : InventoryBaseController(std::move(model), std::move(events), std::move(middleware)),
      _payer(std::move(payer)) {}
GolemInventoryController::~GolemInventoryController() = default;

Ref<GolemInventoryModel> GolemInventoryController::Model() const {
  return As<GolemInventoryModel>(InventoryBaseController::Model());
}

// All that he has

void GolemInventoryController::HandleRun() {
  InventoryBaseController::HandleRun();
  Listen(Clans(), &ClansService::GolemSlotsChangedEvent,
         {this, &GolemInventoryController::HandleSlotsChanged});
}

void GolemInventoryController::RequestFirstData() {
  AddRequestToken(Clans()->GetGolemArtifacts(Model()->GolemUserData()->UserId()))
      ->AddResultHandler({this, &GolemInventoryController::HandleArtifacts});
}

void GolemInventoryController::HandleArtifacts(ChangesToken& token) {
  const auto answer = token.Result();
  // The answer need not name the empty slots. They are added up to the number available, since
  // ParseAllSlots takes the whole inventory and not a difference.
  const SlotChanges changes =
      FillEmptySlots(ChangesOf(answer, *answer->mutable_changes()), Model()->TotalSlotsAvailable());
  ParseAllSlots(changes);
}

void GolemInventoryController::HandleSlotsChanged(const Shared<ProtoStackableChangesAns>& news) {
  ParseSlotChanges(ChangesOf(news, *news->mutable_changes()));
}

// Gifts

Task<bool> GolemInventoryController::MoveItemToChest(Ref<ArtifactData> artifact) {
  // Keeps the controller alive over the waits below. Being declared first it is destroyed last, so
  // `_onTheirWay` still exists when `way` erases from it.
  const Ref<GolemInventoryController> alive(this);
  const auto players = Game::Instance()->Get<InventoryManager>()->Controller();
  // Asked again after each wait, since the item may have left the player meanwhile.
  const auto isThere = [players, artifact] {
    const auto model = players ? players->Model() : Ref<InventoryModel>();
    return model && model->Holds(*artifact);
  };
  const uint64_t id = artifact->ArtifactId();
  // The insertion comes last, so a failed check leaves no id behind. A second call for the same
  // item fails on the insertion and returns before `way` exists, so it can't erase the first
  // call's entry.
  if (IsDisposed() || !isThere() || !_onTheirWay.insert(id).second) {
    co_return false;
  }
  // Takes the id out on whatever path the coroutine ends, so that a failed gift can be tried
  // again.
  struct Way {
    ~Way() { all.erase(id); }
    std::set<uint64_t>& all;
    uint64_t id;
  };
  const Way way{_onTheirWay, id};
  const int32_t slotId = co_await MiddlewareActions()->ResolveEmptySlots(1, InvetoryScope::CHEST, isThere);
  // A negative slot means that no place was found. The other two checks are repeated because a
  // dialog may have been open for long.
  if (slotId < 0 || IsDisposed() || !isThere()) {
    co_return false;
  }
  // Lives to the end of the coroutine, so the reservation covers both the request and the applying
  // of its answer.
  const InventoryBaseModel::Reservation reservation(Model(), slotId);
  const auto changes = co_await ChangesBy(Clans()->PutUserItemToGolem(id, static_cast<uint32_t>(slotId)));
  if (!changes) {
    co_return false;
  }
  // First it leaves the player: an item has one owner.
  if (isThere()) {
    // The slot is read now and not before the request, as the item may have been moved within the
    // bag. If the player no longer holds it, there is nothing to empty.
    players->ParseSlotChanges({{artifact->SlotId(), {}, {}}});
  }
  ParseSlotChanges(*changes);
  co_return true;
}

// What the server is asked

uint64_t GolemInventoryController::DismantleOwnerId() const { return Model()->GolemUserData()->UserId(); }

Task<std::optional<SlotChanges>> GolemInventoryController::ChangesBy(Ref<ChangesToken> request) {
  AddRequestToken(request);
  const bool isAnswered = co_await Completed(request);
  // Only a negative code is a failure here; zero and above go on to the changes. The result isn't
  // read without an answer.
  if (!isAnswered || request->Result()->error_code() < 0) {
    co_return std::nullopt;
  }
  co_return ChangesOf(request->Result(), *request->Result()->mutable_changes());
}

Task<std::optional<SlotChanges>> GolemInventoryController::SendMove(int32_t from, int32_t to) {
  return ChangesBy(Clans()->SwapGolemSlots(from, to));
}
Task<std::optional<SlotChanges>> GolemInventoryController::SendSell(int32_t slotId) {
  return ChangesBy(Clans()->SellGolemItem(slotId));
}

Task<std::optional<SlotChanges>> GolemInventoryController::SendBuySlots(uint32_t quantity) {
  const auto request = AddRequestToken(_payer->Await(Services()->BuyGolemSlots(quantity)));
  const bool isAnswered = co_await Completed(request);
  // The missing answer is tested first, so the handlers never look at a result that isn't there.
  if (!isAnswered || HandleErrorChain(request->Result()->error_code(), ExpectedClanBillingErrors(),
                                      ExpectedBuySlotErrors())) {
    co_return std::nullopt;
  }
  SlotChanges changes;
  // The answer names just the first new slot. With slot_id 30 and a quantity of 3, the empty slots
  // 30, 31 and 32 are added.
  for (uint32_t i = 0; i < quantity; ++i) {
    changes.push_back({static_cast<int32_t>(request->Result()->slot_id() + i), {}, {}});
  }
  co_return changes;
}

Task<std::optional<InventoryBaseController::Infos>> GolemInventoryController::SendRepair(
    std::vector<uint32_t> slotIds) {
  const auto request = AddRequestToken(_payer->Await(Services()->RepairGolemItem(slotIds)));
  const bool isAnswered = co_await Completed(request);
  if (!isAnswered || HandleErrorChain(request->Result()->error_code(), ExpectedClanBillingErrors())) {
    co_return std::nullopt;
  }
  co_return ShareRecords(request->Result(), *request->Result()->mutable_artifacts_info());
}

Task<std::optional<InventoryBaseController::Infos>> GolemInventoryController::SendReforge(int32_t slotId) {
  const auto request =
      AddRequestToken(_payer->Await(Services()->ReforgeGolemItem(static_cast<uint32_t>(slotId))));
  const bool isAnswered = co_await Completed(request);
  if (!isAnswered || HandleErrorChain(request->Result()->error_code(), ExpectedClanBillingErrors())) {
    co_return std::nullopt;
  }
  const auto answer = request->Result();
  // The record lies inside the answer and shares its ownership, so the answer lives as long as the
  // record is held.
  co_return Infos{Shared<protocol::ArtifactInfo>(answer, answer->mutable_artifact_info())};
}
