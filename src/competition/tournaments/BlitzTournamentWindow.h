/*
 * Declares the window in which a kind of quick tournament is chosen, with its rows and info box,
 * and the mediator that joins them to the model. The window only hands out its parts: the selected
 * row is kept in the mediator, the queue and the block in the model. The arguments bring the
 * controller, from which OnShow takes model and events to make the mediator. The progress window
 * takes the same arguments, so a change to them concerns both windows.
 */
#pragma once

#include "competition/tournaments/BlitzTournamentController.h"
#include "competition/tournaments/CupWindow.h"
#include "framework/AbstractViewMediator.h"
#include "session/managers/BlitzTournamentManager.h"
#include "ui/states/ComponentWithStates.h"

// The names are enough here, as these types appear only in references and as template arguments.
// Code that calls their methods must include their headers.
class BlueTabBar;
class ButtonWithCost;
class Money;
class Payer;
class ProgressBarWithText;
class RewardsRender;

class BlitzTournamentWindowArgs final : public BaseWindowArgs {
 public:
  using State = BlitzTournamentManager::WindowState;

  BlitzTournamentWindowArgs(Ref<BlitzTournamentController> controller, State windowState)
      : Controller(std::move(controller)), WindowState(windowState) {}

  // Both fields are const, so what the window was opened with can still be relied on when the
  // mediator reads it back through WindowArgs().
  const Ref<BlitzTournamentController> Controller;
  /// How the player's tournament has ended, if it has just ended.
  const State WindowState;
};

class BlitzTournamentListElement final : public TournamentListElementOf<BlitzTournamentData> {
 public:
  void UpdateView() override;
};

// The values are given by hand and leave a gap after 0, so reordering the names doesn't change a
// number.
enum class BlitzTournamentInfoBoxState { UNKNOWN = 0, TOURNAMENT_VIEW = 3, IN_QUEUE = 4 };

/// The chosen kind of tournament, and the way in or out.
class BlitzTournamentInfoBox final : public ComponentWithStates<BlitzTournamentInfoBoxState> {
 public:
  void SetTitle(const std::string& title);
  void SetDescription(const std::string& text);
  /// How full the queue is.
  void SetParticipantsCount(uint32_t count, uint32_t maxCount);
  void RenderRewards(const std::vector<RewardData>& rewards);
  void SetPrice(const Ref<Payer>& payer, const Money& price);
  // One widget serves both purposes: SetPrice writes the cost on it, and the mediator listens to
  // its clicks and disables it during a block.
  ButtonWithCost& EnterTournamentButton() const { return *_priceButton; }
  /// Without a price, which nobody has twice.
  Button& LeaveButton() const { return *_leaveButton; }

 private:
  Authored<Text> _title{"_title"};
  Authored<Text> _description{"_description"};
  Authored<RewardsRender> _rewardsView{"_rewardsView"};
  Authored<ButtonWithCost> _priceButton{"_priceButton"};
  Authored<Button> _leaveButton{"_leaveButton"};
  Authored<ProgressBarWithText> _participants{"_participants"};
};

/// The kinds of quick tournaments. It can't be closed while the player waits for one or fights in one.
class BlitzTournamentWindow final
    : public CupListWindow<BlitzTournamentWindowArgs, BlitzTournamentListElement> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/BlitzTournament/BlitzTournamentWindow";

  BlitzTournamentInfoBox& InfoBox() const { return *_infoBox; }
  BlueTabBar& TabBar() const { return *_tabBar; }
  Button& RulesButton() const { return *_rulesButton; }

 private:
  void OnShow(BlitzTournamentWindowArgs& args) override;

  Authored<BlitzTournamentInfoBox> _infoBox{"_infoBox"};
  Authored<BlueTabBar> _tabBar{"_tabBar"};
  Authored<Button> _rulesButton{"_rulesButton"};
};

class BlitzTournamentViewMediator final
    : public AbstractCozyViewMediator<BlitzTournamentModel, BlitzTournamentEvents, BlitzTournamentController,
                                      BlitzTournamentWindow> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

 private:
  void SetupView(const Ref<BlitzTournamentWindow>& view) override;

  void TournamentListReceivedEventHandler();
  void TournamentInfoReceivedEventHandler();
  // Expects the info itself, so the caller has to make sure that there is some.
  void ResolveTournamentState(const BlitzTournamentModel::Info& info);
  void ShowQueue(const BlitzTournamentModel::Info& info);
  void TournamentSelectedEventHandler(const Ref<TournamentListElementBase>& element);
  void SelectListElement(const Ref<BlitzTournamentListElement>& element);
  void ShowWhatCanBeChosen();
  // Accepts null and then leaves the box as it was.
  void UpdateInfoBox(const Ref<BlitzTournamentData>& data);
  void EnterTournamentButtonClickHandler();
  void HandleQueueChanged();
  void FightersCountChangedEventHandler(uint32_t count);
  void StateChangedEventHandler(const Shared<protocol::blitz_tournaments::ProtoStateChangedEvt>& message);
  // Called once by SetupView with the model's present value, and from then on by the event.
  void BlockUIEventHandler(bool block);
  void ShowTournamentProgressWindow(BlitzTournamentWindowArgs::State windowState);

  // Null until a list with rows has come, and reset when a new list arrives. The handlers that
  // read data through it test it first.
  Ref<BlitzTournamentListElement> _selectedTournament;
};
