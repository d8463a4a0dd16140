#pragma once

#include <unordered_map>

#include "net/errors/ItemErrors.h"
#include "session/inventory/InventoryBaseController.h"
#include "session/inventory/InventoryModel.h"

class DismantleMiddleware;
class MainService;
class ServicesService;
namespace protocol::main {
class ProtoGetUserArtifactsAns;
class ProtoInventoryChangedEvt;
class ProtoStackableChangesAns;
}  // namespace protocol::main

/// The player's: `game->Get<InventoryManager>()->Controller()`. It asks for everything anew after each login,
/// since what was told while the line was lost is missing.
class InventoryController final : public InventoryBaseController {
 public:
  InventoryController(Ref<InventoryModel> model, Ref<InventoryEvents> events,
                      Ref<InventoryActionsMiddlewareBase> middleware, Ref<DismantleMiddleware> dismantle);
  ~InventoryController() override;

  Ref<InventoryModel> Model() const;

  /// At once; the server follows.
  void SetArtifactFavorite(const Ref<ArtifactData>& artifact, bool favorite);
  /// Into this pile come all others of its kind.
  Task<bool> MergeAllStackableItems(Ref<ArtifactData> artifact);
  /// So many into a pile of their own.
  Task<bool> SplitArtifact(Ref<ArtifactData> artifact, uint32_t quantity);
  /// What has fallen apart is whole again.
  Task<bool> RestoreItem(Ref<ArtifactData> artifact);
  /// If the first answer has brought nothing.
  void RetryFirstData();

 private:
  void HandleRun() override;
  void RequestFirstData() override;
  void HandleSuccessDismantle(const Ref<ArtifactData>& artifact) override;
  void HandleSlotsBought(uint32_t quantity, const protocol::ResourceSet& price) override;

  Task<std::optional<SlotChanges>> SendMove(int32_t from, int32_t to) override;
  Task<std::optional<SlotChanges>> SendSell(int32_t slotId) override;
  Task<std::optional<SlotChanges>> SendBuySlots(uint32_t quantity) override;
  Task<std::optional<Infos>> SendRepair(std::vector<uint32_t> slotIds) override;
  Task<std::optional<Infos>> SendReforge(int32_t slotId) override;

  Task<bool> FinishStackChange(Ref<AnswerToken<protocol::main::ProtoStackableChangesAns>> request,
                               ExpectedStackableChangesErrors::Action action);
  void HandleUserArtifacts(AnswerToken<protocol::main::ProtoGetUserArtifactsAns>& token);
  void HandleInventoryChanged(const Shared<protocol::main::ProtoInventoryChangedEvt>& message);

  const Ref<DismantleMiddleware> _dismantle;
  /// Whether he wants them marked, by their ids: said since all items were asked for, so the answer doesn't
  /// know it yet.
  std::unordered_map<uint64_t, bool> _newFavorites;
};
