/*
 * Fills the page of join requests and passes what the player does there to the controller. A
 * filter and a sub-filter together choose the list: RequestFirst asks for it, and the events of
 * the controller bring the answers back to ShowFirst for the first page and to ShowNext for the
 * later ones. The accept and decline buttons act on _selected, which changes only in SelectRow, so
 * the highlighted row and the candidate's details stay in step with it. The clan's own facts, such
 * as vacancies and the open toggle, come by the events of the clan's controller instead.
 */
#include "clans/info/ClanResumesView.h"

#include <algorithm>

#include "clans/info/ClanInfoTabs.h"
#include "data/cost/Payer.h"
#include "data/player/UserData.h"
#include "framework/locale/GameLocalization.h"
#include "protocol/Common.pb.h"
#include "protocol/DicContests.pb.h"
#include "protocol/ModClanIsle.pb.h"
#include "protocol/ModRating.pb.h"

COMPONENT(ClanResumesView);

using GameLocalization::GetValue;

namespace {

// The constant is there for its initializer, which ties the tab to this mediator and view while
// the program loads.
const bool IS_KNOWN = ClanInfoTabs::Add<ClanResumesViewMediator, ClanResumesView>(ClansManager::Tab::RESUMES);

}  // namespace

void ClanResumesView::Init(const ClanOfficeData& clan) {
  _vacanciesBasicInfo->Init(clan);
  UpdateToggle(clan);
}

void ClanResumesView::UpdateToggle(const ClanOfficeData& clan) {
  // The flags are a bit mask; only the OPEN_FOR_JOIN bit decides how the toggle stands.
  _openClanToggle->SetIsOnSilently(clan.ClanIsleInformation->clan_info().flags() &
                                   ClanInfoController::OPEN_FOR_JOIN);
}

Ref<ClanResumesViewMediator> ClanResumesViewMediator::Create(const Ref<ClanInfoController>& clan) {
  // Controller and mediator get the same model and events, or the mediator would listen to events
  // that nobody raises.
  const auto model = Make<ClanResumesModel>(clan->Model()->User(), clan->Model());
  const auto events = Make<ClanResumesEvents>(clan->Events());
  return Make<ClanResumesViewMediator>(model, events, Make<ClanResumesController>(model, events, clan));
}

void ClanResumesViewMediator::SetupView(const Ref<ClanResumesView>& view) {
  using Mediator = ClanResumesViewMediator;
  Listen(Events(), &ClanResumesEvents::FirstResumesRequestedEvent, {this, &Mediator::ShowFirst});
  Listen(Events(), &ClanResumesEvents::ResumesAddedEvent, {this, &Mediator::ShowNext});
  Listen(Events(), &ClanResumesEvents::ResumeRemovedEvent, {this, &Mediator::Remove});
  const auto clan = Controller()->ClanInfoController();
  Listen(clan->Events(), &ClanInfoEvents::InitEvent, {this, &Mediator::ShowVacancies});
  Listen(clan->Events(), &ClanInfoEvents::VacancyAddedEvent, {this, &Mediator::ShowVacancies});
  Listen(clan->Events(), &ClanInfoEvents::ClanStateFlagsChangedEvent, {this, &Mediator::ShowToggle});

  view->CandidateInfo().SetLabels(GetValue("CLANS/OFFICE/ACCEPT"), GetValue("CLANS/OFFICE/DECLINE"));
  // Hides the candidate's details until an answer brings somebody to select.
  SelectRow({});
  const auto& clanModel = Model()->ClanInfoModel();
  view->FilterView().Init(clanModel->FilterDatas());
  view->SubFilters().Init(clanModel->UserRatingSubFilters);
  Listen(view->FilterView(), &GenericFilterView::SelectedEvent, {this, &Mediator::RequestFirst});
  Listen(view->SubFilters(), &GenericSubFilterView::ClickedEvent, {this, &Mediator::HandleSubFilter});
  Listen(view->List(), &ClanResumesScrollView::onClick, {this, &Mediator::SelectRow});
  Listen(view->List(), &ClanResumesScrollView::MoreItemsAfterNeededEvent,
         {Controller(), &ClanResumesController::GetJoinRequests});
  Listen(view->CandidateInfo().LeftButton(), &Button::ClickedEvent, {this, &Mediator::HandleAccept});
  Listen(view->CandidateInfo().RightButton(), &Button::ClickedEvent, {this, &Mediator::HandleDecline});
  Listen(view->OpenClanToggle(), &Toggle::ChangedEvent, {this, &Mediator::HandleToggled});
  Listen(view->AddVacancyButton(), &Button::ClickedEvent, {clan, &ClanInfoController::AddVacancy});
  // Choosing the first sub-filter also sends the first request, so both filters have to be filled
  // by now. Without sub-filters nothing is requested here.
  if (!clanModel->UserRatingSubFilters.empty()) {
    HandleSubFilter(view->SubFilters().GetElementByIndex(0));
  }
  // A clan that is already loaded may have raised InitEvent before this page listened, so it is
  // shown at once.
  if (clan->IsInit()) {
    ShowVacancies();
  }
}

void ClanResumesViewMediator::ShowVacancies() {
  const auto& clan = *Model()->ClanInfoModel();
  View()->Init(*clan.ClanOfficeData());
  View()->AddVacancyButton().Price().Init(clan.ClansModel()->Payer(), clan.GetAddVacancyPrice());
}
void ClanResumesViewMediator::ShowToggle() {
  View()->UpdateToggle(*Model()->ClanInfoModel()->ClanOfficeData());
}

// The list

void ClanResumesViewMediator::HandleSubFilter(SubFilterListElement& filter) {
  // The reference can outlast the element on the screen, hence the check before it is touched.
  if (_selectedFilter && _selectedFilter->IsAlive()) {
    _selectedFilter->SetSelected(false);
  }
  _selectedFilter = Ref<SubFilterListElement>(&filter);
  filter.SetSelected(true);
  RequestFirst();
}

void ClanResumesViewMediator::RequestFirst() {
  using Kind = Row<protocol::dic::UserRatingKindDic>;
  using Period = Row<protocol::dic::RatingTypesDic>;
  const auto period = View()->FilterView().SelectedValue<Period>();
  // The pointer form of any_cast gives null for data of another type instead of throwing, and then
  // no request goes out.
  const Kind* kind = _selectedFilter ? std::any_cast<Kind>(&_selectedFilter->Data()) : nullptr;
  if (kind && period) {
    // Tells ShowFirst to select the top row. It is set before the call, so it holds however soon
    // the answer comes.
    _isOtherList = true;
    Controller()->GetFirstJoinRequests(static_cast<protocol::rating::UserRatingTypes>((*kind)->kind_id()),
                                       static_cast<protocol::rating::RatingPeriods>(period->type_id()));
  }
}

void ClanResumesViewMediator::ShowFirst() {
  const auto& rows = Model()->GetLastPage();
  // More is asked for only at the end of the list, and only while the last page was full: if a
  // full page has 20 rows, one of 13 ends the asking.
  View()->List().ActivateRequestBounds(Model()->IsLastPageFull(), false);
  View()->List().SetItems(rows);
  View()->SetCurrentState(rows.empty() ? ClanResumesState::NO_RESUMES : ClanResumesState::COMMON);
  // The mark is read and cleared in one go, so that a later reload of the same list goes on to
  // look for the former selection.
  if (std::exchange(_isOtherList, false) && !rows.empty()) {
    SelectRow(rows.front());
    return;
  }
  // After a lost line, or an answer: a second press on the same button isn't meant for anybody else.
  const auto kept = std::ranges::find_if(rows, [&](const auto& row) {
    return _selected && row->UserData->UserId() == _selected->UserData->UserId();
  });
  // The reload brought new row objects, so the selection moves to the one with the same user id,
  // or is dropped if that player is gone.
  SelectRow(kept == rows.end() ? Ref<UserInRatingListElementArgs>() : *kept);
}

void ClanResumesViewMediator::ShowNext() {
  View()->List().ActivateRequestBounds(Model()->IsLastPageFull(), false);
  View()->List().AddItems(Model()->GetLastPage(), true);
}

void ClanResumesViewMediator::Remove(uint64_t userId) {
  auto& list = View()->List();
  list.RemoveSingle([&](const auto& row) { return row->UserData->UserId() == userId; });
  if (_selected && _selected->UserData->UserId() == userId) {
    // Whoever comes next is chosen by hand: a second press on the same button isn't meant for him.
    SelectRow({});
  }
  // The last page told may have nobody left behind whom more could be asked for.
  if (list.Data().Count() == 0 || Model()->GetLastPage().size() < 2) {
    RequestFirst();
    // RequestFirst has just set this. Clearing it makes ShowFirst treat the answer as the same
    // list, so the top row isn't selected by itself.
    _isOtherList = false;
  }
}

void ClanResumesViewMediator::SelectRow(const Ref<UserInRatingListElementArgs>& row) {
  // The old row is unmarked before the new one is marked, so selecting the same row again leaves
  // it marked.
  if (_selected) {
    _selected->SetSelected(false);
  }
  _selected = row;
  View()->CandidateInfo().GetObject().SetActive(static_cast<bool>(row));
  if (row) {
    row->SetSelected(true);
    View()->CandidateInfo().UpdateView(row->UserData, Model()->ClanInfoModel()->Dict());
  }
}

// Buttons

void ClanResumesViewMediator::HandleAccept() {
  if (_selected) {
    Controller()->AcceptJoinRequest(_selected->UserData);
  }
}
void ClanResumesViewMediator::HandleDecline() {
  if (_selected) {
    Controller()->DeclineJoinRequest(_selected->UserData->UserId());
  }
}
void ClanResumesViewMediator::HandleToggled(bool isOpen) {
  Controller()->ClanInfoController()->SetClanStateFlags(isOpen ? ClanInfoController::OPEN_FOR_JOIN : 0);
}
