/*
 * Puts the wars tab into the clan window and runs its three pages. `Create` builds the tab's own
 * model, events and controller around those of `ClanWarsManager`. The pages wait until the clan's
 * record is there, are built once, and are then hidden and shown again at the page last seen,
 * until `Dispose` ends them.
 */
#include "clans/wars/ClanWarsView.h"

#include "clans/info/ClanInfoTabs.h"
#include "clans/wars/ClanWarsManager.h"
#include "framework/app/Game.h"
#include "framework/locale/GameLocalization.h"

COMPONENT(ClanWarsView);

using GameLocalization::GetValue;

namespace {

const bool IS_KNOWN = ClanInfoTabs::Add<ClanWarsOfficeViewMediator, ClanWarsView>(ClansManager::Tab::WARS);

// The values are page ids and also positions in the tab bar, since `ResetView` keeps the selected
// index as the page to open. The tabs have to be listed in this order.
enum Pages : uint32_t { REWARDS, POLITICS, HISTORY };

}  // namespace

Ref<ClanWarsOfficeViewMediator> ClanWarsOfficeViewMediator::Create(const Ref<ClanInfoController>& clan) {
  const auto wars = Game::Instance()->Get<ClanWarsManager>();
  const auto model = Make<ClanWarsOfficeModel>(clan->Model()->User(), wars->Model());
  const auto events = Make<ClanWarsOfficeEvents>(wars->Events());
  return Make<ClanWarsOfficeViewMediator>(
      model, events, Make<ClanWarsOfficeController>(model, events, wars->Controller(), clan));
}

void ClanWarsOfficeViewMediator::SetupView(const Ref<ClanWarsView>&) {
  Listen(Events(), &ClanWarsOfficeEvents::InitEvent, {this, &ClanWarsOfficeViewMediator::ShowPages});
  // `InitEvent` may have come before the tab was opened, so the state is asked as well.
  if (Controller()->IsInit()) {
    ShowPages();
  }
}

void ClanWarsOfficeViewMediator::ShowPages() {
  // The clan is told again and again.
  if (std::exchange(_isShown, true)) {
    return;
  }
  if (!_pages) {
    _historyController =
        Make<ClanWarsHistoryController>(Make<ClanWarsHistoryModel>(Model()->User(), Model()->Dict()),
                                        Make<ClanWarsHistoryEvents>(), Events()->ClanWarsEvents);
    _pages = Make<TabPages>();
    _pages->Add<ClanWarsRewardsViewMediator>(REWARDS, View()->Rewards(), Controller());
    _pages->Add<ClanPoliticsViewMediator>(POLITICS, View()->Politics(), Controller());
    _pages->Add<ClanWarsHistoryViewMediator>(HISTORY, View()->History(), _historyController,
                                             Model()->HonorAssetId());
  }
  _pages->Init(View()->TabBar(),
               {Make<TabBarItemData<>>(GetValue("MISC/REWARDS"), REWARDS),
                Make<TabBarItemData<>>(GetValue("CLANS/CLAN_WARS/POLITICS"), POLITICS),
                Make<TabBarItemData<>>(GetValue("CLANS/CLAN_WARS/HISTORY"), HISTORY)},
               _page);
}

void ClanWarsOfficeViewMediator::ResetView(const Ref<ClanWarsView>& view) {
  // While nothing is shown, `_pages` may still be null. The selected tab is read before the pages
  // are hidden.
  if (std::exchange(_isShown, false)) {
    _page = static_cast<uint32_t>(view->TabBar()->SelectedIndex());
    _pages->Hide();
  }
}

void ClanWarsOfficeViewMediator::Dispose() {
  // The members are still needed below, even if the last other reference goes meanwhile.
  const Ref<Object> alive(this);
  TabMediator::Dispose();
  // The history page works with the history controller, so the pages end first.
  if (const auto pages = std::exchange(_pages, {})) {
    pages->Dispose();
  }
  if (const auto history = std::exchange(_historyController, {})) {
    history->End();
  }
}
