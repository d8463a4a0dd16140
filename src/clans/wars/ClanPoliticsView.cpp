/*
 * Shows other clans as a list by league and filter, with a box for the chosen one and its war
 * status. A league or filter leads to a request through the controller, and the answer returns as
 * an event: the first page replaces the list, later ones are added. SelectRow keeps the row, the
 * box and the status in step. The status has a mediator of its own, which is replaced whenever the
 * choice or the war changes.
 */
#include "clans/wars/ClanPoliticsView.h"

#include <algorithm>

#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "framework/users/ClanInfoExt.h"
#include "protocol/Common.pb.h"
#include "protocol/DicContests.pb.h"
#include "session/managers/ClansManager.h"
#include "session/managers/WorldManager.h"
#include "ui/windows/PopupController.h"

COMPONENT(ClanPolicyListElement);
COMPONENT(ClanPoliciesScrollView);
COMPONENT(ClanPolicyInfoBox);
COMPONENT(ClanPoliticsView);

namespace {

// Closes all popups as well, since they would otherwise lie over the isle to which the player
// goes.
void GoTo(uint64_t clanId) {
  Game::Instance()->Get<WorldManager>()->GoToClanIsleById(clanId);
  IApp::Instance().PopupController().CloseAll(WindowCloseReason::button);
}

}  // namespace

void ClanPolicyListElement::Awake() {
  ClanListElement::Awake();
  Listen(_infoButton, &Button::ClickedEvent, {this, &ClanPolicyListElement::ShowClan});
}

void ClanPolicyListElement::ApplyArgs() {
  const auto& args = *Args();
  const auto& info = *args.ClanData->ClanInfo();
  Clan().SetClan(args.ClanData);
  Clan().SetPlace(static_cast<uint32_t>(args.Position));
  Clan().SetValue(ClanInfoExt::GetHonorRating(info));
  // A negative WarDeclarationError shows the shield; zero or more shows one of the war signs, by
  // the clan's blitz mode. So exactly one of the three is active: -1 gives the shield even with
  // blitz mode on, while 0 with blitz mode gives the blitz sign.
  const bool isSafe = args.ExtraClanInfo->WarDeclarationError < 0;
  _shield->SetActive(isSafe);
  _blitzWar->SetActive(!isSafe && info.blitz_mode_enabled());
  _war->SetActive(!isSafe && !info.blitz_mode_enabled());
}

void ClanPolicyListElement::ShowClan() {
  // A row that has no arguments ignores the press.
  if (const auto& args = Args()) {
    Game::Instance()->Get<ClansManager>()->ShowClanInfoPopupWindow(args->ClanData);
  }
}

void ClanPolicyInfoBox::UpdateData(const world::ClanData& clan, const std::string& honorAssetId) {
  _cult->SetAssetId(clan.GetClanCultIconAssetId());
  _title->SetTitle(clan.ClanInfo()->title());
  _league->UpdateInfo(clan, honorAssetId);
}

void ClanPoliticsViewMediator::SetupView(const Ref<ClanPoliticsView>& view) {
  using Mediator = ClanPoliticsViewMediator;
  Listen(Events(), &ClanWarsOfficeEvents::InitEvent, {this, &Mediator::ShowOwnClan});
  Listen(Events(), &ClanWarsOfficeEvents::FirstPoliticsRequestedEvent, {this, &Mediator::ShowFirst});
  Listen(Events(), &ClanWarsOfficeEvents::PoliticsAddedEvent, {this, &Mediator::ShowNext});
  Listen(Events()->ClanWarsEvents, &ClanWarsEvents::WarStateChangedEvent,
         {this, &Mediator::HandleWarStateChanged});

  Listen(view->Leagues(), &GenericSubFilterView::ClickedEvent, {this, &Mediator::HandleLeague});
  Listen(view->FilterView(), &GenericFilterView::SelectedEvent, {this, &Mediator::HandleFilter});
  Listen(view->SearchButton(), &Button::ClickedEvent, {this, &Mediator::RequestFirst});
  Listen(view->OwnIsleButton(), &Button::ClickedEvent, {this, &Mediator::GoToOwnIsle});
  Listen(view->InfoBox().StatusView()->ZigguratButton(), &Button::ClickedEvent, {this, &Mediator::GoToIsle});
  Listen(view->List(), &ClanPoliciesScrollView::onClick, {this, &Mediator::SelectRow});
  Listen(view->List(), &ClanPoliciesScrollView::MoreItemsAfterNeededEvent,
         {Controller(), &ClanWarsOfficeController::RequestPolitics});

  // Filters and leagues are filled before HandleLeague below, which reads the selected filter to
  // make its request.
  view->FilterView().Init(ClanWarsOfficeModel::GetFilterDatas());
  view->Leagues().Init(Model()->SubRatingsData());
  // Drops a choice left from an earlier view and hides the box until the first page arrives.
  SelectRow({});
  // Choosing the first league also sends the first request, so the list needs no separate start.
  // Without leagues there is no element 0 to take, and nothing is requested here.
  if (!Model()->SubRatingsData().empty()) {
    HandleLeague(view->Leagues().GetElementByIndex(0));
  }
}

void ClanPoliticsViewMediator::ResetView(const Ref<ClanPoliticsView>&) {
  // The league element and the status belong to the view that goes away, so neither may be kept
  // for the next one.
  _league = nullptr;
  if (const auto status = std::exchange(_status, {})) {
    status->Dispose();
  }
}

uint32_t ClanPoliticsViewMediator::LeagueId() const {
  using League = Row<protocol::dic::ClanLeagueDic>;
  // The pointer form of any_cast gives null instead of throwing if the element holds another type.
  // The id is then 0, as it is when no league is chosen.
  const League* league = _league ? std::any_cast<League>(&_league->Data()) : nullptr;
  return league ? (*league)->league_id() : 0;
}

// The list

void ClanPoliticsViewMediator::HandleLeague(SubFilterListElement& league) {
  // The earlier element may have been destroyed since, for example with its view, and must not be
  // touched then.
  if (_league && _league->IsAlive()) {
    _league->SetSelected(false);
  }
  _league = Ref<SubFilterListElement>(&league);
  league.SetSelected(true);
  // The own clan's row depends on the league too, so it is redrawn along with the list.
  ShowOwnClan();
  HandleFilter();
}

void ClanPoliticsViewMediator::ShowOwnClan() {
  const auto& clan = Model()->ClanData;
  const auto& league = clan->ClanInfo()->league_info();
  View()->InfoBox().SetOwnClan(*clan);
  auto& row = View()->OwnClan();
  row.SetClan(clan);
  row.SetValue(ClanInfoExt::GetHonorRating(*clan->ClanInfo()));
  // The place counts only within the clan's own league. A clan that is 12th in league 3 shows 12
  // while league 3 is chosen, and no place in the others.
  row.SetPlace(league.league_id() == LeagueId() ? std::optional(league.place_number()) : std::nullopt);
}

void ClanPoliticsViewMediator::HandleFilter() {
  // Wars come from a call of their own, which takes neither the league nor the search text.
  if (View()->FilterView().SelectedValue<ClanPolicyFilter>() == ClanPolicyFilter::CLAN_WARS) {
    Controller()->ShowWars();
  } else {
    RequestFirst();
  }
}

void ClanPoliticsViewMediator::RequestFirst() {
  // Gathers league, search text and filter anew each time, so the request matches what the view
  // shows now.
  Controller()->RequestFirstPolitics({.LeagueId = LeagueId(),
                                      .Title = View()->SearchInput().FilterValue(),
                                      .Filter = View()->FilterView().SelectedValue<ClanPolicyFilter>()});
}

void ClanPoliticsViewMediator::ShowFirst() {
  const auto& clans = Model()->LastPage();
  auto& list = View()->List();
  // Only a full page suggests that more may follow; a shorter one is the last. If the total is an
  // exact multiple of LINES_COUNT, one more request brings an empty page, and ShowNext then ends
  // the loading.
  list.ActivateRequestBounds(clans.size() == ClanWarsOfficeController::LINES_COUNT, false);
  list.SetItems(clans);
  View()->ShowNothingFound(clans.empty());
  if (clans.empty()) {
    return;
  }
  // The same clan stays chosen, as when war was declared on it.
  const auto same = std::ranges::find_if(clans, [this](const auto& clan) {
    return _selected && clan->ClanData->ClanId() == _selected->ClanData->ClanId();
  });
  // Rows are compared by clan id, since a new page brings new row objects. The list isn't empty at
  // this point, so front() is there to fall back on.
  SelectRow(same == clans.end() ? clans.front() : *same);
}

void ClanPoliticsViewMediator::ShowNext() {
  const auto& clans = Model()->LastPage();
  View()->List().ActivateRequestBounds(clans.size() == ClanWarsOfficeController::LINES_COUNT, false);
  View()->List().AddItems(clans, true);
}

// The chosen clan

void ClanPoliticsViewMediator::SelectRow(const Ref<ClanPolicyListElementArgs>& clan) {
  // The old row is released before the new one is marked, so choosing the same row again leaves it
  // selected.
  if (_selected) {
    _selected->SetSelected(false);
  }
  // Must be set before ShowStatus, which reads the choice from here. An empty one hides the box
  // and leaves no status.
  _selected = clan;
  View()->InfoBox().GetObject().SetActive(static_cast<bool>(clan));
  if (clan) {
    clan->SetSelected(true);
    View()->InfoBox().UpdateData(*clan->ClanData, Model()->HonorAssetId());
  }
  ShowStatus();
}

void ClanPoliticsViewMediator::ShowStatus() {
  // The old status mediator is disposed of before another is made, because both would work on the
  // same StatusView.
  if (const auto status = std::exchange(_status, {})) {
    status->Dispose();
  }
  if (!_selected) {
    return;
  }
  const auto view = View()->InfoBox().StatusView();
  const auto& wars = Controller()->ClanWarsController();
  const auto& enemy = _selected->ClanData->ClanInfo()->title();
  // For a clan other than the current enemy the truce status is shown, which needs an attack
  // price. For the enemy it depends on which side the player's clan is on.
  if (_selected->ClanData->ClanId() != wars->Model()->EnemyClanId()) {
    if (!_selected->ExtraClanInfo->AttackPrice) {
      // That war is over, and nobody has told what another one would cost.
      SelectRow({});
      // SelectRow has already run ShowStatus again with nothing chosen, which ends there. Going on
      // would use a selection that is now empty and a title that may be gone with it.
      return;
    }
    _status = Make<office::TruceStatusViewMediator>(view, wars, _selected);
  } else if (wars->Model()->IsAttacker()) {
    _status = Make<office::AttackerWarStatusViewMediator>(view, wars, enemy);
  } else {
    _status = Make<office::DefenderWarStatusViewMediator>(view, wars, enemy);
  }
}

void ClanPoliticsViewMediator::HandleWarStateChanged() {
  // The status changes at once, from what is known already; the list follows when its answer
  // comes, and ShowFirst then looks for the same clan in it.
  ShowStatus();
  HandleFilter();
}

void ClanPoliticsViewMediator::GoToOwnIsle() { GoTo(Model()->ClanData->ClanId()); }
void ClanPoliticsViewMediator::GoToIsle() {
  // Without a chosen clan there is no isle to go to.
  if (_selected) {
    GoTo(_selected->ClanData->ClanId());
  }
}
