/*
 * Opens the battles window for the arena building and joins it, when it is shown, to the model,
 * events and controller that Battles holds.
 */
#include "combat/battles/BattlesWindow.h"

#include "combat/battles/Battles.h"
#include "combat/battles/BattlesViewMediator.h"
#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "protocol/Consts.pb.h"
#include "session/isles/IsleOpeners.h"
#include "ui/windows/PopupController.h"

namespace {

// Initialising this constant is what registers the opener, so it happens while the program's
// statics are set up.
const bool IS_KNOWN = IsleOpeners::Add(protocol::consts::BUILDING_ARENA, [](const Ref<world::UserIsle>&) {
  IApp::Instance().PopupController().Show<BattlesWindow>(Make<BattlesWindowArgs>());
});

}  // namespace

void BattlesWindow::OnShow(BattlesWindowArgs& args) {
  ClosableBaseWindow::OnShow(args);
  const auto battles = Game::Instance()->Get<Battles>();
  Own(Make<BattlesViewMediator>(battles->Model(), battles->Events(), battles->Controller()))->SetView(this);
}

COMPONENT(BattlesWindow);
