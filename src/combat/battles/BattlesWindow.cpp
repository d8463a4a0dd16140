#include "combat/battles/BattlesWindow.h"

#include "combat/battles/Battles.h"
#include "combat/battles/BattlesViewMediator.h"
#include "framework/app/Game.h"

void BattlesWindow::OnShow(BattlesWindowArgs& args) {
  ClosableBaseWindow::OnShow(args);
  const auto battles = Game::Instance()->Get<Battles>();
  _mediator = Make<BattlesViewMediator>(battles->Model(), battles->Events(), battles->Controller());
  _mediator->SetView(Ref<BattlesWindow>(this));
}

void BattlesWindow::OnDestroy() {
  if (const auto mediator = std::exchange(_mediator, {})) {
    mediator->Dispose();
  }
}

COMPONENT(BattlesWindow);
