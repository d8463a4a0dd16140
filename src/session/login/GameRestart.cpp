#include "session/login/GameRestart.h"

#include "app/AppParts.h"
#include "app/SceneAppManager.h"
#include "app/start/AppLoader.h"
#include "app/start/Preloader.h"
#include "engine/Log.h"
#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "framework/Debug.h"
#include "net/manager/ConnectionManager.h"
#include "net/manager/SessionCalls.h"
#include "session/login/Auth.h"
#include "ui/toasts/ToastController.h"
#include "ui/windows/PopupController.h"

namespace {

Ref<Routine> RestartGame() {
  const auto game = ::Game::Instance();
  return game ? IApp::Instance().GameRestart()->Restart(game) : Ref<Routine>();
}

const bool ARE_DONE[] = {
    AppParts::Add(&AppParts::GameRestart, [](IApp& app) { return Make<GameRestart>(app); }),
    bool(SessionCalls::Get().RestartGame = RestartGame),
};

}  // namespace

Ref<Routine> GameRestart::Restart(const Ref<IGame>& game, Line line) {
  if (game->IsDeInitProcess()) {
    Debug::LogWarning("GameRestart Skip Restart");
    return {};
  }
  return Routine::Start(Run(game, line));
}

Task<> GameRestart::Run(Ref<IGame> game, Line line) {
  auto& scenes = SceneAppManager::Instance();
  const auto ended = Make<CompletionSource<bool>>();
  game->DeinitCompleteEvent += {ended, &CompletionSource<bool>::Complete, true};
  // What the ending game still asks for would stand in the way of the next one.
  scenes.SetEnableLoad(false);
  Guarded([&] {
    _application->AppLoader().Preloader().Show();
    _application->PopupController().CloseAllForce();
  });
  game->Deinit();
  if (!game->IsDeInitProcess()) {
    // If it was over before, whoever has ended it begins the next one.
    ended->Complete(false);
  }
  const bool isEnded = co_await ended->Result();
  game->DeinitCompleteEvent -= {ended, &CompletionSource<bool>::Complete, true};
  scenes.SetEnableLoad(true);
  // What the player has opened while the loading screen came belongs to the game that is gone, as do its
  // toasts: the next one may speak another language.
  Guarded([&] {
    _application->PopupController().CloseAllForce();
    _application->ToastController().StopAll();
  });
  if (!isEnded) {
    co_return;
  }
  if (line == Line::NEW) {
    _application->Get<ConnectionManager>()->ReConnect({this, &GameRestart::BeginSession});
  } else {
    BeginSession();
  }
}

void GameRestart::BeginSession() {
  const Ref<Auth> before = _application->Auth();
  Make<Auth>(*_application);
  if (before) {
    before->Dispose();
  }
}
