/*
 * Holds the running game in one reference, which is emptied before the game is disposed of at the
 * engine's end.
 */
#include "framework/app/Game.h"

#include "engine/Engine.h"

namespace {

Ref<IGame> running;

/// Ends the game with the engine.
class GameHolder final : public Object {
 public:
  void Dispose() override {
    if (const auto game = std::exchange(running, {})) {
      game->Dispose();
    }
  }
};

}  // namespace

Ref<IGame> Game::Instance() { return running; }

void Game::SetInstance(Ref<IGame> game) {
  Engine::Get().Single<GameHolder>();
  // The old game is let go on return, when the new one is already in place.
  std::swap(running, game);
}
