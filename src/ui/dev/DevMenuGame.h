#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "engine/Object.h"

/// What the developer menu asks of the running game. Each feature fills in its own part; what is empty is off
/// in the menu.
struct DevMenuGame final : Object {
  /// The player's id, or that of the first session's player.
  std::function<std::string()> UserId;
  std::function<double()> RealMoney;
  std::function<uint32_t()> Level;

  std::function<void()> Restart;
  std::function<void()> StopCurrentCombat;
  std::function<void()> RunViewModeClanCombat;
  std::function<void()> BuyNextLevel;
  std::function<void(uint64_t userId)> GotoUserIsle;
  /// For the placement BATTLE_FINISH_REWARD, without an option.
  std::function<void()> ShowVideoAd;
  std::function<void()> SetCustomClouds;
  std::function<void()> SetDefaultClouds;

  std::function<bool()> IsStepEditorOn;
  std::function<void(bool)> SetStepEditor;
  std::function<void(bool)> SetArtifactComparerDebugMode;

  static DevMenuGame& Get();
};
