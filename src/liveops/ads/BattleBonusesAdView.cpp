/*
 * Runs the button that offers a battle bonus for a film or shows the time of a bonus already held.
 * The entry view makes a mediator if the placement exists. ValidateState asks whether a film is
 * available, and ShowState receives the answer and sets up the button. A press asks again and
 * opens either the window with the offer or the one about held bonuses.
 */
#include "liveops/ads/BattleBonusesAdView.h"

#include "data/medals/MedalData.h"
#include "data/player/UserData.h"
#include "engine/ui/Button.h"
#include "framework/app/IApp.h"
#include "framework/Debug.h"
#include "framework/locale/GameLocalization.h"
#include "liveops/ads/BattleBonusesAdWindow.h"
#include "protocol/ModServices.pb.h"
#include "session/ads/AdPlacements.h"
#include "ui/progress/BacktimeView.h"
#include "ui/windows/PopupController.h"

using ads::BattleBonusesAdEvents;
using ads::BattleBonusesAdPlacementManager;
using GameLocalization::GetValue;
using Self = BattleBonusesAdMediator;

namespace {

// The first level at which the button may show: a player of level 1 does not see it.
constexpr uint32_t LOWEST_LEVEL = 2;

template <class Args>
Ref<Args> MakeWindowArgs() {
  const auto args = Make<Args>();
  args->Title = GetValue("AD/ATTACK_MONSTER_BONUS/TITLE");
  args->Description = GetValue("AD/ATTACK_MONSTER_BONUS/DESC");
  return args;
}

}  // namespace

void BattleBonusesAdEntryView::Awake() {
  // Hidden until an answer has come, and for good if there is no such placement.
  _button->GetObject().SetActive(false);
  if (const auto placement =
          ads::AdPlacements::Find<BattleBonusesAdPlacementManager>(protocol::services::BATTLE_BONUSES)) {
    _mediator =
        Make<BattleBonusesAdMediator>(this, placement->Model(), placement->Events(), placement->Controller());
  }
}

void BattleBonusesAdEntryView::OnDestroy() {
  // The field is emptied before the mediator is disposed of, and stays empty if no placement was
  // found.
  if (const auto mediator = std::exchange(_mediator, {})) {
    mediator->Dispose();
  }
}

void BattleBonusesAdMediator::OnMade() {
  // ValidateState uses the offer without testing it, so it must exist before the base class goes
  // on to set up the view.
  _offer = Make<AdOffer>(protocol::services::BATTLE_BONUSES, 0, Callback<void(bool)>(this, &Self::ShowState));
  AbstractCozyViewMediator::OnMade();
}

void BattleBonusesAdMediator::Dispose() {
  if (const auto offer = std::exchange(_offer, {})) {
    offer->Dispose();
  }
  // A press may still be waiting for its answer; stopping it keeps a window from opening after the
  // view is gone.
  if (const auto routine = std::exchange(_buttonClickedRoutine, {})) {
    routine->Stop();
  }
  AbstractCozyViewMediator::Dispose();
}

void BattleBonusesAdMediator::SetupView(const Ref<BattleBonusesAdEntryView>& view) {
  Listen(Events(), &BattleBonusesAdEvents::AdAvailabilityPossiblyChangedEvent, {this, &Self::ValidateState});
  Listen(Events(), &BattleBonusesAdEvents::BonusAchievedChangedEvent, {this, &Self::ValidateState});
  Listen(view->Button(), &Button::ClickedEvent, {this, &Self::HandleClicked});
  // The listeners are in place by now, so a change that comes after this first check leads to
  // another one.
  ValidateState();
}

void BattleBonusesAdMediator::ValidateState() {
  // What was asked before may be outdated.
  _offer->Stop();
  if (Model()->User()->Level() < LOWEST_LEVEL) {
    Debug::Log("User level is less than {0}. Hide placement", LOWEST_LEVEL);
    View()->Button().GetObject().SetActive(false);
    return;
  }
  // The answer may take time; it reaches ShowState through the callback given to the offer in
  // OnMade.
  _offer->Ask(Controller()->IsAdAvailable());
}

void BattleBonusesAdMediator::ShowState(bool isAdAvailable) {
  const auto achieved = Model()->GetAchievedBonuses();
  Debug::Log(
      "BattleBonusesAdMediator: @ValidateState, controller.isAdAvailable {0} -> any active bonuses: {1}",
      isAdAvailable, !achieved.empty());
  AbstractBacktimeView& time = View()->BacktimeView();
  // A film on offer goes before a held bonus: with both, the button shows the offer's text and no
  // time. With neither, the text is left as it is, since the button is hidden.
  if (isAdAvailable) {
    time.SetCustomStaticText(GetValue("AD/ATTACK_MONSTER/BONUS"));
  } else if (!achieved.empty()) {
    // If several bonuses are held, the time shown is that of the first in the table.
    time.SetBackTime(achieved.front()->Backtime());
  }
  View()->Button().GetObject().SetActive(isAdAvailable || !achieved.empty());
}

void BattleBonusesAdMediator::HandleClicked() {
  // A second press replaces a check that is still running, so that two presses do not open two
  // windows.
  if (const auto routine = std::exchange(_buttonClickedRoutine, {})) {
    routine->Stop();
  }
  _buttonClickedRoutine = Routine::Start(OpenWindow());
}

Task<> BattleBonusesAdMediator::OpenWindow() {
  // Asked anew, because the answer that the button was drawn with may no longer hold.
  if (co_await Controller()->IsAdAvailable()) {
    ShowWatchWindow();
  } else {
    ShowBonusInfoWindow();
  }
}

void BattleBonusesAdMediator::ShowWatchWindow() {
  const auto args = MakeWindowArgs<BattleBonusesAdWindowArgs>();
  // Looked up again at this moment, as IsAdAvailable tells only that there is a bonus and not
  // which.
  args->BonusMedalData = Model()->GetAppropriateBonus();
  args->Controller = Controller();
  args->Events = Events();
  IApp::Instance().PopupController().Show<BattleBonusesAdWindow>(args);
}

void BattleBonusesAdMediator::ShowBonusInfoWindow() {
  const auto args = MakeWindowArgs<BattleBonusesAdBonusWindowArgs>();
  // The whole list goes to the window, while the button has room for the time of one.
  args->BonusMedalsData = Model()->GetAchievedBonuses();
  IApp::Instance().PopupController().Show<BattleBonusesAdBonusWindow>(args);
}

COMPONENT(BattleBonusesAdEntryView);
