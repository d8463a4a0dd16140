#pragma once

#include <functional>

#include "framework/app/GameManager.h"

namespace aprs {
class AprData;
}

class AprsManager : public GameManager {
 public:
  using GameManager::GameManager;

  /// All looks of the player, or those that the filter lets through.
  virtual void ShowAprsWindow(std::function<bool(const aprs::AprData&)> = {}) { NotBuilt(__func__); }
};
