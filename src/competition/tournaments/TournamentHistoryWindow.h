/*
 * Declares a window that leafs through the rounds of a past cup, its box of facts about the whole
 * cup, and the mediator that drives both. The window draws the battles of a round and otherwise
 * just hands out its parts. The mediator keeps the history and the place in it, and listens to the
 * buttons.
 */
#pragma once

#include "competition/tournaments/TournamentBattles.h"
#include "competition/tournaments/TournamentsWindow.h"

/// Who has won, and what there was to win.
class TournamentHistoryInfoBox final : public Component {
 public:
  Text& Title() const { return *_title; }
  UserViewWithNickname& WinnerView() const { return *_winnerView; }
  TournamentBank& Bank() const { return *_bank; }
  // The viewers are given without the gladiators, who are not taken off here.
  void SetGladiatorsAndViewersCount(uint32_t gladiators, uint32_t viewers);

 private:
  Authored<Text> _title{"_title"};
  Authored<UserViewWithNickname> _winnerView{"_winnerView"};
  Authored<TournamentBank> _bank{"_bank"};
  Authored<Text> _gladiatorsCount{"_gladiatorsCount"};
  Authored<Text> _viewersCount{"_viewersCount"};
};

/// The last cup, round by round. It opens with the final.
class TournamentHistoryWindow final : public ClosableBaseWindow<TournamentsWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Tournaments/TournamentHistoryWindow";

  /// The battles of this round, counted from the first one.
  void Init(const Shared<protocol::tournaments::TournamentHistory>& history, int round, uint32_t maxHealth);
  TournamentHistoryInfoBox& InfoBox() const { return *_infoBox; }
  BlueTabBar& TabBar() const { return *_tabBar; }
  Button& RulesButton() const { return *_rulesButton; }
  Button& NextButton() const { return *_nextButton; }
  Button& PrevButton() const { return *_prevButton; }
  Text& TournamentStatus() const { return *_tournamentStatus; }
  // At most one of these two is shown, and only with the final.
  SceneObject& WinImage() const { return *_winImage; }
  SceneObject& LoseImage() const { return *_loseImage; }

 private:
  void OnShow(TournamentsWindowArgs& args) override;

  Authored<TournamentBracket> _bracket{"_bracket"};
  Authored<TournamentHistoryInfoBox> _infoBox{"_infoBox"};
  Authored<BlueTabBar> _tabBar{"_tabBar"};
  Authored<Button> _rulesButton{"_rulesButton"};
  Authored<Button> _nextButton{"_nextButton"};
  Authored<Button> _prevButton{"_prevButton"};
  Authored<Text> _tournamentStatus{"_tournamentStatus"};
  Authored<SceneObject> _winImage{"_winImage"};
  Authored<SceneObject> _loseImage{"_loseImage"};
};

class TournamentHistoryViewMediator final
    : public AbstractCozyViewMediator<TournamentsModel, TournamentsEvents, TournamentsController,
                                      TournamentHistoryWindow> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

 private:
  void SetupView(const Ref<TournamentHistoryWindow>& view) override;
  void ShowCup();
  // Redraws what depends on _index, so it has to follow each change of it.
  void ShowRound();
  void HandlePrev();
  void HandleNext();

  /// A newer one that is asked for opens a window of its own.
  Shared<protocol::tournaments::TournamentHistory> _history;
  // Set in ShowCup from the row of the cup's kind, and the same for all rounds.
  uint32_t _maxHealth = 0;
  // Runs from 0, the first round, up to the final, against the numbers in the titles, where the
  // final is 1.
  int _index = 0;
};
