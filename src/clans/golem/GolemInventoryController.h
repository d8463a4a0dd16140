#pragma once

#include "clans/golem/GolemInventoryModel.h"
#include "session/inventory/InventoryBaseController.h"

class BalancePayer;
namespace protocol::main {
class ProtoStackableChangesAns;
}

/// Of the own clan's golem. The clan's treasury pays, and gets what is sold.
class GolemInventoryController final : public InventoryBaseController {
 public:
  GolemInventoryController(Ref<GolemInventoryModel> model, Ref<GolemInventoryEvents> events,
                           Ref<InventoryActionsMiddlewareBase> middleware, Ref<BalancePayer> payer);
  ~GolemInventoryController() override;

  Ref<GolemInventoryModel> Model() const;

  /// Something of the player's. The clan's head is offered another place if there is none.
  Task<bool> MoveItemToChest(Ref<ArtifactData> artifact) override;

 private:
  using ChangesToken = AnswerToken<protocol::main::ProtoStackableChangesAns>;

  void HandleRun() override;
  void RequestFirstData() override;
  void HandleArtifacts(ChangesToken& token);
  void HandleSlotsChanged(const Shared<protocol::main::ProtoStackableChangesAns>& news);

  uint64_t DismantleOwnerId() const override;
  Task<std::optional<SlotChanges>> SendMove(int32_t from, int32_t to) override;
  Task<std::optional<SlotChanges>> SendSell(int32_t slotId) override;
  Task<std::optional<SlotChanges>> SendBuySlots(uint32_t quantity) override;
  Task<std::optional<Infos>> SendRepair(std::vector<uint32_t> slotIds) override;
  Task<std::optional<Infos>> SendReforge(int32_t slotId) override;
  Task<std::optional<SlotChanges>> ChangesBy(Ref<ChangesToken> request);

  const Ref<BalancePayer> _payer;
  /// What the player is giving him, by the items' ids.
  std::set<uint64_t> _onTheirWay;
};
