#pragma once

#include <unordered_set>

#include "engine/Task.h"
#include "framework/AbstractController.h"
#include "items/loot/ArtifactDropModel.h"
#include "session/managers/IArtifactDrop.h"

class DismantleMiddleware;
class InventoryController;

/// What can be done with loot. What the player takes goes where there is room; he is offered more if there is
/// none.
class ArtifactDropController final : public AbstractController<ArtifactDropModel, ArtifactDropEvents>,
                                     public IArtifactDrop {
 public:
  ArtifactDropController(Ref<ArtifactDropModel> model, Ref<ArtifactDropEvents> events,
                         Ref<InventoryController> inventory, Ref<DismantleMiddleware> dismantle);
  ~ArtifactDropController() override;

  using Infos = std::vector<Shared<protocol::ArtifactInfo>>;

  /// The same as `RequestDrop` for items that are known already.
  void RequestDrop(DropTypes dropType, const Infos& artifacts);
  void RequestDrop(DropTypes dropType) override;
  void RequestGetLastDrop(DropTypes dropType) override;

  void SetDrop(DropTypes dropType, const Infos& artifacts) override;
  Items GetDrop(DropTypes dropType) const override;
  bool IsUnderWay(DropTypes dropType) const override;
  void Remove(DropTypes dropType) override;
  void Remove(const Items& artifacts) override;
  void Remove(const Ref<ArtifactData>& artifact) override;

  void TakeAllDrop(DropTypes dropType) override;
  void TakeArtifacts(Items artifacts) override;
  void EquipArtifact(Ref<ArtifactData> artifact) override;
  void SellAllDrop(DropTypes dropType) override;
  void SellArtifacts(Items artifacts) override;
  void DismantleArtifact(Ref<ArtifactData> artifact, bool sellDrop, bool wholeStack) override;

 private:
  void HandleRun() override { CompleteInit(); }
  void HandleLoggedInAgain() override;

  /// Marks items as long as something is done with them: one thing at a time.
  class Work;
  bool Holds(DropTypes dropType, const Items& artifacts) const;
  Task<> TakeAll(DropTypes dropType);
  Task<> Take(Items artifacts);
  Task<> Equip(Ref<ArtifactData> artifact);
  /// Slot 0 is any.
  Task<> SendTake(DropTypes dropType, Items artifacts, int32_t slotId);
  void ConfirmSellAll(const Items& artifacts, DropTypes dropType);
  void ConfirmSell(const Items& artifacts);
  Task<> SellAll(DropTypes dropType);
  Task<> Sell(Items artifacts);
  Task<> Dismantle(Ref<ArtifactData> artifact, bool sellDrop, bool wholeStack);
  Task<> GetLastDrop(DropTypes dropType);
  /// What the server knows to be taken or sold, though its answer was lost.
  Task<> ForgetGone(DropTypes dropType);
  Items CreateDrop(const Infos& artifacts) const;
  /// Forgets what is taken, which flies to the chest, or sold, which doesn't.
  void Leave(const Items& artifacts, bool flies);

  const Ref<InventoryController> _inventory;
  const Ref<DismantleMiddleware> _dismantle;
  std::unordered_set<Ref<ArtifactData>> _underWay;
};
