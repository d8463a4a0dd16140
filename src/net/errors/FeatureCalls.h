#pragma once

#include "engine/Callback.h"
#include "engine/Shared.h"
#include "framework/UpperCall.h"

class UserData;
struct PriceHolder;
namespace protocol {
class ResourceSet;
}
namespace protocol::auth {
class BanInfo;
}
namespace protocol::consts {
enum Resources : int;
}
namespace protocol::dic {
class RequirementDic;
}

/// What the error catalogues ask of the game's features: their windows, and what their texts tell. Each
/// feature fills in its lines when the application starts.
struct FeatureCalls {
  static FeatureCalls& Get();

  // The player
  UpperCall<uint64_t()> UserId{"FeatureCalls::UserId"};
  /// None if the player isn't banned.
  UpperCall<Shared<const protocol::auth::BanInfo>()> BanInfo{"FeatureCalls::BanInfo"};
  UpperCall<void()> PayOffBan{"FeatureCalls::PayOffBan"};
  /// How far the player's level may lie from a seller's.
  UpperCall<uint32_t()> ShoppingLevelsDiff{"FeatureCalls::ShoppingLevelsDiff"};
  UpperCall<std::string(uint32_t medalId)> MedalTitle{"FeatureCalls::MedalTitle"};
  UpperCall<void()> ShowAccountLinkDialog{"FeatureCalls::ShowAccountLinkDialog"};

  // Resources
  /// "5 diamonds and 20 crystals"
  UpperCall<std::string(const protocol::ResourceSet&)> ResourcesAsText{"FeatureCalls::ResourcesAsText"};
  UpperCall<void(protocol::consts::Resources)> ShowNotEnoughResourcesWindow{
      "FeatureCalls::ShowNotEnoughResourcesWindow"};
  /// For a button: beside what the player has.
  UpperCall<std::shared_ptr<const PriceHolder>(const protocol::ResourceSet&)> PriceForPlayer{
      "FeatureCalls::PriceForPlayer"};
  /// The own clan's, to put so much in.
  UpperCall<void(const protocol::ResourceSet&)> ShowClanTreasury{"FeatureCalls::ShowClanTreasury"};
  /// What of the price, the materials and the restrictions the player lacks. Without a player the
  /// restrictions are someone else's. Titled as usual if the title is empty.
  UpperCall<void(Ref<UserData> balance, Ref<UserData> player, Shared<const protocol::dic::RequirementDic>,
                 const std::string& title)>
      ShowRequirementsWindow{"FeatureCalls::ShowRequirementsWindow"};

  // The inventory
  UpperCall<void(int32_t count)> ShowNotAvaliableSlotsWindow{"FeatureCalls::ShowNotAvaliableSlotsWindow"};
  /// Has the player make room; the callback runs only if that worked.
  UpperCall<void(int32_t count, Callback<void()>)> ResolveEmptySlots{"FeatureCalls::ResolveEmptySlots"};

  // The sky
  UpperCall<void(uint64_t userId)> GoToUserIsle{"FeatureCalls::GoToUserIsle"};
  UpperCall<void()> GoHome{"FeatureCalls::GoHome"};

  // Login and support
  /// With a `FEEDBACK_THEME_...`, or 0 to let the player choose.
  UpperCall<void(int32_t theme)> ShowFeedbackForm{"FeatureCalls::ShowFeedbackForm"};
  /// The same before anybody is logged in.
  UpperCall<void(int32_t theme)> ShowLoginFeedbackForm{"FeatureCalls::ShowLoginFeedbackForm"};
  UpperCall<void()> RequireAppUpdate{"FeatureCalls::RequireAppUpdate"};
  /// With a sign-in record that is asked for anew.
  UpperCall<void()> RequestLogin{"FeatureCalls::RequestLogin"};
};
