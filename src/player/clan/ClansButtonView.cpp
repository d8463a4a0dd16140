/*
 * Shows a button to players without a clan and opens the clans' office on a click. CheckVisibility
 * works the answer out anew at the start and after each clan event it listens to, so no state is
 * kept between calls.
 */
#include "player/clan/ClansButtonView.h"

#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "framework/app/Game.h"
#include "framework/config/UIResourceConsts.h"
#include "protocol/DicInterface.pb.h"
#include "session/managers/ClansManager.h"
#include "session/requirements/RequirementsManager.h"
#include "session/user/UserManager.h"

COMPONENT(ClansButtonView);

void ClansButtonView::Start() {
  _gameAnimatedButton->ClickEvent += {this, &ClansButtonView::HandleClicked};
  if (const auto clans = Game::Find<ClansManager>()) {
    Listen(clans->Events(), &ClansEvents::UserTriggersChangedEvents,
           {this, &ClansButtonView::CheckVisibility});
    Listen(clans->Events(), &ClansEvents::InitEvent, {this, &ClansButtonView::CheckVisibility});
  }
  CheckVisibility();
}

void ClansButtonView::CheckVisibility() {
  const auto clans = Game::Find<ClansManager>();
  const auto player = Game::Find<UserManager>();
  bool isShown = false;
  // Without managers, without a loaded user, or with a clan of one's own, the button stays hidden.
  if (clans && player && player->User() && !clans->OwnClanId()) {
    const auto& dicts = Game::Instance()->Get<IDictProvider>()->D();
    const auto element = DictExt::GetUIElementsDic(dicts, protocol::dic::UIElementsDic::CREATE_CLAN);
    // Where the tables have no row for this element, there are no restrictions to meet and the
    // button is shown.
    isShown = !element || RequirementsManager::CheckRestrictions(element->restrictions(), player->User());
    if (isShown) {
      _gameAnimatedButton->SetAssetId(DictExt::GetUIResourceAssetId(dicts, UIResourceConsts::CLAN_MARKER));
    }
  }
  _gameAnimatedButton->GetObject().SetActive(isShown);
}

void ClansButtonView::HandleClicked() { Game::Instance()->Get<ClansManager>()->ShowClanOfficeWindow(); }
