/*
 * Opens the duel window; this base only reports it as `NotBuilt`.
 */
#pragma once

#include "framework/app/GameManager.h"

class UserData;

class DuelManager : public GameManager {
 public:
  using GameManager::GameManager;

  virtual void ShowDuelWindow(Ref<UserData>) { NotBuilt(__func__); }
};
