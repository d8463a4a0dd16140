#include "player/linking/AccountLinkerController.h"

#include "app/signin/PlatformSigninManager.h"
#include "data/caches/CacheManager.h"
#include "data/player/UserData.h"
#include "data/tables/DictWrappers.h"
#include "framework/app/IApp.h"
#include "framework/app/IGame.h"
#include "framework/bus/AuthScope.h"
#include "framework/Debug.h"
#include "framework/EventBus.h"
#include "framework/locale/Culture.h"
#include "net/ConnectionState.h"
#include "net/errors/ExpectedErrorsHandler.h"
#include "net/IServerConnection.h"
#include "net/manager/ConnectionManager.h"
#include "net/services/Auth2Service.h"
#include "net/services/ServiceFactory.h"
#include "player/linking/AccountNews.h"
#include "protocol/Common.pb.h"
#include "protocol/ModAuth2.pb.h"
#include "protocol/Names.h"
#include "session/login/Auth.h"
#include "session/login/GameRestart.h"
#include "session/user/UserManager.h"

using namespace protocol::auth2;
using Self = AccountLinkerController;

namespace {

LoggedManager& Session() { return IApp::Instance().Auth()->LoggedManager(); }
PlatformSigninManager& Signin() { return *IApp::Instance().Get<PlatformSigninManager>(); }
IServerConnection& Connection() { return IApp::Instance().Get<ConnectionManager>()->Connection(); }

void TellLinked(uint64_t userId, uint64_t level) {
  EventBus::Instance().AuthScope->SyncAccountProcessCompleteEvent.Publish([&](auto& args) {
    args.UserId = userId;
    args.UserLevel = level;
  });
}

void StartAnew(const Ref<IGame>& game) { IApp::Instance().GameRestart()->Restart(game); }

}  // namespace

AccountLinkerController::AccountLinkerController(Ref<AccountLinkerModel> model,
                                                 Ref<AccountLinkerEvents> events)
    : AbstractController(std::move(model), std::move(events)),
      _authService(ServiceFactory::GetService<Auth2Service>()) {}

void Self::HandleRun() {
  Listen(Model()->Game()->Get<UserManager>()->Events(), &UserEvents::UserInfoUpdateCompleteEvent,
         {this, &Self::HandleUserInfoUpdated});
  Connection().OnStateChangedEvent() += {this, &Self::HandleConnectionState};
}

void Self::HandleStop() {
  Connection().OnStateChangedEvent() -= {this, &Self::HandleConnectionState};
  if (std::exchange(Model()->SignToTargetProviderInProgress, false)) {
    Signin().ResetToDefaultProvider();
  }
}

// By a code

void Self::RequestGetCode() {
  AddBusyRequestToken(_authService->OTPCodeGet())->AddResultHandler({this, &Self::HandleCode});
}

void Self::HandleCode(AnswerToken<OTPCodeGetCmd_Ans>& token) {
  const std::string code = token.Result()->code();
  if (std::exchange(Model()->CurrentCode, code) != code) {
    Events()->CodeReadyEvent(code);
  }
}

void Self::RequestSetCode(const std::string& code) {
  _sentCode = code;
  AddBusyRequestToken(_authService->OTPTokenGen(code))->AddResultHandler({this, &Self::HandleCodeSet});
}

void Self::HandleCodeSet(AnswerToken<OTPTokenGenCmd_Ans>& token) {
  _sentCode.clear();
  const auto& answer = *token.Result();
  if (answer.result() != OTPTokenGenCmd::OK) {
    Events()->SetCodeErrorEvent();
    return;
  }
  const auto record = Make<SigninRecord>(SigninFields{
      .ProviderId = answer.provider(), .UserId = answer.provider_user_id(), .Token = answer.token()});
  Model()->CodeRecord = record;
  EventBus::Instance().AuthScope->SyncAccountProcessStartEvent.Publish(
      [&](auto& args) { args.SigninRecord = record; });
  ResolveAdditionalUsers();
}

void Self::HandleRequestsDropped() {
  if (const std::string code = std::exchange(_sentCode, {}); !code.empty()) {
    Events()->SetCodeLostEvent(code);
  }
}

// Who shall play

void Self::ResolveAdditionalUsers() {
  // If the line is lost, the player's own controller asks for it anew.
  _isResolving = true;
  Model()->Game()->Get<UserManager>()->Controller()->UpdateUserInfo();
}

void Self::HandleUserInfoUpdated() {
  if (!std::exchange(_isResolving, false)) {
    return;
  }
  const auto& user = *Model()->User();
  if (user.AdditionalUserIds.empty()) {
    AddRequestToken(Session().RequestSetUserId(user.UserId()))
        ->AddResultHandler({this, &Self::HandleOwnUserIdSet});
  } else {
    Model()->Game()->Get<CacheManager>()->Users()->GetData({this, &Self::HandleAdditionalUsers},
                                                           user.AdditionalUserIds);
  }
}

void Self::HandleAdditionalUsers(int64_t /*index*/, const std::vector<Ref<UserData>>& users) {
  if (IsDisposed()) {
    return;
  }
  auto& candidates = Model()->CurrentAdditionalUsers;
  candidates = {Model()->User()};
  std::ranges::copy_if(users, std::back_inserter(candidates), [](const auto& user) { return bool(user); });
  Events()->StartResolveAdditionalUsersEvent();
}

void Self::HandleOwnUserIdSet(AnswerToken<protocol::ProtoDefaultAns>& token) {
  if (token.Result()->error_code() < 0) {
    ExpectedErrorsHandler::HandleErrorChain(token.Result()->error_code());
    return;
  }
  Events()->LinkageProcessSuccessEvent();
  if (Model()->CodeRecord) {
    Model()->CurrentAdditionalUsers.clear();
    Events()->StartResolveAdditionalUsersEvent();
  }
}

void Self::RequestSetResolvedUserId(const Ref<UserData>& user) {
  if (user->UserId() == Model()->User()->UserId()) {
    TellLinked(user->UserId(), user->Level());
    Events()->SetUserSuccessEvent();
    return;
  }
  AddBusyRequestToken(Session().RequestSetUserId(user->UserId()))
      ->AddResultHandler({this, &Self::HandleUserIdSet, user});
}

void Self::HandleUserIdSet(AnswerToken<protocol::ProtoDefaultAns>& token, const Ref<UserData>& user) {
  if (token.Result()->error_code() < 0) {
    ExpectedErrorsHandler::HandleErrorChain(token.Result()->error_code());
    return;
  }
  IApp::Instance().Get<ConnectionManager>()->ReConnect({this, &Self::HandleReconnected, user});
}

void Self::HandleReconnected(const Ref<UserData>& user) {
  if (!IsDisposed()) {
    Session().RequestLogin(Model()->CodeRecord, {this, &Self::HandleLoggedInAs, user});
  }
}

void Self::HandleLoggedInAs(const LoginCmd_Ans& answer, const Ref<UserData>& user) {
  if (IsDisposed()) {
    return;
  }
  const Ref<IGame> game = Model()->Game();
  if (answer.result() == LoginCmd::OK) {
    TellLinked(user->UserId(), user->Level());
    AccountNews::Get().Expect(AccountNews::Kind::MOVED, user->UserId());
    Events()->SetUserSuccessEvent();
  }
  // Also if he was refused: on the new line nobody is logged in.
  StartAnew(game);
}

// By the platform's account

void Self::RequestSigninToTargetProvider() {
  Model()->SignToTargetProviderInProgress = true;
  Model()->CodeRecord = nullptr;
  Events()->SigninTargetProviderStartedEvent();
  Signin().SigninToTargetProvider({this, &Self::HandleTargetProvider});
}

void Self::FailSigninToTargetProvider() {
  if (std::exchange(Model()->SignToTargetProviderInProgress, false)) {
    if (Signin().IsTargetSignin()) {
      Signin().ResetToDefaultProvider();
    }
    Events()->SigninTargetProviderFailedEvent();
  }
}

/// The recovery would log in with an account that may belong to nobody yet.
void Self::HandleConnectionState(const ConnectionState& state) {
  // Whoever heard of it earlier may have ended the game.
  if (state.State == ConnectionStates::CLOSE && IsRun()) {
    FailSigninToTargetProvider();
  }
}

void Self::HandleTargetProvider(IPlatformSigninProvider& provider) {
  if (!IsRun()) {
    Signin().ResetToDefaultProvider();
  } else if (&provider != &Signin().TargetProvider() || !Model()->SignToTargetProviderInProgress) {
    FailSigninToTargetProvider();
  } else {
    Session().RequestLogin(provider.SigninRecord(), {this, &Self::HandleTargetLogin});
  }
}

void Self::HandleTargetLogin(const LoginCmd_Ans& answer) {
  if (!IsRun()) {
    Signin().ResetToDefaultProvider();
  } else if (answer.result() == LoginCmd::USER_NOT_FOUND) {
    const auto& user = *Model()->User();
    StartRegisterProcess(user.Nick(), static_cast<uint32_t>(user.Apr()->Id()));
  } else if (answer.result() == LoginCmd::OK) {
    HandleTargetLinked();
    ResolveAdditionalUsers();
  } else {
    FailSigninToTargetProvider();
  }
}

void Self::StartRegisterProcess(const std::string& nick, uint32_t aprId) {
  Session().Register(nick, aprId, {this, &Self::HandleRegistered, nick, aprId});
}

void Self::HandleRegistered(int result, const std::string& nick, uint32_t aprId) {
  if (!IsRun()) {
    Signin().ResetToDefaultProvider();
    return;
  }
  switch (result) {
    case RegisterCmd::OK: {
      const Ref<IGame> game = Model()->Game();
      HandleTargetLinked();
      AccountNews::Get().Expect(AccountNews::Kind::SIGNED_IN, Model()->User()->UserId());
      Events()->LinkageProcessSuccessEvent();
      StartAnew(game);
      break;
    }
    case RegisterCmd::INVALID_NICK:
    case RegisterCmd::NICK_ALREADY_EXISTS:
      AddRequestToken(_authService->GetPossibleNicks(nick, Culture::Provider()->GetCulture().Name()))
          ->AddResultHandler({this, &Self::HandleOtherNicks, nick, aprId});
      break;
    default:
      Debug::LogWarning("The platform's account isn't linked: {0}",
                        protocol::ProgramName(static_cast<RegisterCmd::Result>(result)));
      FailSigninToTargetProvider();
  }
}

void Self::HandleOtherNicks(AnswerToken<GetPossibleNicksCmd_Ans>& token, const std::string& nick,
                            uint32_t aprId) {
  const auto& variants = token.Result()->variants();
  Events()->InvalidNickErrorEvent(nick, aprId, {variants.begin(), variants.end()});
}

void Self::HandleTargetLinked() {
  Model()->SignToTargetProviderInProgress = false;
  const auto& record = *Signin().TargetProvider().SigninRecord();
  const auto provider = static_cast<uint32_t>(record.ProviderId);
  auto& accounts = Model()->User()->RefAccounts;
  const auto isLinked = [&](const auto& account) { return account->ref_id() == provider; };
  if (std::ranges::none_of(accounts, isLinked)) {
    const auto account = std::make_shared<protocol::RefAccountInfo>();
    account->set_ref_id(provider);
    account->set_ref_nick(record.UserId);
    accounts.push_back(account);
  }
  Events()->SigninTargetProviderSuccessEvent();
}
