/*
 * Files rows by the triggers that can make them appear, so that a change checks only the rows it
 * may affect. Rows that pass go on the black list and are returned by id, separately for quests
 * and goals.
 */
#include "liveops/quests/QuestsTriggerObserver.h"

#include "data/player/UserData.h"
#include "protocol/Dic.pb.h"
#include "session/requirements/RequirementsManager.h"

template <class QuestDic>
template <class Table>
void QuestsTriggerObserver::Kind<QuestDic>::Read(const Dicts& dictionaries, const Table& table) {
  for (const auto& row : table) {
    for (const auto& restriction : row.restrictions_to_show()) {
      // A row with several restrictions is filed once for each, even twice under one trigger; the
      // black list keeps it from being returned twice.
      ByTriggers[restriction.trigger_id()].push_back(PartOf(dictionaries, row));
    }
  }
}

template <class QuestDic>
QuestsTriggerObserver::Ids QuestsTriggerObserver::Kind<QuestDic>::TakeImpacted(
    const TriggersAccumulator::Triggers& changes, const Ref<UserData>& user) {
  Ids ids;
  for (const auto& change : changes) {
    const auto rows = ByTriggers.find(change->trigger_id());
    if (rows == ByTriggers.end()) {
      continue;
    }
    for (const auto& row : rows->second) {
      if (!BlackList.contains(row->quest_id()) &&
          RequirementsManager::CheckRestrictions(row->restrictions_to_show(), user)) {
        // Marked as soon as it is found, so it isn't returned again until someone takes it off the
        // list.
        BlackList.insert(row->quest_id());
        ids.push_back(row->quest_id());
      }
    }
  }
  return ids;
}

QuestsTriggerObserver::QuestsTriggerObserver(const Dicts& dictionaries, Ref<UserData> user)
    : _user(std::move(user)) {
  _dailyQuests.Read(dictionaries, dictionaries->daily_quests());
  _goals.Read(dictionaries, dictionaries->daily_goals());
}

QuestsTriggerObserver::Quests QuestsTriggerObserver::GetImpactedQuests(
    const TriggersAccumulator::Triggers& changes) {
  return {_dailyQuests.TakeImpacted(changes, _user), _goals.TakeImpacted(changes, _user)};
}
