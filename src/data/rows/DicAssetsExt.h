#pragma once

#include "data/rows/RowContent.h"
#include "protocol/DicAssets.pb.h"

namespace BonusDicExt {
using Dic = protocol::dic::BonusDic;
inline constexpr TextOf<Dic, Dic::TITLE> GetTitle;
}  // namespace BonusDicExt

namespace CombatEventDicExt {
using Dic = protocol::dic::CombatEventDic;
inline constexpr TextOf<Dic, Dic::TEXT> GetText;
inline constexpr RequiredAssetOf<Dic, Dic::ANIMATION> GetAnimationAssetId;
inline constexpr RequiredAssetOf<Dic, Dic::ANIMATION_CANVAS> GetAnimationCanvasAssetId;
inline constexpr AssetOf<Dic, Dic::SOUND> GetSoundAssetId;
}  // namespace CombatEventDicExt

namespace ExperienceDicExt {
using Dic = protocol::dic::ExperienceDic;
inline constexpr TextOf<Dic, Dic::TITLE> GetTitle;
inline constexpr AssetOf<Dic, Dic::ICON_32> GetIcon32AssetId;
inline constexpr AssetOf<Dic, Dic::ICON_256> GetIcon256AssetId;
}  // namespace ExperienceDicExt

namespace IsleAnimationsDicExt {
using Dic = protocol::dic::IsleAnimationsDic;
inline constexpr TextOf<Dic, Dic::DESCRIPTION> GetDescription;
inline constexpr AssetOf<Dic, Dic::BUTTON> GetButtonAssetId;
inline constexpr AssetOf<Dic, Dic::ANIMATION> GetAnimationAssetId;
}  // namespace IsleAnimationsDicExt

namespace ResourcesDicExt {
using Dic = protocol::dic::ResourcesDic;
inline constexpr TextOf<Dic, Dic::TITLE> GetTitle;
inline constexpr TextOf<Dic, Dic::DESCRIPTION> GetDescription;
inline constexpr TextOf<Dic, Dic::RESOURCE_LIMIT_TOOL_TIP_TEXT> GetLimitToolTipText;
inline constexpr TextOf<Dic, Dic::RESOURCE_UNLIMIT_TOOL_TIP_TEXT> GetUnlimitToolTipText;
inline constexpr RequiredAssetOf<Dic, Dic::ICON_32> GetIcon32AssetId;
inline constexpr AssetOf<Dic, Dic::ICON_64> GetIcon64AssetId;
inline constexpr AssetOf<Dic, Dic::ICON_256> GetIcon256AssetId;
inline constexpr AssetOf<Dic, Dic::ICON_RESOURCE_BAR_64> GetIconForResourceBar64AssetId;
inline constexpr AssetOf<Dic, Dic::ICON_COMBAT_SPELLS_PRICE> GetIconForPriceSpellInCombatAssetId;
}  // namespace ResourcesDicExt

namespace RewardDicExt {
using Dic = protocol::dic::RewardDic;
inline constexpr AssetOf<Dic, Dic::ICON> GetIconAssetId;
}  // namespace RewardDicExt

namespace UserBuildingViewsDicExt {
using Dic = protocol::dic::UserBuildingViewsDic;
inline constexpr AssetOf<Dic, Dic::IMAGE> GetImageAssetId;
inline constexpr AssetOf<Dic, Dic::MINIATURE> GetMiniatureAssetId;
inline constexpr AssetOf<Dic, Dic::ANIMATION> GetAnimationAssetId;
inline constexpr AssetOf<Dic, Dic::ANIMATION_UI> GetAnimationUiAssetId;

inline std::string GetIsleViewAssetId(const Dic& row) {
  return FirstFilled(row, GetAnimationAssetId, GetImageAssetId);
}
inline std::string GetIsleViewUiAssetId(const Dic& row) {
  return FirstFilled(row, GetAnimationUiAssetId, GetImageAssetId);
}
}  // namespace UserBuildingViewsDicExt
