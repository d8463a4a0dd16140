/*
 * Registers the game's audio manager and builds its parts: the model from the game's services, the
 * controller on it, and the mediator that turns the controller's events into sound. `Start` and
 * `End` bound the controller's life.
 */
#include "session/audio/Audio.h"

#include "data/caches/CacheManager.h"
#include "data/player/UserSettings.h"
#include "data/tables/IDictProvider.h"
#include "engine/EnumNames.h"
#include "framework/app/Game.h"
#include "framework/app/GameManagers.h"
#include "session/user/UserManager.h"
#include "ui/GameTable.h"

namespace {

// Sounds asked for by name are dropped without a word if there is no manager, no running
// controller or no such enum name.
void PlaySound(const std::string& name) {
  const auto manager = Game::Find<AudioManager>();
  const auto audio = manager ? manager->GameAudio() : Ref<IGameAudio>();
  if (const auto sound = audio ? EnumFromName<Sounds>(name) : std::nullopt) {
    audio->PlaySound(*sound);
  }
}

const bool IS_KNOWN = GameManagers::Add<AudioManager, Audio>("AudioManager");
const bool IS_DONE(GameTable::Get().PlaySound = PlaySound);

}  // namespace

Ref<AudioModel> Audio::MakeModel() const {
  const auto dicts = Game()->Get<IDictProvider>();
  return Make<AudioModel>(Game()->Get<IUserSettings>(), Game()->Get<CacheManager>()->AudioClipCache(), dicts,
                          As<IGameAssetProvider>(dicts), Game()->Get<UserManager>()->User());
}

void Audio::Start() {
  _controller = Make<AudioController>(MakeModel(), Make<AudioEvents>());
  // Subscribes as it is made, so it must exist before `Run`, or it would miss `InitEvent` and the
  // first music.
  _mediator = Make<AudioSourceMediator>(_controller);
  ReadyAt(_controller->Events(), &AudioEvents::InitEvent);
  _controller->Run();
}

void Audio::End() {
  // The member is emptied first, so a second `End` does nothing.
  if (const auto controller = std::exchange(_controller, {})) {
    controller->End();
    std::exchange(_mediator, {})->Dispose();
  }
}
