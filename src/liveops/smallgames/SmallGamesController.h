#pragma once

#include "framework/AbstractController.h"
#include "liveops/smallgames/SmallGamesModel.h"

class SmallGamesService;
namespace protocol::main {
enum DropTypes : int;
}
namespace protocol::small_games {
class ProtoAdditionalRewardChangedEvt;
class ProtoGetJackpotInfoAns;
class ProtoTakeDailyBonusAns;
}  // namespace protocol::small_games

/// Asks the server for everything: it decides each spin, each free attempt and each prize.
class SmallGamesController final : public AbstractController<SmallGamesModel, SmallGamesEvents> {
 public:
  using SlotMachineType = protocol::small_games::SlotMachineType;

  SmallGamesController(Ref<SmallGamesModel> model, Ref<SmallGamesEvents> events);
  ~SmallGamesController() override;

  void RegisterVisit();
  /// Views wait meanwhile, also those that open only then.
  void TakeDailyBonus();
  using AbstractController::IsBusy;

  /// Of the current machine.
  void GetJackpotInfo();
  /// Of both.
  void GetLastJackpotInfos();
  /// Asks only if there are none left, and the next one is due.
  void GetFreeAttempts(SlotMachineType type);
  /// As long as there are free attempts, this is one of them.
  void LaunchWheel(SlotMachineType type, uint32_t scrollCount);
  /// The server hasn't answered yet: there is one spin at a time.
  bool IsLaunching() const { return _launched.has_value(); }

  /// What waits in the storage. `LastDropRequestedEvent` follows.
  void RequestLastDrop();
  void TakeAllDrop();
  /// Asks first.
  void SellAllDrop();
  /// Tells how many free attempts there are, and how many things wait.
  void CheckIfNotificationsNeedToUpdate();

 private:
  using DropTypes = protocol::main::DropTypes;
  using LastJackpotAnswer = protocol::small_games::ProtoGetLastJackpotInfoAns;

  void HandleRun() override;
  void HandleRequestsDropped() override;
  void HandleLoggedInAgain() override;

  void HandleRegisterVisit(AnswerToken<protocol::small_games::ProtoRegisterVisitAns>& token);
  void HandleAdditionalRewardChanged(
      const Shared<protocol::small_games::ProtoAdditionalRewardChangedEvt>& news);
  void HandleDailyBonus(AnswerToken<protocol::small_games::ProtoTakeDailyBonusAns>& token);

  void HandleRewardChanged() { RegisterVisit(); }

  void RequestFreeAttempts(SlotMachineType type);
  void HandleFreeAttempts(AnswerToken<protocol::small_games::FreeAttemptsInfo>& token, SlotMachineType type);
  void HandleJackpot(AnswerToken<protocol::small_games::ProtoGetJackpotInfoAns>& token, SlotMachineType type);
  void HandleLastJackpot(AnswerToken<LastJackpotAnswer>& token, SlotMachineType type);

  void HandleLaunch(AnswerToken<SmallGamesModel::Spin>& token, SlotMachineType type, uint32_t scrollCount,
                    uint32_t freeAttempts);

  void HandleDropReady(DropTypes dropType);
  void HandleArtifactRemoved(DropTypes dropType, const Ref<ArtifactData>& artifact);
  void HandleDropRemoved(DropTypes dropType);

  const Ref<SmallGamesService> _service;
  /// Whose answer is on its way.
  std::optional<SlotMachineType> _launched;
};
