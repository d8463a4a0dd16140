/*
 * Runs the page on which the player looks through ranked clans and asks one to take him in. The
 * filters write into _search, and RequestFirst sends it to the controller. The answers come back
 * as events, after which the rows are read from the pages in Model()->Vacancies; scrolling asks
 * for the pages next to those loaded. The choice of a row and the clan already asked together
 * decide what the info box offers.
 */
#include "clans/office/VacanciesView.h"

#include "data/player/UserData.h"
#include "framework/app/Game.h"
#include "framework/locale/GameLocalization.h"
#include "framework/users/ClanInfoExt.h"
#include "protocol/Common.pb.h"
#include "protocol/ModRating.pb.h"
#include "session/managers/ClansManager.h"
#include "ui/windows/DialogWindow.h"

COMPONENT(ClanVacancyInfoBox);
COMPONENT(RequestedClanListElement);
COMPONENT(ClansInRatingsScrollView);
COMPONENT(VacanciesView);

using GameLocalization::GetValue;

void ClanVacancyInfoBox::UpdateData(const ClanInRatingListElementArgs& clan, const Dicts& dicts,
                                    const Ref<UserData>& user, const std::string& honorAssetId) {
  const auto& info = *clan.ClanData->ClanInfo();
  _title->SetTitle(info.title());
  _cult->SetAssetId(clan.ClanData->GetClanCultIconAssetId());
  _league->UpdateInfo(*clan.ClanData, honorAssetId);
  _members->SetTextValue(std::to_string(ClanInfoExt::GetTotalMembersNum(info)));
  const auto price = world::ClanData::GetJoinPrice(clan.ExtraClanInfo->ziggurat_level(), dicts);
  // Where no price is found for the clan's ziggurat level, an empty set stands in, so the view
  // still gets valid data.
  _requirements->SetData(
      Make<CostRequirementsInfoProvider>(user, user, price ? *price : protocol::ResourceSet()));
}

void RequestedClanListElement::ApplyArgs() {
  ClanInRatingListElement::ApplyArgs();
  // A position of 0 means that the clan has no known place, and dots are shown. This comes after
  // the base's work so that the dots stay.
  if (!Args()->ExtraClanInfo->position()) {
    Clan().Place().SetText("...");
  }
}

void VacanciesViewMediator::SetupView(const Ref<VacanciesView>& view) {
  using Mediator = VacanciesViewMediator;
  // All listening is set up before the widgets are filled, because filling them raises events: the
  // sub-ratings' click below must already reach HandleSubRating.
  Listen(Events(), &ClanOfficeEvents::FirstVacanciesRequestedEvent, {this, &Mediator::ShowFirst});
  Listen(Events(), &ClanOfficeEvents::AdditionalVacanciesRequestedEvent, {this, &Mediator::ShowAdditional});
  Listen(Events(), &ClanOfficeEvents::ClanPageRemovedEvent, {this, &Mediator::RemoveRows});
  Listen(Events(), &ClanOfficeEvents::JoinRequestChangedEvent, {this, &Mediator::ShowRequestedClan});

  Listen(view->List(), &ClansInRatingsScrollView::MoreItemsAfterNeededEvent, {this, &Mediator::RequestAfter});
  Listen(view->List(), &ClansInRatingsScrollView::MoreItemsBeforeNeededEvent,
         {this, &Mediator::RequestBefore});
  Listen(view->List(), &ClansInRatingsScrollView::onClick, {this, &Mediator::SelectRow});
  Listen(view->RequestedClan(), &RequestedClanListElement::onClick, {this, &Mediator::SelectRow});
  Listen(view->SubRatings(), &SubRatingsList::onClick, {this, &Mediator::HandleSubRating});
  Listen(view->FilterView(), &GenericFilterView::SelectedEvent, {this, &Mediator::HandlePeriod});
  Listen(view->SearchInput(), &SearchInput::InputChangedEvent, {this, &Mediator::ValidateSearch});
  Listen(view->AvaliableFilter(), &Toggle::ChangedEvent, {this, &Mediator::RequestFirst});
  Listen(view->SearchButton(), &Button::ClickedEvent, {this, &Mediator::HandleSearch});
  Listen(view->ResetButton(), &Button::ClickedEvent, {this, &Mediator::HandleReset});
  Listen(view->InfoButton(), &Button::ClickedEvent, {this, &Mediator::ShowRating});
  const auto& box = view->ClanInfoBox();
  Listen(box.InfoButton(), &Button::ClickedEvent, {this, &Mediator::ShowClan});
  Listen(box.RequestButton(), &Button::ClickedEvent, {this, &Mediator::HandleRequest});
  Listen(box.WithdrawButton(), &Button::ClickedEvent, {this, &Mediator::HandleWithdraw});

  // Starts with nothing chosen, which hides the info box until the first page arrives.
  SelectRow({});
  ShowRequestedClan();
  view->FilterView().Init(Model()->FilterDatas());
  // Has to be read before the sub-ratings are set: their first click sends _search at once, and
  // the period must be in it by then.
  _search.Period = static_cast<protocol::rating::RatingPeriods>(view->FilterView().SelectedValue<int>());
  // Selects the first one, which asks for the list.
  view->SubRatings().SetData(Model()->SubRatingsArgs());
  ValidateSearch();
}

// The list

void VacanciesViewMediator::RequestFirst() {
  // The toggle is read at every request, so its event can be bound straight to this method.
  _search.OnlyAvailable = View()->AvaliableFilter().IsOn();
  Controller()->RequestFirstClanVacancies(_search);
}
void VacanciesViewMediator::RequestAfter() {
  // The loaded pages form one run: with 2 to 4 loaded, this asks for 5.
  Controller()->RequestAdditionalClanVacancies(Model()->Vacancies.Last() + 1);
}
void VacanciesViewMediator::RequestBefore() {
  // Page 0 has none before it, and the unsigned subtraction would wrap round to 4294967295. With 2
  // as the first, it asks for 1.
  if (const uint32_t first = Model()->Vacancies.First()) {
    Controller()->RequestAdditionalClanVacancies(first - 1);
  }
}

void VacanciesViewMediator::ShowFirst() {
  const auto& rows = Model()->Vacancies.Page(0);
  UpdateBounds();
  View()->List().SetItems(rows);
  View()->ShowNothingFound(rows.empty());
  // The top clan is chosen at once. An empty list clears the choice, so that the box doesn't keep
  // a clan from the former search.
  SelectRow(rows.empty() ? Ref<ClanInRatingListElementArgs>() : rows.front());
  // Needed for the empty list, since SelectRow refreshes the requested clan only when there is a
  // choice.
  ShowRequestedClan();
}

void VacanciesViewMediator::ShowAdditional(uint32_t page) {
  UpdateBounds();
  // The flag tells the list at which end the rows belong. With pages 2 to 4 loaded, an arriving 5
  // has become the last and goes behind; an arriving 1 isn't the last and goes in front.
  View()->List().AddItems(Model()->Vacancies.Page(page), page == Model()->Vacancies.Last());
  ShowRequestedClan();
}

void VacanciesViewMediator::RemoveRows(int count, bool fromEnd) {
  View()->List().RemoveItems(count, fromEnd);
}

void VacanciesViewMediator::UpdateBounds() {
  const auto& pages = Model()->Vacancies;
  // A last page with fewer rows than the page size ends the list: with a size of 20, a page of 20
  // rows lets the list ask for more and one of 13 doesn't. Before the first page there is more
  // unless it is page 0.
  const bool isFull = static_cast<int>(pages.Page(pages.Last()).size()) >= Model()->PageSize();
  View()->List().ActivateRequestBounds(isFull, pages.First() != 0);
}

// The chosen clan

void VacanciesViewMediator::SelectRow(const Ref<ClanInRatingListElementArgs>& clan) {
  // The old mark is taken off before the new one is set, so choosing the same clan again leaves it
  // marked.
  if (_selected) {
    _selected->SetSelected(false);
  }
  _selected = clan;
  auto& box = View()->ClanInfoBox();
  box.GetObject().SetActive(static_cast<bool>(clan));
  if (clan) {
    clan->SetSelected(true);
    box.UpdateData(*clan, Model()->Dict(), Model()->User(), Model()->HonorAssetId());
    // Whether the box offers to ask or to withdraw depends on the choice, so it is worked out
    // again.
    ShowRequestedClan();
  }
}

void VacanciesViewMediator::ShowRequestedClan() {
  const auto& requested = Model()->RequestedClan;
  // Compared by id, since the row in the list and the requested clan may be different objects for
  // the same clan.
  View()->ClanInfoBox().SetCurrentState(_selected && requested && _selected->ClanId() == requested->ClanId()
                                            ? ClanVacancyState::REQUESTED_CLAN
                                            : ClanVacancyState::IDLE);
  auto& row = View()->RequestedClan();
  row.GetObject().SetActive(static_cast<bool>(requested));
  // This method is called after nearly every change, and the row is filled anew only when the
  // requested clan is another object.
  if (requested && row.Data() != requested) {
    row.SetData(requested);
  }
}

// Which clans, and in which order

void VacanciesViewMediator::HandleSubRating(const Ref<SubRatingListElementArgs>& args) {
  _search.Type = static_cast<protocol::rating::ClanRatingTypes>(args->info.KindId);
  _ratingDescription = args->info.Description;
  RequestFirst();
}
void VacanciesViewMediator::HandlePeriod() {
  _search.Period = static_cast<protocol::rating::RatingPeriods>(View()->FilterView().SelectedValue<int>());
  RequestFirst();
}

void VacanciesViewMediator::ValidateSearch() {
  // The search button goes by the typed text, the reset button by the title last searched for.
  // With "wolf" typed but not yet searched, the first is enabled and the second still hidden.
  View()->SearchButton().SetInteractable(!View()->SearchInput().FilterValue().empty());
  View()->ResetButton().GetObject().SetActive(!_search.Title.empty());
}
void VacanciesViewMediator::HandleSearch() {
  _search.Title = View()->SearchInput().FilterValue();
  // Typing isn't involved here, so the buttons have to be refreshed by hand after the title has
  // changed.
  ValidateSearch();
  RequestFirst();
}
void VacanciesViewMediator::HandleReset() {
  // Should this raise InputChangedEvent, the title would still be set at that moment; the call of
  // ValidateSearch after the clearing settles the buttons.
  View()->SearchInput().ResetValue();
  _search.Title.clear();
  ValidateSearch();
  RequestFirst();
}

// Buttons

void VacanciesViewMediator::ShowClan() {
  if (_selected) {
    Game::Instance()->Get<ClansManager>()->ShowClanInfoWindow(_selected->ClanId(), ClansManager::Tab::INFO);
  }
}
void VacanciesViewMediator::ShowRating() {
  DialogWindow::Show(GetValue("CLANS/OFFICE/ABOUT_CLAN_RATINGS"), _ratingDescription,
                     GetValue("UNDERSTANDABLY"));
}
// The box with this button is hidden while nothing is chosen, so there is a clan to pass on.
void VacanciesViewMediator::HandleRequest() { Controller()->RequestJoinClan(_selected); }
void VacanciesViewMediator::HandleWithdraw() { Controller()->CancelJoinRequest(); }
