#pragma once

#include "net/UpperCall.h"

/// What the developer menu asks of the running game, beside `SessionCalls` and `FeatureCalls`. Each feature
/// fills in its lines when the application starts; what nobody does is off in the menu.
struct DevMenuCalls {
  static DevMenuCalls& Get();

  // The player
  UpperCall<double()> RealMoney{"RealMoney"};
  UpperCall<uint32_t()> Level{"Level"};
  /// The asset id of a picture of any appearance in the static data.
  UpperCall<std::string()> RandomAppearanceImage{"RandomAppearanceImage"};
  UpperCall<void()> BuyNextLevel{"BuyNextLevel"};

  // Fights
  UpperCall<void()> StopCurrentCombat{"StopCurrentCombat"};
  UpperCall<void()> RunViewModeClanCombat{"RunViewModeClanCombat"};

  // The sky
  UpperCall<void()> SetCustomClouds{"SetCustomClouds"};
  UpperCall<void()> SetDefaultClouds{"SetDefaultClouds"};

  /// For the placement BATTLE_FINISH_REWARD, without an option.
  UpperCall<void()> ShowVideoAd{"ShowVideoAd"};

  // The guide and the items
  UpperCall<bool()> IsStepEditorOn{"IsStepEditorOn"};
  UpperCall<void(bool)> DevEditorToolEnable{"DevEditorToolEnable"};
  UpperCall<void(bool)> SetArtifactComparerDebugMode{"SetArtifactComparerDebugMode"};
};
