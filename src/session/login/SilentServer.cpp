#include "session/login/SilentServer.h"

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

bool SilentServer::IsLineSilent() {
  return IsLineOpen() && IApp::Instance().Get<ConnectionManager>()->Connection().SilentSeconds() >= PATIENCE;
}

Task<> SilentServer::Tell() {
  if (!_problem) {
    _problem = Make<StartProblem>();
  }
  const Ref<StartProblem> problem = _problem;
  co_await problem->Pause("START/SILENT_SERVER");
}

void SilentServer::DropLine() { IApp::Instance().Get<ConnectionManager>()->Connection().Stop(); }

Task<> SilentServer::BeginAnew() {
  co_await Tell();
  DropLine();
}

void SilentServer::Forget() { _problem = nullptr; }
