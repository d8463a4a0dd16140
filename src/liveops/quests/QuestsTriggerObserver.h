#pragma once

#include <cstdint>
#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "data/tables/Row.h"
#include "framework/TriggersAccumulator.h"

class UserData;
namespace protocol::dic {
class DailyGoalDic;
class DailyQuestsDic;
}  // namespace protocol::dic

/// Finds the quests and goals that the player may have from now on, by the counters that have changed.
class QuestsTriggerObserver final {
 public:
  using Ids = std::vector<uint32_t>;
  struct Quests {
    Ids DailyQuestIds;
    Ids GoalIds;
  };

  QuestsTriggerObserver(const Dicts& dictionaries, Ref<UserData> user);

  /// Each only once, and none that is there, was there or has been asked for.
  Quests GetImpactedQuests(const TriggersAccumulator::Triggers& changes);

  /// The player has this one.
  void AddDailyQuestToBlackList(uint32_t id) { _dailyQuests.BlackList.insert(id); }
  void AddGoalToBlackList(uint32_t id) { _goals.BlackList.insert(id); }
  // The server hasn't given it to him after all: it may be asked for again.
  void RemoveDailyQuestFromBlackList(uint32_t id) { _dailyQuests.BlackList.erase(id); }
  void RemoveGoalFromBlackList(uint32_t id) { _goals.BlackList.erase(id); }
  void ClearDailyQuestsBlackList() { _dailyQuests.BlackList.clear(); }

 private:
  template <class QuestDic>
  struct Kind {
    template <class Table>
    void Read(const Dicts& dictionaries, const Table& table);
    Ids TakeImpacted(const TriggersAccumulator::Triggers& changes, const Ref<UserData>& user);

    std::unordered_map<int32_t, std::vector<Row<QuestDic>>> ByTriggers;
    std::unordered_set<uint32_t> BlackList;
  };

  const Ref<UserData> _user;
  Kind<protocol::dic::DailyQuestsDic> _dailyQuests;
  Kind<protocol::dic::DailyGoalDic> _goals;
};
