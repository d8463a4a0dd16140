#pragma once

#include <vector>

#include "net/services/AbstractService.h"

namespace protocol {
class ProtoDefaultAns;
}  // namespace protocol
namespace protocol::daily_quests {
enum ProtoGetQuestsCmd_Kind : int;
class ProtoGetQuestsAns;
}  // namespace protocol::daily_quests

/// Daily quests and goals, and their rewards.
class DailyQuestsService final : public AbstractService {
 public:
  DailyQuestsService();

  /// Without ids: all of the kind.
  Ref<AnswerToken<protocol::daily_quests::ProtoGetQuestsAns>> GetQuests(
      protocol::daily_quests::ProtoGetQuestsCmd_Kind kind, const std::vector<uint32_t>& ids = {});
  Ref<AnswerToken<protocol::ProtoDefaultAns>> TakeDailyQuestReward(uint32_t questId);
  Ref<AnswerToken<protocol::ProtoDefaultAns>> TakeGoalReward(uint32_t goalId);
};
