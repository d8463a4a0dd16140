/*
 * Builds the mediator from the parts of the `Portals` feature when the window is shown and lets go
 * of it on close. The close and back buttons share one rule: from any state but INFO and
 * NAVIGATION they lead to the navigation first, and only from those two do they really close the
 * window.
 */
#include "competition/portals/PortalsWindow.h"

#include "competition/portals/Portals.h"
#include "competition/portals/PortalsViewMediator.h"
#include "framework/app/Game.h"

void PortalsWindow::OnShow(PortalsWindowArgs& args) {
  ClosableBaseWindow::OnShow(args);
  const auto portals = Game::Instance()->Get<Portals>();
  _mediator = Own(Make<PortalsViewMediator>(Ref<PortalsWindow>(this), portals->Model(), portals->Events(),
                                            portals->Controller()));
}

void PortalsWindow::OnClose() {
  _mediator = nullptr;
  ClosableBaseWindow::OnClose();
}

bool PortalsWindow::TryShowNavigation() {
  const PortalsState state = _portalsView->CurrentState();
  if (state == PortalsState::INFO || state == PortalsState::NAVIGATION) {
    return false;
  }
  _mediator->ShowNavigation();
  return true;
}

void PortalsWindow::HandleCloseButton() {
  if (!TryShowNavigation()) {
    ClosableBaseWindow::HandleCloseButton();
  }
}

void PortalsWindow::HandleBackButton() {
  if (!TryShowNavigation()) {
    ClosableBaseWindow::HandleBackButton();
  }
}

COMPONENT(PortalsWindow);
