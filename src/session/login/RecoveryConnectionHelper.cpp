/*
 * Decides what becomes of a session when its line is back. Resolve starts the game anew, leaves a
 * stranger alone or requests a login; HandleLogin compares the user and goes on to Restore, which
 * sends the location before it asks for the state. Dispose can clear the members during a wait, so
 * they are tested again or held locally.
 */
#include "session/login/RecoveryConnectionHelper.h"

#include "data/login/AuthData.h"
#include "framework/app/IApp.h"
#include "framework/app/IGame.h"
#include "framework/Completed.h"
#include "net/manager/ConnectionManager.h"
#include "net/services/MainService.h"
#include "net/services/ServiceFactory.h"
#include "protocol/ModAuth2.pb.h"
#include "protocol/ModMain.pb.h"
#include "session/login/GameRestart.h"
#include "session/login/IRecovered.h"
#include "session/login/SilentServer.h"
#include "session/state/ClientStateResolver.h"

namespace {

const bool IS_DONE(SessionCalls::Get().MakeRecoveryConnection = [] {
  return Ref<IRecoveryConnection>(Make<RecoveryConnectionHelper>());
});

// The line has just come back, so the restart keeps it instead of connecting once more.
void StartAnew(const Ref<IGame>& game) {
  IApp::Instance().GameRestart()->Restart(game, GameRestart::Line::PRESENT);
}

}  // namespace

void RecoveryConnectionHelper::Resolve() {
  if (Game && Game->IsDeInitProcess()) {
    return;  // the next session logs in
  }
  if (Game && Game->IsLostWithLine()) {
    StartAnew(Game);
  } else if (Game && !Game->Login().AuthData()->SigninRecord) {
    // A stranger goes on without a server, until he registers. No login follows that would end its message.
    SilentServer::Instance().Forget();
  } else if (AuthLogin) {
    // Read before the request, because a good login replaces the auth data before its callback
    // runs. If 7 was logged in and the answer says 9, HandleLogin starts the game anew.
    const uint64_t userId = Game ? Game->Login().AuthData()->UserId : 0;
    AuthLogin->RequestLogin({this, &RecoveryConnectionHelper::HandleLogin, userId});
  }
}

void RecoveryConnectionHelper::HandleLogin(const protocol::auth2::LoginCmd_Ans& answer, uint64_t userId) {
  if (answer.result() != protocol::auth2::LoginCmd::OK || !Game) {
    return;
  }
  if (Game->IsInit()) {
    // A start forgets it at its end.
    SilentServer::Instance().Forget();
  }
  if (answer.user_id() != userId) {
    StartAnew(Game);
  } else {
    Routine::Start(Restore());
  }
}

Task<> RecoveryConnectionHelper::Restore() {
  const auto ready = ServiceFactory::GetService<MainService>()->InitComplete();
  if (!co_await Completed(ready) || !Location || !ClientState) {
    co_return;
  }
  // Held locally, so that both calls still have their object if Dispose clears the members during
  // the waits.
  const Ref<ILocation> location = Location;
  const Ref<IClientState> state = ClientState;
  co_await location->ForwardLocation();
  if (!co_await state->ForceRequestClientState()) {
    co_return;  // the line has gone once more, and all of this comes again
  }
  IApp::Instance().Get<ConnectionManager>()->ConnectionDelay().ResetServer();
  if (Game && Game->IsInit()) {
    Game->Get<ClientStateResolver>()->ResumeFight();
  }
}

void RecoveryConnectionHelper::Dispose() {
  AuthLogin = nullptr;
  Location = nullptr;
  ClientState = nullptr;
  Game = nullptr;
}
