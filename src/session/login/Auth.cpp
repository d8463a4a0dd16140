/*
 * Links the login manager to the application. OnMade hooks up the handlers and starts the manager;
 * the first completed login resolves the game, and the other events are passed on through the
 * EventBus. Dispose unhooks everything and shuts the manager down. The functions at the top let
 * code elsewhere ask for a login or the login count without holding an Auth.
 */
#include "session/login/Auth.h"

#include "app/AppParts.h"
#include "app/start/AppLoader.h"
#include "app/start/Preloader.h"
#include "framework/app/IApp.h"
#include "framework/bus/AuthScope.h"
#include "framework/Debug.h"
#include "framework/EventBus.h"
#include "net/errors/FeatureCalls.h"
#include "net/manager/ConnectionManager.h"
#include "net/manager/SessionCalls.h"
#include "session/login/GameResolver.h"
#include "ui/canvas/AppCanvas.h"
#include "ui/dev/DevMenuUnlocker.h"
#include "ui/preloader/PreloaderView.h"

namespace {

/// Of the loading screen, between the application's start and the game's.
constexpr int LOGIN_STEP = 2;

// Empty if there is no application, or while it has no Auth; callers have to check.
Ref<Auth> Present() { return IApp::IsThere() ? IApp::Instance().Auth() : Ref<Auth>(); }

int32_t SuccessLoginCount() {
  const auto auth = Present();
  return auth ? auth->LoggedManager().SuccessLoginCount() : 0;
}

void RequestLogin() {
  const auto auth = Present();
  if (!auth) {
    return;
  }
  // Once a login has succeeded, the connection's recovery takes over; before that, a plain login
  // is enough.
  if (SuccessLoginCount() > 0) {
    // His game waits for more than the login.
    IApp::Instance().Get<ConnectionManager>()->RecoveryConnection().Resolve();
  } else {
    auth->LoggedManager().RequestLogin({});
  }
}

// The values don't matter: filling the array runs the registrations while the program's statics
// are initialised, before anyone can ask for an Auth through them.
const bool ARE_DONE[] = {
    AppParts::Add(&AppParts::Auth, [](IApp& app) { return Make<Auth>(app); }),
    bool(SessionCalls::Get().SuccessLoginCount = SuccessLoginCount),
    bool(FeatureCalls::Get().RequestLogin = RequestLogin),
};

}  // namespace

// The leading "::" picks the class, because inside of Auth the plain name means the accessor.
Auth::Auth(IApp& application)
    : _application(&application), _loggedManager(Make<::LoggedManager>(application)) {}

std::string Auth::ToString() const { return "Auth: InstanceIndex: " + std::to_string(_instanceIndex); }

void Auth::OnMade() {
  // The game may start inside of this.
  _application->SetAuth(this);
  _loggedManager->UserIdChangedEvent += {this, &Auth::HandleUserIdChanged};
  _loggedManager->LoginSuccessEvent += {this, &Auth::HandleLoginSuccess};
  _loggedManager->LoginErrorEvent += {this, &Auth::HandleLoginError};
  _loggedManager->RegisterSuccessEvent += {this, &Auth::HandleRegisterSuccess};
  _loggedManager->RegisterErrorEvent += {this, &Auth::HandleRegisterError};
  _loggedManager->InitCompleteEvent += {this, &Auth::HandleLoggedIn};
  Debug::Log("{0} Handle init manager index: 0 - {1}", ToString(), _loggedManager->Name());
  // Comes last, so that events raised while it runs already find their handlers.
  _loggedManager->Init();
}

void Auth::HandleLoggedIn() {
  // Later logins go on with the same game.
  _loggedManager->InitCompleteEvent -= {this, &Auth::HandleLoggedIn};
  // Empty after Dispose; then there is no game to resolve.
  if (!_application) {
    return;
  }
  Debug::Log("{0} INIT manager COMPLETE index: 0", ToString());
  _application->AppLoader().Preloader().SetProgressOfPart(1, LOGIN_STEP);
  _application->GameResolver()->Resolve(_loggedManager);
}

void Auth::HandleUserIdChanged(uint64_t userId) {
  auto& view = _application->AppLoader().Preloader().PreloaderView();
  // A copy in which only the id changes, so the other details on the loading screen survive being
  // set again.
  PreloaderView::PreloaderInfo info = view.Info();
  info.UserId = userId;
  view.SetInfo(std::move(info));
  // Another user may or may not be a tester, so the button is decided anew here and after each
  // successful login or registration.
  ShowDevMenuUnlocker();
  EventBus::Instance().AuthScope->UserIdChangedEvent.Publish(
      [this](auto& args) { args.Provider = _loggedManager; });
}

void Auth::HandleLoginSuccess(IAuthDataProvider& login) {
  ShowDevMenuUnlocker();
  EventBus::Instance().AuthScope->LoginEvent.Publish([&](auto& args) { args.Provider = &login; });
}

// A failed login leaves the unlocker as it is and only passes on the result with its record.
void Auth::HandleLoginError(protocol::auth2::LoginCmd_Result result, const Ref<SigninRecord>& record) {
  EventBus::Instance().AuthScope->LoginErrorEvent.Publish([&](auto& args) {
    args.ErrorCode = result;
    args.SigninRecord = record;
  });
}

void Auth::HandleRegisterSuccess(IAuthDataProvider& login) {
  ShowDevMenuUnlocker();
  EventBus::Instance().AuthScope->RegistrationEvent.Publish([&](auto& args) { args.Provider = &login; });
}

void Auth::HandleRegisterError(protocol::auth2::RegisterCmd_Result result, const Ref<SigninRecord>& record) {
  EventBus::Instance().AuthScope->RegistrationErrorEvent.Publish([&](auto& args) {
    args.ErrorCode = result;
    args.SigninRecord = record;
  });
}

void Auth::ShowDevMenuUnlocker() {
  auto& unlocker = _application->AppCanvas().DevMenuUnlocker();
  if (_loggedManager->AuthData()->IsTester()) {
    unlocker.Show();
  } else {
    unlocker.Hide();
  }
}

void Auth::Dispose() {
  // _application doubles as the mark of being alive: a second call ends here.
  if (!_application) {
    return;
  }
  // Handlers go before Deinit, so nothing it raises comes back into this object. Clear drops all
  // listeners of these events, not just the ones added in OnMade.
  _loggedManager->UserIdChangedEvent.Clear();
  _loggedManager->LoginSuccessEvent.Clear();
  _loggedManager->LoginErrorEvent.Clear();
  _loggedManager->RegisterSuccessEvent.Clear();
  _loggedManager->RegisterErrorEvent.Clear();
  _loggedManager->InitCompleteEvent.Clear();
  Debug::Log("{0} Handle DE_INIT manager index: 0 - {1}", ToString(), _loggedManager->Name());
  _loggedManager->Deinit();
  Debug::Log("{0} DE_INIT_COMPLETED!", ToString());
  // Emptied last, since this is what tells later calls that everything above is done.
  _application = nullptr;
}
