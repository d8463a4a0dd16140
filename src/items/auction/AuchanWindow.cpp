/*
 * Builds the auction's model, events, controller and mediator anew at each showing, and gives the
 * controller and the mediator to the window through Own.
 */
#include "items/auction/AuchanWindow.h"

#include "data/caches/CacheManager.h"
#include "data/cost/Payer.h"
#include "framework/app/Game.h"
#include "items/auction/AuchanViewMediator.h"
#include "session/inventory/InventoryController.h"
#include "session/managers/InventoryManager.h"
#include "session/user/UserManager.h"

void AuchanWindow::OnShow(AuchanWindowArgs& args) {
  ClosableBaseWindow::OnShow(args);
  const auto game = Game::Instance();
  const auto player = game->Get<UserManager>();
  const auto inventory = game->Get<InventoryManager>();
  const auto model =
      Make<AuchanModel>(player->User(), game->Get<CacheManager>()->Artifacts(), inventory->Model());
  const auto events = Make<AuchanEvents>();
  // Set before the controller runs, so that the grid has its payer when items are drawn.
  _auchanView->Grid().SetPayer(player->Payer());
  const auto controller =
      Own(Make<AuchanController>(model, events, player->Payer(), inventory->Controller()));
  Own(Make<AuchanViewMediator>(_auchanView.Get(), model, events, controller));
  // Comes last, once the mediator that handles the events is made.
  controller->Run();
}

COMPONENT(AuchanWindow);
