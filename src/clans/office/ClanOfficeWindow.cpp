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
  _controller = Own(Make<ClanOfficeController>(
      Make<ClanOfficeModel>(game->Get<UserManager>()->User(), *game->Get<ClansManager>()->Model()), events));
  Listen(events, &ClanOfficeEvents::RequestCloseOfficeWindowEvent,
         {this, &ClanOfficeWindow::HandleCloseRequested});
  _controller->Run();

  const auto pages = Own(Make<TabPages>());
  pages->Add(ABOUT, {this, &ClanOfficeWindow::ShowAbout});
  pages->Add(CREATION, {this, &ClanOfficeWindow::ShowCreation});
  pages->Add(VACANCIES, {this, &ClanOfficeWindow::ShowVacancies});
  pages->Init(_tabBar,
              {Make<TabBarItemData<>>(GetValue("CLANS/OFFICE/ABOUT_CLANS"), ABOUT),
               Make<TabBarItemData<>>(GetValue("CLANS/OFFICE/CREATE_CLAN"), CREATION),
               Make<TabBarItemData<>>(GetValue("CLANS/OFFICE/VACANCIES"), VACANCIES)},
              ABOUT);
}

template <class Mediator, class View>
Ref<IHideableMediator> ClanOfficeWindow::ShowTab(Ref<Mediator>& mediator, const Authored<View>& view) {
  if (!mediator) {
    mediator = Make<Mediator>(_controller->Model(), _controller->Events(), _controller);
  }
  mediator->SetView(view);
  return mediator;
}
Ref<IHideableMediator> ClanOfficeWindow::ShowAbout() { return ShowTab(_about, _aboutClansTab); }
Ref<IHideableMediator> ClanOfficeWindow::ShowCreation() { return ShowTab(_creation, _clanCreationTab); }
Ref<IHideableMediator> ClanOfficeWindow::ShowVacancies() { return ShowTab(_vacancies, _vacanciesTab); }
