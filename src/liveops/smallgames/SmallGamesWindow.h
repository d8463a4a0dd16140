/*
 * Declares the slot machine window and the mediator that drives it. The window hands out its parts
 * and switches between two sets of wheels, but decides nothing about spins. The mediator, made
 * when the window is shown, connects those parts with the model, its events and the controller,
 * and keeps the wheels of the chosen machine at hand.
 */
#pragma once

#include "engine/motion/Motions.h"
#include "framework/AbstractViewMediator.h"
#include "framework/time/DelayedCall.h"
#include "liveops/smallgames/PrizeViews.h"
#include "liveops/smallgames/SlotWheelsView.h"
#include "liveops/smallgames/SmallGamesWindowArgs.h"
#include "liveops/smallgames/SpinButtonView.h"
#include "ui/progress/ProgressBar.h"
#include "ui/tabs/TabBar.h"
#include "ui/windows/ClosableBaseWindow.h"

/// The slot machines, a tab for each.
class SmallGamesWindow final : public ClosableBaseWindow<SmallGamesWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/SmallGames/SmallGamesWindow";
  using SlotMachineType = protocol::small_games::SlotMachineType;

  LastJackpotsView& LastJackpots() const { return *_lastJackpots; }
  SmallGamesResourceRenderer& Jackpot() const { return *_jackpotRenderer; }
  ::SpinButtonView& SpinButtonView() const { return *_spinButtonView; }
  ::RewardsDisplay& RewardsDisplay() const { return *_rewards; }
  ::TabBar& TabBar() const { return *_tabBar; }
  Button& WinningCombinationsButton() const { return *_winningCombinationsButton; }
  /// Over the wheels.
  Button& AreaButton() const { return *_areaButton; }
  /// The machine's: "Spin", "Win" and "Jackpot".
  Motions& Lights() const { return *_lights; }
  void PullLever() { _lever->Trigger("Pull"); }

  /// Each machine has wheels of its own; the other's are hidden.
  SlotWheelsView& ShowWheels(SlotMachineType type);
  /// The countdown to the next free spin; without one it is hidden.
  void ShowTimer(uint64_t durationMs, uint64_t secondsLeft);
  // Hides the root, and with it the countdown beneath; ShowTimer switches it on again.
  void HideTimer() { _timerRoot->SetActive(false); }

 private:
  void OnShow(SmallGamesWindowArgs& args) override;

  Authored<LastJackpotsView> _lastJackpots{"_lastJackpots"};
  Authored<SmallGamesResourceRenderer> _jackpotRenderer{"_jackpotRenderer"};
  Authored<::SpinButtonView> _spinButtonView{"_spinButtonView"};
  Authored<::RewardsDisplay> _rewards{"_rewards"};
  Authored<ProgressBarWithTimer> _timer{"_timer"};
  Authored<SceneObject> _timerRoot{"_timerRoot"};
  Authored<::TabBar> _tabBar{"_tabBar"};
  Authored<Button> _winningCombinationsButton{"_winningCombinationsButton"};
  Authored<Button> _areaButton{"_areaButton"};
  Authored<Motions> _lights{"_lights"};
  Authored<Motions> _lever{"_lever"};
  // ShowWheels leaves exactly one of these two active.
  Authored<SlotWheelsView> _diamondWheels{"_diamondWheels"};
  Authored<SlotWheelsView> _onyxWheels{"_onyxWheels"};
};

// Lives between SetupView and Dispose. What it shows comes from the model, so its handlers can
// redraw at any time and in any order once a machine is selected.
class SmallGamesViewMediator final : public AbstractCozyViewMediator<SmallGamesModel, SmallGamesEvents,
                                                                     SmallGamesController, SmallGamesWindow> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;
  void Dispose() override;

 private:
  using SlotMachineType = protocol::small_games::SlotMachineType;

  void SetupView(const Ref<SmallGamesWindow>& view) override;

  void HandleTabChanged();
  void SelectMachine(SlotMachineType type);
  // Takes the handlers off the current wheels and forgets them; it does nothing if there are none.
  void LeaveWheels();
  void HandleVisitRegistered();
  // Does nothing while the wheels turn, so it has to be called again once they stop.
  void ShowJackpot();
  void HandleLastJackpot(SlotMachineType type);
  void ShowWinningCombinations();

  void HandleFreeAttempts();
  // Also schedules or cancels the next request for free attempts.
  void UpdateTimer();
  void RequestFreeAttempts();
  void HandleAttemptsCountChanged(uint32_t count);
  void ShowSpinButton();

  void HandleSpinButton();
  // Unlike the spin button, a tap on the area never launches a spin.
  void StopSpin() { _wheels->StopSpin(); }
  // Without a spin only the button is refreshed, and WheelResult isn't read.
  void HandleWheelResult(SlotMachineType type, bool isSpun);
  void HandleWheelsStopped();
  void ShowWin();
  // Reads WheelResult, so a spin must have been answered before; the type tells whose free
  // attempts to check.
  void ShowPrizes(SlotMachineType type);

  void HandleTakeButton();
  void HandleLastDrop();
  void ShowDropCount();

  // The visible machine's wheels, set by SelectMachine. Most handlers use them unchecked, so a
  // machine must be selected before they run.
  Ref<SlotWheelsView> _wheels;
  // Fires when the current machine's countdown ends and asks for the free attempts of both.
  Ref<BackTime::DelayedCall> _nextFreeSpin;
  /// The storage opens as soon as it is known what lies there.
  bool _takeButtonClicked = false;
};
