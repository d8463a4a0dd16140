#pragma once

#include "framework/app/GameManager.h"

class AudioController;

class AudioManager : public GameManager {
 public:
  using GameManager::GameManager;

  virtual Ref<AudioController> Controller() const { return {}; }
};
