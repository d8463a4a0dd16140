#pragma once

#include "engine/scene/Authored.h"
#include "engine/scene/Component.h"

class Toggle;

/// The player's switches for effects and music: `<AudioControls/>` stands wherever he may want them.
class AudioControlsView final : public Component {
 public:
  void Start() override;

 private:
  void HandleSoundFXChanged(bool isOn);
  void HandleMusicChanged(bool isOn);

  Authored<Toggle> _soundFX{"_soundFX"};
  Authored<Toggle> _music{"_music"};
};
