#include "session/login/GameResolver.h"

#include "app/AppParts.h"
#include "app/start/AppLoader.h"
#include "app/start/Preloader.h"
#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "framework/Debug.h"
#include "framework/locale/GameLocalization.h"
#include "session/game/GameDefault.h"
#include "session/login/Auth.h"
#include "session/login/StartWatch.h"
#include "ui/preloader/PreloaderView.h"

namespace {
const bool IS_KNOWN =
    AppParts::Add(&AppParts::GameResolver, [](IApp& app) { return Make<GameResolver>(app); });
}

void GameResolver::Resolve(const Ref<IAuthDataProvider>& login) {
  if (!login->AuthData()) {
    Debug::LogError("The game for newcomers isn't built yet");
    _application->AppLoader().Preloader().PreloaderView().ShowEnd(
        GameLocalization::GetValue("START/CONNECTED_TITLE"), GameLocalization::GetValue("START/CONNECTED"));
    return;
  }
  const auto game = Make<GameDefault>(login);
  Make<StartWatch>(game);
  game->Init(*_application);
  ::Game::SetInstance(game);
}

void GameResolver::Resolve(const Ref<IGame>& game) {
  if (game->IsDeInitProcess()) {
    Debug::LogWarning("GameResolver Skip Resolve");
    return;
  }
  game->DeinitCompleteEvent += {this, &GameResolver::HandleEnded};
  game->Deinit();
}

void GameResolver::HandleEnded(IGame& game) {
  game.DeinitCompleteEvent -= {this, &GameResolver::HandleEnded};
  Resolve(Ref<IAuthDataProvider>(&_application->Auth()->LoggedManager()));
}
