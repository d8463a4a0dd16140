#pragma once

#include "competition/tournaments/TournamentBattles.h"
#include "competition/tournaments/TournamentsWindow.h"

class MultilineTextList;

enum class TournamentProgressInfoBoxState { NO_TOURNAMENT = 0, DO_BETS = 2, BATTLE = 3, WAITING = 4 };

/// What a gladiator fights for, or what a viewer may win.
class TournamentProgressInfoBox final : public ComponentWithStates<TournamentProgressInfoBoxState> {
 public:
  Text& Title() const { return *_title; }
  Text& Description() const { return *_description; }
  Text& Annotation() const { return *_annotation; }
  TournamentBank& Bank() const { return *_bank; }
  MultilineTextList& MultilineInfo() const { return *_multilineInfo; }
  void ShowAnnotation(const std::string& text);

 private:
  Authored<Text> _title{"_title"};
  Authored<Text> _description{"_description"};
  Authored<Text> _annotation{"_annotation"};
  Authored<TournamentBank> _bank{"_bank"};
  Authored<MultilineTextList> _multilineInfo{"_multilineInfo"};
};

/// The present round of the player's tournament. A gladiator can't close it before he has lost, nor can a
/// viewer while bets are placed.
class TournamentProgressWindow final : public CupWindow<TournamentsWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Tournaments/TournamentProgressWindow";

  using Elements = TournamentBattleInfoListElement::Elements;

  /// Those who fight in this round, or have just lost in it.
  Elements Init(const TournamentData& tournament);
  BlueTabBar& TabBar() const { return *_tabBar; }
  Button& RulesButton() const { return *_rulesButton; }
  TournamentProgressInfoBox& InfoBox() const { return *_infoBox; }
  AbstractBacktimeView& Timer() const { return *_timer; }
  Text& TournamentStatus() const { return *_tournamentStatus; }
  Text& TournamentState() const { return *_tournamentState; }
  SceneObject& WinImage() const { return *_winImage; }
  SceneObject& LoseImage() const { return *_loseImage; }

 private:
  void OnShow(TournamentsWindowArgs& args) override;

  Authored<TournamentBracket> _bracket{"_bracket"};
  Authored<BlueTabBar> _tabBar{"_tabBar"};
  Authored<Button> _rulesButton{"_rulesButton"};
  Authored<TournamentProgressInfoBox> _infoBox{"_infoBox"};
  Authored<AbstractBacktimeView> _timer{"_timer"};
  Authored<Text> _tournamentStatus{"_tournamentStatus"};
  Authored<Text> _tournamentState{"_tournamentState"};
  Authored<SceneObject> _winImage{"_winImage"};
  Authored<SceneObject> _loseImage{"_loseImage"};
};

class TournamentProgressViewMediator final
    : public AbstractCozyViewMediator<TournamentsModel, TournamentsEvents, TournamentsController,
                                      TournamentProgressWindow> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

 private:
  using State = protocol::tournaments::StateInfo;

  void SetupView(const Ref<TournamentProgressWindow>& view) override;
  void ResetView(const Ref<TournamentProgressWindow>& view) override;

  /// Closes the window if there is no round any more.
  void Initialise();
  void ShowHeader(const TournamentData& tournament);
  void ShowBattles(const TournamentData& tournament);
  void ShowGladiator(const TournamentData& tournament);
  void ShowNextBattle(const TournamentData& tournament, const protocol::tournaments::Fighter& own);
  void ShowViewer(const TournamentData& tournament);
  void ShowChoice(const TournamentData& tournament);
  void ShowFateOf(const TournamentData& tournament, uint64_t chosen);
  /// What a viewer has bet, and what he may win by it.
  void ShowStake(uint64_t chosen);
  void HandleChosen(uint64_t chosen);
  void ShowShare();
  /// What the bets on a gladiator bring him.
  void ShowGain(const TournamentData& tournament, const protocol::tournaments::Fighter& fighter);
  void ShowBets(const TournamentData& tournament, const protocol::tournaments::Fighter& fighter);

  Ref<TournamentBattleInfoListElement> BattleOf(uint64_t userId) const;
  /// None if he isn't in the bracket.
  Ref<TournamentPlayerBattleView> ViewOf(uint64_t userId) const;
  Ref<TournamentPlayerBattleView> OpponentOf(uint64_t userId) const;

  void HandleWatch(const Ref<UserData>& gladiator) { Controller()->WatchCombat(gladiator); }
  void HandlePlayerClicked(TournamentPlayerBattleView& view);
  void HandleHealthChanged(const Shared<protocol::tournaments::ProtoHealtChangedEvt>& message);
  void HandleBetChanged(const Shared<protocol::tournaments::ProtoBetChangedOnPlayerEvt>& message);
  void HandleStateChanged(const Shared<protocol::tournaments::ProtoStateChangedEvt>& message);
  void HandleCombatComplete(const Shared<protocol::tournaments::ProtoCurrentTnmCombatCompleteEvt>& message);

  TournamentProgressWindow::Elements _listElements;
  /// In which the viewer has bet on somebody; 0 before.
  uint32_t _chosenRound = 0;
};
