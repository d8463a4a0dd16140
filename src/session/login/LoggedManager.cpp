/*
 * Carries a session from the stored sign-in record to the data that a game starts with. Init hooks
 * up the handlers and starts Begin, which either reports ready without a login or sends one; good
 * answers to logins and registrations meet in TakeSession and go on to SetupAuthData, which
 * publishes the result. A wait can outlast the session, so _application doubles as the sign of
 * life: Deinit clears it, and several handlers and routines test it before they go on. _login
 * names the login that counts, and the answer to a replaced one is ignored.
 */
#include "session/login/LoggedManager.h"

#include "app/managers/AppBuildInfoManager.h"
#include "app/managers/ConfigurationManager.h"
#include "app/signin/PlatformSigninManager.h"
#include "engine/text/Uri.h"
#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "framework/Completed.h"
#include "framework/config/CuratorData.h"
#include "framework/Debug.h"
#include "framework/locale/Culture.h"
#include "net/errors/FeatureCalls.h"
#include "net/errors/LoginErrors.h"
#include "net/IServerConnection.h"
#include "net/manager/ConnectionManager.h"
#include "net/manager/SessionCalls.h"
#include "net/services/Auth2Service.h"
#include "net/services/MainService.h"
#include "net/services/ServiceFactory.h"
#include "net/SrvCommand.h"
#include "protocol/Common.pb.h"
#include "protocol/ModAuth2.pb.h"
#include "protocol/ModMain.pb.h"
#include "protocol/Names.h"
#include "session/login/Auth.h"
#include "session/login/GameRestart.h"
#include "session/login/SilentServer.h"

using protocol::auth2::LoginCmd;
using protocol::auth2::RegisterCmd;

namespace {

// A record with an empty token counts as no account; the token comes with the answer to a
// registration.
bool HasAccount(const IPlatformSigninProvider& provider) {
  return provider.SigninRecord() && !provider.SigninRecord()->Token.empty();
}

Ref<IPlatformSigninProvider> ProviderOf(const IApp& application) {
  return &application.Get<PlatformSigninManager>()->CurrentProvider();
}

std::string Language() { return Culture::Provider()->GetCulture().Name(); }
std::string Version(const IApp& application) { return application.Get<AppBuildInfoManager>()->GetVersion(); }

}  // namespace

LoggedManager::LoggedManager(IApp& application) : _application(&application) {}

void LoggedManager::Init() {
  const auto connection = _application->Get<ConnectionManager>();
  // The recovery logs in through this pointer when the line is back, so Deinit has to take it out
  // again.
  connection->RecoveryConnection().AuthLogin = this;
  connection->Connection().OnStateChangedEvent() += {this, &LoggedManager::HandleConnectionState};
  ServiceFactory::GetService<Auth2Service>()->MoveUserEvent += {this, &LoggedManager::HandleMoveUser};
  ServiceFactory::GetService<MainService>()->DictionariesUpdatedEvent +=
      {this, &LoggedManager::HandleDictionariesUpdated};
  Routine::Start(Begin());
}

Task<> LoggedManager::Begin() {
  const Ref<IApp> application = _application;
  auto& configuration = application->Get<ConfigurationManager>()->Provider();
  co_await configuration.UpdateLaunchAppVars();
  const auto provider = ProviderOf(*application);
  // The launch variables can force the tutorial even on a device that has an account. Ready is
  // then reported without a login, and AuthData stays empty until somebody registers or logs in.
  if (configuration.LaunchAppVars().show_tutorial || !HasAccount(*provider)) {
    Debug::LogWarning("HandleSigninFailed {0}", provider->ToString());
    InitCompleteEvent(*this);
  } else {
    RequestLogin({});
  }
}

void LoggedManager::RequestLogin(LoginCallback callback) { RequestLogin({}, std::move(callback)); }

// Replaces whatever login is under way. With _login cleared first, a late answer to the earlier
// request no longer matches in HandleLogin, and its watcher in AwaitAnswer gives up. The earlier
// callback is overwritten and doesn't hear of it.
void LoggedManager::RequestLogin(Ref<SigninRecord> record, LoginCallback callback) {
  _login = nullptr;
  _loginRecord = std::move(record);
  _loginCallback = std::move(callback);
  if (_loginRecord) {
    Send(*ProviderOf(*_application), _loginRecord);
  } else {
    Routine::Start(LogIn());
  }
}

// Fetches the device's own record and sends it. _loginRecord stays empty meanwhile, so a repeat
// after a dropped line fetches the record afresh instead of sending the old one.
Task<> LoggedManager::LogIn() {
  const auto provider = ProviderOf(*_application);
  co_await provider->UpdateSigninRecord();
  // Else the session has ended meanwhile, or somebody logs in with another record.
  if (_application && !_loginRecord) {
    Send(*provider, provider->SigninRecord());
  }
}

// The record travels with the result handler, so that the one committed after success is exactly
// the one that was sent, whatever _loginRecord holds by then.
void LoggedManager::Send(const IPlatformSigninProvider& provider, const Ref<SigninRecord>& record) {
  _login = ServiceFactory::GetService<Auth2Service>()->Login(
      provider.Platform(), static_cast<protocol::auth2::Provider>(record->ProviderId), record->UserId,
      record->Token, Language(), Version(*_application));
  _login->AddResultHandler({this, &LoggedManager::HandleLogin, record});
  Routine::Start(AwaitAnswer(_login));
}

// Watches one login: after enough silence it shows the message, and after that it drops the line.
// The state is tested again after both waits, because the answer may come during either of them; a
// login answered while the message is up keeps its line.
Task<> LoggedManager::AwaitAnswer(Ref<LoginToken> login) {
  // A newer login or the end of the session changes _login, so the comparison covers both.
  const auto isAwaited = [&] { return login == _login && login->IsPending() && !login->IsDropped(); };
  co_await SilentServer::Instance().Silence();
  if (isAwaited()) {
    co_await SilentServer::Instance().Tell();
  }
  if (isAwaited()) {
    SilentServer::Instance().DropLine();
  }
}

// Repeats a first login that went down with its line. While a record is still being fetched,
// _login is null and nothing is repeated here, since LogIn will send that login itself.
void LoggedManager::HandleConnectionState(const ConnectionState& state) {
  // Whoever has been logged in is logged in again by the recovery.
  if (_application && state.State == ConnectionStates::OPEN && _successLoginCount == 0 && _login &&
      _login->IsDropped()) {
    RequestLogin(_loginRecord, _loginCallback);
  }
}

void LoggedManager::HandleLogin(LoginToken& token, const Ref<SigninRecord>& record) {
  if (!_application || _login != &token) {
    return;
  }
  const Shared<protocol::auth2::LoginCmd_Ans> answer = token.Result();
  const auto result = answer->result();
  // Taken out before anybody is told, so that a listener or the callback can request another login
  // without its new callback being lost or called for this answer.
  const LoginCallback callback = std::exchange(_loginCallback, {});
  bool isContinued = false;
  // An expected refusal ends here without touching the session's data. If it sets isContinued, the
  // session still counts as ready, and InitCompleteEvent goes out before the callback hears the
  // refusal.
  if (ExpectedLoginErrors::TryHandle(result, isContinued)) {
    SilentServer::Instance().Forget();
    LoginErrorEvent(result, record);
    Debug::LogWarning("HandleLoginFailed LoginResult: {0} Provider: {1}", protocol::ProgramName(result),
                      ProviderOf(*_application)->ToString());
    if (isContinued) {
      InitCompleteEvent(*this);
    }
    callback(*answer);
    return;
  }
  // The session is stored before the callback runs, so the callback finds the new user's data in
  // AuthData. Whoever needs the former user's id has to read it before requesting the login.
  TakeSession(*answer, record, answer->update());
  callback(*answer);
  if (_successLoginCount > 1) {
    // Behind what the callback asks for.
    RequestOwners::TellLoggedIn();
  }
  LoginSuccessEvent(*this);
}

// Shared by logins and registrations, whose answers offer the same fields. The record is committed
// here, after the server has accepted it, so a refused one doesn't replace what later starts use.
template <class Answer>
void LoggedManager::TakeSession(const Answer& answer, const Ref<SigninRecord>& record,
                                bool isUpdateRecommended) {
  ++_successLoginCount;
  _application->Get<PlatformSigninManager>()->Commit(record);
  auto data = Make<::AuthData>();
  data->UserId = answer.user_id();
  data->Email = answer.email();
  data->SessionId = answer.session_id();
  data->DictPath = answer.dic_path();
  data->CdnPath = answer.cdn_path();
  data->UserFlags = answer.user_flags();
  data->Update = isUpdateRecommended;
  data->IsPayvoraAvail = answer.payvora_avail();
  data->SigninRecord = record;
  data->DictNameSource = Make<DictNameSource>(answer.dic_name());
  // The first success is told here, ahead of the InitCompleteEvent that SetupAuthData raises. With
  // a second login the count is 2, this is skipped, and HandleLogin tells of it after the
  // callback.
  if (_successLoginCount == 1) {
    RequestOwners::TellLoggedIn();
  }
  SetupAuthData(std::move(data));
}

// Makes the given data the session's present data and tells the listeners. It may be handed the
// very object that _authData holds, as HandleUserIdSet does; the dictionary source then simply
// stays in place.
void LoggedManager::SetupAuthData(Ref<::AuthData> data) {
  // Read before the source is swapped below. If the old source says "a" and the new data "b", the
  // data takes over the old source object, which then gets "b", so listeners keep their
  // subscription and learn the new name.
  const std::string dictName = data->DictNameSource->GetValue();
  if (_authData) {
    // The game listens to this one.
    data->DictNameSource = _authData->DictNameSource;
  }
  _authData = data;
  _application->Get<ConfigurationManager>()->Provider().SetAuthData(data->CdnPath);
  SrvCommand::SessionId = data->SessionId;
  data->DictNameSource->SetValue(dictName);
  Debug::Log("SetupAuthData:  {0}", data->ToString());
  // InitCompleteEvent comes with each complete session, also after a repeated login, so its
  // listeners must bear being called more than once.
  if (data->CheckData()) {
    InitCompleteEvent(*this);
  } else {
    Debug::LogError("Auth Failed Reason: Not enough Data");
    Routine::Start(BeginAnew());
  }
  // Raised also when the data was incomplete. The parameter keeps the data alive, even if a
  // listener to InitCompleteEvent has ended the session and thereby cleared _authData.
  UserIdChangedEvent(data->UserId);
}

Task<> LoggedManager::BeginAnew() {
  co_await SilentServer::Instance().Tell();
  if (_application) {
    SilentServer::Instance().DropLine();
  }
}

void LoggedManager::Register(std::string nick, uint32_t aprId, Callback<void(int)> callback) {
  Routine::Start(SendRegistration(std::move(nick), aprId, std::move(callback)));
}

// Both waits can end without a session or an answer, and each such way out calls back with LOST;
// otherwise HandleRegistration makes the one call.
Task<> LoggedManager::SendRegistration(std::string nick, uint32_t aprId, Callback<void(int)> callback) {
  const auto provider = ProviderOf(*_application);
  co_await provider->UpdateSigninRecord();
  if (!_application) {
    callback(LOST);
    co_return;
  }
  const Ref<SigninRecord> record = provider->SigninRecord();
  const auto signin = _application->Get<PlatformSigninManager>();
  if (!signin->IsTargetSignin()) {
    // Kept before there is an account: if the answer is lost, the server knows by it who asks again. A
    // platform's account keeps itself, and would wipe the device's while that is still the player's only one.
    signin->Commit(record);
  }
  const auto& variables = _application->Get<ConfigurationManager>()->Provider().LaunchAppVars();
  const auto request = ServiceFactory::GetService<Auth2Service>()->Register(
      static_cast<protocol::auth2::Provider>(record->ProviderId), provider->Platform(), record->UserId,
      record->Token, Language(), nick, aprId, Version(*_application), UrlDecode(variables.marketing_params));
  // LOST is also given when an answer did arrive but the session had ended before it could be
  // taken.
  if (co_await Completed(request) && _application) {
    HandleRegistration(*request->Result(), record, callback);
  } else {
    callback(LOST);
  }
}

void LoggedManager::HandleRegistration(const protocol::auth2::RegisterCmd_Ans& answer,
                                       const Ref<SigninRecord>& record, const Callback<void(int)>& callback) {
  if (ExpectedRegistrationErrors::TryHandle(answer.result())) {
    callback(answer.result());
    RegisterErrorEvent(answer.result(), record);
    return;
  }
  // The new account's token comes from the answer, while provider and user id stay those that were
  // sent. Committing this record is what lets the next start log in instead of registering again.
  SigninFields fields{.ProviderId = record->ProviderId, .UserId = record->UserId, .Token = answer.token()};
  TakeSession(answer, Make<SigninRecord>(std::move(fields)));
  // Called after TakeSession, which keeps the promise that the player is logged in by the time OK
  // is heard.
  callback(answer.result());
  RegisterSuccessEvent(*this);
}

Ref<AnswerToken<protocol::ProtoDefaultAns>> LoggedManager::RequestSetUserId(uint64_t userId) {
  const auto request = ServiceFactory::GetService<MainService>()->SetUserId(userId);
  return request->AddResultHandler({this, &LoggedManager::HandleUserIdSet, userId});
}

// A negative error code is a refusal and leaves the user as he was. Otherwise the present data is
// changed in place and set up again, which raises the events but doesn't count as a login.
void LoggedManager::HandleUserIdSet(AnswerToken<protocol::ProtoDefaultAns>& token, uint64_t userId) {
  if (_authData && token.Status() == OpTokenStatus::COMPLETE && token.Result()->error_code() >= 0) {
    _authData->UserId = userId;
    SetupAuthData(_authData);
  }
}

void LoggedManager::HandleDictionariesUpdated(
    const Shared<protocol::main::ProtoDictionariesUpdatedEvt>& news) {
  // Before a login there is no source to update; the login's answer brings the dictionary name
  // itself.
  if (_authData) {
    _authData->DictNameSource->SetValue(news->dictionary_name());
  }
}

void LoggedManager::HandleMoveUser(const Shared<protocol::auth2::MoveUserEvt>& news) {
  if (!_application->Get<ConfigurationManager>()->Provider().TryGetCurator()) {
    return;
  }
  // Tested before the line is changed, because HandleMoved takes the parsed address without asking
  // whether there is one.
  if (!Uri::Parse(news->endpoint())) {
    Debug::LogError("The server moves the player to what is no address: {0}", news->endpoint());
    return;
  }
  _application->Get<ConnectionManager>()->ReConnect(
      news->endpoint(), {this, &LoggedManager::HandleMoved, news->endpoint(), news->server()});
}

void LoggedManager::HandleMoved(const std::string& endpoint, const std::string& server) {
  if (!_application) {
    return;
  }
  // Only now is it sure that somebody is there.
  const auto curator = _application->Get<ConfigurationManager>()->Provider().TryGetCurator();
  // Starts from a copy of the present data, so that fields other than endpoint and server survive
  // the move.
  CuratorData data = curator->Data() ? *curator->Data() : CuratorData();
  data.Endpoint = *Uri::Parse(endpoint);
  data.Server = server;
  curator->SetData(std::move(data));
  curator->Commit();
  // A running game belongs to the former server and is restarted after a good login. Without one,
  // the login alone is enough, since its InitCompleteEvent reports the session ready.
  if (::Game::Instance()) {
    RequestLogin({this, &LoggedManager::HandleLoggedInAfterMove});
  } else {
    RequestLogin({});
  }
}

void LoggedManager::HandleLoggedInAfterMove(const protocol::auth2::LoginCmd_Ans& answer) {
  if (const auto game = ::Game::Instance(); game && answer.result() == LoginCmd::OK) {
    _application->GameRestart()->Restart(game);
  }
}

// Undoes what Init has hooked up. A second call finds _application empty and does nothing, so
// DeinitCompleteEvent comes once.
void LoggedManager::Deinit() {
  if (!_application) {
    return;
  }
  const auto connection = _application->Get<ConnectionManager>();
  connection->Connection().OnStateChangedEvent() -= {this, &LoggedManager::HandleConnectionState};
  // A restart makes the next session before it disposes of this one, so the pointer may already be
  // the successor's and must then stay.
  if (connection->RecoveryConnection().AuthLogin == this) {
    connection->RecoveryConnection().AuthLogin = nullptr;
  }
  ServiceFactory::GetService<Auth2Service>()->MoveUserEvent -= {this, &LoggedManager::HandleMoveUser};
  ServiceFactory::GetService<MainService>()->DictionariesUpdatedEvent -=
      {this, &LoggedManager::HandleDictionariesUpdated};
  // The next session may have begun.
  if (_authData && SrvCommand::SessionId == _authData->SessionId) {
    SrvCommand::SessionId.clear();
  }
  _authData = nullptr;
  _login = nullptr;
  _loginRecord = nullptr;
  _loginCallback = nullptr;
  // Cleared after the last use above and before the event, so that a routine still waiting sees
  // that the session is over.
  _application = nullptr;
  DeinitCompleteEvent(*this);
}
