/*
 * Requests quests by kind and claims the rewards of quests and goals. No events are registered, so
 * news reaches callers only through the tokens they asked for.
 */
#include "net/services/DailyQuestsService.h"

#include "net/services/ServiceTable.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModDailyQuests.pb.h"

using namespace protocol;
using namespace protocol::daily_quests;

DailyQuestsService::DailyQuestsService() : AbstractService(consts::DAILY_QUESTS) {}

Ref<AnswerToken<ProtoGetQuestsAns>> DailyQuestsService::GetQuests(ProtoGetQuestsCmd_Kind kind,
                                                                  const std::vector<uint32_t>& ids) {
  // When the caller omits ids, the default empty vector is still passed on.
  return Request<ProtoGetQuestsAns>(GET_QUESTS, kind, ids);
}

Ref<AnswerToken<ProtoDefaultAns>> DailyQuestsService::TakeDailyQuestReward(uint32_t questId) {
  return Request<ProtoDefaultAns>(TAKE_DAILY_QUEST_REWARD, questId);
}

Ref<AnswerToken<ProtoDefaultAns>> DailyQuestsService::TakeGoalReward(uint32_t goalId) {
  return Request<ProtoDefaultAns>(TAKE_GOAL_REWARD, goalId);
}
