/*
 * Carries out what the clan information window asks for: loading the clan's isle record and
 * members, joining, the head's purchases and appointments, and gifts to the treasury. Most actions
 * send a service request whose handler looks at the answer, brings the local records up to date
 * and raises an event. HandleIsleInfo is the hub: it stores the fresh record, passes it on to the
 * own clan's records through UpdateOwnClan, and ends in either InitEvent or NewHeadAppointedEvent.
 * Several answers may arrive after the controller is disposed, so their handlers do the shared
 * bookkeeping regardless and ask IsDisposed before they touch Model or Events.
 */
#include "clans/info/ClanInfoController.h"

#include <algorithm>

#include "clans/info/ClanMemberListElement.h"
#include "clans/office/ClansController.h"
#include "clans/office/JoinRequest.h"
#include "data/cost/Payer.h"
#include "data/cost/ResourceSetExt.h"
#include "data/player/UserData.h"
#include "data/tables/DictExt.h"
#include "engine/text/EscapeMarkup.h"
#include "engine/text/Format.h"
#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "framework/bus/ClansScope.h"
#include "framework/CommandsRepository.h"
#include "framework/EventBus.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "net/errors/BillingErrors.h"
#include "net/errors/ClanErrors.h"
#include "net/PlayerNotices.h"
#include "net/services/ClanIsleService.h"
#include "net/services/ClansService.h"
#include "net/services/ServiceFactory.h"
#include "protocol/Common.pb.h"
#include "protocol/Consts.pb.h"
#include "protocol/ModClanIsle.pb.h"
#include "protocol/ModClans.pb.h"
#include "session/managers/ClansManager.h"
#include "session/user/UserManager.h"
#include "ui/windows/DialogWindow.h"
#include "ui/windows/PopupController.h"
#include "views/requirements/RequirementsWindow.h"

using ExpectedErrorsHandler::HandleErrorChain;
using GameLocalization::GetValue;
using protocol::ResourceSet;
using protocol::clans::ProtoAddToTreasuryAns;
using protocol::clans::ProtoAppointHeadAns;
using protocol::clans::ProtoChangeClanInfoAns;
using protocol::clans::ProtoCreateClanCmd;
using protocol::clans::ProtoGetMembersListAns;
using protocol::clans::ProtoPutRequestForJoinAns;
using protocol::clans::ProtoUserLeftClanEvt;

namespace {

constexpr uint32_t NEED_CLAN_HEAD_USER_INFO = 2;
// The key under which a pending isle request is marked in _commands.
constexpr int GET_ISLE = protocol::clanIsle::GET_CLAN_ISLE_INFO;

Ref<UserManager> Player() { return Game::Instance()->Get<UserManager>(); }
void CloseAllWindows() { IApp::Instance().PopupController().CloseAll(WindowCloseReason::outside); }
void ShowError(const std::string& text) { PlayerNotices::Get().ShowToast(ToastTheme::Error, text); }

}  // namespace

ClanInfoController::ClanInfoController(Ref<ClanInfoModel> model, Ref<ClanInfoEvents> events,
                                       Ref<::ClansController> clansController)
    : AbstractController(std::move(model), std::move(events)),
      _clansController(std::move(clansController)),
      _isleService(ServiceFactory::GetService<ClanIsleService>()),
      _clansService(ServiceFactory::GetService<ClansService>()),
      _commands(Make<CommandsRepository>(3.0f)) {}
ClanInfoController::~ClanInfoController() = default;

void ClanInfoController::Dispose() {
  _commands->Dispose();
  AbstractController::Dispose();
}

void ClanInfoController::HandleRun() {
  using Self = ClanInfoController;
  GetClanIsleInfo();
  Listen(_clansService, &ClansService::UserLeftClanEvent, {this, &Self::HandleUserLeftClan});
  Listen(_clansService, &ClansService::ClanUnregisteredEvent, {this, &Self::HandleClanUnregistered});
  Listen(Model()->User(), &UserData::BalanceChangedEvent, {this, &Self::HandleBalanceChanged});
  // After a lost line: who has come or gone meanwhile was told to nobody, nor whom the player has asked.
  Listen(Player()->Events(), &UserEvents::UserInfoUpdateCompleteEvent, {this, &Self::GetClanIsleInfo});
}

// A dropped request never reaches HandleIsleInfo, which would clear the mark; left standing, it
// could keep GetClanIsleInfo from asking again.
void ClanInfoController::HandleRequestsDropped() { _commands->Remove(GET_ISLE); }

// The clan

void ClanInfoController::GetClanIsleInfo() {
  // Lets one isle request through at a time. The first load, a renewed connection, a member's
  // leaving and a changed clan all call this, and a call made while the mark stands sends nothing.
  if (_commands->TryAdd(GET_ISLE)) {
    AddRequestToken(_isleService->GetClanIsleInfo(Model()->ClanId(), NEED_CLAN_HEAD_USER_INFO))
        ->AddResultHandler({this, &ClanInfoController::HandleIsleInfo});
  }
}

void ClanInfoController::HandleIsleInfo(AnswerToken<protocol::clanIsle::ProtoGetIsleInfoAns>& token) {
  // The mark goes before the error check, so that a failed answer does not block the next attempt.
  _commands->Remove(GET_ISLE);
  const auto answer = token.Result();
  if (answer->error_code() < 0) {
    ShowError(std::to_string(answer->error_code()));
    return;
  }
  // Points at the message inside the answer while sharing ownership of the whole answer, so the
  // record is not copied and stays valid for as long as someone holds it.
  const Shared<ClanInfoModel::IsleInformation> isle(answer, answer->mutable_clan_isle_info());
  Model()->SetIsleInfo(isle);
  UpdateOwnClan(isle);
  const auto state = Model()->State();
  const auto ownClan = Model()->User()->ClanData;
  // Judged by the owner the fresh record names, so it can disagree with the state, which is what
  // the next test looks for. If the state is LEADER but the record names user 7 and the player is
  // 5, the head has changed.
  const bool isLeader = isle->clan_owner_info().user_id() == Model()->User()->UserId();
  // The answer to his appointment was lost, or he has founded the clan and opened it before he was told of
  // it.
  if ((state == ClanInfoState::LEADER && !isLeader) ||
      (state == ClanInfoState::MY_CLAN && isLeader && ownClan)) {
    // Only the MY_CLAN case has tested ownClan; in the LEADER case it may be null.
    if (ownClan) {
      ownClan->HeadUser = Model()->ClanOfficeData()->ClanData->HeadUser;
    }
    // Stands in for InitEvent: this path returns before SetIsInit.
    Events()->NewHeadAppointedEvent();
    return;
  }
  SetIsInit(true);
  Events()->InitEvent();
}

// Keeps the places that hold the own clan's data in step: the isle record of the clans model, the
// user's ClanData and the clan name in his UserInfo. It leaves them alone for a foreign clan, so
// HandleIsleInfo may call it for whichever clan is open.
void ClanInfoController::UpdateOwnClan(const Shared<ClanInfoModel::IsleInformation>& isle) {
  const auto clans = _clansController->Model();
  if (!clans || clans->OwnClanId() != isle->clan_info().clan_id()) {
    return;
  }
  const auto& title = isle->clan_info().title();
  // The record of a head who renames the clan may know the new name by now.
  const auto before = clans->TryGetOwnClanIsleInfo();
  // Must be worked out before UpdateOwnClanIsleInfo puts the new record in place of the old. No
  // former record counts as renamed, so the first one is announced as well, while a reload with
  // the same title raises no event.
  const bool isRenamed = !before || before->clan_info().title() != title;
  clans->UpdateOwnClanIsleInfo(isle);
  const auto user = clans->User();
  if (user->ClanData) {
    // Shares ownership with the isle record again, so ClanData keeps the whole record alive.
    user->ClanData->SetClanInfo(Shared<protocol::ClanInfo>(isle, isle->mutable_clan_info()), clans->Dict());
  }
  user->UserInfo()->mutable_clan_info()->set_clan_name(title);
  if (isRenamed) {
    _clansController->Events()->UserClanStatusChangedEvent();
  }
}

void ClanInfoController::GetMembersList(uint64_t clanId) {
  AddRequestToken(_clansService->GetMembersList(clanId))
      ->AddResultHandler({this, &ClanInfoController::HandleMembers});
}

void ClanInfoController::HandleMembers(AnswerToken<ProtoGetMembersListAns>& token) {
  Model()->PopulateMembers(token.Result());
  Events()->MembersRequestedEvent();
}

// Joining

void ClanInfoController::RequestJoinClan() {
  const auto& office = Model()->ClanOfficeData();
  if (!office) {
    return;
  }
  // Send may give no request, and then there is no answer to wait for.
  if (const auto request = JoinRequest::Send(*office->ClanData)) {
    // Clan and price are bound as they are now, so the handler can publish them without asking the
    // model, which it must not rely on after disposal.
    request->AddResultHandler(
        {this, &ClanInfoController::HandleJoinRequested, office->ClanData, Model()->GetJoinPrice()});
  }
}

void ClanInfoController::HandleJoinRequested(AnswerToken<ProtoPutRequestForJoinAns>& token,
                                             const Ref<world::ClanData>& clan, const Money& price) {
  if (!JoinRequest::IsSent(*token.Result(), *clan)) {
    return;
  }
  if (!IsDisposed()) {
    Events()->JoinRequestSentEvent();
  }
  // Outside the IsDisposed test on purpose: the rest of the game hears of the request even if the
  // window has closed meanwhile.
  JoinRequest::Publish(clan, ResourceSet(price));
}

void ClanInfoController::CancelJoinRequest() {
  if (const auto request = JoinRequest::Withdraw()) {
    request->AddResultHandler({this, &ClanInfoController::HandleJoinCancelled});
  }
}

void ClanInfoController::HandleJoinCancelled(AnswerToken<protocol::ProtoDefaultAns>& token) {
  // IsWithdrawn stands first so that it sees the answer in any case; with the operands swapped, a
  // disposed controller would skip it.
  if (JoinRequest::IsWithdrawn(*token.Result()) && !IsDisposed()) {
    Events()->JoinRequestCancelledEvent();
  }
}

// What the head does

bool ClanInfoController::CanPay(const Money& price) const {
  // False has two meanings: the payer is still busy with another payment, which passes without a
  // word, or the price is too high, which goes to Refuse. Callers just return in both cases.
  const auto payer = _clansController->Model()->Payer();
  if (payer->IsPaying()) {
    return false;
  }
  const bool canPay = payer->CanPay(price);
  if (!canPay) {
    payer->Refuse(price);
  }
  return canPay;
}

void ClanInfoController::ChangeClan(const std::string& name, const std::string& description, bool isFraction,
                                    const Money& price) {
  // The price only decides whether the request goes out; it is not part of the message.
  if (!CanPay(price)) {
    return;
  }
  // A change travels in the same message type as the founding of a clan, so name, description and
  // flags are all filled in, even those that stay as they were.
  ProtoCreateClanCmd setting;
  setting.set_name(name);
  setting.set_description(description);
  setting.set_flags(isFraction ? protocol::consts::FRACTIONAL : 0);
  // Goes through the same payer whose IsPaying is asked by CanPay.
  _clansController->Model()
      ->Payer()
      ->Await(_clansService->ChangeClanInfo(Model()->ClanId(), setting))
      ->AddResultHandler({this, &ClanInfoController::HandleClanChanged, name});
}

void ClanInfoController::HandleClanChanged(AnswerToken<ProtoChangeClanInfoAns>& token,
                                           const std::string& name) {
  // True means that the code was an error and has been dealt with, so nothing local may change.
  if (HandleErrorChain(token.Result()->error_code(), ExpectedClanBillingErrors(),
                       ExpectedCreateClanErrors())) {
    return;
  }
  // The window may close before the clan's new record comes.
  const auto clans = _clansController->Model();
  if (const auto isle = clans ? clans->TryGetOwnClanIsleInfo() : Shared<ClanInfoModel::IsleInformation>()) {
    // Works on a copy because UpdateOwnClan compares the stored title with the new one. If the
    // stored record itself went from "Wolves" to "Bears", both titles would read "Bears", and
    // UserClanStatusChangedEvent would not be raised.
    const auto renamed = std::make_shared<ClanInfoModel::IsleInformation>(*isle);
    renamed->mutable_clan_info()->set_title(name);
    UpdateOwnClan(renamed);
  }
  if (!IsDisposed()) {
    // Only the title was carried over above; the description and flags come with the fresh record.
    GetClanIsleInfo();
  }
}

void ClanInfoController::ShowAppintHeadDialogWindow(const Ref<UserData>& member) {
  const auto args = Make<DialogWindowArgs>();
  args->Title = GetValue("CLANS/APPOINT_HEAD_TITLE");
  // A nick is free text, so it is escaped lest the dialog read parts of it as markup.
  args->Description = StringExt::Replacer(GetValue("CLANS/APPOINT_HEAD_DESCRIPTION"),
                                          {{"nick", EscapeMarkup(member->Nick())}});
  args->Buttons = {{.Label = DialogWindow::YES_LABEL(),
                    .ButtonCallback = {this, &ClanInfoController::RequestAppointHead, member}}};
  DialogWindow::Show(args);
}

void ClanInfoController::RequestAppointHead(const Ref<UserData>& member) {
  // The dialog can still be open when the controller is gone; its button then does nothing.
  if (!IsDisposed()) {
    _clansService->AppointHead(Model()->ClanId(), member->UserId())
        ->AddResultHandler({this, &ClanInfoController::HandleHeadAppointed, member});
  }
}

void ClanInfoController::HandleHeadAppointed(AnswerToken<ProtoAppointHeadAns>& token,
                                             const Ref<UserData>& member) {
  const int32_t code = token.Result()->error_code();
  const auto clans = Game::Instance()->Get<ClansManager>()->Model();
  // Tested before the general error chain, because this refusal gets a window of its own that
  // lists the clan creation restrictions for the chosen member.
  if (code == ProtoAppointHeadAns::CONDITION_ISNOT_SATISFIED) {
    RequirementsWindowArgs::Restrictions restrictions;
    for (const auto& restriction : clans->GetClanCreationRestrictions()) {
      *restrictions.Add() = restriction;
    }
    RequirementsWindow::Show(Make<RequirementsWindowArgs>(member, member, nullptr, restrictions));
    return;
  }
  if (HandleErrorChain(code)) {
    return;
  }
  // The news of it come later.
  if (const auto clan = Player()->User()->ClanData) {
    clan->HeadUser = member;
  }
  // Like the HeadUser above, this is set even when the window has closed; only the event needs a
  // live controller.
  clans->SetHead(*member->UserInfo());
  if (!IsDisposed()) {
    Events()->NewHeadAppointedEvent();
  }
}

void ClanInfoController::AddVacancy() {
  if (IsDisposed() || !Model()->ClanOfficeData()) {
    return;
  }
  // Read once, before the request, and handed to the handler, so the published price is the one
  // checked here and not one read after the capacity has grown.
  const Money price = Model()->GetAddVacancyPrice();
  if (CanPay(price)) {
    _clansController->Model()
        ->Payer()
        ->Await(_clansService->BuyAddPlace(Model()->ClanId()))
        ->AddResultHandler({this, &ClanInfoController::HandleVacancyAdded, price});
  }
}

void ClanInfoController::HandleVacancyAdded(AnswerToken<protocol::ProtoDefaultAns>& token,
                                            const Money& price) {
  const int32_t code = token.Result()->error_code();
  if (code < 0) {
    ShowError(Compose("Error {0}", {code}));
    return;
  }
  // After disposal the record is taken from the clans manager instead of this controller's model.
  // If there is none, the purchase is neither counted nor published here.
  const auto isle = IsDisposed() ? Game::Instance()->Get<ClansManager>()->Model()->TryGetOwnClanIsleInfo()
                                 : Model()->ClanOfficeData()->ClanIsleInformation;
  if (!isle) {
    return;
  }
  // Counted up locally without a reload: a capacity of 30 becomes 31, and the listeners of both
  // events below find the new number in the record.
  isle->set_capacity(isle->capacity() + 1);
  if (!IsDisposed()) {
    Events()->VacancyAddedEvent();
  }
  EventBus::Instance().ClansScope->BuyClanSlotEvent.Publish([&](auto& args) {
    args.ClanIsleInformation = isle;
    args.Price = std::make_shared<ResourceSet>(price);
  });
}

void ClanInfoController::SetClanStateFlags(uint32_t flags) {
  _clansService->SetClanStateFlags(Model()->ClanId(), flags)
      ->AddResultHandler({this, &ClanInfoController::HandleStateFlagsSet, flags});
}

void ClanInfoController::HandleStateFlagsSet(uint32_t flags) {
  if (IsDisposed() || !Model()->ClanOfficeData()) {
    return;
  }
  auto& clan = *Model()->ClanOfficeData()->ClanIsleInformation->mutable_clan_info();
  // Takes over the OPEN_FOR_JOIN bit alone and keeps the other stored flags. If that bit were 4,
  // stored flags 1 and sent flags 6 would give (1 & ~4) | (6 & 4) = 5; the sent 2 is ignored.
  clan.set_flags((clan.flags() & ~OPEN_FOR_JOIN) | (flags & OPEN_FOR_JOIN));
  Events()->ClanStateFlagsChangedEvent();
}

void ClanInfoController::DisbandClan() {
  if (!IsDisposed()) {
    _clansController->DisbandClan(Model()->ClanOfficeData()->ClanData);
  }
}

// What each member does

void ClanInfoController::AddToTreasury(const ResourceSet& amount) {
  // A gift is paid by the player, so his own payer is asked here, not the clan's as in CanPay.
  // Only a payment under way stops it; the balance is not checked, and billing errors are dealt
  // with when the answer comes.
  const auto payer = Player()->Payer();
  if (!payer->IsPaying()) {
    AddRequestToken(payer->Await(_clansService->AddToTreasury(Model()->ClanId(), amount)))
        ->AddResultHandler(
            {this, &ClanInfoController::HandleAddedToTreasury, std::make_shared<ResourceSet>(amount)});
  }
}

void ClanInfoController::HandleAddedToTreasury(AnswerToken<ProtoAddToTreasuryAns>& token,
                                               const Shared<ResourceSet>& amount) {
  const int32_t code = token.Result()->error_code();
  // Has to come before the general chain, since its dialog names the smallest sum allowed.
  if (code == ProtoAddToTreasuryAns::FEE_IS_TOO_SMALL) {
    ShowFeeTooSmallDialogWindow();
    return;
  }
  if (HandleErrorChain(code, ExpectedBillingErrors())) {
    return;
  }
  // Reached only after both error checks, so listeners hear of gifts that went through.
  EventBus::Instance().ClansScope->AddMoneyToClanEvent.Publish([&](auto& args) {
    args.ClanData = Model()->User()->ClanData;
    args.Price = amount;
  });
}

void ClanInfoController::ShowFeeTooSmallDialogWindow() {
  // The minimum comes from the dictionary, so the text follows the game's settings.
  const auto fee = DictExt::GetResourceSetParameter(Model()->Dict(), "min_treasury_fee");
  DialogWindow::Show(GetValue("ATTENTION"),
                     StringExt::Replacer(GetValue("CLANS/ERRORS/TREASURY/FEE_IS_TOO_SMALL"),
                                         {{"res", ResourceSetExt::ToLocaleString(fee)}}));
}

void ClanInfoController::LeaveClan() { _clansController->LeaveClan(); }

// News

void ClanInfoController::HandleUserLeftClan(const Shared<ProtoUserLeftClanEvt>& news) {
  const uint64_t userId = news->user_id();
  if (userId == Player()->User()->UserId()) {
    // The own clan's controller may have closed this window by now; the others go, too.
    CloseAllWindows();
    return;
  }
  if (IsDisposed()) {
    return;
  }
  // erase_if returns how many were removed. If the member was not in the list, for instance
  // because it has not been loaded, that is 0 and no event is raised, but the isle record is still
  // asked for again below.
  const auto gone = std::erase_if(Model()->ClanMembers,
                                  [&](const auto& member) { return member->UserData->UserId() == userId; });
  if (gone) {
    Events()->MembersChangedEvent();
  }
  // How many there are is known by the clan's own record.
  GetClanIsleInfo();
}

void ClanInfoController::HandleClanUnregistered() { CloseAllWindows(); }

// Passes the news on as an event of this controller, so a view can follow the balance through
// Events() alone.
void ClanInfoController::HandleBalanceChanged(const ResourceSet& balance, const ResourceSet& delta) {
  Events()->UserBalanceChangedEvent(balance, delta);
}
