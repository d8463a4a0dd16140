/*
 * Shows a clan's members ranked by a chosen rating and period, and offers the actions that fit the
 * player's standing in that clan. The view only places rows and forwards clicks, while the
 * mediator keeps the rating type, the period and the selected row. Choosing a sub-rating or a
 * period leads to Redraw, which rates, sorts and numbers the rows, hands them to the view and ends
 * in SelectRow, where the side panel and its buttons are settled. Nothing is drawn until a
 * sub-rating has been chosen, and the parts that need the clan's data wait for HandleInit.
 */
#include "clans/info/ClanMembersView.h"

#include <algorithm>

#include "clans/info/ClanInfoTabs.h"
#include "clans/office/ClansController.h"
#include "data/cost/Payer.h"
#include "data/cost/ResourceSetExt.h"
#include "data/player/UserData.h"
#include "data/rows/DicContestsExt.h"
#include "data/tables/DictExt.h"
#include "engine/text/EscapeMarkup.h"
#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "framework/Debug.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "framework/text/TimeUtils.h"
#include "protocol/Common.pb.h"
#include "protocol/DicContests.pb.h"
#include "protocol/ModClanIsle.pb.h"
#include "session/managers/GameFeatureRouterManager.h"
#include "session/managers/WorldManager.h"
#include "session/user/UserManager.h"
#include "ui/windows/DialogWindow.h"
#include "ui/windows/PopupController.h"

COMPONENT(ClanMembersView);

using GameLocalization::GetValue;

namespace {

// The value itself is not read here; its initializer runs at static initialization and registers
// this mediator and view for the MEMBERS tab.
const bool IS_KNOWN = ClanInfoTabs::Add<ClanMembersViewMediator, ClanMembersView>(ClansManager::Tab::MEMBERS);

// The view indexes _best with every number below this, so the authored list needs at least three
// elements.
constexpr size_t STEPS = 3;
/// Whoever stands behind these has to scroll for his row.
constexpr uint32_t PLACES_IN_SIGHT = 6;

}  // namespace

// The view

void ClanMembersView::Awake() {
  // Steps, the player's own row and the scroll list all lead to the same handler, so the mediator
  // listens to a single event and need not know where a click came from.
  for (const auto& step : _best.All()) {
    step->onClick += {this, &ClanMembersView::HandleMemberClicked};
  }
  _own->onClick += {this, &ClanMembersView::HandleMemberClicked};
  _clanMembersScrollView->onClick += {this, &ClanMembersView::HandleMemberClicked};
}

// Needs the clan's office data, so it is called once that has arrived, and again whenever
// vacancies or members are shown anew.
void ClanMembersView::Init(const ClanOfficeData& clan) {
  _vacanciesBasicInfo->Init(clan);
  UpdateToggle(clan);
}

void ClanMembersView::UpdateToggle(const ClanOfficeData& clan) {
  // Set silently, so that showing the clan's state does not come back through HandleToggled as a
  // request to change it.
  _openClanToggle->SetIsOnSilently(clan.ClanIsleInformation->clan_info().flags() &
                                   ClanInfoController::OPEN_FOR_JOIN);
}

// Expects rows already sorted and numbered by Redraw. With 8 members, places 1 to 3 go to the
// steps and 4 to 8 to the list; with 2 members the third step is hidden and the list is empty.
void ClanMembersView::ShowMembers(const std::vector<Ref<ClanMemberListElementArgs>>& members) {
  for (size_t i = 0; i < STEPS; ++i) {
    const auto step = _best[i];
    step->GetObject().SetActive(i < members.size());
    if (i < members.size()) {
      step->SetData(members[i]);
    }
  }
  // The lower of the two sizes keeps the start within the vector when there are fewer than three
  // members.
  const std::vector others(members.begin() + static_cast<ptrdiff_t>(std::min(STEPS, members.size())),
                           members.end());
  // The list begins at place 4, so places 4 to 6 count as visible without scrolling. A player at
  // place 5 gets no extra row, while at place 7 he gets one.
  const auto own = std::ranges::find_if(
      others, [](const auto& member) { return member->IsMy && member->Place > PLACES_IN_SIGHT; });
  _own->GetObject().SetActive(own != others.end());
  if (own != others.end()) {
    _own->SetData(*own);
  }
  // The own row is a duplicate, not a move: the player stays in the scroll list too.
  _clanMembersScrollView->SetItems(others);
}

// Binding

void ClanMembersViewMediator::SetupView(const Ref<ClanMembersView>& view) {
  using Mediator = ClanMembersViewMediator;
  const auto events = Events();
  // The clan's data may arrive after the tab is opened, or change while it is open, so the
  // handlers for it are bound before anything is drawn.
  Listen(events, &ClanInfoEvents::InitEvent, {this, &Mediator::HandleInit});
  Listen(events, &ClanInfoEvents::MembersRequestedEvent, {this, &Mediator::ShowMembers});
  // The bound true keeps the selection when the member list changes under the player.
  Listen(events, &ClanInfoEvents::MembersChangedEvent, {this, &Mediator::Redraw, true});
  Listen(events, &ClanInfoEvents::JoinRequestSentEvent, {this, &Mediator::ShowJoinButtons});
  Listen(events, &ClanInfoEvents::JoinRequestCancelledEvent, {this, &Mediator::ShowJoinButtons});
  Listen(events, &ClanInfoEvents::VacancyAddedEvent, {this, &Mediator::ShowVacancies});
  Listen(events, &ClanInfoEvents::ClanStateFlagsChangedEvent, {this, &Mediator::ShowToggle});

  view->SetCurrentState(Model()->State());
  view->FilterView().Init(Model()->FilterDatas());
  // Reads the period the filter already stands on. On a first setup _ratingType is still 0, so the
  // Redraw inside returns at once and only the period is remembered.
  HandlePeriod();
  Listen(view->FilterView(), &GenericFilterView::SelectedEvent, {this, &Mediator::HandlePeriod});
  Listen(view->SubRatings(), &SubRatingsList::onClick, {this, &Mediator::HandleSubRating});
  Listen(view, &ClanMembersView::MemberClickedEvent, {this, &Mediator::SelectRow});
  Listen(view->JoinButton(), &Button::ClickedEvent, {Controller(), &ClanInfoController::RequestJoinClan});
  Listen(view->WithdrawButton(), &Button::ClickedEvent,
         {Controller(), &ClanInfoController::CancelJoinRequest});
  Listen(view->AddVacancyButton(), &Button::ClickedEvent, {this, &Mediator::HandleAddVacancy});
  Listen(view->OpenClanToggle(), &Toggle::ChangedEvent, {this, &Mediator::HandleToggled});
  Listen(view->OwnButton(), &Button::ClickedEvent, {this, &Mediator::HandleOwn});
  Listen(view->MemberView().LeftButton(), &Button::ClickedEvent, {this, &Mediator::HandleLeft});
  Listen(view->MemberView().RightButton(), &Button::ClickedEvent, {this, &Mediator::HandleRight});

  // Captions and colour are chosen by the same LEADER test that HandleLeft, HandleRight and
  // HandleOwn make on a click. Change them together, or a button will do something other than it
  // says.
  const bool isLeader = Model()->State() == ClanInfoState::LEADER;
  view->MemberView().SetLabels(GetValue(isLeader ? "CLANS/OFFICE/MAKE_HEAD" : "BOSS/LIST/TO_ISLE_BTN"),
                               GetValue(isLeader ? "CLANS/OFFICE/EXPEL" : "INFORMATION"));
  view->MemberView().RightButton().GetRect().SetLook(isLeader ? "red" : "blue");
  view->SetOwnLabel(GetValue(isLeader ? "CLANS/OFFICE/DISBAND" : "CLANS/OFFICE/LEAVE_CLAN"));
  // Gives the join buttons a state before the clan is known; HandleInit repeats this once its
  // flags can be read.
  ShowJoinButtons();
  // Clears the panel and any row remembered by the mediator until a list is drawn.
  SelectRow({});
  // If the clan was loaded before this tab was set up, InitEvent has already passed, so its
  // handler is run by hand.
  if (Controller()->IsInit()) {
    HandleInit();
  }
}

// Reads the request state anew each time, which lets one method serve both the sent and the
// cancelled event. At most one of the two buttons is shown: withdrawing if a request to this clan
// is pending, joining if there is none, the player has no clan and this one is open. A closed clan
// without a pending request shows neither.
void ClanMembersViewMediator::ShowJoinButtons() {
  const auto player = Game::Instance()->Get<UserManager>();
  const auto& clan = Model()->ClanOfficeData();
  const bool isRequested = player->Model()->RequestedClanId == Model()->ClanId();
  const bool mayAsk = !isRequested && !Model()->ClansModel()->OwnClanId();
  View()->WithdrawButton().GetObject().SetActive(isRequested);
  // The bitwise test binds tighter than the logical ones, so the flags are read only when the
  // clan's data is there.
  View()->JoinButton().GetObject().SetActive(
      mayAsk && clan && clan->ClanIsleInformation->clan_info().flags() & ClanInfoController::OPEN_FOR_JOIN);
  if (mayAsk) {
    View()->JoinButton().Price().Init(player->Payer(), Model()->GetJoinPrice());
  }
}

// What is known of the clan

void ClanMembersViewMediator::HandleInit() {
  ShowVacancies();
  ShowJoinButtons();
  Controller()->GetMembersList(Model()->ClanId());
}

// The price is set again after each added vacancy because it is computed by the model at that
// moment. Dereferences the office data, so it must not run before the clan is known.
void ClanMembersViewMediator::ShowVacancies() {
  View()->AddVacancyButton().Price().Init(Model()->ClansModel()->Payer(), Model()->GetAddVacancyPrice());
  View()->Init(*Model()->ClanOfficeData());
}
void ClanMembersViewMediator::ShowToggle() { View()->UpdateToggle(*Model()->ClanOfficeData()); }

// The first answer fills the sub-ratings, and the selection this causes draws the list through
// HandleSubRating. Later answers find them filled, so the chosen rating is kept and only the rows
// are redrawn.
void ClanMembersViewMediator::ShowMembers() {
  auto& ratings = View()->SubRatings();
  if (ratings.Elements().empty()) {
    // Selects the first one, which draws the list.
    ratings.SetData(Model()->SubRatingsArgs);
  } else {
    Redraw(true);
  }
  View()->Init(*Model()->ClanOfficeData());
}

void ClanMembersViewMediator::HandleSubRating(const Ref<SubRatingListElementArgs>& rating) {
  // The type and its icon are stored before redrawing, because Redraw copies both into every row.
  _ratingType = rating->info.KindId;
  const auto kind = DictExt::GetUserRatingKindDic(Model()->Dict(), _ratingType);
  _ratingIconAssetId = kind ? UserRatingKindDicExt::GetIcon32AssetId(*kind) : "";
  Redraw(false);
}

void ClanMembersViewMediator::HandlePeriod() {
  const auto period = View()->FilterView().SelectedValue<Row<protocol::dic::RatingTypesDic>>();
  // No selected row in the filter gives period 0.
  _ratingPeriod = period ? period->type_id() : 0;
  Redraw(false);
}

// The list

void ClanMembersViewMediator::Redraw(bool keepsSelected) {
  // Without a rating type there is nothing to sort by; the period handler can get here before one
  // is chosen.
  if (!_ratingType) {
    return;
  }
  // The id is taken rather than the row, since a refreshed member list may hold new row objects
  // for the same users. Zero stands for nobody to keep.
  const uint64_t selectedId = keepsSelected && _selected ? _selected->UserData->UserId() : 0;
  // This copies the list but not the rows: sorting leaves the model's order alone, while rating,
  // icon and place are written into the shared rows.
  auto members = Model()->ClanMembers;
  for (const auto& member : members) {
    // Must come before the sort, which compares the Rating chosen here.
    member->SelectUserRating(_ratingType, _ratingPeriod);
    member->RatingIconAssetId = _ratingIconAssetId;
  }
  // Highest first, and equal ratings keep the model's order, so ties do not jump between redraws.
  // Ratings 50, 80, 50 become 80, 50, 50 with places 1, 2, 3: tied members still get different
  // places.
  std::ranges::stable_sort(members, std::greater(), &ClanMemberListElementArgs::Rating);
  uint32_t place = 0;
  for (const auto& member : members) {
    member->Place = ++place;
  }
  if (members.empty()) {
    Debug::LogError("Empty Clan members list received.");
    SelectRow({});
    return;
  }
  View()->ShowMembers(members);
  const auto kept = std::ranges::find_if(
      members, [&](const auto& member) { return member->UserData->UserId() == selectedId; });
  // Falls back to the top member if the former one has left or was not to be kept. The list is not
  // empty here, as that case returned above.
  SelectRow(kept == members.end() ? members.front() : *kept);
}

// The one place where the selection changes. A null row hides the panel and switches off all three
// buttons.
void ClanMembersViewMediator::SelectRow(const Ref<ClanMemberListElementArgs>& member) {
  // The old row is unmarked only if it is a different one, so choosing the same row twice does not
  // make it flicker.
  if (_selected && _selected != member) {
    _selected->SetSelected(false);
  }
  _selected = member;
  auto& panel = View()->MemberView();
  panel.GetObject().SetActive(static_cast<bool>(member));
  bool isActing = false;
  bool isOwnShown = false;
  if (member) {
    member->SetSelected(true);
    panel.UpdateView(member->UserData, Model()->Dict());
    switch (Model()->State()) {
      case ClanInfoState::LEADER:
        // The head cannot appoint or expel himself. He may disband only when he is the last one:
        // with two members his own button stays hidden on either row.
        isActing = !member->IsHead;
        isOwnShown = Model()->ClanMembers.size() == 1;
        break;
      case ClanInfoState::MY_CLAN:
        // An ordinary member acts on others through the panel, and on his own row gets the button
        // for leaving instead.
        isActing = !member->IsMy;
        isOwnShown = member->IsMy;
        break;
      default:
        // A player outside the clan can visit or look up anybody in it, but has nothing to leave.
        isActing = true;
    }
  }
  panel.LeftButton().GetObject().SetActive(isActing);
  panel.RightButton().GetObject().SetActive(isActing);
  View()->OwnButton().GetObject().SetActive(isOwnShown);
}

// Buttons

void ClanMembersViewMediator::HandleLeft() {
  if (!_selected) {
    return;
  }
  if (Model()->State() == ClanInfoState::LEADER) {
    Controller()->ShowAppintHeadDialogWindow(_selected->UserData);
    return;
  }
  Game::Instance()->Get<WorldManager>()->GoToUserIsleById(_selected->UserData->UserId());
  IApp::Instance().PopupController().CloseAll(WindowCloseReason::button);
}

// The head is asked to confirm expelling the member; anybody else opens the member's user window.
void ClanMembersViewMediator::HandleRight() {
  if (!_selected) {
    return;
  }
  const auto game = Game::Instance();
  if (Model()->State() == ClanInfoState::LEADER) {
    game->Get<ClansManager>()->ShowKickMemberConfirmationWindow(_selected->UserData);
  } else {
    game->Get<GameFeatureRouterManager>()->ShowUserWindow(_selected->UserData);
  }
}

void ClanMembersViewMediator::HandleAddVacancy() {
  // Computed once, so the description and the button show the same amount.
  const auto price = std::make_shared<Money>(Model()->GetAddVacancyPrice());
  const auto args = Make<DialogWindowArgs>();
  args->Title = GetValue("CLANS/OFFICE/CLAN_SIZE_INCREASE");
  args->Description = StringExt::Replacer(GetValue("CLANS/OFFICE/CLAN_SIZE_INCREASE_DESCRIPTION"),
                                          {{"price", ResourceSetExt::ToLocaleString(*price)}});
  args->Buttons = {{.Label = GetValue("BUY"),
                    .Price = PriceHolder{price, Model()->ClansModel()->Payer()},
                    .ButtonCallback = {Controller(), &ClanInfoController::AddVacancy}},
                   {.Label = DialogWindow::CANCEL_LABEL()}};
  DialogWindow::Show(args);
}

// Sends the whole flag value, not a change to one bit: open sends OPEN_FOR_JOIN alone and closed
// sends 0.
void ClanMembersViewMediator::HandleToggled(bool isOpen) {
  Controller()->SetClanStateFlags(isOpen ? ClanInfoController::OPEN_FOR_JOIN : 0);
}

void ClanMembersViewMediator::HandleOwn() {
  if (Model()->State() == ClanInfoState::LEADER) {
    AskToDisband();
  } else {
    AskToLeave();
  }
}

void ClanMembersViewMediator::AskToLeave() {
  const auto cooldown = DictExt::GetLongParameter(Model()->Dict(), "clan_request_cooldown");
  const auto args = Make<DialogWindowArgs>();
  args->Title = GetValue("CLANS/OFFICE/LEAVE_CONFIRMATION_TITLE");
  // The title is escaped so that markup in a clan's name is shown as text. The cooldown is divided
  // by 1000 as a double, which keeps the fraction: 90500 gives 90.5.
  args->Description = StringExt::Replacer(
      GetValue("CLANS/OFFICE/LEAVE_CONFIRMATION_DESCRIPTION"),
      {{"clan", EscapeMarkup(Model()->ClanOfficeData()->ClanIsleInformation->clan_info().title())},
       {"time", TimeUtils::Format(static_cast<double>(cooldown) / 1000)}});
  args->Buttons = {{.Label = GetValue("CLANS/OFFICE/LEAVE_CLAN"),
                    .ColorOfButton = DialogButtonsConfig::RED,
                    .ButtonCallback = {Controller(), &ClanInfoController::LeaveClan}},
                   {.Label = DialogWindow::CANCEL_LABEL()}};
  DialogWindow::Show(args);
}

void ClanMembersViewMediator::AskToDisband() {
  const auto args = Make<DialogWindowArgs>();
  args->Title = GetValue("CLANS/OFFICE/DISBAND_CONFIRMATION_TITLE");
  args->Description = GetValue("CLANS/OFFICE/DISBAND_CONFIRMATION_DESCRIPTION");
  // Nothing is disbanded until this button is pressed; the dialog only carries the controller's
  // callback.
  args->Buttons = {{.Label = GetValue("CLANS/OFFICE/DISBAND"),
                    .ColorOfButton = DialogButtonsConfig::RED,
                    .ButtonCallback = {Controller(), &ClanInfoController::DisbandClan}},
                   {.Label = DialogWindow::CANCEL_LABEL()}};
  DialogWindow::Show(args);
}
