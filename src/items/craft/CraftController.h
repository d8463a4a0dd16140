#pragma once

#include "engine/Task.h"
#include "framework/AbstractController.h"
#include "session/craft/CraftModel.h"

class ArtifactData;
class Payer;
namespace protocol {
class AccountInfo;
}
namespace protocol::craft {
class ProtoCraftSlotsChangedEvt;
class ProtoGetUserCraftSlotsInfoAns;
class ProtoGetUserProfessionsAns;
class ProtoGetUserSchemesAns;
}  // namespace protocol::craft
namespace protocol::main {
enum DropTypes : int;
}

/// Asks the server for whatever happens in the workshop. What was paid for is done, and the player hears of a
/// refusal, also if the window has closed by then.
class CraftController final : public AbstractController<CraftModel, CraftEvents> {
 public:
  CraftController(Ref<CraftModel> model, Ref<CraftEvents> events, Ref<Payer> payer);
  ~CraftController() override;

  void GetUserProfessions();
  void GetUserCraftSlotsInfo();

  void StartCraft(uint32_t schemeId, uint32_t quantity) { Routine::Start(SendStart(schemeId, quantity)); }
  /// `opened` is called once the place is there.
  void OpenCraftSlot(uint32_t slotId, Callback<void()> opened = {}) {
    Routine::Start(SendOpen(slotId, std::move(opened)));
  }
  void SpeedupCraft(uint32_t slotId) { Routine::Start(SendSpeedup(slotId)); }
  void CancelCraft(uint32_t slotId) { Routine::Start(SendCancel(slotId)); }
  void RemoveUserScheme(uint32_t schemeId) { Routine::Start(SendRemove(schemeId)); }

  // What has been made in a place.

  /// Without what has been taken or sold already.
  std::vector<Ref<ArtifactData>> GoodsOf(const protocol::craft::UserCraftSlotInfo& slot) const;
  void TakeArtifacts(const protocol::craft::UserCraftSlotInfo& slot);
  void SellArtifacts(const protocol::craft::UserCraftSlotInfo& slot);

 private:
  void HandleRun() override;
  void RequestFirstData() override;

  void HandleProfessions(AnswerToken<protocol::craft::ProtoGetUserProfessionsAns>& token);
  void HandleSlots(AnswerToken<protocol::craft::ProtoGetUserCraftSlotsInfoAns>& token);
  void HandleSchemes(AnswerToken<protocol::craft::ProtoGetUserSchemesAns>& token);
  void HandleSchemeChanged(const Shared<protocol::craft::UserScheme>& scheme);
  void HandleSlotsChanged(const Shared<protocol::craft::ProtoCraftSlotsChangedEvt>& news);
  void HandleAccountChanged(const Shared<protocol::AccountInfo>& account);
  // Something that was made here has been taken or sold.
  void HandleDropRemoved(protocol::main::DropTypes dropType);
  void HandleArtifactRemoved(protocol::main::DropTypes dropType, const Ref<ArtifactData>&) {
    HandleDropRemoved(dropType);
  }
  /// All slots, out of any message that tells them.
  template <class Message>
  void StoreSlots(const Shared<Message>& message);

  Task<> SendStart(uint32_t schemeId, uint32_t quantity);
  Task<> SendOpen(uint32_t slotId, Callback<void()> opened);
  Task<> SendSpeedup(uint32_t slotId);
  Task<> SendCancel(uint32_t slotId);
  Task<> SendRemove(uint32_t schemeId);

  const Ref<Payer> _payer;
};
