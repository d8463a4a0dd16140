#pragma once

#include <functional>

#include "framework/app/GameManager.h"

class MedalData;

class MedalsManager : public GameManager {
 public:
  using GameManager::GameManager;

  /// All medals of the player, or those that the filter lets through.
  virtual void ShowMedalsWindow(std::function<bool(const MedalData&)> = {}) { NotBuilt(__func__); }
};
