/*
 * Measures how long the server stays silent on an open line and tells the player when patience
 * runs out. Each message doubles the patience up to a limit, and Forget resets it.
 */
#include "session/login/SilentServer.h"

#include <algorithm>

#include "app/boot/StartProblem.h"
#include "engine/Engine.h"
#include "framework/app/IApp.h"
#include "net/IServerConnection.h"
#include "net/manager/ConnectionManager.h"

SilentServer& SilentServer::Instance() { return Engine::Get().Single<SilentServer>(); }

bool SilentServer::IsLineOpen() {
  return IApp::Instance().Get<ConnectionManager>()->Connection().CurrentState().State ==
         ConnectionStates::OPEN;
}

// With a patience of 10, a wait of 10 and an answer 4 seconds ago, 6 are left. Silence from before
// the wait doesn't count, and a closed line restores the full patience.
double SilentServer::PatienceLeft(double waited) const {
  const auto& connection = IApp::Instance().Get<ConnectionManager>()->Connection();
  return _patience - (IsLineOpen() ? std::min(waited, connection.SecondsSinceAnswer()) : 0);
}

Task<> SilentServer::Silence() {
  double waited = 0;
  for (double left = _patience; left > 0; left = PatienceLeft(waited)) {
    co_await RealSeconds(left);
    waited += left;
  }
}

bool SilentServer::IsLineSilent() {
  return IsLineOpen() && IApp::Instance().Get<ConnectionManager>()->Connection().SilentSeconds() >= PATIENCE;
}

Task<> SilentServer::Tell() {
  if (!_problem) {
    _problem = Make<StartProblem>();
  }
  _patience = std::min(2 * _patience, MOST_PATIENCE);
  // Held locally, because Forget may clear the member during the pause.
  const Ref<StartProblem> problem = _problem;
  co_await problem->Pause("START/SILENT_SERVER");
}

void SilentServer::DropLine() { IApp::Instance().Get<ConnectionManager>()->Connection().Stop(); }

Task<> SilentServer::BeginAnew() {
  co_await Tell();
  DropLine();
}

void SilentServer::Forget() {
  _problem = nullptr;
  _patience = PATIENCE;
}
