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
  void HandleRequestsDropped() override;
  void HandleLoggedInAgain() override;

  void RequestAllDailyQuests();
  void RequestAllGoals();
  void GetDailyQuests(const QuestsTriggerObserver::Ids& ids);
  void GetGoals(const QuestsTriggerObserver::Ids& ids);
  void HandleAllDailyQuests(QuestsToken& token);
  void HandleAllGoals(QuestsToken& token);
  void HandleDailyQuests(QuestsToken& token);
  void HandleGoals(QuestsToken& token);
  void ValidateInit();

  void HandleTriggersChanged(const TriggersAccumulator::Triggers& changes);
  void CheckQuestsForCompletion();
  template <class Quests>
  bool RecalculateProgress(const Quests& quests);
  bool RecalculateProgress(quests::IQuest& quest);
  float GetApproximateProgress(const quests::IQuest& quest) const;
  void SetupBackTimeTimer();

  void HandleDailyQuestRewardTaken(TakeToken& token, uint32_t questId);
  void HandleGoalRewardTaken(TakeToken& token, uint32_t goalId);

  const Ref<DailyQuestsService> _service;
  QuestsTriggerObserver _questsTriggerObserver;
  Ref<BackTime::DelayedCall> _delayedCall;
  bool _hasDailyQuests = false;
  bool _hasGoals = false;
};
