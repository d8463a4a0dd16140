#pragma once

#include <cstdint>
#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "data/tables/Row.h"
#include "engine/Object.h"
#include "framework/TriggersAccumulator.h"

class UserData;

/// Finds the quests and goals that the player may have from now on, by the counters that have changed.
class QuestsTriggerObserver final {
 public:
  using Ids = std::vector<uint32_t>;
  struct Quests {
    Ids DailyQuestIds;
    Ids GoalIds;
  };

  QuestsTriggerObserver(Dicts dictionaries, Ref<UserData> user);

  /// Without those that are there, or were there.
  Quests GetImpactedQuests(const TriggersAccumulator::Triggers& changes) const;

  void AddDailyQuestsToBlackList(const Ids& ids);
  void AddGoalsToBlackList(const Ids& ids);
  void ClearDailyQuestsBlackList() { _dailyQuestsBlackList.clear(); }

 private:
  /// Rows of the tables, by their place.
  using Rows = std::unordered_map<int32_t, std::vector<int>>;

  const Dicts _dicts;
  const Ref<UserData> _user;
  Rows _dailyQuestsByTriggers;
  Rows _goalsByTriggers;
  std::unordered_set<uint32_t> _dailyQuestsBlackList;
  std::unordered_set<uint32_t> _goalsBlackList;
};
