#include "combat/tutorial/TutorialCombatViewMediator.h"

#include "combat/tutorial/EmulateCombatForTutorialGameService.h"
#include "views/players/LevelView.h"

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
