/*
 * Shows a kind of item, taken from the pressed card, on a card that does not react to presses and
 * on the common item page.
 */
#include "items/windows/ArtikulInfoPopupWindow.h"

#include "framework/app/Game.h"
#include "items/windows/ItemPage.h"
#include "session/user/UserManager.h"
#include "views/info/ArtifactInfoProvider.h"

void ArtikulInfoPopupWindow::OnShow(ArtikulInfoPopupWindowArgs& args) {
  ClosableBaseWindow::OnShow(args);
  const Ref<ArtikulData> artikul = args.ArtikulView->Data();
  const Ref<UserData> user = Game::Instance()->Get<UserManager>()->User();
  _artikulView->Interactable = false;
  _artikulView->SetData(artikul);
  // No single item is shown, so there is no owner to ask for: the player stands for the owner and
  // the logged-in user alike.
  _page->Show(Make<ArtifactInfoProvider>(user, user, artikul));
}

COMPONENT(ArtikulInfoPopupWindow);
