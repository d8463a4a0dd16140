/*
 * Entry points to the daily rewards and small games windows; here both only call `NotBuilt`, and
 * the view handed in is ignored.
 */
#pragma once

#include "framework/app/GameManager.h"

class UserInterfaceView;
namespace protocol::small_games {
enum SlotMachineType : int;
}

class SmallGamesManager : public GameManager {
 public:
  using GameManager::GameManager;

  /// The main screen, or none when it goes.
  virtual void SetView(const Ref<UserInterfaceView>&) {}
  virtual void ShowDailyRewardsWindow() { NotBuilt(__func__); }
  virtual void ShowSmallGamesWindow(protocol::small_games::SlotMachineType) { NotBuilt(__func__); }
};
