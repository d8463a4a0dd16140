#pragma once

#include <optional>
#include <string>

#include "framework/UpperCall.h"

/// What the developer menu asks of the running game, beside `SessionCalls` and `FeatureCalls`. Each feature
/// fills in its lines when the application starts; what nobody does is off in the menu.
struct DevMenuCalls {
  static DevMenuCalls& Get();

  // The player
  UpperCall<double()> RealMoney{"DevMenuCalls::RealMoney"};
  UpperCall<uint32_t()> Level{"DevMenuCalls::Level"};
  /// The asset id of a picture of any appearance in the static data.
  UpperCall<std::string()> RandomAppearanceImage{"DevMenuCalls::RandomAppearanceImage"};
  /// Empty as long as there is none. Only a stranger's first session answers at all.
  UpperCall<std::optional<std::string>()> TutorialUserId{"DevMenuCalls::TutorialUserId"};
  UpperCall<void()> BuyNextLevel{"DevMenuCalls::BuyNextLevel"};

  // Fights
  UpperCall<void()> StopCurrentCombat{"DevMenuCalls::StopCurrentCombat"};
  UpperCall<void()> RunViewModeClanCombat{"DevMenuCalls::RunViewModeClanCombat"};

  // The sky
  UpperCall<void()> SetCustomClouds{"DevMenuCalls::SetCustomClouds"};
  UpperCall<void()> SetDefaultClouds{"DevMenuCalls::SetDefaultClouds"};

  /// For the placement BATTLE_FINISH_REWARD, without an option.
  UpperCall<void()> ShowVideoAd{"DevMenuCalls::ShowVideoAd"};

  // The guide and the items
  UpperCall<bool()> IsStepEditorOn{"DevMenuCalls::IsStepEditorOn"};
  UpperCall<void(bool)> DevEditorToolEnable{"DevMenuCalls::DevEditorToolEnable"};
  UpperCall<void(bool)> SetArtifactComparerDebugMode{"DevMenuCalls::SetArtifactComparerDebugMode"};
};
