#pragma once

#include "framework/app/GameManager.h"

class ColossusBattleData;

class WorldAxisManager : public GameManager {
 public:
  using GameManager::GameManager;

  virtual void ShowColossusInfoWindow(Ref<ColossusBattleData>) { NotBuilt(__func__); }
  virtual void ShowWorldAxisWindow() { NotBuilt(__func__); }
  /// Where the head takes the clan's equipment off this member.
  virtual void ShowClanEquipmentWindow(uint64_t /*memberId*/) { NotBuilt(__func__); }
};
