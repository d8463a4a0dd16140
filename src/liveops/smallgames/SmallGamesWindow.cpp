/*
 * Runs the slot machine window: the mediator listens to the model's events, passes clicks to the
 * controller and redraws from the model. A press on the spin button asks for a spin, the result
 * starts the wheels, and prizes are shown when they stop. If the player has changed tabs
 * meanwhile, the prizes appear at once without turning wheels. Jackpot news for the spinning
 * machine is held back until then, so it can't give the result away. SelectMachine moves the
 * handlers from one set of wheels to the other.
 */
#include "liveops/smallgames/SmallGamesWindow.h"

#include <algorithm>

#include "engine/ui/RectTransform.h"
#include "framework/app/IApp.h"
#include "framework/locale/GameLocalization.h"
#include "liveops/smallgames/RewardsStorageWindow.h"
#include "liveops/smallgames/WinningCombinationsWindow.h"
#include "player/purse/CoinFlight.h"
#include "protocol/Common.pb.h"
#include "protocol/ConstsRewards.pb.h"
#include "protocol/DicSmallGames.pb.h"
#include "protocol/ModSmallGames.pb.h"
#include "session/audio/PlaySound.h"
#include "ui/toasts/ToastController.h"
#include "ui/windows/PopupController.h"

using GameLocalization::GetTranslation;
using protocol::small_games::CLOVER_SYMBOL;
using protocol::small_games::DIAMOND_MACHINE;
using protocol::small_games::ONYX_MACHINE;
using Self = SmallGamesViewMediator;

// The window

void SmallGamesWindow::OnShow(SmallGamesWindowArgs& args) {
  ClosableBaseWindow::OnShow(args);
  const auto& controller = args.Controller;
  Own(Make<SmallGamesViewMediator>(this, controller->Model(), controller->Events(), controller));
}

SlotWheelsView& SmallGamesWindow::ShowWheels(SlotMachineType type) {
  _diamondWheels->GetObject().SetActive(type == DIAMOND_MACHINE);
  _onyxWheels->GetObject().SetActive(type != DIAMOND_MACHINE);
  return type == DIAMOND_MACHINE ? *_diamondWheels : *_onyxWheels;
}

void SmallGamesWindow::ShowTimer(uint64_t durationMs, uint64_t secondsLeft) {
  _timerRoot->SetActive(true);
  _timer->Init(durationMs, secondsLeft);
}

// Opening, and choosing a machine

void Self::SetupView(const Ref<SmallGamesWindow>& view) {
  // Handlers are in place before SelectMachine and RegisterVisit send requests further down, so an
  // early answer isn't missed.
  Listen(Events(), &SmallGamesEvents::VisitRegisteredEvent, {this, &Self::HandleVisitRegistered});
  Listen(Events(), &SmallGamesEvents::JackpotRequestedEvent, {this, &Self::ShowJackpot});
  Listen(Events(), &SmallGamesEvents::LastJackpotRequestedEvent, {this, &Self::HandleLastJackpot});
  Listen(Events(), &SmallGamesEvents::WheelResultReceivedEvent, {this, &Self::HandleWheelResult});
  Listen(Events(), &SmallGamesEvents::FreeAttemptsRequestedEvent, {this, &Self::HandleFreeAttempts});
  Listen(Events(), &SmallGamesEvents::LastDropRequestedEvent, {this, &Self::HandleLastDrop});
  Listen(Events(), &SmallGamesEvents::RewardSlotMachineNotificationsCountChangedEvent,
         {this, &Self::ShowDropCount});

  view->SpinButtonView().SpinButton().ClickedEvent += {this, &Self::HandleSpinButton};
  view->AreaButton().ClickedEvent += {this, &Self::StopSpin};
  view->SpinButtonView().AttemptsCountChangedEvent += {this, &Self::HandleAttemptsCountChanged};
  view->RewardsDisplay().TakeButton().ClickedEvent += {this, &Self::HandleTakeButton};
  view->WinningCombinationsButton().ClickedEvent += {this, &Self::ShowWinningCombinations};

  // Must exist before SelectMachine, which reaches UpdateTimer and sets or cancels this call.
  _nextFreeSpin = Make<BackTime::DelayedCall>(this, &Self::RequestFreeAttempts);
  view->TabBar().Init<SlotMachineType>({{GetTranslation("SMALL_GAMES/DIAMONDS"), DIAMOND_MACHINE},
                                        {GetTranslation("SMALL_GAMES/ONYXES"), ONYX_MACHINE}});
  // Selected before HandleTabChanged is attached, as SelectMachine is called directly below.
  view->TabBar().SelectByIndex(Model()->CurrentSlotMachineType == ONYX_MACHINE ? 1 : 0, true);
  view->TabBar().ChangeEvent += {this, &Self::HandleTabChanged};
  SelectMachine(Model()->CurrentSlotMachineType);
  ShowDropCount();
  Controller()->RegisterVisit();
}

void Self::Dispose() {
  // Still empty if the view was never set up.
  if (_nextFreeSpin) {
    _nextFreeSpin->Dispose();
  }
  LeaveWheels();
  AbstractCozyViewMediator::Dispose();
}

void Self::LeaveWheels() {
  // Emptying the member first makes a second call harmless. The wheels belong to the window, so
  // the handlers have to be taken off here, or coming back to this machine would attach them
  // twice.
  if (const auto wheels = std::exchange(_wheels, {})) {
    wheels->WheelsStoppedSpinningEvent -= {this, &Self::HandleWheelsStopped};
    wheels->StoppingEvent -= {this, &Self::ShowSpinButton};
  }
}

void Self::HandleTabChanged() {
  const auto type = View()->TabBar().SelectedValue<SlotMachineType>();
  // Choosing the open tab again must not abort a running spin.
  if (type != Model()->CurrentSlotMachineType) {
    SelectMachine(type);
  }
}

void Self::SelectMachine(SlotMachineType type) {
  if (_wheels) {
    // Done while the model still names the old machine, so a handler that runs during the abort
    // reads the right one.
    _wheels->AbortSpin();
    LeaveWheels();
  }
  // Set before the steps below, which read CurrentMachine().
  Model()->CurrentSlotMachineType = type;
  _wheels = Ref<SlotWheelsView>(&View()->ShowWheels(type));
  _wheels->Init();
  View()->Lights().Trigger("Spin");
  _wheels->WheelsStoppedSpinningEvent += {this, &Self::HandleWheelsStopped};
  _wheels->StoppingEvent += {this, &Self::ShowSpinButton};
  View()->SpinButtonView().Init(Model()->CurrentMachine().Dic);
  ShowJackpot();
  Controller()->GetFreeAttempts(type);
  Controller()->GetJackpotInfo();
  // Draws what the model already knows, without waiting for the requests above.
  HandleFreeAttempts();
}

void Self::HandleVisitRegistered() {
  RequestFreeAttempts();
  Controller()->GetLastJackpotInfos();
  Controller()->GetJackpotInfo();
}

void Self::ShowJackpot() {
  if (_wheels->IsSpinning()) {
    // It would tell what is won.
    return;
  }
  const auto& jackpot = Model()->CurrentMachine().Jackpot;
  View()->Jackpot().GetObject().SetActive(jackpot.has_value());
  if (jackpot) {
    View()->Jackpot().Init(*jackpot);
  }
}

void Self::HandleLastJackpot(SlotMachineType type) {
  const bool isTooEarly = _wheels->IsSpinning() && type == Model()->CurrentSlotMachineType;
  // Only news of the machine that is turning waits; the other machine's winner is shown at once.
  // HandleWheelsStopped calls this again to catch up.
  if (const auto& last = Model()->Machine(type).LastJackpot; last && !isTooEarly) {
    View()->LastJackpots().SetJackpot(type, *last);
  }
}

void Self::ShowWinningCombinations() {
  const auto& machine = Model()->CurrentMachine();
  const auto args = Make<WinningCombinationsWindowArgs>();
  args->WinCombinations = machine.WinCombinations;
  args->SlotMachineType = Model()->CurrentSlotMachineType;
  args->SlotMachineDic = machine.Dic;
  IApp::Instance().PopupController().Show<WinningCombinationsWindow>(args);
}

// Free and paid spins

void Self::HandleFreeAttempts() {
  UpdateTimer();
  const auto& machine = Model()->CurrentMachine();
  // With 3 free attempts the button offers 3; with none, it goes back to the last chosen count,
  // say 5.
  View()->SpinButtonView().SetAttemptsCount(machine.FreeAttempts > 0 ? machine.FreeAttempts
                                                                     : machine.LastScrollCount);
  ShowSpinButton();
}

void Self::UpdateTimer() {
  const auto& machine = Model()->CurrentMachine();
  const float left = machine.FreeSpinBacktime->Backtime();
  // RemainTime is the server's last word and doesn't count down, so the timer stays visible at
  // zero until a new answer says 0.
  if (machine.RemainTime == 0 || !machine.Dic) {
    View()->HideTimer();
  } else {
    // The full span is in milliseconds but the rest is in seconds, cut to whole ones: 90.7 is
    // passed as 90.
    View()->ShowTimer(machine.Dic->free_spin_time_regen(), static_cast<uint64_t>(left));
  }
  // Asks again when the countdown ends. At zero nothing is scheduled, so a late answer can't cause
  // a stream of requests.
  if (left > 0) {
    _nextFreeSpin->SetDelay(machine.FreeSpinBacktime);
  } else {
    _nextFreeSpin->Cancel();
  }
}

void Self::RequestFreeAttempts() {
  Controller()->GetFreeAttempts(DIAMOND_MACHINE);
  Controller()->GetFreeAttempts(ONYX_MACHINE);
}

void Self::HandleAttemptsCountChanged(uint32_t count) {
  Model()->CurrentMachine().LastScrollCount = count;
  ShowSpinButton();
}

void Self::ShowSpinButton() {
  using Press = SpinButtonView::Press;
  auto& machine = Model()->CurrentMachine();
  auto& button = View()->SpinButtonView();
  // Turning wheels come first: with 2 free attempts left the button still says stop until they
  // have halted.
  button.Show(_wheels->IsSpinning()      ? Press::STOP
              : machine.FreeAttempts > 0 ? Press::FREE_SPIN
                                         : Press::SPIN);
  // Locked without static data, while an answer is awaited and while the wheels are coming to
  // rest, so no second spin can start in between.
  button.SpinButton().SetInteractable(machine.Dic && !Controller()->IsLaunching() && !_wheels->IsStopping());
}

// A spin

void Self::HandleSpinButton() {
  // The same button starts and stops, so a press during a spin must not launch another.
  if (_wheels->IsSpinning()) {
    _wheels->StopSpin();
    return;
  }
  const uint32_t count = View()->SpinButtonView().AttemptsCount();
  Model()->CurrentMachine().LastScrollCount = count;
  Controller()->LaunchWheel(Model()->CurrentSlotMachineType, count);
  // Drawn after the launch, because IsLaunching() may now lock the button.
  ShowSpinButton();
}

void Self::HandleWheelResult(SlotMachineType type, bool isSpun) {
  if (isSpun && type == Model()->CurrentSlotMachineType) {
    const auto& symbols = Model()->WheelResult->slot_ids();
    View()->Lights().Trigger("Spin");
    View()->PullLever();
    _wheels->StartSpinning({symbols.begin(), symbols.end()});
  } else if (isSpun) {
    // The player looks at the other machine by now.
    ShowPrizes(type);
  }
  // Also needed after a refused spin, when no wheels turn that would refresh the button later.
  ShowSpinButton();
}

void Self::HandleWheelsStopped() {
  // Both jackpot displays skipped their updates during the spin and catch up here.
  ShowJackpot();
  HandleLastJackpot(Model()->CurrentSlotMachineType);
  if (!Model()->WheelResult->rewards().empty()) {
    ShowWin();
  }
  // Runs without a win too: it replaces the previous prizes and checks the free attempts.
  ShowPrizes(Model()->CurrentSlotMachineType);
  ShowSpinButton();
}

void Self::ShowWin() {
  const auto spin = Model()->WheelResult;
  // Three clovers make a jackpot; two clovers with a reward are an ordinary win.
  const bool isJackpot = std::ranges::count(spin->slot_ids(), uint32_t{CLOVER_SYMBOL}) == 3;
  View()->Lights().Trigger(isJackpot ? "Jackpot" : "Win");
  PlaySound(isJackpot ? Sounds::JACKPOT : Sounds::COINS);
  for (const auto& reward : spin->rewards()) {
    // Rewards that aren't a resource have no coins to fly.
    if (const auto resource = SlotPrizes::ResourceOf(reward)) {
      CoinFlight::Start(*resource, _wheels->GetRect().WorldRect().Center());
    }
  }
  if (isJackpot) {
    Controller()->GetLastJackpotInfos();
  }
}

void Self::ShowPrizes(SlotMachineType type) {
  const auto spin = Model()->WheelResult;
  View()->RewardsDisplay().DisplayRewards(spin->rewards());
  // Artifact prizes go to the storage, so its content is asked for anew. The take flag isn't set
  // here, so the answer updates the counter without opening the storage.
  if (std::ranges::count(spin->rewards(), protocol::consts::ARTIKUL_GROUP_REWARD,
                         &protocol::RewardInfo::reward_id) > 0) {
    Controller()->RequestLastDrop();
  }
  Controller()->GetFreeAttempts(type);
}

// The storage

void Self::HandleTakeButton() {
  // Set before the request, so the flag is ready however soon the answer comes.
  _takeButtonClicked = true;
  Controller()->RequestLastDrop();
}

void Self::HandleLastDrop() {
  ShowDropCount();
  // Reading the flag also clears it: one click opens the storage at most once, and answers nobody
  // clicked for end here.
  if (!std::exchange(_takeButtonClicked, false)) {
    return;
  }
  if (Model()->HasDrop) {
    IApp::Instance().PopupController().Show<RewardsStorageWindow>(Make<SmallGamesWindowArgs>(Controller()));
  } else {
    IApp::Instance().ToastController().Show(ToastTheme::Info, GetTranslation("SMALL_GAMES/NO_ITEMS"));
  }
  _wheels->AbortSpin();
}

void Self::ShowDropCount() {
  // Counts what a chest tab shows, which can be less than what HasDrop stands for.
  View()->RewardsDisplay().RedCounter().SetValue(static_cast<int>(Model()->ArtifactsWithSortOrders.size()));
}

COMPONENT(SmallGamesWindow);
