/*
 * Builds the audio model for the tutorial from stub settings, a clip cache with the largest float
 * as its argument, and the tutorial's user.
 */
#include <limits>

#include "data/caches/AudioClipCache.h"
#include "data/player/UserSettings.h"
#include "data/tables/IDictProvider.h"
#include "framework/app/GameManagers.h"
#include "session/audio/Audio.h"
#include "session/managers/ITutorialManager.h"

namespace {

/// Nobody has stored what a stranger wants to hear: all is on at first.
class TutorialAudioManager final : public Audio {
 public:
  using Audio::Audio;

 private:
  Ref<AudioModel> MakeModel() const override {
    const auto dicts = Game()->Get<IDictProvider>();
    // GetUser is read at this moment, so a user made later isn't the one passed here.
    return Make<AudioModel>(Make<UserSettingsStub>(), Make<AudioClipCache>(std::numeric_limits<float>::max()),
                            dicts, As<IGameAssetProvider>(dicts), Game()->Get<ITutorialManager>()->GetUser());
  }
};

const bool IS_KNOWN = GameManagers::Add<AudioManager, TutorialAudioManager>("TutorialAudioManager");

}  // namespace
