#pragma once

#include <map>

#include "combat/core/AbstractCombatViewMediator.h"
#include "combat/core/CombatEventStatisticsObserver.h"
#include "competition/themeduel/ThemeDuelCombat.h"
#include "engine/ui/Button.h"

class ThemeDuels;
namespace protocol::combat {
class ProtoRequestCombatAns;
class ProtoThemeScoreChangedEvt;
}  // namespace protocol::combat
namespace protocol::dic {
class ThemeDuelDic;
}
namespace protocol::themeduel {
class ProtoThemeDuelStateChangedEvt;
}

class ThemeDuelCombatEvents final : public CombatEvents {
 public:
  /// So many points has this player now.
  Event<uint64_t, uint64_t> ThemeScoreChangedEvent;
  /// Whether there are still fights behind this one.
  Event<bool> RunNextCombatAbilityChangedEvent;
};

/// Counts the event's points, too.
class ThemeDuelCombatEventStatisticsObserver final : public CombatEventStatisticsObserver {
 public:
  using CombatEventStatisticsObserver::CombatEventStatisticsObserver;

  /// Of either player, if it is another sum than before.
  Event<int64_t> OnScoreChanged;

 private:
  void ListenEvents() override;
  void HandleThemeScoreChangedEvent(uint64_t userId, uint64_t score);

  int64_t _score = 0;
};

class ThemeDuelCombatModel final : public CombatModel {
 public:
  ThemeDuelCombatModel(Ref<CombatDependencies> dependencies, Ref<BackTime> await, Ref<UserData> loggedUser,
                       Ref<UserData> user);
  ~ThemeDuelCombatModel() override;

  Shared<protocol::ResourceSet> GetNextCombatCost() const override;
  const Ref<ThemeDuels>& Event() const { return _event; }
  /// The event to which the fight belongs; empty if there was none.
  const Row<protocol::dic::ThemeDuelDic>& EventDic() const { return _eventDic; }
  /// It still runs.
  bool IsEventCurrent() const;

  ThemeDuelCombat::Way MatchmakingWay{};
  std::map<uint64_t, uint64_t> ThemeDuelScoreByPlayerId;

 private:
  Ref<ThemeDuels> _event;
  Row<protocol::dic::ThemeDuelDic> _eventDic;
};

class ThemeDuelCombatController final
    : public ModeController<CombatController, ThemeDuelCombatModel, ThemeDuelCombatEvents> {
 public:
  using ModeController::ModeController;

  /// What analytics is told of the fight comes from it.
  void Count(ThemeDuelCombatEventStatisticsObserver& observer);

 private:
  void HandleRun() override;
  void RequestFight() override;
  void AddCombatServiceEventsHandlers() override;
  void HandleJoinToCombatInfoChanged() override;
  bool TryHandleJoinError(int32_t errorCode) override;
  void HandleGameOverInfoChanged(const GameOverData& gameOver) override;

  void HandlePutJoinServiceRequest(AnswerToken<protocol::combat::ProtoRequestCombatAns>& token);
  void HandleThemeScore(const Shared<protocol::combat::ProtoThemeScoreChangedEvt>& news);
  void HandleEventState(const protocol::themeduel::ProtoThemeDuelStateChangedEvt& news);
  void OnScoreChanged(int64_t score);
  void OnTurn(bool isPlayerStep);
  uint64_t OpponentId() const;

  int64_t _startBalance = 0;
  int64_t _gameBalance = 0;
  /// 0: none is told of.
  int32_t _duelId = 0;
  int32_t _numSteps = 0;
  int64_t _startTs = 0;
  /// How often so many points were won at once.
  std::map<int32_t, int32_t> _eventStoneMatchesMap;
};

/// The scene of a fight of two, with the points of both.
class ThemeDuelCombatView final : public OneOnOneCombatView {
 public:
  void SetPoints(bool isLeft, const std::string& text);
  void SetPointsIcon(const std::string& assetId);
  /// They give way to the result.
  void ShowThemeDuelPoints(bool isShown);
  Button& TdShopButton() const { return *_tdShopButton; }

 private:
  Authored<Text> _themeDuelPointsLeft{"_themeDuelPointsLeft"};
  Authored<Text> _themeDuelPointsRight{"_themeDuelPointsRight"};
  AuthoredList<GameImage> _pointsIcons{"_pointsIcons"};
  AuthoredList<SceneObject> _themeDuelPoints{"_themeDuelPoints"};
  Authored<Button> _tdShopButton{"_tdShopButton"};
};

class ThemeDuelCombatViewMediator final
    : public ModeMediator<OneOnOneCombatViewMediator, ThemeDuelCombatModel, ThemeDuelCombatEvents,
                          ThemeDuelCombatController, ThemeDuelCombatView> {
 public:
  using ModeMediator::ModeMediator;

 private:
  void SetupView(const Ref<AbstractCombatView>& view) override;
  void HandleInitEvent() override;
  void AddGameProcessEventsHandlers() override;
  Ref<CombatWaitingWindowComponent> ShowAwaitCombatWindow(const Ref<BackTime>& backTime) override;
  void HandleGameOver() override;
  void HandleGameOverShown(const GameOverViewRef& gameOverView) override;
  Callback<void()> WayBack() override;
  Callback<void()> NextCombat() override;

  void ShowScore(uint64_t userId, uint64_t score);
  void ShowNextButton(bool isShown);
  void HandleTdShopButtonClickEvent();

  /// The purse before this fight: it holds the points already when the result is shown.
  int64_t _balance = 0;
  bool _leadsToShop = false;
};
