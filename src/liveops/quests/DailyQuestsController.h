#pragma once

#include "framework/AbstractController.h"
#include "framework/time/DelayedCall.h"
#include "liveops/quests/DailyQuestsModel.h"
#include "liveops/quests/QuestsTriggerObserver.h"

class DailyQuestsService;
namespace protocol {
class ProtoDefaultAns;
}

/// Keeps quests and goals as the server has them, works out from the player's counters how far each is, and
/// takes rewards.
class DailyQuestsController final : public AbstractController<DailyQuestsModel, DailyQuestEvents> {
 public:
  DailyQuestsController(Ref<DailyQuestsModel> model, Ref<DailyQuestEvents> events);
  ~DailyQuestsController() override;
  void Dispose() override;

  // Views wait meanwhile, also those that open only then.

  using AbstractController::IsBusy;
  void TakeDailyQuestReward(uint32_t questId);
  void TakeGoalReward(uint32_t goalId);
  /// The day is over, or the static data is another.
  void RequestNewDailyQuests();

 private:
  using QuestsToken = AnswerToken<protocol::daily_quests::ProtoGetQuestsAns>;
  using TakeToken = AnswerToken<protocol::ProtoDefaultAns>;

  void OnMade() override;
  void HandleRun() override;
  void RequestFirstData() override;
  void HandleStop() override;

  void RequestAllDailyQuests();
  void RequestAllGoals();
  void HandleAllDailyQuests(QuestsToken& token);
  void HandleAllGoals(QuestsToken& token);
  // Those that have been asked for by these numbers.

  void HandleDailyQuests(QuestsToken& token, const QuestsTriggerObserver::Ids& asked);
  void HandleGoals(QuestsToken& token, const QuestsTriggerObserver::Ids& asked);

  void ValidateInit();
  void SetupBackTimeTimer();

  void HandleTriggersChanged(const TriggersAccumulator::Triggers& changes, TriggersAccumulator& triggers);
  void CheckQuestsForCompletion();
  /// Whether one of them is done since the last time.
  template <class Quest>
  bool RecalculateProgress(const std::vector<Ref<Quest>>& quests);
  bool RecalculateProgress(quests::IQuest& quest);
  float GetApproximateProgress(const quests::IQuest& quest) const;
  template <class Quest>
  void TellChanged(const std::vector<Ref<Quest>>& quests);

  void HandleDailyQuestRewardTaken(TakeToken& token, const Ref<quests::DailyQuestData>& quest);
  void HandleGoalRewardTaken(TakeToken& token, const Ref<quests::GoalData>& goal);
  /// False if it was refused.
  bool FinishTakeReward(const TakeToken& token, quests::IQuest& quest);

  const Ref<DailyQuestsService> _service;
  QuestsTriggerObserver _questsTriggerObserver;
  /// Until the first of today's quests is over.
  Ref<BackTime::DelayedCall> _delayedCall;
  bool _hasDailyQuests = false;
  bool _hasGoals = false;
};
