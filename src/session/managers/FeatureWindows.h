#pragma once

#include <cstdint>

#include "engine/Object.h"
#include "framework/UpperCall.h"

class RatingWindowArgs;
class UserData;

/// Windows of the highest folders. Who opens one asks the `GameFeatureRouterManager`, which calls these; the
/// feature that has the window fills in its line:
///
///     const bool IS_DONE(FeatureWindows::Get().ShowGifts = [](const Ref<UserData>& user) { ... });
struct FeatureWindows {
  static FeatureWindows& Get();

  /// Flies to the isle of the player's clan, unless that is where we are, and opens the ziggurat.
  UpperCall<void(Ref<UserData>)> ShowClanIsleBuildings{"FeatureWindows::ShowClanIsleBuildings"};
  /// The same for the magic tower.
  UpperCall<void(Ref<UserData>)> ShowClanSpells{"FeatureWindows::ShowClanSpells"};
  UpperCall<void(Ref<UserData>)> ShowGifts{"FeatureWindows::ShowGifts"};
  /// Without arguments on its first tab.
  UpperCall<void(Ref<RatingWindowArgs>)> ShowRatingWindow{"FeatureWindows::ShowRatingWindow"};
  /// Players in this order, one of the `UserRatingTypes`.
  UpperCall<void(int32_t type)> ShowUserRating{"FeatureWindows::ShowUserRating"};
  UpperCall<void()> ShowVortexWindow{"FeatureWindows::ShowVortexWindow"};
};
