/*
 * Builds the player's battle in a quick tournament from the parts that cup combats share. Its
 * controller also hears from the tournament service when a battle is complete, and its mediator
 * decides in which state the tournament window opens afterwards.
 */
#include "competition/tournaments/BlitzTournamentCombat.h"

#include "combat/core/MakeParts.h"
#include "competition/tournaments/CupCombatViewMediator.h"
#include "framework/app/IGame.h"
#include "net/services/BlitzTournamentService.h"
#include "net/services/CombatService.h"
#include "net/services/ServiceFactory.h"
#include "session/managers/BlitzTournamentManager.h"

using WindowState = BlitzTournamentManager::WindowState;

namespace {

class BlitzTournamentCombatController final : public CupCombatController {
 public:
  BlitzTournamentCombatController(Ref<CupCombatModel> model, Ref<CupCombatEvents> events,
                                  Ref<ICombatService> service,
                                  Ref<BlitzTournamentService> blitzTournamentService)
      : CupCombatController(std::move(model), std::move(events), std::move(service)),
        _blitzTournamentService(std::move(blitzTournamentService)) {}

 private:
  void HandleRun() override {
    using Controller = BlitzTournamentCombatController;
    // The subscriptions below are added to what the base does in its run; they do not replace it.
    CupCombatController::HandleRun();
    Listen(_blitzTournamentService, &BlitzTournamentService::CurrentBattleCompleteEvent,
           {this, &Controller::HandleCurrentBattleComplete});
    Listen(_blitzTournamentService, &BlitzTournamentService::FinalBattleCompleteEvent,
           {this, &Controller::HandleFinalBattleComplete});
  }

  Ref<BlitzTournamentService> _blitzTournamentService;
};

/// Leads back to the list, and above it to how the tournament has ended for the player.
class BlitzTournamentCombatMediator final : public CupCombatViewMediator {
 public:
  using CupCombatViewMediator::CupCombatViewMediator;

 private:
  Callback<void()> WayBack() override {
    // A defeat is checked first, so a lost final gives Lose. A won final gives Win, and a won
    // earlier round gives Default, which shows the bracket.
    const auto state = !IsWon() ? WindowState::Lose : IsFinal() ? WindowState::Win : WindowState::Default;
    // Holds the game and the state but not the mediator, so it can still be called when the
    // mediator is gone.
    return [game = Dependencies()->Game, state] {
      game->Get<BlitzTournamentManager>()->ShowBlitzTournamentWindow(state);
    };
  }
};

}  // namespace

void BlitzTournamentCombat::InitMVC() {
  // The services stand in the order in which the controller's constructor takes them after model
  // and events.
  MakeParts<CupCombatModel, CupCombatEvents, BlitzTournamentCombatController, BlitzTournamentCombatMediator>(
      {{Scenes::BlitzTournamentCombatScene}}, MakeDependencies(), ServiceFactory::GetService<CombatService>(),
      ServiceFactory::GetService<BlitzTournamentService>());
}
