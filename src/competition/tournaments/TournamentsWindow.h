/*
 * Declares the tournament window, the components inside it and the mediator that drives them. The
 * components only display what they are given and report clicks; the mediator passes data from the
 * model to them and requests to the controller. The window creates the mediator when it is shown,
 * with the controller taken from its arguments. BetControlView is the one part with rules of its
 * own, as it decides whether an amount may be staked at all.
 */
#pragma once

#include "competition/tournaments/CupWindow.h"
#include "competition/tournaments/TournamentsController.h"
#include "data/cost/Money.h"
#include "engine/ui/Text.h"
#include "framework/AbstractViewMediator.h"
#include "ui/states/ComponentWithStates.h"

class AbstractBacktimeView;
class BlueTabBar;
class ButtonWithCost;
class NumbersInput;
class Price;
class PriceItemRenderer;
class TournamentBank;
namespace players {
class UserView;
}

// Shared by this window and the progress and history windows that it opens, so all of them work on
// the same controller and model. Which tournament is meant is not passed here but read from the
// model.
class TournamentsWindowArgs final : public BaseWindowArgs {
 public:
  explicit TournamentsWindowArgs(Ref<TournamentsController> controller) : Controller(std::move(controller)) {}

  const Ref<TournamentsController> Controller;
};

class TournamentListElement final : public TournamentListElementOf<TournamentData> {
 public:
  // Reads everything afresh from the tournament's data, so it can be called again after a change
  // of state.
  void UpdateView() override;

 private:
  Authored<Text> _status{"_status"};
  Authored<AbstractBacktimeView> _timer{"_timer"};
};

/// The player's stake, and what others have staked.
class BetControlView final : public Component {
 public:
  // Has to run before the two updates below are of use, since it fixes the currency and the
  // minimum. Calling it again for another tournament replaces both but doesn't reset the number
  // entered.
  void Init(const protocol::ResourceSet& gladiatorsBet, const protocol::ResourceSet& viewersBet,
            const protocol::ResourceSet& playerBet);
  // Changes the display only; the least total that can be staked stays that of Init.
  void UpdateGladiatorsBet(const protocol::ResourceSet& bet);
  // Expects the whole stake so far, not the latest addition, and judges the entered number again.
  void UpdatePlayerBet(const protocol::ResourceSet& bet);
  Text& PlayerStatus() const { return *_playerStatus; }

  /// He wants to stake so much, or so much more.
  Event<const protocol::ResourceSet&> BetAddedEvent;

  void Awake() override;

 private:
  void ShowPrice();
  void HandleClicked();
  // In units of _currency; other resources in the stake don't count.
  double CurrentBet() const;
  /// So much, or so much more, is enough.
  bool CanStake() const;

  Authored<NumbersInput> _input{"_input"};
  Authored<ButtonWithCost> _priceButton{"_priceButton"};
  Authored<Price> _gladiatorsBet{"_gladiatorsBet"};
  Authored<Price> _viewersBet{"_viewersBet"};
  Authored<Price> _playerBet{"_playerBet"};
  Authored<SceneObject> _playerLine{"_playerLine"};
  Authored<PriceItemRenderer> _validationRenderer{"_validationRenderer"};
  Authored<Text> _playerStatus{"_playerStatus"};
  // The input, the price and the player's stake are all counted in this one currency.
  MoneyType _currency = MoneyType::CRYSTALS;
  // Lowest total of old stake and addition, in _currency. The comparison includes the limit
  // itself.
  double _minBetValue = 0;
};

class UserViewWithNickname final : public Component {
 public:
  void Init(const Ref<UserData>& user);

 private:
  Authored<players::UserView> _userView{"_userView"};
  Authored<Text> _nickname{"_nickname"};
};

/// Those of `TournamentStates`.
enum class TournamentInfoBoxState {
  // The order of these values carries meaning, because the server's state number is cast to this
  // type. A value put in between would shift those after it and show the wrong state.
  NO_TOURNAMENT,
  COLLECT_BETS,
  DO_BETS,
  BATTLE,
  WAITING,
  FINISHED,
  CANCELED
};

/// The chosen tournament.
class TournamentInfoBox final : public ComponentWithStates<TournamentInfoBoxState> {
 public:
  Text& Title() const { return *_title; }
  Text& Description() const { return *_description; }
  Text& Status() const { return *_status; }
  // Filled only when there is a previous winner; otherwise it is hidden and keeps its old
  // contents.
  UserViewWithNickname& WinnerView() const { return *_winnerView; }
  TournamentBank& Bank() const { return *_bank; }
  ::BetControlView& BetControlView() const { return *_betControlView; }
  void SetParticipantsCount(uint32_t count);

 private:
  Authored<Text> _title{"_title"};
  Authored<Text> _description{"_description"};
  Authored<Text> _status{"_status"};
  Authored<Text> _participantsCount{"_participantsCount"};
  Authored<UserViewWithNickname> _winnerView{"_winnerView"};
  Authored<TournamentBank> _bank{"_bank"};
  Authored<::BetControlView> _betControlView{"_betControlView"};
};

/// The gladiators' tournaments. Who has placed a stake can't close it before bets are closed.
class TournamentsWindow final : public CupListWindow<TournamentsWindowArgs, TournamentListElement> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Tournaments/TournamentsWindow";

  BlueTabBar& TabBar() const { return *_tabBar; }
  Button& RulesButton() const { return *_rulesButton; }
  TournamentInfoBox& InfoBox() const { return *_infoBox; }
  Button& HistoryButton() const { return *_historyButton; }
  Button& InTournamentButton() const { return *_inTournamentButton; }
  Button& QuitButton() const { return *_quitButton; }

 private:
  void OnShow(TournamentsWindowArgs& args) override;

  Authored<BlueTabBar> _tabBar{"_tabBar"};
  Authored<Button> _rulesButton{"_rulesButton"};
  Authored<TournamentInfoBox> _infoBox{"_infoBox"};
  Authored<Button> _historyButton{"_historyButton"};
  Authored<Button> _inTournamentButton{"_inTournamentButton"};
  Authored<Button> _quitButton{"_quitButton"};
};

// Connects model, controller and window while the window is open. The handlers for clicks send
// requests, and those for events redraw, so what is shown changes mostly through events and not at
// the click itself.
class TournamentsViewMediator final
    : public AbstractCozyViewMediator<TournamentsModel, TournamentsEvents, TournamentsController,
                                      TournamentsWindow> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

 private:
  void SetupView(const Ref<TournamentsWindow>& view) override;
  void ResetView(const Ref<TournamentsWindow>& view) override;

  void HandleList();
  void HandleElementClicked(const Ref<TournamentListElementBase>& element);
  void SelectElement(const Ref<TournamentListElement>& element);
  // Null if no element has this type, which callers have to check.
  Ref<TournamentListElement> ElementOf(uint32_t typeId) const;
  void ShowTournament(const Ref<TournamentData>& tournament);
  /// With the ways out that it leaves him.
  void ShowPlayerStatus();
  // Not a plain query: it also sets the visibility of the quit and watch buttons.
  bool DetermineIfPlayerCanLeave(const protocol::tournaments::StateInfo& state);
  // Opens the progress window only for a participant who can't leave, and not if it is open
  // already.
  void ResolveTournamentState(const protocol::tournaments::StateInfo& state, uint32_t typeId);
  void ShowProgressWindow(uint32_t typeId);
  void BlockUIIfNeeded();

  void HandleInTournament();
  void HandleQuit();
  void HandleHistory();
  // Answers the history event, not the click, and opens no window for a history without rounds.
  void ShowHistory();
  void HandleBet(const protocol::ResourceSet& bet);
  void HandleBetAdded();
  void HandleBetChanged(const Shared<protocol::tournaments::ProtoBetChangedEvt>& message);
  void HandleStateChanged(const Shared<protocol::tournaments::ProtoStateChangedEvt>& message);

  // Null before the first list arrives and while the list is empty, so handlers that can run then
  // must check it. It always belongs to the list now shown, since HandleList clears it before
  // choosing anew.
  Ref<TournamentListElement> _selectedTournament;
};
