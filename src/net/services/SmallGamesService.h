/*
 * Declares the requests and events for the slot machines and daily visits. Questions about a
 * machine name it by type, while launching has one method for each machine. Answers come through
 * the returned tokens, and changed rewards through the events.
 */
#pragma once

#include "net/services/AbstractService.h"

namespace protocol::small_games {
// Declared with its underlying type so that it can be passed by value without the generated
// header. Callers that name one of its values still need protocol/ModSmallGames.pb.h.
enum SlotMachineType : int;
class FreeAttemptsInfo;
class ProtoAdditionalRewardChangedEvt;
class ProtoGetJackpotInfoAns;
class ProtoGetLastJackpotInfoAns;
class ProtoLaunchWheelsAns;
class ProtoRegisterVisitAns;
class ProtoRewardChangedEvt;
class ProtoTakeDailyBonusAns;
}  // namespace protocol::small_games

/// The two slot machines and the bonus for daily visits.
class SmallGamesService final : public AbstractService {
 public:
  SmallGamesService();

  Ref<AnswerToken<protocol::small_games::ProtoGetJackpotInfoAns>> GetJackpotInfo(
      protocol::small_games::SlotMachineType slotMachineType);
  Ref<AnswerToken<protocol::small_games::ProtoGetLastJackpotInfoAns>> GetLastJackpotInfo(
      protocol::small_games::SlotMachineType slotMachineType);
  Ref<AnswerToken<protocol::small_games::FreeAttemptsInfo>> GetFreeAttempts(
      protocol::small_games::SlotMachineType slotMachineType);
  Ref<AnswerToken<protocol::small_games::ProtoLaunchWheelsAns>> LaunchWheelsDiamond(uint32_t scrollCount);
  Ref<AnswerToken<protocol::small_games::ProtoLaunchWheelsAns>> LaunchWheelsOnyx(uint32_t scrollCount);

  Ref<AnswerToken<protocol::small_games::ProtoRegisterVisitAns>> RegisterVisit();
  Ref<AnswerToken<protocol::small_games::ProtoTakeDailyBonusAns>> TakeDailyBonus();

  Event<Shared<protocol::small_games::ProtoAdditionalRewardChangedEvt>> AdditionalRewardChangedEvent;
  Event<Shared<protocol::small_games::ProtoRewardChangedEvt>> RewardChangedEvent;
};
