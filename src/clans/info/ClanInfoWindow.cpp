/*
 * Assembles the window about a clan: model, events, controller and tabs, each built on the ones
 * before. The controller runs last, once the listener and the tabs are in place. When a new head
 * is appointed, the window closes and opens again for the same clan.
 */
#include "clans/info/ClanInfoWindow.h"

#include "clans/office/ClansController.h"
#include "clans/wars/ClanWarsManager.h"
#include "framework/app/Game.h"
#include "session/clans/CloseWithOwnClan.h"
#include "session/user/UserManager.h"

COMPONENT(ClanInfoWindow);

void ClanInfoWindow::OnShow(ClanInfoWindowArgs& args) {
  ClosableBaseWindow::OnShow(args);
  const auto& clans = args.ClansController;
  const auto model =
      Make<ClanInfoModel>(Game::Instance()->Get<UserManager>()->User(), clans->Model(), args.ClanId);
  model->DeficientResources = args.DeficientResources;
  const auto wars = Game::Instance()->Get<ClanWarsManager>();
  // Without a wars manager the events carry an empty ClanWarEvents, so its users must test it.
  const auto events = Make<ClanInfoEvents>(clans->Events(), wars ? wars->Events() : Ref<ClanWarsEvents>());
  const auto controller = Own(Make<ClanInfoController>(model, events, clans));
  Listen(events, &ClanInfoEvents::NewHeadAppointedEvent, {this, &ClanInfoWindow::HandleNewHead});
  // Anything but FOREIGN_CLAN means the window shows the player's own clan, so its life is tied to
  // that clan.
  if (model->State() != ClanInfoState::FOREIGN_CLAN) {
    CloseWithOwnClan(*this);
  }
  const auto tabs = Own(Make<ClanInfoTabs>(&GetObject(), controller));
  tabs->Init(_tabBar, model->GetTabBarItemData(), args.TabToOpen);
  controller->Run();
}

// The model's state is fixed when it is made, so a change of head needs a new window with a new
// model. The id is read before Close, while the window's arguments are certain to be there.
void ClanInfoWindow::HandleNewHead() {
  const uint64_t clanId = WindowArgs()->ClanId;
  Close(WindowCloseReason::unknown);
  Game::Instance()->Get<ClansManager>()->ShowClanInfoWindow(clanId, ClansManager::Tab::MEMBERS);
}
