#pragma once

#include "framework/app/GameManager.h"

class AudioController;
class IGameAudio;

class AudioManager : public GameManager {
 public:
  using GameManager::GameManager;

  virtual Ref<AudioController> Controller() const { return {}; }
  /// The same, for those who only play. None while there is no sound.
  virtual Ref<IGameAudio> GameAudio() const { return {}; }
};
