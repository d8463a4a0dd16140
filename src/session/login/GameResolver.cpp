#include "session/login/GameResolver.h"

#include "app/AppParts.h"
#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "framework/Debug.h"
#include "session/game/GameDefault.h"
#include "session/login/Auth.h"
#include "session/login/StartWatch.h"

namespace {
const bool IS_KNOWN =
    AppParts::Add(&AppParts::GameResolver, [](IApp& app) { return Make<GameResolver>(app); });
}

void GameResolver::Resolve(const Ref<IAuthDataProvider>& login) {
  // A first session has data of its own, and no account.
  if (const auto data = login->AuthData(); !data || !data->SigninRecord) {
    // Strangers are to begin with a game of their own. Until there is one they play as guests.
    auto& manager = _application->Auth()->LoggedManager();
    manager.InitCompleteEvent += {this, &GameResolver::HandleGuest};
    manager.RequestLogin({});
    return;
  }
  const auto game = Make<GameDefault>(login);
  Make<StartWatch>(game);
  game->Init(*_application);
  ::Game::SetInstance(game);
}

void GameResolver::HandleGuest() {
  const Ref<LoggedManager> manager(&_application->Auth()->LoggedManager());
  manager->InitCompleteEvent -= {this, &GameResolver::HandleGuest};
  Resolve(Ref<IAuthDataProvider>(manager));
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
