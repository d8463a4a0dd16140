#pragma once

#include "framework/app/GameManager.h"

class IndexButtonBasic;

class BattlesManager : public GameManager {
 public:
  using GameManager::GameManager;

  /// The main screen's button for fights, or none when it goes.
  virtual void SetView(const Ref<IndexButtonBasic>& /*combatButton*/) {}
};
