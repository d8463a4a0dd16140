/*
 * Sends the office's requests to the server and turns their answers into model changes and events.
 * Searches are numbered: a page's answer comes back with the number it was asked under, and one
 * from an earlier search is dropped. Further pages wait until the first one has arrived. Founding,
 * joining and withdrawing may be answered after the window is closed, so their handlers ask
 * IsDisposed() before they touch the model or the events, while the game-wide effects follow
 * either way.
 */
#include "clans/office/ClanOfficeController.h"

#include "clans/office/JoinRequest.h"
#include "data/cost/Payer.h"
#include "data/player/UserData.h"
#include "framework/app/Game.h"
#include "framework/bus/ClansScope.h"
#include "framework/EventBus.h"
#include "framework/locale/GameLocalization.h"
#include "net/errors/BillingErrors.h"
#include "net/errors/ClanErrors.h"
#include "net/services/ClansService.h"
#include "net/services/ServiceFactory.h"
#include "protocol/Common.pb.h"
#include "protocol/Consts.pb.h"
#include "protocol/ModClans.pb.h"
#include "protocol/ModRating.pb.h"
#include "session/managers/ClansManager.h"
#include "session/managers/WorldManager.h"
#include "session/requirements/RequirementsManager.h"
#include "session/user/UserManager.h"
#include "views/requirements/RequirementsWindow.h"

using ExpectedErrorsHandler::HandleErrorChain;
using GameLocalization::GetValue;
using protocol::ResourceSet;
using protocol::clans::ProtoCreateClanAns;
using protocol::clans::ProtoGetClanVacanciesListAns;
using protocol::clans::ProtoGetClanVacanciesListCmd;
using protocol::clans::ProtoPutRequestForJoinAns;

namespace {

Ref<UserManager> Player() { return Game::Instance()->Get<UserManager>(); }

}  // namespace

ClanOfficeController::ClanOfficeController(Ref<ClanOfficeModel> model, Ref<ClanOfficeEvents> events)
    : AbstractController(std::move(model), std::move(events)),
      _clansService(ServiceFactory::GetService<ClansService>()) {}

void ClanOfficeController::HandleRun() {
  Listen(Player()->Events(), &UserEvents::UserInfoUpdateCompleteEvent,
         {this, &ClanOfficeController::HandleUserUpdated});
}

// Just notes the loss. The list is asked for again at the next user update, when HandleUserUpdated
// takes the flag.
void ClanOfficeController::HandleRequestsDropped() { _isLost = true; }

void ClanOfficeController::HandleUserUpdated() {
  // After a lost line: a page may be missing, and whom the player has asked is known again.
  if (_listNumber &&
      (std::exchange(_isLost, false) || Player()->Model()->RequestedClanId != Model()->RequestedClanId())) {
    // The search is passed by value, so the method can move the copy back into the same field.
    RequestFirstClanVacancies(_search);
  }
}

// Founding

void ClanOfficeController::CreateClan(const std::string& name, const std::string& description,
                                      bool isFraction) {
  const auto player = Player();
  const auto user = Model()->User();
  // A shared copy, because HandleCreated publishes the price after this call has returned and
  // perhaps after the model is gone.
  const auto price = std::make_shared<ResourceSet>(Model()->CreationCost(isFraction));
  // Money comes before the other restrictions: if the price can't be met, the method ends here and
  // the requirements window does not open.
  if (player->Payer()->IsPaying() || !ExpectedBillingErrors::Check(*user->Money(), *price)) {
    return;
  }
  const auto& restrictions = Model()->Restrictions();
  if (!RequirementsManager::CheckRestrictions(restrictions, user)) {
    RequirementsWindow::Show(Make<RequirementsWindowArgs>(user, user, price, restrictions));
    return;
  }
  // Name and price travel with the handler, since CreateClanEvent tells of both once the answer is
  // there.
  player->Payer()
      ->Await(_clansService->CreateClan(name, description, isFraction ? protocol::consts::FRACTIONAL : 0))
      ->AddResultHandler({this, &ClanOfficeController::HandleCreated, name, price});
}

void ClanOfficeController::HandleCreated(AnswerToken<ProtoCreateClanAns>& token, const std::string& name,
                                         const Shared<ResourceSet>& price) {
  const auto& answer = *token.Result();
  // An error taken by the chain ends the matter here: no clan is assigned, and the window stays
  // open for another try.
  if (HandleErrorChain(answer.error_code(), ExpectedBillingErrors(),
                       ExpectedCreateClanErrors(answer.request_cooldown()))) {
    return;
  }
  const auto game = Game::Instance();
  game->Get<ClansManager>()->AssignClanToUser();
  // The window may be gone by now. Assigning the clan, going home and publishing the event concern
  // the player and not the window, so they stand outside this check.
  if (!IsDisposed()) {
    Events()->RequestCloseOfficeWindowEvent();
  }
  game->Get<WorldManager>()->GoHome();
  EventBus::Instance().ClansScope->CreateClanEvent.Publish([&](auto& args) {
    args.ClanId = answer.clan_id();
    args.ClanName = name;
    args.Price = price;
  });
}

// Vacancies

void ClanOfficeController::RequestFirstClanVacancies(Search search) {
  _search = std::move(search);
  // From here on, answers to earlier requests carry an outdated number. Clearing the flag below
  // also holds back further pages until the new first page is there.
  ++_listNumber;
  _isFirstPageKnown = false;
  ProtoGetClanVacanciesListCmd request = MakeRequest(0);
  // Asked for with the first page alone; HandleFirstPage reads the clan back from the answer. It
  // matters because that clan may stand far down the list or not match the search at all.
  request.set_request_clan_id(Player()->Model()->RequestedClanId);
  AddRequestToken(_clansService->GetClanVacanciesList(request))
      ->AddResultHandler({this, &ClanOfficeController::HandleFirstPage, _listNumber});
}

void ClanOfficeController::RequestAdditionalClanVacancies(uint32_t page) {
  // Until the first page arrives, the model still holds rows of the earlier search, and a further
  // page asked for now would be counted from those.
  if (_isFirstPageKnown) {
    AddRequestToken(_clansService->GetClanVacanciesList(MakeRequest(page)))
        ->AddResultHandler({this, &ClanOfficeController::HandlePage, page, _listNumber});
  }
}

ProtoGetClanVacanciesListCmd ClanOfficeController::MakeRequest(uint32_t page) const {
  ProtoGetClanVacanciesListCmd request;
  request.set_page_number(page);
  request.set_rating_type(_search.Type);
  request.set_rating_period(_search.Period);
  request.set_title(_search.Title);
  // Without this option the cult stays unset in the request, and no cult is named to the server.
  if (_search.OnlyAvailable) {
    request.set_cult_id(Model()->User()->CultId());
  }
  return request;
}

void ClanOfficeController::HandleFirstPage(AnswerToken<ProtoGetClanVacanciesListAns>& token,
                                           uint32_t listNumber) {
  if (listNumber != _listNumber) {
    return;
  }
  _isFirstPageKnown = true;
  const auto answer = token.Result();
  // The pointer to the inner record shares ownership with the whole answer, so the answer lives as
  // long as this row does. This has to be set before MakeRows, which compares rows with
  // RequestedClanId() and puts the listed row in its place when it finds the clan.
  Model()->RequestedClan =
      answer->has_requested_clan()
          ? Make<ClanInRatingListElementArgs>(
                Shared<protocol::rating::ClanInRating>(answer, answer->mutable_requested_clan()),
                Model()->Dict())
          : Ref<ClanInRatingListElementArgs>();
  // The old rows stay until the new ones are here, so a slow or failed request does not empty the
  // model.
  Model()->Vacancies.Clear();
  Model()->Vacancies.Add(0, Model()->MakeRows(answer, 0));
  Events()->FirstVacanciesRequestedEvent();
}

void ClanOfficeController::HandlePage(AnswerToken<ProtoGetClanVacanciesListAns>& token, uint32_t page,
                                      uint32_t listNumber) {
  const auto answer = token.Result();
  // Checked before MakeRows, because that may already replace RequestedClan. An empty page adds no
  // rows, and one that does not follow those held would tear a gap into the list.
  if (listNumber != _listNumber || answer->clans_vacancies().empty() || !Model()->Vacancies.Follows(page)) {
    return;
  }
  const auto dropped = Model()->Vacancies.Add(page, Model()->MakeRows(answer, page));
  // Views hear of the rows that fell out before they hear of the new page. The model has made both
  // changes by then.
  if (dropped) {
    Events()->ClanPageRemovedEvent(dropped->Count, dropped->FromEnd);
  }
  Events()->AdditionalVacanciesRequestedEvent(page);
}

// Joining

void ClanOfficeController::RequestJoinClan(const Ref<ClanInRatingListElementArgs>& clan) {
  if (!clan) {
    return;
  }
  // Send may give no request, and then there is no answer to wait for. The handler keeps the clan,
  // which the answer is judged by.
  if (const auto request = JoinRequest::Send(*clan->ClanData)) {
    request->AddResultHandler({this, &ClanOfficeController::HandleJoinRequested, clan});
  }
}

void ClanOfficeController::HandleJoinRequested(AnswerToken<ProtoPutRequestForJoinAns>& token,
                                               const Ref<ClanInRatingListElementArgs>& clan) {
  if (!JoinRequest::IsSent(*token.Result(), *clan->ClanData)) {
    return;
  }
  // The model and its views are told if they still exist; the join is published below in either
  // case.
  if (!IsDisposed()) {
    Model()->RequestedClan = clan;
    Events()->JoinRequestChangedEvent();
  }
  // The price depends on the level of the clan's ziggurat. If none is found, an empty set is
  // published, so listeners still learn of the request.
  const auto price = world::ClanData::GetJoinPrice(clan->ExtraClanInfo->ziggurat_level(),
                                                   Game::Instance()->Get<IDictProvider>()->D());
  JoinRequest::Publish(clan->ClanData, price ? *price : ResourceSet());
}

void ClanOfficeController::CancelJoinRequest() {
  if (const auto request = JoinRequest::Withdraw()) {
    request->AddResultHandler({this, &ClanOfficeController::HandleJoinCancelled});
  }
}

void ClanOfficeController::HandleJoinCancelled(AnswerToken<protocol::ProtoDefaultAns>& token) {
  // IsWithdrawn stands first so that the answer is examined even when the window is gone. Clearing
  // the clan brings RequestedClanId() back to 0.
  if (JoinRequest::IsWithdrawn(*token.Result()) && !IsDisposed()) {
    Model()->RequestedClan = nullptr;
    Events()->JoinRequestChangedEvent();
  }
}
