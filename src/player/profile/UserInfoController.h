#pragma once

#include "engine/Task.h"
#include "framework/AbstractController.h"
#include "framework/OpToken.h"
#include "player/profile/UserInfoModel.h"

namespace protocol::auth2 {
class GetPossibleNicksCmd_Ans;
}
namespace protocol::main {
class ProtoGetUserArtifactsAns;
}

/// Fetches what a profile shows and keeps it current. In the own one it changes who the player is.
class UserInfoController final : public AbstractController<UserInfoModel, UserInfoEvents> {
 public:
  using AbstractController::AbstractController;

  /// Pays. Nothing happens without a nick, or with the present one. If somebody else has it, the server's
  /// free ones follow by `UserNickVariantsCompleteEvent`.
  void ChangeNick(const std::string& nick);
  void GenerateNick();

  /// Tries on what somebody of this gender and cult looks like.
  void SelectApr(uint32_t gender, uint32_t cult);
  /// Pays for the look, and for the cult and gender that it belongs to.
  void ChangeCult(const Ref<AprDicWrapper>& apr);

  // Whether others are kept from seeing them.

  void SetMedalsHidden(bool areHidden);
  void SetAprsHidden(bool areHidden);

 private:
  using NicksToken = AnswerToken<protocol::auth2::GetPossibleNicksCmd_Ans>;

  void HandleRun() override;
  void HandleStop() override;
  void RequestFirstData() override;
  void HandleLoggedInAgain() override;

  void HandleUser(int64_t index, const std::vector<Ref<UserData>>& users);
  void HandleArtifacts(AnswerToken<protocol::main::ProtoGetUserArtifactsAns>& token);
  void RequestUserBasic();
  void HandleUserBasic(int64_t index, const std::vector<Ref<UserData>>& users);
  void ValidateUserSkills();
  void ValidateInit();

  void RequestGetPossibleNicks(const std::string& nick);
  void HandlePossibleNicks(NicksToken& token, const std::string& nick);
  /// The player has paid, so they go on when the profile is closed.
  Task<> FinishChangeNick(std::string nick);
  Task<> FinishChangeCult(Ref<AprDicWrapper> apr);
  void SendVisibility();
  void HandleVisibilityTold() { _isVisibilityUntold = false; }

  void HandleAprChanged() { Events()->UserAprChangedEvent(); }
  void HandleNickChanged() { Events()->UserNickChangedEvent(); }
  void HandleEquipmentChanged() { Events()->UserEquipmentChangedEvent(); }

  bool _isVisibilityUntold = false;
};
