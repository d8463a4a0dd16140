#pragma once

#include <unordered_set>

#include "engine/Task.h"
#include "framework/AbstractController.h"
#include "framework/CallAccumulator.h"
#include "framework/Completed.h"
#include "session/inventory/InventoryActionsMiddlewareBase.h"
#include "session/inventory/InventoryEvents.h"

/// What can be done with an inventory's items. Nothing changes by itself: the server tells each slot anew.
///
/// All of it ends as true once it is done; as false if it was refused, of which the player has been told, if
/// he changed his mind, or if the line was lost. A second call for an item under way is false at once.
///
///     Routine::Start(controller->Equip(item));
///     if (co_await controller->MoveItemToChest(item)) ...
class InventoryBaseController : public AbstractController<InventoryBaseModel, InventoryBaseEvents> {
 public:
  InventoryBaseController(Ref<InventoryBaseModel> model, Ref<InventoryBaseEvents> events,
                          Ref<InventoryActionsMiddlewareBase> middleware);
  ~InventoryBaseController() override;

  const Ref<InventoryActionsMiddlewareBase>& MiddlewareActions() const { return _middleware; }

  Task<bool> Equip(Ref<ArtifactData> artifact);
  Task<bool> Unequip(Ref<ArtifactData> artifact);
  /// A full bag just refuses.
  Task<bool> MoveItemToBag(Ref<ArtifactData> artifact);
  virtual Task<bool> MoveItemToChest(Ref<ArtifactData> artifact);
  /// Without a question.
  Task<bool> SellItem(Ref<ArtifactData> artifact);
  /// Chest slots; without a question.
  Task<bool> BuySlots(uint32_t quantity);
  Task<bool> RepairArtifact(std::vector<Ref<ArtifactData>> artifacts);
  Task<bool> ReforgeArtifact(Ref<ArtifactData> artifact);
  /// Makes room first if its parts need it.
  Task<bool> DismantleArtifact(Ref<ArtifactData> artifact, bool sellDrop, bool wholeStack);

  /// The one door for all changes that the server tells, in pushes and in whichever feature's answer.
  void ParseSlotChanges(const SlotChanges& changes);
  /// Awaits something that another feature gives the player, and keeps its slot free until then; 0 if the
  /// server chooses one. `isRefused` tells the player of an answer's error. True once the thing is there,
  /// which it is whatever becomes of who has asked:
  ///
  ///     if (co_await inventory->Receive(slot, payer->Await(Shops()->BuyArtifact(id, slot)),
  ///     IsBuyingRefused))
  template <class Answer>
  Task<bool> Receive(int32_t slotId, Ref<AnswerToken<Answer>> request, Callback<bool(int32_t)> isRefused) {
    const InventoryBaseModel::Reservation reservation(Model(), slotId);
    const bool isAnswered = co_await Completed(request);
    if (!isAnswered) {
      co_return false;
    }
    const Shared<Answer> answer = request->Result();
    if (isRefused(answer->error_code())) {
      co_return false;
    }
    ParseSlotChanges(ChangesOf(answer, *answer->mutable_changes()));
    co_return true;
  }
  /// The chest has closed: nothing is new any more.
  void ClearFresh();

 protected:
  using Infos = std::vector<Shared<protocol::ArtifactInfo>>;

  // What a leaf sends. Without a value it was refused, of which the leaf has told the player, or lost.

  virtual Task<std::optional<SlotChanges>> SendMove(int32_t from, int32_t to) = 0;
  virtual Task<std::optional<SlotChanges>> SendSell(int32_t slotId) = 0;
  virtual Task<std::optional<SlotChanges>> SendBuySlots(uint32_t quantity) = 0;
  /// The items' new records.
  virtual Task<std::optional<Infos>> SendRepair(std::vector<uint32_t> slotIds) = 0;
  virtual Task<std::optional<Infos>> SendReforge(int32_t slotId) = 0;
  /// To the craft module: 0 is the player, else the golem's user id.
  virtual uint64_t DismantleOwnerId() const { return 0; }
  virtual void HandleSuccessDismantle(const Ref<ArtifactData>& /*artifact*/) {}
  virtual void HandleSlotsBought(uint32_t /*quantity*/, const protocol::ResourceSet& /*price*/) {}

  void HandleRun() override;
  void HandleStop() override;

  /// False once it has left, or the controller is over.
  bool Holds(const Ref<ArtifactData>& artifact) const;
  /// Marks an item as long as something is done with it: one thing at a time, from before the question to the
  /// end.
  class Work {
   public:
    Work(InventoryBaseController& controller, const Ref<ArtifactData>& artifact);
    Work(const Work&) = delete;
    ~Work();
    /// False if it has left, or somebody else works on it.
    explicit operator bool() const { return _isBegun; }

   private:
    const Ref<InventoryBaseController> _controller;
    const Ref<ArtifactData> _artifact;
    bool _isBegun = false;
  };
  /// What is there changes places with it.
  Task<bool> Move(Ref<ArtifactData> artifact, int32_t slotId);
  /// `InventoryChangedEvent` follows.
  void NoteChange();
  /// The answer about everything that is there: the first one ends the initialisation, later ones come after
  /// a lost line.
  void ParseAllSlots(const SlotChanges& changes);

 private:
  Task<bool> MoveToFreeSlot(Ref<ArtifactData> artifact, InvetoryScope scope);
  void DismantleAgain(const Ref<ArtifactData>& artifact, bool sellDrop, bool wholeStack);
  /// New records of items that stay where they are. Returns those that are here.
  InventoryBaseModel::Items Renew(const Infos& infos);

  const Ref<InventoryActionsMiddlewareBase> _middleware;
  Ref<CallAccumulator> _inventoryChangedCall;
  std::unordered_set<Ref<ArtifactData>> _underWay;
};
