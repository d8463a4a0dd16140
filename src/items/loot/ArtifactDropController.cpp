/*
 * Keeps the artifacts that lie in drops, by drop type, and lets the player take, equip, sell or
 * dismantle them. Public calls start a coroutine that claims its artifacts with a Work, sends the
 * request and, once that has succeeded, removes them from the model, which raises the events the
 * views live on. `_underWay` holds the claimed artifacts, so that no two requests deal with the
 * same one. After a wait the controller may be disposed or the drop replaced, so the coroutines
 * check again before they touch the model. Answers to taking go through the inventory's Receive,
 * which tells whether the items were taken.
 */
#include "items/loot/ArtifactDropController.h"

#include <algorithm>

#include "data/caches/CacheManager.h"
#include "data/items/ArtifactData.h"
#include "data/player/UserData.h"
#include "framework/app/Game.h"
#include "framework/Completed.h"
#include "framework/Debug.h"
#include "net/errors/BillingErrors.h"
#include "net/errors/CraftErrors.h"
#include "net/services/CraftService.h"
#include "net/services/MainService.h"
#include "net/services/ServiceFactory.h"
#include "protocol/Common.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/ModCraft.pb.h"
#include "protocol/ModMain.pb.h"
#include "session/inventory/DismantleMiddleware.h"
#include "session/inventory/InventoryController.h"
#include "views/dialogs/ConfirmSellUserArtifactWindow.h"

using protocol::main::DropTypes;
using Items = ArtifactDropModel::Items;

namespace {

Ref<MainService> Main() { return ServiceFactory::GetService<MainService>(); }

/// The server names no reason that a player could do something about.
bool IsTakingRefused(int32_t errorCode) {
  // Negative codes are logged and count as refused; 0 and above let the taking go on.
  if (errorCode < 0) {
    Debug::LogError("HandleTakeAllDropService {0}", errorCode);
  }
  return errorCode < 0;
}

std::vector<uint64_t> IdsOf(const Items& artifacts) {
  std::vector<uint64_t> ids;
  std::ranges::transform(artifacts, std::back_inserter(ids), &ArtifactData::ArtifactId);
  return ids;
}

}  // namespace

ArtifactDropController::ArtifactDropController(Ref<ArtifactDropModel> model, Ref<ArtifactDropEvents> events,
                                               Ref<InventoryController> inventory,
                                               Ref<DismantleMiddleware> dismantle)
    : AbstractController(std::move(model), std::move(events)),
      _inventory(std::move(inventory)),
      _dismantle(std::move(dismantle)) {}
ArtifactDropController::~ArtifactDropController() = default;

// Claims artifacts for one request, all of them or none. It is a local of the coroutine, so the
// claim ends on any way out, also when the coroutine is destroyed while it waits.
class ArtifactDropController::Work {
 public:
  Work(ArtifactDropController& controller, const Items& artifacts) : _controller(&controller) {
    const auto isFree = [&](const auto& artifact) {
      return !controller._underWay.contains(artifact) && controller.Model() &&
             controller.Model()->TryGetDrop(artifact);
    };
    // If A is free and B is under way, neither is claimed. An empty list passes the test but
    // leaves `_artifacts` empty, so such a Work is false as well and nothing is sent.
    if (std::ranges::all_of(artifacts, isFree)) {
      _artifacts = artifacts;
      controller._underWay.insert(artifacts.begin(), artifacts.end());
    }
  }
  Work(const Work&) = delete;
  ~Work() {
    // A Work that failed holds nothing, so it cannot release what another one has claimed.
    for (const auto& artifact : _artifacts) {
      _controller->_underWay.erase(artifact);
    }
  }
  explicit operator bool() const { return !_artifacts.empty(); }

 private:
  // A counted reference, as the destructor still needs the controller's `_underWay`.
  const Ref<ArtifactDropController> _controller;
  Items _artifacts;
};

// What lies there

Items ArtifactDropController::CreateDrop(const Infos& artifacts) const {
  const auto inventory = _inventory->Model();
  if (!Model() || !inventory) {
    return {};
  }
  const auto cache = Game::Instance()->Get<CacheManager>()->Artifacts();
  Items drop;
  for (const auto& info : artifacts) {
    // Old news may still name what the player has taken since.
    if (!inventory->GetArtifactById(info->art_id())) {
      const auto artifact = cache->GetArtifact(info, Model()->User());
      // Marks it as not yet the player's. ForgetGone later tells by this mark whether the
      // inventory has taken it over.
      artifact->SlotType = InventorySlotType::DROP;
      drop.push_back(artifact);
    }
  }
  return drop;
}

void ArtifactDropController::SetDrop(DropTypes dropType, const Infos& artifacts) {
  const Items drop = CreateDrop(artifacts);
  // An empty drop is not stored, so a type found in Drops has had something in it. The event goes
  // out either way.
  if (!drop.empty()) {
    Model()->Drops[dropType] = drop;
  }
  Events()->OnArtifactDropAddEvent(dropType, drop);
}

// Returns a copy, so callers can keep it across a wait, compare it with the drop of a later
// moment, or remove items while they walk through it. Without a model it is empty.
Items ArtifactDropController::GetDrop(DropTypes dropType) const {
  const auto model = Model();
  const auto found = model ? model->Drops.find(dropType) : decltype(model->Drops.end())();
  return model && found != model->Drops.end() ? found->second : Items();
}

bool ArtifactDropController::IsUnderWay(DropTypes dropType) const {
  return std::ranges::any_of(GetDrop(dropType),
                             [this](const auto& artifact) { return _underWay.contains(artifact); });
}

// A known drop is announced at once. Otherwise the server is asked, and its answer comes in
// through the other overload, which announces it even if it is empty.
void ArtifactDropController::RequestDrop(DropTypes dropType) {
  if (GetDrop(dropType).empty()) {
    RequestGetLastDrop(dropType);
  } else {
    Events()->OnReadyDropEvent(dropType);
  }
}
void ArtifactDropController::RequestDrop(DropTypes dropType, const Infos& artifacts) {
  if (!Model()) {
    return;
  }
  // Also by nothing: an earlier drop's items would seem to be this one's.
  Model()->Drops.erase(dropType);
  SetDrop(dropType, artifacts);
  Events()->OnReadyDropEvent(dropType);
}

void ArtifactDropController::RequestGetLastDrop(DropTypes dropType) { Routine::Start(GetLastDrop(dropType)); }

Task<> ArtifactDropController::GetLastDrop(DropTypes dropType) {
  const auto request = AddRequestToken(Main()->GetLastDrop(dropType));
  const bool isAnswered = co_await Completed(request);
  // The controller may have been disposed during the wait; then the answer is dropped.
  if (isAnswered && !IsDisposed()) {
    RequestDrop(dropType, ShareRecords(request->Result(), *request->Result()->mutable_artifacts()));
  }
}

void ArtifactDropController::HandleLoggedInAgain() {
  for (const auto& [dropType, artifacts] : Model()->Drops) {
    Routine::Start(ForgetGone(dropType));
  }
}

// Compares a drop with what the server still has in it after a new login. It only takes away what
// is gone and adds nothing that is new.
Task<> ArtifactDropController::ForgetGone(DropTypes dropType) {
  const auto request = AddRequestToken(Main()->GetLastDrop(dropType));
  const bool isAnswered = co_await Completed(request);
  if (!isAnswered || IsDisposed()) {
    co_return;
  }
  for (const auto& artifact : GetDrop(dropType)) {
    if (!std::ranges::count(request->Result()->artifacts(), artifact->ArtifactId(),
                            &protocol::ArtifactInfo::art_id)) {
      // The inventory was told before, and has marked what is its own.
      Leave({artifact}, artifact->SlotType != InventorySlotType::DROP);
    }
  }
}

void ArtifactDropController::Remove(DropTypes dropType) {
  if (IsRun()) {
    Model()->Drops.erase(dropType);
    Events()->OnDropRemoveEvent(dropType);
  }
}
void ArtifactDropController::Remove(const Items& artifacts) {
  for (const auto& artifact : artifacts) {
    Remove(artifact);
  }
}
void ArtifactDropController::Remove(const Ref<ArtifactData>& artifact) {
  // The same artifact may lie in more than one drop, so the search is repeated until it finds
  // none. It also ends if a listener stops the controller.
  while (const auto* drop = IsRun() ? Model()->TryGetDrop(artifact) : nullptr) {
    const DropTypes dropType = drop->first;
    Items& items = Model()->Drops[dropType];
    std::erase(items, artifact);
    // Read before the event, because a listener may change the drops and leave `items` dangling.
    // Taking A and then B from a drop of two raises one event for A, but for B one for the
    // artifact and one for the drop.
    const bool isEmpty = items.empty();
    Events()->OnArtifactDropRemoveEvent(dropType, artifact);
    if (isEmpty) {
      Remove(dropType);
    }
  }
}

void ArtifactDropController::Leave(const Items& artifacts, bool flies) {
  // Set before the removal, so that it already holds when the events go out.
  Model()->UseAnimation = flies;
  Remove(artifacts);
}

// Taking

void ArtifactDropController::TakeAllDrop(DropTypes dropType) { Routine::Start(TakeAll(dropType)); }
void ArtifactDropController::TakeArtifacts(Items artifacts) { Routine::Start(Take(std::move(artifacts))); }
void ArtifactDropController::EquipArtifact(Ref<ArtifactData> artifact) {
  Routine::Start(Equip(std::move(artifact)));
}

bool ArtifactDropController::Holds(DropTypes dropType, const Items& artifacts) const {
  const Items drop = GetDrop(dropType);
  return std::ranges::all_of(artifacts,
                             [&](const auto& artifact) { return std::ranges::count(drop, artifact) > 0; });
}

Task<> ArtifactDropController::TakeAll(DropTypes dropType) {
  const Items artifacts = GetDrop(dropType);
  const Work work(*this, artifacts);
  if (!work) {
    co_return;
  }
  // Tells whether the drop is still the one the player wanted to take. It is handed on to
  // ResolveEmptySlots, so it keeps the controller alive and has its own copy of the list.
  const auto isWanted = [self = Ref<ArtifactDropController>(this), dropType, artifacts] {
    return self->GetDrop(dropType) == artifacts;
  };
  const int32_t slotId = co_await _inventory->MiddlewareActions()->ResolveEmptySlots(
      static_cast<int32_t>(artifacts.size()), InvetoryScope::ALL, isWanted);
  // Asked once more, since the drop may have been replaced while room was being made, and
  // TakeAllDrop names only the type.
  if (slotId < 0 || !isWanted()) {
    co_return;
  }
  const bool isTaken =
      co_await _inventory->Receive(slotId, AddRequestToken(Main()->TakeAllDrop(dropType)), IsTakingRefused);
  if (isTaken && !IsDisposed()) {
    // The whole drop goes by its type and not through Leave, so the animation has to be set here.
    Model()->UseAnimation = true;
    Remove(dropType);
  }
}

Task<> ArtifactDropController::Take(Items artifacts) {
  // The first artifact decides which drop is meant. If A lies in one drop and B in another, both
  // are claimed, but Holds then fails and nothing is sent.
  const auto* drop = artifacts.empty() ? nullptr : Model()->TryGetDrop(artifacts.front());
  const Work work(*this, artifacts);
  if (!drop || !work) {
    co_return;
  }
  // Copied before the first wait, as the pointer leads into the model's map and may not outlive a
  // change of it.
  const DropTypes dropType = drop->first;
  const auto isWanted = [self = Ref<ArtifactDropController>(this), dropType, artifacts] {
    return self->Holds(dropType, artifacts);
  };
  const int32_t slotId = co_await _inventory->MiddlewareActions()->ResolveEmptySlots(
      static_cast<int32_t>(artifacts.size()), InvetoryScope::ALL, isWanted);
  if (slotId > 0 && isWanted()) {
    // The slot that was found only shows that there is room. The server gets 0 here, whereas Equip
    // names a slot of its own.
    co_await SendTake(dropType, artifacts, 0);
  }
}

Task<> ArtifactDropController::Equip(Ref<ArtifactData> artifact) {
  const auto* drop = Model()->TryGetDrop(artifact);
  const Work work(*this, {artifact});
  if (!drop || !work) {
    co_return;
  }
  // Answers at once, so the drop cannot change before the request is sent and needs no second
  // look.
  const int32_t slotId = _inventory->MiddlewareActions()->ResolveEquipFromDrop(artifact);
  if (slotId > 0) {
    co_await SendTake(drop->first, {artifact}, slotId);
  }
}

// The last step of Take and Equip, whose Work stays alive while they await it, so the artifacts
// remain claimed until the answer is dealt with.
Task<> ArtifactDropController::SendTake(DropTypes dropType, Items artifacts, int32_t slotId) {
  const auto request = AddRequestToken(
      Main()->TakeArtifactFromDrop(dropType, static_cast<uint32_t>(slotId), IdsOf(artifacts)));
  const bool isTaken = co_await _inventory->Receive(slotId, request, IsTakingRefused);
  if (isTaken && !IsDisposed()) {
    Leave(artifacts, true);
  }
}

// Selling

void ArtifactDropController::SellAllDrop(DropTypes dropType) {
  // The type is bound to the callback, and the artifacts come back from the window, so
  // ConfirmSellAll can compare the two.
  if (const Items artifacts = GetDrop(dropType); !artifacts.empty()) {
    ConfirmSellUserArtifactWindow::Show(Model()->User(),
                                        {this, &ArtifactDropController::ConfirmSellAll, dropType}, artifacts);
  }
}
void ArtifactDropController::SellArtifacts(Items artifacts) {
  ConfirmSellUserArtifactWindow::Show(Model()->User(), {this, &ArtifactDropController::ConfirmSell},
                                      std::move(artifacts));
}

void ArtifactDropController::ConfirmSellAll(const Items& artifacts, DropTypes dropType) {
  // Only what was shown: there may be a newer drop by now.
  if (GetDrop(dropType) == artifacts) {
    Routine::Start(SellAll(dropType));
  }
}
void ArtifactDropController::ConfirmSell(const Items& artifacts) { Routine::Start(Sell(artifacts)); }

Task<> ArtifactDropController::SellAll(DropTypes dropType) {
  // Claims the drop as it is now, which ConfirmSellAll has just found equal to what was shown. A
  // drop with even one artifact under way is not sold.
  const Work work(*this, GetDrop(dropType));
  if (!work) {
    co_return;
  }
  const bool isAnswered = co_await Completed(AddRequestToken(Main()->SellAllFromDrop(dropType)));
  if (isAnswered && !IsDisposed()) {
    // Sold artifacts vanish on the spot; only those that go to the inventory fly.
    Model()->UseAnimation = false;
    Remove(dropType);
  }
}

Task<> ArtifactDropController::Sell(Items artifacts) {
  const Work work(*this, artifacts);
  if (!work) {
    co_return;
  }
  // Sent by id, so unlike SellAll it does not matter here which drop the artifacts lie in.
  const bool isAnswered = co_await Completed(AddRequestToken(Main()->SellArtifactFromDrop(IdsOf(artifacts))));
  if (isAnswered && !IsDisposed()) {
    Leave(artifacts, false);
  }
}

// Taking apart

void ArtifactDropController::DismantleArtifact(Ref<ArtifactData> artifact, bool sellDrop, bool wholeStack) {
  Routine::Start(Dismantle(std::move(artifact), sellDrop, wholeStack));
}

Task<> ArtifactDropController::Dismantle(Ref<ArtifactData> artifact, bool sellDrop, bool wholeStack) {
  Shared<protocol::craft::ProtoDismantleArtifactFromDropAns> answer;
  {
    // The inner block ends the claim before errors are handled. The craft errors get
    // DismantleArtifact as the way to try again, and that call would find the artifact still under
    // way and do nothing.
    const Work work(*this, {artifact});
    if (!work) {
      co_return;
    }
    const auto request =
        AddRequestToken(ServiceFactory::GetService<CraftService>()->DismantleArtifactFromDrop(
            artifact->ArtifactId(), sellDrop, wholeStack));
    const bool isAnswered = co_await Completed(request);
    if (!isAnswered || IsDisposed()) {
      co_return;
    }
    answer = request->Result();
  }
  const auto user = Model()->User();
  // A refusal handled here leaves the artifact in its drop, and nobody is notified.
  const bool isRefused = ExpectedErrorsHandler::HandleErrorChain(
      answer->error_code(), ExpectedBillingErrors(),
      ExpectedCraftErrors({this, &ArtifactDropController::DismantleArtifact, artifact, sellDrop, wholeStack}),
      ExpectedRequirementsErrors(user, artifact->Requirements()),
      ExpectedTargetRequirementsErrors(user, artifact->TargetRequirements()));
  if (isRefused) {
    co_return;
  }
  // With wholeStack off, a pile may come back smaller: the same object then takes over the new
  // data and stays in its drop. If nothing came back, or it has left the drop during the wait, it
  // is removed without flying.
  if (answer->slot().has_artifact() && Model()->TryGetDrop(artifact)) {
    // What is left of a pile.
    artifact->SetArtifactInfo(
        Shared<protocol::ArtifactInfo>(answer, answer->mutable_slot()->mutable_artifact()));
  } else {
    Leave({artifact}, false);
  }
  _dismantle->Notify(artifact, ToastTheme::Inventory);
}
