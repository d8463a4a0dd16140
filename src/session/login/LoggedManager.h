#pragma once

#include <string>

#include "data/login/AuthData.h"
#include "framework/app/IBaseManager.h"
#include "framework/OpToken.h"
#include "framework/RequestOwner.h"
#include "session/login/IRecovered.h"
#include "session/login/IRegistrationProvider.h"

class IApp;
class IPlatformSigninProvider;
struct ConnectionState;
namespace protocol {
class ProtoDefaultAns;
}
namespace protocol::auth2 {
class MoveUserEvt;
class RegisterCmd_Ans;
enum LoginCmd_Result : int;
enum RegisterCmd_Result : int;
}  // namespace protocol::auth2
namespace protocol::main {
class ProtoDictionariesUpdatedEvt;
}

/// Logs the player in and keeps what that has brought, for as long as a session lasts: also through lost
/// lines, after which he is logged in again.
///
/// It is ready with the first good login, or without one if the player has no account yet.
class LoggedManager final : public Object,
                            public IBaseManager,
                            public IAuthDataProvider,
                            public ILoginProvider,
                            public IRegistrationProvider {
 public:
  explicit LoggedManager(IApp& application);

  void Init() override;
  void Deinit() override;
  std::string Name() const override { return "LoggedManager"; }

  Ref<::AuthData> AuthData() const override { return _authData; }
  /// Logins and registrations.
  int32_t SuccessLoginCount() const { return _successLoginCount; }

  void RequestLogin(LoginCallback callback) override;
  /// Logs in with this record, by which another account may be the player's. Once the server has accepted it,
  /// later starts use it.
  void RequestLogin(Ref<SigninRecord> record, LoginCallback callback);
  void Register(std::string nick, uint32_t aprId, Callback<void(int)> callback) override;
  /// Goes on as another user, once the server agrees.
  Ref<AnswerToken<protocol::ProtoDefaultAns>> RequestSetUserId(uint64_t userId);
  /// Takes over a session, however it was opened.
  void SetupAuthData(Ref<::AuthData> data);

  Event<IAuthDataProvider&> LoginSuccessEvent;
  Event<protocol::auth2::LoginCmd_Result, const Ref<SigninRecord>&> LoginErrorEvent;
  Event<IAuthDataProvider&> RegisterSuccessEvent;
  Event<protocol::auth2::RegisterCmd_Result, const Ref<SigninRecord>&> RegisterErrorEvent;
  /// With every new session, also of the same user.
  Event<uint64_t> UserIdChangedEvent;

 private:
  using LoginToken = AnswerToken<protocol::auth2::LoginCmd_Ans>;

  Task<> Begin();
  Task<> LogIn();
  void Send(const IPlatformSigninProvider& provider, const Ref<SigninRecord>& record);
  Task<> AwaitAnswer(Ref<LoginToken> login);
  void HandleConnectionState(const ConnectionState& state);
  void HandleLogin(LoginToken& token, const Ref<SigninRecord>& record);
  Task<> SendRegistration(std::string nick, uint32_t aprId, Callback<void(int)> callback);
  void HandleRegistration(const protocol::auth2::RegisterCmd_Ans& answer, const Ref<SigninRecord>& record,
                          const Callback<void(int)>& callback);
  void HandleUserIdSet(AnswerToken<protocol::ProtoDefaultAns>& token, uint64_t userId);
  template <class Answer>
  void TakeSession(const Answer& answer, const Ref<SigninRecord>& record, bool isUpdateRecommended = false);
  Task<> BeginAnew();

  void HandleDictionariesUpdated(const Shared<protocol::main::ProtoDictionariesUpdatedEvt>& news);
  void HandleMoveUser(const Shared<protocol::auth2::MoveUserEvt>& news);
  void HandleMoved(const std::string& endpoint, const std::string& server);
  void HandleLoggedInAfterMove(const protocol::auth2::LoginCmd_Ans& answer);

  Ref<IApp> _application;
  Ref<::AuthData> _authData;
  int32_t _successLoginCount = 0;
  /// The latest login, and who wants to know of it.
  Ref<LoginToken> _login;
  /// The record that it shall be sent with; none for the device's own.
  Ref<SigninRecord> _loginRecord;
  LoginCallback _loginCallback;
};
