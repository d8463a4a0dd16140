#include "combat/tutorial/TutorialCombatViewMediator.h"

#include "combat/tutorial/EmulateCombatForTutorialGameService.h"
#include "views/players/LevelView.h"

namespace {

/// From the first stone that bursts, as a server tells it in other fights.
constexpr float STRIKE_SECONDS = 0.55f;

}  // namespace

void TutorialCombatViewMediator::HandleFieldInteraction() {
  GameFieldComponent& field = View()->GameField();
  const bool isOpen = Controller()->IsPlayerAwaited();
  field.SetIsInteractive(isOpen);
  // A press hides it; it is back when the stone was let go, or swapped with a wrong one.
  if (isOpen && !field.IsPressed()) {
    const auto& swap = *Controller()->Story().ExpectedSwap();
    View()->ShowTurnHint(swap.From, swap.To);
  }
}

void TutorialCombatViewMediator::AddGameProcessEventsHandlers() {
  OneOnOneCombatViewMediator::AddGameProcessEventsHandlers();
  Listen(View()->GameField(), &GameFieldComponent::OnStoneDestroyed,
         {this, &TutorialCombatViewMediator::HandleStonesDestroyed});
}

void TutorialCombatViewMediator::HandleStonesDestroyed() {
  ++_bursts;
  StrikeWhenBurst();
}

void TutorialCombatViewMediator::HandleUserSkillsChangedEvent(const CombatEvents::Players& players) {
  _struck = players;
  StrikeWhenBurst();
}

void TutorialCombatViewMediator::StrikeWhenBurst() {
  // Each move of the script bursts one line and changes one fighter's health.
  if (_bursts > 0 && !_struck.empty()) {
    --_bursts;
    _strike = DelayedCall(STRIKE_SECONDS, {this, &TutorialCombatViewMediator::Strike});
  }
}

void TutorialCombatViewMediator::Strike() {
  OneOnOneCombatViewMediator::HandleUserSkillsChangedEvent(std::exchange(_struck, {}));
}

void TutorialCombatViewMediator::ResetView(const Ref<AbstractCombatView>& view) {
  _strike.Kill();
  OneOnOneCombatViewMediator::ResetView(view);
}

void TutorialCombatViewMediator::HandleGameOver() {
  View()->LeftPlayerChat().Stop();
  View()->RightPlayerChat().Stop();
  const auto controller = Controller();
  View()->ShowGameOver(Model(), Model()->GameOver,
                       [controller](const Ref<CombatGameOverView>&) { controller->RunComplete(); });
}

void TutorialCombatViewMediator::UpdateExperience() {
  if (const auto level = View()->LeftPlayerView().TryGetLevel()) {
    level->SetExperienceProgress(1);
  }
}
