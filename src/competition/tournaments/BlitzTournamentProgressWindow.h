/*
 * Declares the window that shows a running or ended quick tournament, with its battle rows and
 * info box, and the mediator that fills them. The window hands out its parts by reference and has
 * calls for switching to an end page, while the mediator is bound to the tournament's model,
 * events and controller. Init returns the battle rows, and the mediator has a field of that same
 * type to hold them between events.
 */
#pragma once

#include "competition/tournaments/BattleInfoListElementBase.h"
#include "competition/tournaments/BlitzTournamentWindow.h"
#include "competition/tournaments/TournamentBracket.h"

class AbstractBacktimeView;
class GameAssetViewRawImage;
namespace protocol::blitz_tournaments {
class BattleInfo;
class FighterInfo;
}  // namespace protocol::blitz_tournaments

/// A fighter of a quick tournament.
class PlayerBattleView final : public PlayerBattleViewBase {
 public:
  void Init(const Shared<protocol::blitz_tournaments::FighterInfo>& fighter);

 private:
  uint32_t TotalHealth() const override;

  // Starts out empty, so whatever reads the fighter has to come after Init.
  Shared<protocol::blitz_tournaments::FighterInfo> _fighter;
};

/// There is nothing to bet: a press on a fighter does nothing.
class BattleInfoListElement final
    : public BattleInfoListElementBase<PlayerBattleView, Shared<protocol::blitz_tournaments::BattleInfo>> {
 public:
  void Init(const Battle& info) override;

 private:
  void HandlePlayerClicked(PlayerBattleViewBase&) override {}
};

// BRACKET stands for a tournament still going on, the two pages for its endings. UNKNOWN is 0,
// which is what a zero-initialized state holds.
enum class BlitzTournamentBracketInfoBoxState { UNKNOWN, LOSE_PAGE, WIN_PAGE, BRACKET };

/// Who comes next, what can be won, or how it has ended.
class BlitzTournamentBracketInfoBox final : public ComponentWithStates<BlitzTournamentBracketInfoBoxState> {
 public:
  Text& Title() const { return *_title; }
  Text& Description() const { return *_description; }
  RewardsRender& Rewards() const { return *_rewards; }
  /// Shows the next opponent.
  SceneObject& Banner() const { return *_banner; }
  GameAssetViewRawImage& Opponent() const { return *_opponent; }

 private:
  // Each part is given its name as a string as well, so renaming the member alone leaves the
  // string behind.
  Authored<Text> _title{"_title"};
  Authored<Text> _description{"_description"};
  Authored<RewardsRender> _rewards{"_rewards"};
  Authored<SceneObject> _banner{"_banner"};
  Authored<GameAssetViewRawImage> _opponent{"_opponent"};
};

/// The present round of the player's quick tournament, or how it has ended for him.
class BlitzTournamentProgressWindow final : public CupWindow<BlitzTournamentWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/BlitzTournament/BlitzTournamentProgressWindow";

  using Elements = std::vector<Ref<BattleInfoListElement>>;

  // The rows come back as strong references, so the caller may keep them beyond the call.
  Elements Init(const Shared<BlitzTournamentModel::Info>& tournamentInfo);
  void ShowWinPage();
  /// With the player's own figure.
  void ShowLosePage(const UserData& user);

  BlitzTournamentBracketInfoBox& InfoBox() const { return *_infoBox; }
  BlueTabBar& TabBar() const { return *_tabBar; }
  Button& RulesButton() const { return *_rulesButton; }
  AbstractBacktimeView& Timer() const { return *_timer; }
  Text& TournamentStatus() const { return *_tournamentStatus; }
  Text& RoundStatus() const { return *_roundStatus; }

 private:
  // The arguments are of the same type as those of the list window, which passes on its own
  // controller. Both windows therefore work on one model.
  void OnShow(BlitzTournamentWindowArgs& args) override;
  void ShowEndPage(const char* annotation, const char* button);
  // A press closes with the reason `button`, unlike the `unknown` that BlitzTournaments gives when
  // it clears the window away itself.
  void HandleButton() { Close(WindowCloseReason::button); }

  Authored<TournamentBracket> _bracket{"_bracket"};
  Authored<BlitzTournamentBracketInfoBox> _infoBox{"_infoBox"};
  Authored<BlueTabBar> _tabBar{"_tabBar"};
  Authored<SceneObject> _endPage{"_endPage"};
  Authored<SceneObject> _cup{"_cup"};
  Authored<GameAssetViewRawImage> _loser{"_loser"};
  Authored<Button> _rulesButton{"_rulesButton"};
  Authored<AbstractBacktimeView> _timer{"_timer"};
  Authored<Text> _tournamentStatus{"_tournamentStatus"};
  Authored<Text> _roundStatus{"_roundStatus"};
  Authored<Text> _annotation{"_annotation"};
  Authored<Button> _button{"_button"};
  Authored<Text> _buttonText{"_buttonText"};
};

class BlitzTournamentProgressMediator final
    : public AbstractCozyViewMediator<BlitzTournamentModel, BlitzTournamentEvents, BlitzTournamentController,
                                      BlitzTournamentProgressWindow> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

 private:
  void SetupView(const Ref<BlitzTournamentProgressWindow>& view) override;

  void ResolveWindowState();
  void DefineTournamentState();
  void LoadWaitingWindow();
  void LoadGridWindow();
  void LoadWinPage();
  void LoadLosePage();
  void UpdateGeneralView();
  void ShowKind(const char* descriptionKey);
  void RenderRewards();
  /// None if the player fights nobody in this round.
  Ref<UserData> Opponent() const;
  void HealthChangedEventHandler(const Shared<protocol::blitz_tournaments::ProtoHealthChangedEvt>& message);
  void BlockUIEventHandler(bool block);

  // Has the type that the window's Init returns, and is empty until rows are put in.
  BlitzTournamentProgressWindow::Elements _listElements;
};
