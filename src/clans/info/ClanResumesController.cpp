/*
 * Loads the requests to join a clan page by page and carries the answers to them, accepting or
 * declining. GetFirstJoinRequests starts a new list, GetJoinRequests continues it from the last
 * row received, and both end in HandlePage, which stores the rows in the model before telling the
 * view. Two fields guard the order of things: _listNumber tells answers for the current list from
 * older ones, and _answeredId lets only one accept or decline be under way at a time.
 */
#include "clans/info/ClanResumesController.h"

#include <limits>

#include "data/caches/CacheManager.h"
#include "data/cost/Payer.h"
#include "data/player/UserData.h"
#include "data/SharedRecords.h"
#include "framework/app/Game.h"
#include "framework/bus/ClansScope.h"
#include "framework/EventBus.h"
#include "framework/locale/GameLocalization.h"
#include "net/errors/ExpectedErrorsHandler.h"
#include "net/PlayerNotices.h"
#include "net/services/ClansService.h"
#include "net/services/ServiceFactory.h"
#include "protocol/Common.pb.h"
#include "protocol/ModClanIsle.pb.h"
#include "protocol/ModClans.pb.h"
#include "protocol/ModRating.pb.h"
#include "ui/windows/DialogWindow.h"

using GameLocalization::GetValue;
using protocol::clans::ProtoApproveJoinRequestAns;
using protocol::clans::ProtoGetJoinRequestListAns;

// The model

void ClanResumesModel::CreateUsersList(const Answer& answer) {
  _pages.clear();
  // The first page's length is taken as the page size for numbering the later ones. An empty first
  // page uses 10, so the size is never zero.
  _maxListCount = answer->users().empty() ? 10 : static_cast<size_t>(answer->users_size());
  AddUsersList(answer);
}

void ClanResumesModel::AddUsersList(const Answer& answer) {
  const auto users = Game::Instance()->Get<CacheManager>()->UsersBasic();
  // Numbering goes on from the pages already stored: with a page size of 25 and two pages held,
  // the first new row gets place 51. This counts on every earlier page having been full.
  auto place = static_cast<int32_t>(_pages.size() * _maxListCount);
  Rows rows;
  for (const auto& record : ShareRecords(answer, *answer->mutable_users())) {
    const auto row = Make<UserInRatingListElementArgs>();
    row->UserData = users->GetData(Shared<protocol::UserInfo>(record, record->mutable_user_info()));
    row->Place = ++place;
    row->Rating = static_cast<uint64_t>(static_cast<int64_t>(record->rating_value()));
    rows.push_back(row);
  }
  _pages.push_back(std::move(rows));
}

const ClanResumesModel::Rows& ClanResumesModel::GetLastPage() const {
  // Static, so that the reference returned for an empty model stays valid after the call.
  static const Rows NONE;
  return _pages.empty() ? NONE : _pages.back();
}

// The controller

ClanResumesController::ClanResumesController(Ref<ClanResumesModel> model, Ref<ClanResumesEvents> events,
                                             Ref<::ClanInfoController> clan)
    : AbstractController(std::move(model), std::move(events)),
      _clan(std::move(clan)),
      _clansService(ServiceFactory::GetService<ClansService>()) {}
ClanResumesController::~ClanResumesController() = default;

void ClanResumesController::HandleLoggedInAgain() {
  // Zero means that no list was ever asked for, so there is nothing to reload. Otherwise the list
  // starts over with the last rating type and period.
  if (_listNumber) {
    GetFirstJoinRequests(_type, _period);
  }
}

void ClanResumesController::GetFirstJoinRequests(protocol::rating::UserRatingTypes type,
                                                 protocol::rating::RatingPeriods period) {
  _type = type;
  _period = period;
  // Raised before the request goes out, which makes any answer still on its way belong to an
  // outdated list.
  ++_listNumber;
  _isFirstPage = true;
  // There is no last row to continue from yet, so the request starts from the highest possible
  // rating value and user id 0.
  RequestPage(std::numeric_limits<uint32_t>::max(), 0);
}

void ClanResumesController::GetJoinRequests() {
  // Does nothing while the first page is awaited, as the model may still hold rows of the previous
  // list, or when the last page came back empty, which ends the list.
  if (const auto& page = Model()->GetLastPage(); !_isFirstPage && !page.empty()) {
    // The last row's rating and user id together mark the position; the id tells apart users with
    // equal ratings.
    RequestPage(static_cast<uint32_t>(page.back()->Rating), page.back()->UserData->UserId());
  }
}

void ClanResumesController::RequestPage(uint32_t lastValue, uint64_t lastUserId) {
  protocol::clans::ProtoGetJoinRequestListCmd request;
  request.set_clan_id(Model()->ClanInfoModel()->ClanId());
  request.set_rating_type(_type);
  request.set_rating_period(_period);
  request.set_last_rating_value(lastValue);
  request.set_last_rating_user_id(lastUserId);
  // The list number is bound now, at sending, so HandlePage can compare it with the number current
  // when the answer comes.
  AddRequestToken(_clansService->GetJoinRequestList(request))
      ->AddResultHandler({this, &ClanResumesController::HandlePage, _listNumber});
}

void ClanResumesController::HandlePage(AnswerToken<ProtoGetJoinRequestListAns>& token, uint32_t listNumber) {
  // If the player switches the rating while list 1 is loading, list 2 becomes current and the late
  // answer bound to 1 is dropped instead of being mixed in.
  if (listNumber != _listNumber) {
    return;
  }
  // Reads the flag and clears it in one step, so the first answer replaces the model's pages and
  // the following ones are appended.
  if (std::exchange(_isFirstPage, false)) {
    Model()->CreateUsersList(token.Result());
    Events()->FirstResumesRequestedEvent();
  } else {
    Model()->AddUsersList(token.Result());
    Events()->ResumesAddedEvent();
  }
}

// Ignored while the clan is unknown or another answer is pending. With no free places nothing is
// sent, and the player is offered another vacancy instead.
void ClanResumesController::AcceptJoinRequest(const Ref<UserData>& user) {
  const auto clan = Model()->ClanInfoModel()->ClanOfficeData();
  if (!clan || _answeredId) {
    return;
  }
  if (clan->FreePlaces() <= 0) {
    ShowMembersExceededDiaogWindow();
    return;
  }
  // Set before sending, so a second click finds it taken; the result handlers clear it.
  _answeredId = user->UserId();
  _clansService->ApproveJoinRequest(Model()->ClanInfoModel()->ClanId(), user->UserId())
      ->AddResultHandler({this, &ClanResumesController::HandleAccepted, user});
}

void ClanResumesController::HandleAccepted(AnswerToken<ProtoApproveJoinRequestAns>& token,
                                           const Ref<UserData>& user) {
  // Cleared ahead of every return below, so that a refused approval does not block the next
  // answer.
  _answeredId = 0;
  const int32_t code = token.Result()->error_code();
  if (code == ProtoApproveJoinRequestAns::USER_ALREADY_CANCEL_REQUEST) {
    PlayerNotices::Get().ShowToast(ToastTheme::Error,
                                   GetValue("CLANS/ERRORS/APPROVE/USER_ALREADY_CANCEL_REQUEST"));
    return;
  }
  if (ExpectedErrorsHandler::HandleErrorChain(code)) {
    return;
  }
  // The answer can come after the window was closed. The model and its events are then left alone,
  // but the bus below is still told, since the user has joined all the same.
  if (!IsDisposed()) {
    // Counted at once, without waiting for the clan's record requested below.
    ++Model()->ClanInfoModel()->ClanOfficeData()->MembersCount;
    Events()->ResumeRemovedEvent(user->UserId());
    // How many members there are, and of which ranks, stands in the clan's own record.
    _clan->GetClanIsleInfo();
  }
  EventBus::Instance().ClansScope->ConfirmJoinClanEvent.Publish([&](auto& args) { args.UserData = user; });
}

// Shares _answeredId with accepting, so a decline is ignored while an accept is pending, and the
// other way round.
void ClanResumesController::DeclineJoinRequest(uint64_t userId) {
  if (!_answeredId) {
    _answeredId = userId;
    _clansService->RefuseJoinRequests(Model()->ClanInfoModel()->ClanId(), {userId})
        ->AddResultHandler({this, &ClanResumesController::HandleDeclined, userId});
  }
}

void ClanResumesController::HandleDeclined(uint64_t userId) {
  _answeredId = 0;
  // The row is removed only if the list still exists.
  if (!IsDisposed()) {
    Events()->ResumeRemovedEvent(userId);
  }
}

// The only button buys a vacancy through the clan's own controller; the request that led here is
// not sent again afterwards, so the player has to accept it once more.
void ClanResumesController::ShowMembersExceededDiaogWindow() {
  const auto clan = Model()->ClanInfoModel();
  const auto args = Make<DialogWindowArgs>();
  args->Title = GetValue("CLANS/OFFICE/VACANCIES_EXCEEDED_TITLE");
  args->Description = GetValue("CLANS/OFFICE/VACANCIES_EXCEEDED_DESCRIPTION");
  args->Buttons = {
      {.Label = GetValue("CLANS/OFFICE/PLUS_VACANCY"),
       .ColorOfButton = DialogButtonsConfig::GREEN,
       .Price = PriceHolder{std::make_shared<Money>(clan->GetAddVacancyPrice()), clan->ClansModel()->Payer()},
       .ButtonCallback = {_clan, &::ClanInfoController::AddVacancy}}};
  DialogWindow::Show(args);
}
