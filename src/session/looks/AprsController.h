#pragma once

#include "framework/AbstractController.h"
#include "session/looks/AprsModel.h"

namespace protocol::services {
class ProtoApplyMedalAprAns;
}

namespace aprs {

/// Keeps the looks as the player's medals are, and puts one on. With the model of another player it asks for
/// his medals once.
class AprsController final : public AbstractController<AprsModel, AprsEvents> {
 public:
  using AbstractController::AbstractController;

  /// The player wears the look that this medal brings.
  void ApplyApr(uint32_t medalId);

 private:
  void HandleRun() override;
  void HandleStop() override;
  void HandleOwner(int64_t index, const std::vector<Ref<UserData>>& users);
  void HandleOwnerChanged();
  void HandleDictProviderChanged();
  void HandleMedalAdded(const Shared<protocol::main::MedalInfo>& medalInfo);
  void HandleMedalBought(const Shared<protocol::main::MedalInfo>& medalInfo);
  void HandleMedalRemoved(uint32_t medalId);
  void HandleApplied(AnswerToken<protocol::services::ProtoApplyMedalAprAns>& token);
  /// Empty for a medal that brings no look.
  Ref<AprData> Find(uint32_t medalId) const;

  /// The question for somebody else's medals.
  int64_t _ownerRequest = 0;
};

}  // namespace aprs
