#pragma once

#include "framework/app/GameManager.h"

/// Leads a newcomer by hints.
class GuideManager : public GameManager {
 public:
  using GameManager::GameManager;

  /// The guide points at something.
  virtual bool HasTarget() const { return false; }
  /// Shows a hint that doesn't start by itself, before all others.
  virtual void RunTutorial(uint32_t) { NotBuilt(__func__); }
  /// The window where the player turns hints off and on.
  virtual void ShowControlWindow() { NotBuilt(__func__); }
};
