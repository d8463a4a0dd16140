#pragma once

#include "ui/tabs/TabPages.h"

/// The part of a tab that shows a page of one feature: its mediator is made once, and gets its view each
/// time.
///
///     Ref<IHideableMediator> ClanWindow::ShowTreasury() { return ShowTab(_treasury, _treasuryView,
///     _controller); }
template <class Mediator, class View, class Controller>
Ref<IHideableMediator> ShowTab(Ref<Mediator>& mediator, const Authored<View>& view,
                               const Ref<Controller>& controller) {
  if (!mediator) {
    mediator = Make<Mediator>(controller->Model(), controller->Events(), controller);
  }
  mediator->SetView(view);
  return mediator;
}
