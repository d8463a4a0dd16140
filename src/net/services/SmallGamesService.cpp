/*
 * Sends the requests for the slot machines and the daily bonus, and ties two reward pushes to
 * events. Values go through Request into the message in the schema's order, and the answer comes
 * back through the token. The machine is passed as an enum, which the writer stores as its number.
 */
#include "net/services/SmallGamesService.h"

#include "net/services/ServiceTable.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModSmallGames.pb.h"

using namespace protocol::small_games;

SmallGamesService::SmallGamesService() : AbstractService(protocol::consts::SMALL_GAME) {
  RaiseOn(ADDITIONAL_REWARD_CHANGED, AdditionalRewardChangedEvent);
  RaiseOn(REWARD_CHANGED, RewardChangedEvent);
}

Ref<AnswerToken<ProtoGetJackpotInfoAns>> SmallGamesService::GetJackpotInfo(SlotMachineType slotMachineType) {
  return Request<ProtoGetJackpotInfoAns>(GET_JACKPOT_INFO, slotMachineType);
}

Ref<AnswerToken<ProtoGetLastJackpotInfoAns>> SmallGamesService::GetLastJackpotInfo(
    SlotMachineType slotMachineType) {
  return Request<ProtoGetLastJackpotInfoAns>(GET_LAST_JACKPOT_INFO, slotMachineType);
}

Ref<AnswerToken<FreeAttemptsInfo>> SmallGamesService::GetFreeAttempts(SlotMachineType slotMachineType) {
  return Request<FreeAttemptsInfo>(GET_FREE_ATTEMPTS, slotMachineType);
}

// Here the command itself picks the machine, so no SlotMachineType is sent; the scroll count is
// the only value. LaunchWheelsOnyx differs in the command alone.
Ref<AnswerToken<ProtoLaunchWheelsAns>> SmallGamesService::LaunchWheelsDiamond(uint32_t scrollCount) {
  return Request<ProtoLaunchWheelsAns>(LAUNCH_WHEELS_DIAMOND, scrollCount);
}

Ref<AnswerToken<ProtoLaunchWheelsAns>> SmallGamesService::LaunchWheelsOnyx(uint32_t scrollCount) {
  return Request<ProtoLaunchWheelsAns>(LAUNCH_WHEELS_ONYX, scrollCount);
}

Ref<AnswerToken<ProtoRegisterVisitAns>> SmallGamesService::RegisterVisit() {
  return Request<ProtoRegisterVisitAns>(REGISTER_VISIT);
}

Ref<AnswerToken<ProtoTakeDailyBonusAns>> SmallGamesService::TakeDailyBonus() {
  return Request<ProtoTakeDailyBonusAns>(TAKE_DAILY_BONUS);
}
