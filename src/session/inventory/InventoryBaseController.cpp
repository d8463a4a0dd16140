/*
 * Carries out the player's actions on items as coroutines and applies what the server answers. An
 * action on an item marks it with a Work, finds a target slot if it needs one, awaits the request,
 * and passes the result to ParseSlotChanges or Renew. ParseSlotChanges updates the model first and
 * raises its events afterwards, so listeners see the finished state. An item can leave during an
 * await, so Move asks Holds again before it sends a slot number.
 */
#include "session/inventory/InventoryBaseController.h"

#include <algorithm>

#include "data/items/ArtifactData.h"
#include "data/player/UserData.h"
#include "framework/Collections.h"
#include "framework/Completed.h"
#include "framework/Debug.h"
#include "framework/locale/GameLocalization.h"
#include "net/errors/BillingErrors.h"
#include "net/errors/CraftErrors.h"
#include "net/errors/ItemErrors.h"
#include "net/PlayerNotices.h"
#include "net/services/CraftService.h"
#include "net/services/ServiceFactory.h"
#include "protocol/Common.pb.h"
#include "protocol/Consts.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/LogText.h"
#include "protocol/ModCraft.pb.h"
#include "session/ThingToasts.h"

using GameLocalization::GetValue;
using Items = InventoryBaseModel::Items;

InventoryBaseController::InventoryBaseController(Ref<InventoryBaseModel> model,
                                                 Ref<InventoryBaseEvents> events,
                                                 Ref<InventoryActionsMiddlewareBase> middleware)
    : AbstractController(std::move(model), std::move(events)), _middleware(std::move(middleware)) {}
InventoryBaseController::~InventoryBaseController() = default;

void InventoryBaseController::HandleRun() {
  constexpr float BURST = 0.15f;
  _middleware->SetController(this);
  _inventoryChangedCall = Make<CallAccumulator>(
      Callback<void()>([events = Events()] { events->InventoryChangedEvent(); }), BURST);
}

void InventoryBaseController::HandleStop() {
  if (const auto call = std::exchange(_inventoryChangedCall, {})) {
    call->Dispose();
  }
}

void InventoryBaseController::NoteChange() {
  if (_inventoryChangedCall) {
    _inventoryChangedCall->Call();
  }
}

// One thing at a time

bool InventoryBaseController::Holds(const Ref<ArtifactData>& artifact) const {
  const auto model = Model();
  return artifact && model && model->Holds(*artifact);
}

// Holds comes first, so a null or departed item never enters `_underWay`. The insert fails if the
// item is already there, which leaves the second Work unbegun while the first keeps its mark.
InventoryBaseController::Work::Work(InventoryBaseController& controller, const Ref<ArtifactData>& artifact)
    : _controller(&controller),
      _artifact(artifact),
      _isBegun(controller.Holds(artifact) && controller._underWay.insert(artifact).second) {}
// Only the Work that set the mark takes it away; otherwise a refused second call would free the
// item while the first is still waiting.
InventoryBaseController::Work::~Work() {
  if (_isBegun) {
    _controller->_underWay.erase(_artifact);
  }
}

Task<bool> InventoryBaseController::Move(Ref<ArtifactData> artifact, int32_t slotId) {
  // Equip and MoveToFreeSlot have awaited a slot since they checked the item, so it is checked
  // again here. The test on the slot also catches the -1 that GetFirstEmptySlot gives when nothing
  // is free.
  if (slotId <= 0 || !Holds(artifact)) {
    co_return false;
  }
  // Lives until the coroutine ends, so EmptySlots doesn't offer this slot to anyone else before
  // the changes are applied.
  const InventoryBaseModel::Reservation reservation(Model(), slotId);
  const auto changes = co_await SendMove(artifact->SlotId(), slotId);
  if (!changes) {
    co_return false;
  }
  ParseSlotChanges(*changes);
  co_return true;
}

Task<bool> InventoryBaseController::Equip(Ref<ArtifactData> artifact) {
  const Work work(*this, artifact);
  if (!work) {
    co_return false;
  }
  const int32_t slotId = co_await _middleware->ResolveEquip(artifact);
  // Awaited here so that `work` stays in this frame and the item stays marked until the move is
  // over.
  const bool isDone = co_await Move(artifact, slotId);
  co_return isDone;
}

Task<bool> InventoryBaseController::MoveToFreeSlot(Ref<ArtifactData> artifact, InvetoryScope scope) {
  const Work work(*this, artifact);
  if (!work) {
    co_return false;
  }
  // Has its own references to controller and item, so it can still be asked while the middleware
  // waits. It turns false once the item has left.
  const auto isWanted = [controller = Ref<InventoryBaseController>(this), artifact] {
    return controller->Holds(artifact);
  };
  const int32_t slotId = co_await _middleware->ResolveEmptySlots(1, scope, isWanted);
  const bool isDone = co_await Move(artifact, slotId);
  co_return isDone;
}
Task<bool> InventoryBaseController::Unequip(Ref<ArtifactData> artifact) {
  return MoveToFreeSlot(std::move(artifact), InvetoryScope::ALL);
}
Task<bool> InventoryBaseController::MoveItemToChest(Ref<ArtifactData> artifact) {
  return MoveToFreeSlot(std::move(artifact), InvetoryScope::CHEST);
}

Task<bool> InventoryBaseController::MoveItemToBag(Ref<ArtifactData> artifact) {
  const Work work(*this, artifact);
  if (!work) {
    co_return false;
  }
  const int32_t slotId = Model()->GetFirstEmptySlot(InvetoryScope::BAG);
  // There is no return here: Move gets the -1 and refuses it, so a full bag shows the window and
  // ends as false.
  if (slotId < 0) {
    InventoryActionsMiddlewareBase::ShowNotAvaliableSlotsWindow(1);
  }
  const bool isDone = co_await Move(artifact, slotId);
  co_return isDone;
}

// What the server keeps, takes and gives

Task<bool> InventoryBaseController::SellItem(Ref<ArtifactData> artifact) {
  const Work work(*this, artifact);
  if (!work) {
    co_return false;
  }
  const auto changes = co_await SendSell(artifact->SlotId());
  if (!changes) {
    co_return false;
  }
  ParseSlotChanges(*changes);
  co_return true;
}

Task<bool> InventoryBaseController::BuySlots(uint32_t quantity) {
  if (IsDisposed()) {
    co_return false;
  }
  // Taken before the await, because the model already has the new slots when HandleSlotsBought
  // passes the price on.
  const protocol::ResourceSet price = Model()->GetSlotPrice(quantity);
  const auto changes = co_await SendBuySlots(quantity);
  if (!changes || IsDisposed()) {
    co_return false;
  }
  ParseSlotChanges(*changes);
  PlayerNotices::Get().ShowToast(ToastTheme::Info, GetValue("INVENTORY/SLOT_BUY_SUCCESS_TOAST"));
  Events()->SlotsNumChangedEvent();
  HandleSlotsBought(quantity, price);
  co_return true;
}

Items InventoryBaseController::Renew(const Infos& infos) {
  Items renewed;
  const ArtifactData::Batch batch;
  for (const auto& info : infos) {
    const auto model = Model();
    if (const auto artifact = model ? model->GetArtifactById(info->art_id()) : Ref<ArtifactData>()) {
      artifact->SetArtifactInfo(info);
      renewed.push_back(artifact);
    }
  }
  // The controller's own ParseSlotChanges returns at once on an empty list, so the model's is
  // called: it moves nothing but rebuilds the counts. A single item repaired from 3 to 10 of 10
  // then adds one to GetCount.
  if (!renewed.empty()) {
    // A worn thing doesn't count, a whole one does.
    Model()->ParseSlotChanges({});
    NoteChange();
  }
  return renewed;
}

Task<bool> InventoryBaseController::RepairArtifact(Items artifacts) {
  std::vector<std::unique_ptr<Work>> works;
  std::vector<uint32_t> slotIds;
  // Each item gets its own mark, and those that are gone or busy are left out instead of failing
  // the whole call. For the list A, A, B with B busy, only A's slot is sent, and once.
  for (const auto& artifact : artifacts) {
    if (*works.emplace_back(std::make_unique<Work>(*this, artifact))) {
      slotIds.push_back(static_cast<uint32_t>(artifact->SlotId()));
    }
  }
  if (slotIds.empty()) {
    co_return false;
  }
  const auto infos = co_await SendRepair(slotIds);
  if (!infos) {
    co_return false;
  }
  if (const auto repaired = Renew(*infos); !repaired.empty()) {
    ThingToasts::Get().ShowItem(ToastTheme::Inventory, GetValue("INVENTORY/ARTIFACT_HAS_BEEN_REPAIRED"),
                                repaired.front());
  }
  co_return true;
}

Task<bool> InventoryBaseController::ReforgeArtifact(Ref<ArtifactData> artifact) {
  const Work work(*this, artifact);
  if (!work) {
    co_return false;
  }
  const auto infos = co_await SendReforge(artifact->SlotId());
  if (!infos) {
    co_return false;
  }
  for (const auto& reforged : Renew(*infos)) {
    Events()->ArtifactReforgedEvent(reforged);
  }
  co_return true;
}

Task<bool> InventoryBaseController::DismantleArtifact(Ref<ArtifactData> artifact, bool sellDrop,
                                                      bool wholeStack) {
  Shared<protocol::craft::ProtoDismantleArtifactAns> answer;
  {
    // The inner block ends the mark before the errors are handled. One of the handlers is given
    // DismantleAgain for this same item, and with the mark still set that new call would end as
    // false at once.
    const Work work(*this, artifact);
    if (!work) {
      co_return false;
    }
    const auto request = AddRequestToken(ServiceFactory::GetService<CraftService>()->DismantleArtifact(
        artifact->SlotId(), sellDrop, wholeStack, DismantleOwnerId()));
    const bool isAnswered = co_await Completed(request);
    if (!isAnswered || IsDisposed()) {
      co_return false;
    }
    answer = request->Result();
  }
  Debug::Log("InventoryController: DismantleArtifactSuccessHandler {0}", protocol::LogText(*answer));
  const auto user = Model()->User();
  const bool isRefused = ExpectedErrorsHandler::HandleErrorChain(
      answer->error_code(), ExpectedBillingErrors(),
      ExpectedCraftErrors({this, &InventoryBaseController::DismantleAgain, artifact, sellDrop, wholeStack}),
      ExpectedRequirementsErrors(user, artifact->Requirements()),
      ExpectedTargetRequirementsErrors(user, artifact->TargetRequirements()), ExpectedItemErrors());
  if (isRefused) {
    co_return false;
  }
  ParseSlotChanges(ChangesOf(answer, *answer->mutable_slots()));
  HandleSuccessDismantle(artifact);
  co_return true;
}

// Not a coroutine, so the new attempt runs as a routine of its own and its result is dropped. It
// checks and marks the item from the start.
void InventoryBaseController::DismantleAgain(const Ref<ArtifactData>& artifact, bool sellDrop,
                                             bool wholeStack) {
  Routine::Start(DismantleArtifact(artifact, sellDrop, wholeStack));
}

// What the server tells

void InventoryBaseController::ParseSlotChanges(const SlotChanges& changes) {
  const auto model = Model();
  const auto events = Events();
  if (!model || changes.empty()) {
    return;
  }
  Items left;
  bool isNewEquip = false;
  {
    const ArtifactData::Batch batch;
    // An item has one object, which the newer record changes: so look at what it was before.
    std::vector<uint64_t> freshIds;
    for (const SlotChange& change : changes) {
      if (!change.artifact) {
        continue;
      }
      const auto held = model->GetArtifactById(change.artifact->art_id());
      const auto& skills = change.artifact->skills().art_skills();
      // A pile that is already here counts as fresh only if it has grown: held with 5, a record of
      // 8 marks it and one of 3 doesn't. Its size is its current durability.
      if (!held || (held->IsStackable() && ValueAt(skills, protocol::consts::ART_SKILL_CURRENT_DURABILITY) >
                                               held->CurrentDurability())) {
        freshIds.push_back(change.artifact->art_id());
      }
    }
    left = model->ParseSlotChanges(changes);
    Items fresh;
    // Looked up after the update, since a new item isn't in the model before it. An id is skipped
    // if a later change in the same list took its slot.
    for (const uint64_t id : freshIds) {
      if (const auto artifact = model->GetArtifactById(id)) {
        fresh.push_back(artifact);
        isNewEquip |= artifact->IsEquipment();
      }
    }
    model->SetFresh(fresh, true);
  }
  for (const auto& artifact : left) {
    events->ArtifactLeftEvent(artifact);
  }
  // Only the slot number counts, so taking something off raises the event just as putting it on
  // does.
  const auto isWorn = [&](const SlotChange& change) { return model->IsEquipmentSlot(change.slotId); };
  if (std::ranges::any_of(changes, isWorn)) {
    events->EquipmentChangedEvent();
  }
  NoteChange();
  if (isNewEquip) {
    events->NewEquipEvent();
  }
}

void InventoryBaseController::ParseAllSlots(const SlotChanges& changes) {
  if (IsInit()) {
    // Remembered from before the update to see whether slots were added. If it goes from 0 to 120,
    // say, the fresh marks are cleared and SlotsNumChangedEvent is raised; if it stays at 120,
    // neither happens.
    const int32_t highest = Model()->HighestSlot();
    ParseSlotChanges(changes);
    if (highest == 0) {
      // The first answer had nothing: this is the first look.
      ClearFresh();
    }
    if (Model()->HighestSlot() != highest) {
      Events()->SlotsNumChangedEvent();
    }
  } else {
    // Nothing is new at the first look.
    const ArtifactData::Batch batch;
    // Goes straight to the model, so the fresh marks and events of the controller's
    // ParseSlotChanges don't arise.
    Model()->ParseSlotChanges(changes);
  }
  CompleteInit();
}

void InventoryBaseController::ClearFresh() {
  if (const auto model = Model()) {
    // A copy, because SetFresh ends by rebuilding the very list that Fresh returns.
    model->SetFresh(Items(model->Fresh()), false);
  }
}
