/*
 * Decides which ways into the season the front page offers: the world axis button while the season
 * is active, the clan button while the player has no clan. One ShowButtons answers both events and
 * sets both buttons anew, so it doesn't matter which event came. SetupView also calls it once
 * itself, because the events tell only of later changes.
 */
#include "competition/season/FrontPageView.h"

#include "data/player/UserData.h"
#include "framework/app/Game.h"
#include "session/managers/ClansManager.h"
#include "session/season/WorldAxisModel.h"

COMPONENT(FrontPageView);

void FrontPageViewMediator::SetupView(const Ref<FrontPageView>& view) {
  const auto clans = Game::Instance()->Get<ClansManager>();
  Listen(Events(), &WorldAxisOfficeEvents::ScheduleChangedEvent, {this, &FrontPageViewMediator::ShowButtons});
  Listen(clans->Events(), &ClansEvents::UserClanStatusChangedEvent,
         {this, &FrontPageViewMediator::ShowButtons});
  Listen(view->CreateClanButton(), &Button::ClickedEvent, {clans, &ClansManager::ShowClanOfficeWindow});
  Listen(view->ToWorldAxisButton(), &Button::ClickedEvent,
         {Controller(), &WorldAxisOfficeController::GoToWorldAxis});
  ShowButtons();
}

void FrontPageViewMediator::ShowButtons() {
  View()->ToWorldAxisButton().GetObject().SetActive(Model()->Season()->SeasonActive);
  View()->CreateClanButton().GetObject().SetActive(!Model()->User()->ClanData);
}
