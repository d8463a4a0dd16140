#pragma once

#include "engine/Task.h"
#include "framework/AbstractController.h"
#include "session/medals/MedalsModel.h"

class UserCache;
namespace protocol::main {
class ProtoGetUserMedalsAns;
class ProtoNewMedalsEvt;
class ProtoTakeOffMedalsEvt;
}  // namespace protocol::main

/// The player's: `game->Get<MedalsManager>()->Controller()`. With a model of somebody else's medals it only
/// reads them.
class MedalsController final : public AbstractController<MedalsModel, MedalsEvents> {
 public:
  using AbstractController::AbstractController;

  /// The next rank. False if it wasn't bought, for whatever reason; the player has been told.
  Task<bool> BuyMedal(Ref<MedalData> medal);
  /// The next rank of the medal that has this one.
  Task<> BuyMedal(uint32_t medalId);

 private:
  void HandleRun() override;
  void HandleStop() override;
  void HandleLoggedInAgain() override;
  void HandleOwner(int64_t request, const std::vector<Ref<UserData>>& owners);
  void HandleMedals(AnswerToken<protocol::main::ProtoGetUserMedalsAns>& token);
  void HandleNewMedals(const Shared<protocol::main::ProtoNewMedalsEvt>& message);
  void HandleTakeOffMedals(const Shared<protocol::main::ProtoTakeOffMedalsEvt>& message);
  void Take(const MedalsModel::Infos& medals);
  void TakeOff(const std::vector<uint32_t>& medalIds);
  Task<> Buy(Ref<MedalData> medal, Ref<MedalDicWrapper> next, Ref<CompletionSource<bool>> answer);
  static void HandleMedalAdded(const Ref<MedalData>& data, const Shared<protocol::main::MedalInfo>& medal,
                               const Ref<MedalsEvents>& events);

  // The question for somebody else's medals.

  Ref<UserCache> _users;
  int64_t _ownerRequest = 0;
};
