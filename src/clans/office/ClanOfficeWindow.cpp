/*
 * Builds the office from one model, one controller and one set of events, and puts three tab pages
 * on top of them. All pages get the same controller, so what one of them changes is there for the
 * others. The window itself listens for the request to close, which the controller raises when a
 * clan has been founded.
 */
#include "clans/office/ClanOfficeWindow.h"

#include "framework/app/Game.h"
#include "framework/locale/GameLocalization.h"
#include "session/clans/ClansModel.h"
#include "session/managers/ClansManager.h"
#include "session/user/UserManager.h"

COMPONENT(ClanOfficeWindow);

using GameLocalization::GetValue;

void ClanOfficeWindow::OnShow(ClanOfficeWindowArgs& args) {
  WindowWhitCloseButton::OnShow(args);
  const auto game = Game::Instance();
  const auto events = Make<ClanOfficeEvents>();
  const auto controller = Own(Make<ClanOfficeController>(
      Make<ClanOfficeModel>(game->Get<UserManager>()->User(), *game->Get<ClansManager>()->Model()), events));
  // Listens before Run, so that no request to close can slip by.
  Listen(events, &ClanOfficeEvents::RequestCloseOfficeWindowEvent,
         {this, &ClanOfficeWindow::HandleCloseRequested});
  controller->Run();

  const auto pages = Own(Make<TabPages>());
  // The numbers pair a page with its item on the bar, so both lists have to use the same ones.
  // Pages are added before Init, which is given ABOUT as its tab.
  pages->Add<AboutClansViewMediator>(ABOUT, _aboutClansTab, controller);
  pages->Add<ClanCreationViewMediator>(CREATION, _clanCreationTab, controller);
  pages->Add<VacanciesViewMediator>(VACANCIES, _vacanciesTab, controller);
  pages->Init(_tabBar,
              {Make<TabBarItemData<>>(GetValue("CLANS/OFFICE/ABOUT_CLANS"), ABOUT),
               Make<TabBarItemData<>>(GetValue("CLANS/OFFICE/CREATE_CLAN"), CREATION),
               Make<TabBarItemData<>>(GetValue("CLANS/OFFICE/VACANCIES"), VACANCIES)},
              ABOUT);
}
