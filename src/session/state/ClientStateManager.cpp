/*
 * Keeps the server's latest answer about what the player is doing, and tells listeners when it
 * differs from the one before. Ordinary requests end in HandleState, where the first answer makes
 * the manager ready. The forced one stores its answer without raising the event, and its caller
 * learns just whether an answer came.
 */
#include "session/state/ClientStateManager.h"

#include "framework/app/GameManagers.h"
#include "framework/app/IApp.h"
#include "framework/Completed.h"
#include "net/manager/ConnectionManager.h"
#include "net/manager/SessionCalls.h"
#include "net/services/MainService.h"
#include "net/services/ServiceFactory.h"
#include "protocol/ModMain.pb.h"
#include "protocol/Wire.h"

namespace {
const bool IS_KNOWN = GameManagers::Add<ClientStateManager>("ClientStateManager");
}

void ClientStateManager::RequestClientState() {
  const auto request = ServiceFactory::GetService<MainService>()->GetClientState();
  _requests.Add(request);
  request->AddResultHandler({this, &ClientStateManager::HandleState});
}

void ClientStateManager::HandleState(AnswerToken<State>& token) {
  _requests.Remove(token);
  // A failed request leaves the last known state in place.
  if (token.Status() != OpTokenStatus::COMPLETE) {
    return;
  }
  // Stored before the event is raised, so listeners that read CurrentState() already find the new
  // state.
  const Shared<State> before = std::exchange(_currentState, token.Result());
  if (!before) {
    Game()->Application().Get<ConnectionManager>()->RecoveryConnection().ClientState = this;
    ReportReady();
  } else if (!protocol::SameMessage(*before, *token.Result())) {
    OnClientStateChangedEvent(*before, *token.Result());
  }
}

Task<bool> ClientStateManager::ForceRequestClientState() {
  const auto request = ServiceFactory::GetService<MainService>()->GetClientState();
  _requests.Add(request);
  const bool isAnswered = co_await Completed(request);
  _requests.Remove(*request);
  if (isAnswered) {
    _currentState = request->Result();
  }
  co_return isAnswered;
}

void ClientStateManager::End() {
  _requests.Dispose();
  _currentState = nullptr;
  // Undoes what the first answer set up, so that recovering the connection doesn't turn to a
  // manager that has ended.
  Game()->Application().Get<ConnectionManager>()->RecoveryConnection().ClientState = nullptr;
}
