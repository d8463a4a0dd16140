/*
 * Gives out the shop's controller; this base version has none.
 */
#pragma once

#include "framework/app/GameManager.h"

class ShopController;

class ShopManager : public GameManager {
 public:
  using GameManager::GameManager;

  virtual Ref<ShopController> Controller() const { return {}; }
};
