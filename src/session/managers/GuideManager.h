#pragma once

#include "framework/app/GameManager.h"

class GuideManager : public GameManager {
 public:
  using GameManager::GameManager;

  /// The guide points at something.
  virtual bool HasTarget() const { return false; }
};
