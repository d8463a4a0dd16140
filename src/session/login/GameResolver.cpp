/*
 * Turns a login into a running game: one with a sign-in record gets the default game, any other
 * the tutorial. To replace a running game, it asks that game to end and builds the next one from
 * the session's present login when the end is reported.
 */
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
  // A stranger's session has data, but nobody has signed in.
  const auto data = login->AuthData();
  const auto game = data && data->SigninRecord ? Ref<AbstractGame>(Make<GameDefault>(login))
                                               : Ref<AbstractGame>(Make<GameTutorialV2>(login));
  Make<StartWatch>(game);
  game->Init(*_application);
  ::Game::SetInstance(game);
}

void GameResolver::Resolve(const Ref<IGame>& game) {
  if (game->IsDeInitProcess()) {
    Debug::LogWarning("GameResolver Skip Resolve");
    return;
  }
  // Subscribed before Deinit is called, so that an end which completes within that call is heard
  // too.
  game->DeinitCompleteEvent += {this, &GameResolver::HandleEnded};
  game->Deinit();
}

void GameResolver::HandleEnded(IGame& game) {
  game.DeinitCompleteEvent -= {this, &GameResolver::HandleEnded};
  Resolve(Ref<IAuthDataProvider>(&_application->Auth()->LoggedManager()));
}
