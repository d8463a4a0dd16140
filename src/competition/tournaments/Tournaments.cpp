/*
 * Ties the tournaments to the game: registers their manager and the way back into a running fight,
 * builds the feature at the start, and opens its windows or brings them forward.
 */
#include "competition/tournaments/Tournaments.h"

#include "competition/tournaments/TournamentHistoryWindow.h"
#include "competition/tournaments/TournamentProgressWindow.h"
#include "competition/tournaments/TournamentsWindow.h"
#include "framework/app/GameManagers.h"
#include "framework/app/IApp.h"
#include "protocol/ModCombat.pb.h"
#include "session/state/ClientStateHandlers.h"
#include "session/user/UserManager.h"
#include "ui/windows/PopupController.h"

namespace {

// The values aren't read; filling the array at program start is what registers both.
const bool ARE_KNOWN[] = {
    GameManagers::Add<TournamentsManager, Tournaments>("TournamentsManager"),
    ClientStateHandlers::AddFight(protocol::combat::TNM_COMBAT,
                                  [](const Ref<IGame>& game, const ClientStateHandlers::Params&) {
                                    game->Get<Tournaments>()->Controller()->ReconnectToCombat();
                                  })};

}  // namespace

void Tournaments::Start() {
  // Build makes the controller, so Run has to follow it.
  _feature.Build(Make<TournamentsModel>(Game()->Get<UserManager>()->User(), Game()), Game());
  _feature.Controller->Run();
  ReportReady();
}

void Tournaments::ShowTournamentWindow() {
  if (!_feature.Controller) {
    return;
  }
  auto& popups = IApp::Instance().PopupController();
  const auto list = popups.GetLastWindow<TournamentsWindow>();
  if (!list) {
    popups.Show<TournamentsWindow>(Make<TournamentsWindowArgs>(_feature.Controller));
  } else if (const auto bracket = popups.GetLastWindow<TournamentProgressWindow>()) {
    // The bracket is preferred to the list, as it may be holding the player in his round.
    popups.BringWindowToFront(*bracket);
  } else {
    popups.BringWindowToFront(*list);
  }
}
