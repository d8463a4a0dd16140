/*
 * Looks at the game's start four times a second and steps in once the same manager has been
 * awaited for too long on an open line. A manager that reports failure takes the same path through
 * Help without waiting for the patience to run out. Help either lets the start go on or tells the
 * player and drops the line. When nothing is awaited and the game is ready, the first routine
 * hands over to a second one, which looks for a silent server until the game ends.
 */
#include "session/login/StartWatch.h"

#include <algorithm>
#include <array>

#include "engine/Time.h"
#include "framework/app/IApp.h"
#include "framework/Debug.h"
#include "net/manager/ConnectionManager.h"
#include "net/manager/SessionCalls.h"
#include "session/login/SilentServer.h"

namespace {

constexpr double SECONDS_BETWEEN_LOOKS = 0.25;

bool IsNeeded(const GameManager& manager) {
  constexpr std::array NEEDED = {"ServerTimeManager",
                                 "DictManager",
                                 "UserManager",
                                 "WorldManager",
                                 "TutorialManagerV2",
                                 "TutorialUserManager",
                                 "GameTutorialScenesManager"};
  return std::ranges::find(NEEDED, manager.Name()) != NEEDED.end();
}

IRecoveryConnection& Recovery() { return IApp::Instance().Get<ConnectionManager>()->RecoveryConnection(); }

}  // namespace

void StartWatch::OnMade() {
  Recovery().Game = _game;
  _game->StartFailedEvent += {this, &StartWatch::HandleFailed};
  _game->DeinitCompleteEvent += {this, &StartWatch::HandleEnded};
  Routine::Start(Watch());
}

Task<> StartWatch::Watch() {
  Ref<GameManager> awaited;
  double waited = 0;
  do {
    // The time of a single look is capped at twice the pause: a frame of 3 seconds adds only 0.5
    // to what was waited.
    const double lastLook = Time::SinceStart();
    co_await RealSeconds(SECONDS_BETWEEN_LOOKS);
    // A frame that took long, as a world's first may, gave the manager no time to get ready.
    waited += std::min(Time::SinceStart() - lastLook, 2 * SECONDS_BETWEEN_LOOKS);
    // While there is no line, its end will begin the start anew.
    if (_game->Awaited() != awaited || !SilentServer::IsLineOpen()) {
      awaited = _game->Awaited();
      waited = 0;
    } else if (awaited && SilentServer::Instance().PatienceLeft(waited) <= 0) {
      co_await Help(awaited);
      waited = 0;
    }
  } while (awaited);
  // The loop also ends when nothing is awaited in a game that isn't ready, and then the server
  // isn't watched.
  if (_game->IsInit()) {
    SilentServer::Instance().Forget();
    _watching = Routine::Start(WatchServer());
  }
}

Task<> StartWatch::WatchServer() {
  SilentServer& server = SilentServer::Instance();
  for (;;) {
    co_await RealSeconds(1);
    // While a message is already up, whoever showed it is in charge, so no second one is begun.
    if (server.IsTold() || !SilentServer::IsLineSilent()) {
      continue;
    }
    Debug::LogWarning("The server answers nothing any more");
    co_await server.Tell();
    // The line may have changed while the message was shown, so it is looked at again. Only a line
    // that is still silent is dropped.
    if (SilentServer::IsLineSilent()) {
      server.DropLine();
    } else if (SilentServer::IsLineOpen()) {
      server.Forget();
    }
  }
}

Task<> StartWatch::Help(Ref<GameManager> manager) {
  Debug::LogError("The start still waits for {0}", manager->Name());
  if (!IsNeeded(*manager)) {
    _game->GoOnWithout(*manager);
    co_return;
  }
  co_await SilentServer::Instance().Tell();
  // The manager may have become ready during the message; then the line is kept.
  if (_game->Awaited() == manager) {
    SilentServer::Instance().DropLine();
  }
}

void StartWatch::HandleFailed(GameManager& manager) { _helping = Routine::Start(Help(&manager)); }

void StartWatch::HandleEnded() {
  if (const auto watching = std::exchange(_watching, {})) {
    watching->Stop();
  }
  // Another game may have been entered here since, and that one must stay.
  if (Recovery().Game == _game) {
    Recovery().Game = nullptr;
  }
  _game->StartFailedEvent -= {this, &StartWatch::HandleFailed};
  _game->DeinitCompleteEvent -= {this, &StartWatch::HandleEnded};
}
