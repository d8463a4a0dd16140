#pragma once

#include "data/rows/RowContent.h"
#include "protocol/DicIsles.pb.h"

namespace ClanBuildingTypeDicExt {
using Dic = protocol::dic::ClanBuildingTypeDic;
inline constexpr TextOf<Dic, Dic::TITLE> GetTitle;
inline constexpr TextOf<Dic, Dic::DESCRIPTION> GetDescription;
inline constexpr TextOf<Dic, Dic::HINT> GetHint;
}  // namespace ClanBuildingTypeDicExt

namespace ClanBuildingViewDicExt {
using Dic = protocol::dic::ClanBuildingViewDic;
inline constexpr AssetOf<Dic, Dic::IMAGE> GetImageAssetId;
inline constexpr AssetOf<Dic, Dic::ANIMATION> GetAnimationAssetId;
inline constexpr AssetOf<Dic, Dic::MINIATURE> GetMiniatureAssetId;

inline std::string GetIsleViewAssetId(const Dic& row) {
  return FirstFilled(row, GetAnimationAssetId, GetImageAssetId);
}
}  // namespace ClanBuildingViewDicExt

namespace ClanCultDicExt {
using Dic = protocol::dic::ClanCultDic;
inline constexpr TextOf<Dic, Dic::TITLE> GetTitle;
inline constexpr AssetOf<Dic, Dic::ICON_64> GetIcon64AssetId;
inline constexpr AssetOf<Dic, Dic::ISLE_BG> GetIsleBgAssetId;
inline constexpr AssetOf<Dic, Dic::ISLE_PREVIEW> GetIslePreviewAssetId;
inline constexpr AssetOf<Dic, Dic::BUBBLE> GetGolemBubbleAssetId;
inline constexpr AssetOf<Dic, Dic::CLAN_CULT_BG> GetClanCultBgAssetId;
inline constexpr AssetOf<Dic, Dic::ICON_WHIT_BG_FOR_TITLE_BAR> GetClanCultWhitBgAssetId;
inline constexpr AssetOf<Dic, Dic::DECOR_DOT_FOR_BANNER> GetDecorDotForBannerAssetId;
inline constexpr AssetOf<Dic, Dic::TITLE_BAR_BG> GetTitleBarBgAssetId;
}  // namespace ClanCultDicExt

namespace IsleDecorationsDicExt {
using Dic = protocol::dic::IsleDecorationsDic;
inline constexpr AssetOf<Dic, Dic::ANIMATION> GetAnimationAssetId;
}  // namespace IsleDecorationsDicExt

namespace IsleInfoDictExt {
using Dic = protocol::dic::IsleInfoDic;
inline constexpr AssetOf<Dic, Dic::BACKGROUND_IMAGE> GetBackgroundImageAssetId;
}  // namespace IsleInfoDictExt

namespace TreeBonusAnimationExt {
using Dic = protocol::dic::TreeBonusAnimation;
inline constexpr AssetOf<Dic, Dic::CRYSTALS> GetCrystalAssetId;
inline constexpr AssetOf<Dic, Dic::DIAMONDS> GetDiamondsAssetId;
inline constexpr AssetOf<Dic, Dic::ENERGY> GetEnergyAssetId;
}  // namespace TreeBonusAnimationExt

namespace UserBuildingTypeDicExt {
using Dic = protocol::dic::UserBuildingTypeDic;
inline constexpr TextOf<Dic, Dic::TITLE> GetTitle;
inline constexpr TextOf<Dic, Dic::DESCRIPTION> GetDescription;
inline constexpr TextOf<Dic, Dic::UPGRADE_TEXT> GetUpgradeText;
}  // namespace UserBuildingTypeDicExt
