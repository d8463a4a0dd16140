/*
 * Reports how the player gets into the game: logins, registrations, their errors and the syncing
 * of accounts. A login and a registration share HandleLogin, which first sets the user's
 * properties and then logs the event. Failed logins go through HandleLoginError, which drops two
 * expected codes and gives an old client an event of its own. The free functions fill in
 * properties that several events need, and they must run after any assignment to the set, since
 * that replaces it.
 */
#include "analytics/AnalyticsParts.h"
#include "analytics/AnalyticsUserPropertyNames.h"
#include "analytics/listeners/AccountProperty.h"
#include "app/managers/AppBuildInfoManager.h"
#include "app/signin/PlatformSigninManager.h"
#include "data/login/AuthData.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "engine/text/CultureInfo.h"
#include "framework/app/IApp.h"
#include "framework/app/IGame.h"
#include "framework/bus/AuthScope.h"
#include "framework/JWT.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/ModAuth2.pb.h"
#include "protocol/Names.h"

namespace {

using protocol::auth2::LoginCmd;

/// Logins, registrations and the link between devices.
class AuthAnalyticsListener final : public AbstractAnalyticsListener {
 public:
  void Init() override;

 private:
  std::string_view Theme() const override { return "auth"; }

  void HandleLogin(std::string_view name, const AuthScope::BaseAuthEventArgs& args);
  void SetRegistrationTime();
  void SetIsTester(bool isTester);
  void HandleLoginError(const AuthScope::LoginErrorEventArgs& args);
};

/// USER_BANNED is "userbanned".
template <class Result>
std::string NameOf(Result result) {
  return CultureInfo::Invariant().ToLower(protocol::ProgramName(result));
}

// The property's name depends on the provider, so it cannot be written as a fixed key. The record
// must not be null; callers that may lack one check first.
void AddSignin(EventProperties& properties, const Ref<SigninRecord>& record) {
  const auto [name, account] = AccountProperty(record->ProviderId, record->UserId);
  properties.Set(name, account);
}

/// Only the times of the token with which the player logs in: it proves who he is.
void AddToken(EventProperties& properties, const IApp& app) {
  const auto record = app.Get<PlatformSigninManager>()->CurrentProvider().SigninRecord();
  // A missing record and a token that cannot be parsed both end as nullopt, so one branch below
  // covers the two.
  const auto token = record ? JWT::TryParse(record->Token) : std::nullopt;
  if (token) {
    properties.Set("token_is_expired", token->IsExpired());
    properties.Set("token_info", token->ToString());
  } else {
    // Both properties are set in either case, so token_is_expired is a boolean when the token was
    // read and the text "parse_failed" when it was not.
    properties.Set("token_is_expired", "parse_failed");
    properties.Set("token_info", "parse_failed");
  }
}

void FillRegistrationRequest(const AuthScope::RegistrationRequestEventArgs& args,
                             EventProperties& properties) {
  properties = {{"nick", args.Nick}, {"apr_id", args.AprId}};
  // The request may come without a game, or before the tables are loaded. The gender is then left
  // out, while the nick and the look's id are still sent.
  const auto tables = args.Game ? args.Game->Get<IDictProvider>() : Ref<IDictProvider>();
  if (tables && tables->D()) {
    const auto look = DictExt::GetApr(tables->D(), args.AprId);
    properties.Set("gender_id", static_cast<int32_t>(look->gender()));
  }
}

void AuthAnalyticsListener::Init() {
  const auto& scope = Bus().AuthScope;
  On(scope, &AuthScope::LoginEvent, [this](const auto& args) { HandleLogin("login", args); });
  On(scope, &AuthScope::LoginErrorEvent, [this](const auto& args) { HandleLoginError(args); });
  // The registration time is set first, and the rest is the same as for a login, only under
  // another event name.
  On(scope, &AuthScope::RegistrationEvent, [this](const auto& args) {
    SetRegistrationTime();
    HandleLogin("registration", args);
  });
  // Only the user property follows the new id; no event is logged.
  On(scope, &AuthScope::UserIdChangedEvent, [this](const auto& args) {
    AnalyticsServiceProxy().SetUserProperty(AnalyticsUserPropertyNames::GAME_USER_ID,
                                            std::to_string(args.Provider->AuthData()->UserId));
  });
  On(scope, &AuthScope::RegistrationRequestEvent, "registration_request", FillRegistrationRequest);
  On(scope, &AuthScope::RegistrationErrorEvent, "registration_error",
     [](const auto& args, EventProperties& properties) {
       properties = {{"error_code", static_cast<int32_t>(args.ErrorCode)},
                     {"error_message", NameOf(args.ErrorCode)}};
       // Added after the assignment above, which would otherwise have removed it.
       AddSignin(properties, args.SigninRecord);
     });
  On(scope, &AuthScope::SyncAccountProcessStartEvent, "sync_account_process_start",
     [](const auto& args, EventProperties& properties) {
       // Syncing can start without a sign-in record, and then the event goes out with no
       // properties.
       if (args.SigninRecord) {
         AddSignin(properties, args.SigninRecord);
       }
     });
  On(scope, &AuthScope::SyncAccountProcessCompleteEvent, "sync_account_process_complete",
     [](const auto& args, EventProperties& properties) {
       properties = {{"game_user_id", args.UserId}, {"level", args.UserLevel}};
     });
}

// Called only for RegistrationEvent, so an ordinary login does not touch these two properties.
void AuthAnalyticsListener::SetRegistrationTime() {
  AnalyticsServiceProxy().SetUserPropertyOnce(AnalyticsUserPropertyNames::REGISTRATION_TS, GetTs());
  AnalyticsServiceProxy().SetUserPropertyOnce(AnalyticsUserPropertyNames::REGISTRATION_DATE, GetDateString());
}

// The user's properties are set before the event is logged, so they already describe this player
// when it goes out. AuthData and its SigninRecord must both be present.
void AuthAnalyticsListener::HandleLogin(std::string_view name, const AuthScope::BaseAuthEventArgs& args) {
  const auto login = args.Provider->AuthData();
  AnalyticsServiceProxy().SetUserProperty(AnalyticsUserPropertyNames::USER_PLATFORM_PREFIX,
                                          login->SigninRecord->ProviderId);
  AnalyticsServiceProxy().SetUserProperty(AnalyticsUserPropertyNames::GAME_USER_ID,
                                          std::to_string(login->UserId));
  SetIsTester(login->IsTester());
  // A set of its own, taken from the event's properties, to which the account is added.
  EventProperties properties = args.GetEventProperties();
  AddSignin(properties, login->SigninRecord);
  LogEvent(name, properties);
}

void AuthAnalyticsListener::SetIsTester(bool isTester) {
  // False sends nothing, so a player who is not a tester has no such property rather than one that
  // says false.
  if (isTester) {
    AnalyticsServiceProxy().SetUserPropertyOnce(AnalyticsUserPropertyNames::IS_TESTER, true);
  }
}

void AuthAnalyticsListener::HandleLoginError(const AuthScope::LoginErrorEventArgs& args) {
  // A stranger's first start, and a server that lets only testers in.
  if (args.ErrorCode == LoginCmd::TEST_MODE || args.ErrorCode == LoginCmd::USER_NOT_FOUND) {
    return;
  }
  EventProperties properties;
  AddSignin(properties, args.SigninRecord);
  // An outdated client is told under a separate name, with its version in place of the error code
  // and message. The return keeps it from being logged again as login_error.
  if (args.ErrorCode == LoginCmd::OLD_CLIENT) {
    properties.Set("client_version", args.App->Get<AppBuildInfoManager>()->GetVersion());
    LogEvent("old_client_login_error", properties);
    return;
  }
  properties.Set("error_code", static_cast<int32_t>(args.ErrorCode));
  properties.Set("error_message", NameOf(args.ErrorCode));
  // The token's details are worth adding only when the server has called it expired; the other
  // errors carry the code and message alone.
  if (args.ErrorCode == LoginCmd::TOKEN_EXPIRED) {
    AddToken(properties, *args.App);
  }
  LogEvent("login_error", properties);
}

const bool IS_KNOWN = AnalyticsParts::AddListener<AuthAnalyticsListener>("AuthAnalyticsListener");

}  // namespace
