#pragma once

#include <optional>
#include <vector>

#include "framework/AbstractModel.h"
#include "framework/AbstractMVCEvents.h"
#include "liveops/quests/IQuest.h"

class IDictProvider;
class IGame;
namespace protocol::daily_quests {
class ProtoGetQuestsAns;
}
namespace protocol::dic {
class DailyQuestCategoriesDic;
}

/// The player's daily quests and goals.
class DailyQuestsModel final : public AbstractModel {
 public:
  using Answer = protocol::daily_quests::ProtoGetQuestsAns;
  template <class Quest>
  using List = std::vector<Ref<Quest>>;
  using DailyQuests = List<quests::DailyQuestData>;
  using Goals = List<quests::GoalData>;

  DailyQuestsModel(Ref<IGame> game, Ref<UserData> user);
  ~DailyQuestsModel() override;
  void Dispose() override;

  const Ref<IGame>& Game() const { return _game; }
  Ref<IDictProvider> DictProvider() const;

  const DailyQuests& CurrentDailyQuests() const { return _dailyQuests; }
  const Goals& CurrentGoals() const { return _goals; }
  /// None if the player doesn't have it, or not any more.
  Ref<quests::DailyQuestData> GetQuest(uint32_t id) const;
  Ref<quests::GoalData> GetGoal(uint32_t id) const;

  /// As tabs; a quest that came later may have none yet.
  const std::vector<Row<protocol::dic::DailyQuestCategoriesDic>>& Categories() const { return _categories; }
  /// `activeOnly`: without those whose reward was taken.
  List<quests::IQuest> GetQuestsByCategory(uint32_t categoryId, bool activeOnly) const;

  /// Until the first of today's quests is replaced; none without quests.
  Ref<BackTime> GetLowestBackTime() const;
  int32_t GetCompletedQuestsWithPendingRewardCount() const;
  /// By how many quests or goals the last change was; none before the first one.
  std::optional<int32_t> DailyQuestsCountDelta;
  std::optional<int32_t> GoalsCountDelta;

  /// That the player reads.
  Ref<quests::IQuest> CurrentQuest;

  // For the controller. A quest that the static data lacks is left out.

  void PopulateDailyQuests(const Shared<Answer>& answer);
  void PopulateGoals(const Shared<Answer>& answer);
  /// These two return those that weren't there.
  DailyQuests AddDailyQuests(const Shared<Answer>& answer);
  Goals AddGoals(const Shared<Answer>& answer);
  void RemoveGoals(const Goals& goals);
  /// Others are on their way.
  void ResetDailyQuestsCategories();

 private:
  template <class Quest>
  void Populate(List<Quest>& quests, const Shared<Answer>& answer);
  template <class Quest>
  List<Quest> Add(List<Quest>& quests, std::optional<int32_t>& delta, const Shared<Answer>& answer);
  template <class Quest>
  void NoteCategories(const List<Quest>& quests);

  Ref<IGame> _game;
  DailyQuests _dailyQuests;
  Goals _goals;
  /// In the order in which they were first needed. One stays when its last goal goes.
  std::vector<uint32_t> _categoryIds;
  std::vector<Row<protocol::dic::DailyQuestCategoriesDic>> _categories;
};

class DailyQuestEvents final : public AbstractMVCEvents {
 public:
  /// There are others.
  Event<> QuestsChangedEvent;
  /// One is done, goals have gone, or a reward was taken.
  Event<> ActiveQuestsCountChangedEvent;
  /// A reward was taken.
  Event<> QuestsUpdatedEvent;
  Event<> FinishTakeRewardEvent;
};
