/*
 * Holds the player's daily quests and goals and turns server answers into them by joining each
 * record with its row in the static data. A full answer replaces a list through Populate, which
 * also sorts it, renews CurrentQuest and rebuilds the category tabs; a partial one is appended
 * through Add. Both kinds share these templates. Only additions and removals note a count delta,
 * and the model raises no events itself, so its caller has to tell the listeners.
 */
#include "liveops/quests/DailyQuestsModel.h"

#include <algorithm>

#include "data/player/UserData.h"
#include "data/SharedRecords.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "framework/app/IGame.h"
#include "framework/Debug.h"
#include "protocol/DicLiveEvents.pb.h"
#include "protocol/ModDailyQuests.pb.h"

using quests::DailyQuestData;
using quests::GoalData;
using quests::IQuest;

namespace {

// The last parameter is never read; its type alone picks the table, so that Create can serve both
// kinds.
auto FindRow(const Dicts& dicts, uint32_t id, const DailyQuestData*) {
  return DictExt::TryGetDailyQuestsDic(dicts, id);
}
auto FindRow(const Dicts& dicts, uint32_t id, const GoalData*) {
  return DictExt::TryGetDailyGoalDic(dicts, id);
}

void ReportMissingRow(uint32_t id, const DailyQuestData*) {
  Debug::LogError("Cannot create DailyQuestData. DailyQuestsDic NOT FOUND for QuestId: {0}", id);
}
void ReportMissingRow(uint32_t id, const GoalData*) {
  Debug::LogError("Cannot create GoalData. DailyGoalDic NOT FOUND for QuestId: {0}", id);
}

void ReportKnown(const DailyQuestData& quest) {
  Debug::LogError("Daily quest {0} is already added", quest.Id());
}
void ReportKnown(const GoalData& goal) { Debug::LogError("Goal {0} is already added", goal.Id()); }

/// One that the static data lacks costs no other.
template <class Quest>
std::vector<Ref<Quest>> Create(const Dicts& dicts, const Shared<DailyQuestsModel::Answer>& answer) {
  std::vector<Ref<Quest>> created;
  for (const auto& quest : ShareRecords(answer, *answer->mutable_user_quests())) {
    // A null pointer used only for its type, to choose the overloads of FindRow and
    // ReportMissingRow.
    constexpr const Quest* KIND = nullptr;
    if (const auto row = FindRow(dicts, quest->quest_id(), KIND)) {
      created.push_back(Make<Quest>(quest, row));
    } else {
      ReportMissingRow(quest->quest_id(), KIND);
    }
  }
  return created;
}

// Returns null when no quest has the id.
template <class Quest>
Ref<Quest> Find(const std::vector<Ref<Quest>>& quests, uint32_t id) {
  const auto found = std::ranges::find(quests, id, [](const auto& quest) { return quest->Id(); });
  return found == quests.end() ? nullptr : *found;
}

template <class Quest>
int32_t CountPending(const std::vector<Ref<Quest>>& quests) {
  return static_cast<int32_t>(
      std::ranges::count_if(quests, [](const auto& quest) { return quest->IsRewardPending(); }));
}

/// The first ones say nothing of a change.
void NoteChange(std::optional<int32_t>& delta, size_t before, size_t after) {
  if (before != 0) {
    // Both sizes are cast before subtracting, since unsigned values would wrap around: from 5 to 3
    // gives -2. The result replaces the earlier delta and isn't added to it. From 0 the delta
    // keeps what it had.
    delta = static_cast<int32_t>(after) - static_cast<int32_t>(before);
  }
}

}  // namespace

DailyQuestsModel::DailyQuestsModel(Ref<IGame> game, Ref<UserData> user)
    : AbstractModel(std::move(user)), _game(std::move(game)) {}
DailyQuestsModel::~DailyQuestsModel() = default;

void DailyQuestsModel::Dispose() {
  AbstractModel::Dispose();
  // The quest being read is held apart from the lists, so it has to be released separately.
  CurrentQuest = nullptr;
  _categories.clear();
  _dailyQuests.clear();
  _goals.clear();
}

Ref<IDictProvider> DailyQuestsModel::DictProvider() const { return _game->Get<IDictProvider>(); }

// What there is

Ref<DailyQuestData> DailyQuestsModel::GetQuest(uint32_t id) const { return Find(_dailyQuests, id); }
Ref<GoalData> DailyQuestsModel::GetGoal(uint32_t id) const { return Find(_goals, id); }

DailyQuestsModel::List<IQuest> DailyQuestsModel::GetQuestsByCategory(uint32_t categoryId,
                                                                     bool activeOnly) const {
  List<IQuest> quests;
  // Generic, because the two lists hold different types. Daily quests come before goals in the
  // result, and both keep their stored order.
  const auto add = [&](const auto& all) {
    for (const auto& quest : all) {
      if (quest->CategoryId() == categoryId && !(activeOnly && quest->RewardTaken())) {
        quests.push_back(quest);
      }
    }
  };
  add(_dailyQuests);
  add(_goals);
  return quests;
}

Ref<BackTime> DailyQuestsModel::GetLowestBackTime() const {
  // Compares the times themselves, not the pointers to them, so the daily quests need a BackTime.
  const auto first = std::ranges::min_element(
      _dailyQuests, [](const auto& a, const auto& b) { return *a->BackTime < *b->BackTime; });
  return first == _dailyQuests.end() ? nullptr : (*first)->BackTime;
}

int32_t DailyQuestsModel::GetCompletedQuestsWithPendingRewardCount() const {
  return CountPending(_dailyQuests) + CountPending(_goals);
}

// It changes

template <class Quest>
void DailyQuestsModel::NoteCategories(const List<Quest>& quests) {
  for (const auto& quest : quests) {
    if (!std::ranges::count(_categoryIds, quest->CategoryId())) {
      _categoryIds.push_back(quest->CategoryId());
    }
  }
}

template <class Quest>
void DailyQuestsModel::Populate(List<Quest>& quests, const Shared<Answer>& answer) {
  quests = Create<Quest>(DictProvider()->D(), answer);
  // Stable, so quests with equal sort order stay as the server sent them: orders 3, 1, 3 become 1
  // and then both 3s in their old sequence.
  std::ranges::stable_sort(quests, {}, [](const auto& quest) { return quest->SortOrder(); });
  // The cast makes sure that new goals don't replace a daily quest being read, even if the ids are
  // equal.
  if (const auto read = As<Quest>(CurrentQuest)) {
    // Whoever reads one goes on with the newer record.
    const auto newer = Find(quests, read->Id());
    // If the new list no longer has the quest, the old record stays, so an open window still has
    // something to show.
    CurrentQuest = newer ? newer : read;
  }
  NoteCategories(quests);
  // Rebuilt from the ids noted for both lists, not just the one populated here. An id without a
  // static row gets no tab.
  _categories.clear();
  for (const uint32_t id : _categoryIds) {
    if (const auto row = DictExt::GetDailyQuestCategoriesDic(DictProvider()->D(), id)) {
      _categories.push_back(row);
    }
  }
  std::ranges::stable_sort(_categories, {}, [](const auto& row) { return row->sort_order(); });
}
void DailyQuestsModel::PopulateDailyQuests(const Shared<Answer>& answer) { Populate(_dailyQuests, answer); }
void DailyQuestsModel::PopulateGoals(const Shared<Answer>& answer) { Populate(_goals, answer); }

template <class Quest>
DailyQuestsModel::List<Quest> DailyQuestsModel::Add(List<Quest>& quests, std::optional<int32_t>& delta,
                                                    const Shared<Answer>& answer) {
  auto added = Create<Quest>(DictProvider()->D(), answer);
  // A quest that is already held wins over the incoming record, which is logged and dropped. Only
  // new ones are left for the caller.
  std::erase_if(added, [&](const auto& quest) {
    const bool isKnown = Find(quests, quest->Id()).Get() != nullptr;
    if (isKnown) {
      ReportKnown(*quest);
    }
    return isKnown;
  });
  NoteCategories(added);
  // Taken before the insert for the delta. With 3 held and an answer of 2, one of them known, 3
  // becomes 4 and the delta is 1; if nothing was new, it is 0.
  const size_t before = quests.size();
  // Appended without sorting, so the new ones stand at the end until the next Populate.
  quests.insert(quests.end(), added.begin(), added.end());
  NoteChange(delta, before, quests.size());
  return added;
}
DailyQuestsModel::DailyQuests DailyQuestsModel::AddDailyQuests(const Shared<Answer>& answer) {
  return Add(_dailyQuests, DailyQuestsCountDelta, answer);
}
DailyQuestsModel::Goals DailyQuestsModel::AddGoals(const Shared<Answer>& answer) {
  return Add(_goals, GoalsCountDelta, answer);
}

void DailyQuestsModel::RemoveGoals(const Goals& goals) {
  // An empty list leaves the last delta as it was, where going on would set it to 0.
  if (!goals.empty()) {
    const size_t before = _goals.size();
    // The argument must not be _goals itself, since it is read while _goals is being erased from.
    std::erase_if(_goals, [&](const auto& goal) { return std::ranges::count(goals, goal) > 0; });
    NoteChange(GoalsCountDelta, before, _goals.size());
  }
}

void DailyQuestsModel::ResetDailyQuestsCategories() {
  // Only the goals' categories are noted again. The tabs themselves stay as they are until the
  // next Populate adds the new quests' categories and rebuilds them.
  _categoryIds.clear();
  NoteCategories(_goals);
}
