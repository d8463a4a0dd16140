/*
 * Registers the quick tournaments with the game, builds their feature and opens their windows. A
 * fight of the type BLITZ_TNM_COMBAT is routed to ReconnectToCombat, and window requests that find
 * no controller yet are ignored.
 */
#include "competition/tournaments/BlitzTournaments.h"

#include "competition/tournaments/BlitzTournamentProgressWindow.h"
#include "competition/tournaments/BlitzTournamentWindow.h"
#include "framework/app/GameManagers.h"
#include "framework/app/IApp.h"
#include "protocol/ModCombat.pb.h"
#include "session/state/ClientStateHandlers.h"
#include "session/user/UserManager.h"
#include "ui/windows/PopupController.h"

namespace {

// The array exists for its initializers, which make both registrations during static
// initialization.
const bool ARE_KNOWN[] = {
    GameManagers::Add<BlitzTournamentManager, BlitzTournaments>("BlitzTournamentManager"),
    ClientStateHandlers::AddFight(protocol::combat::BLITZ_TNM_COMBAT,
                                  [](const Ref<IGame>& game, const ClientStateHandlers::Params&) {
                                    game->Get<BlitzTournaments>()->ReconnectToCombat();
                                  })};

}  // namespace

void BlitzTournaments::Start() {
  _feature.Build(Make<BlitzTournamentModel>(Game()->Get<UserManager>()->User()), Game());
  // The controller comes from the feature, so Build has to be done first.
  _feature.Controller->Run();
  ReportReady();
}

void BlitzTournaments::ShowBlitzTournamentWindow(WindowState state) {
  if (!_feature.Controller) {
    return;
  }
  auto& popups = IApp::Instance().PopupController();
  if (state != WindowState::Default) {
    // What they show is over.
    popups.Close<BlitzTournamentProgressWindow>(WindowCloseReason::unknown);
    popups.Close<BlitzTournamentWindow>(WindowCloseReason::unknown);
  } else if (const auto bracket = popups.GetLastWindow<BlitzTournamentProgressWindow>()) {
    // The bracket is looked for before the list, because it opens over it. Raising a window keeps
    // what it shows and avoids a second copy.
    popups.BringWindowToFront(*bracket);
    return;
  } else if (const auto list = popups.GetLastWindow<BlitzTournamentWindow>()) {
    popups.BringWindowToFront(*list);
    return;
  }
  // After an ending, the list's mediator finds the state in these arguments and opens the progress
  // window on top.
  popups.Show<BlitzTournamentWindow>(Make<BlitzTournamentWindowArgs>(_feature.Controller, state));
}
