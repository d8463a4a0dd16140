#pragma once

#include "framework/app/GameManager.h"

class UserInterfaceView;

class DailyQuestsManager : public GameManager {
 public:
  using GameManager::GameManager;

  /// The main screen, or none when it goes.
  virtual void SetView(const Ref<UserInterfaceView>&) {}
  /// On the quests of this category.
  virtual void ShowDailyQuestsWindow(uint32_t /*categoryId*/) { NotBuilt(__func__); }
};
