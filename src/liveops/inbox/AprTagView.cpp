/*
 * Opens the info window for a pressed look if the view is in Default mode and has data; other
 * presses go to the base class.
 */
#include "liveops/inbox/AprTagView.h"

#include "framework/app/Game.h"
#include "session/managers/AprsManager.h"

void AprTagView::OnPointerClick(PointerData& data) {
  if (Mode() == InteractiveBehavior::Default && Data()) {
    Game::Instance()->Get<AprsManager>()->ShowOwnAprInfoWindow(MedalId, Data()->Data());
  } else {
    AprView::OnPointerClick(data);
  }
}

COMPONENT(AprTagView);
