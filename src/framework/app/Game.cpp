#include "framework/app/Game.h"

#include "engine/Engine.h"

namespace {

Ref<IGame> running;

/// Lets go of the game when the engine ends.
class GameHolder final : public Object {
 public:
  ~GameHolder() override { std::exchange(running, {}); }
};

}  // namespace

Ref<IGame> Game::Instance() { return running; }

void Game::SetInstance(Ref<IGame> game) {
  Engine::Get().Single<GameHolder>();
  std::swap(running, game);
}
