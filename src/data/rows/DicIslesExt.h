/*
 * Gets the texts and picture ids of clan and user buildings, cults, isles and their decorations.
 * Nearly all getters read exactly one entry, named by a constant of the row's type;
 * GetIsleViewAssetId combines two of them. The results are ids as strings, so turning one into a
 * picture or an animation is a separate step for the caller.
 */
#pragma once

#include "data/rows/RowContent.h"

namespace ClanBuildingTypeDicExt {
std::string GetTitle(const auto& row) { return TextOf(row, row.TITLE); }
std::string GetDescription(const auto& row) { return TextOf(row, row.DESCRIPTION); }
std::string GetHint(const auto& row) { return TextOf(row, row.HINT); }
}  // namespace ClanBuildingTypeDicExt

namespace ClanBuildingViewDicExt {
// Gives the still image even if the row has an animation too; use GetIsleViewAssetId to have the
// animation considered first.
std::string GetImageAssetId(const auto& row) { return AssetOf(row, row.IMAGE); }
std::string GetAnimationAssetId(const auto& row) { return AssetOf(row, row.ANIMATION); }
// The miniature takes no part in GetIsleViewAssetId, so a row with nothing but a miniature offers
// that function no candidate.
std::string GetMiniatureAssetId(const auto& row) { return AssetOf(row, row.MINIATURE); }
std::string GetIsleViewAssetId(const auto& row) {
  // The animation is the first argument and so takes precedence over the still image. The result
  // does not say which of the two was chosen.
  return FirstFilled(GetAnimationAssetId(row), GetImageAssetId(row));
}
}  // namespace ClanBuildingViewDicExt

namespace ClanCultDicExt {
std::string GetTitle(const auto& row) { return TextOf(row, row.TITLE); }
std::string GetIcon64AssetId(const auto& row) { return AssetOf(row, row.ICON_64); }
std::string GetIsleBgAssetId(const auto& row) { return AssetOf(row, row.ISLE_BG); }
std::string GetIslePreviewAssetId(const auto& row) { return AssetOf(row, row.ISLE_PREVIEW); }
std::string GetGolemBubbleAssetId(const auto& row) { return AssetOf(row, row.BUBBLE); }
std::string GetClanCultBgAssetId(const auto& row) { return AssetOf(row, row.CLAN_CULT_BG); }
// Despite the similar name, this reads the entry for the title bar and not CLAN_CULT_BG, which has
// the getter above.
std::string GetClanCultWhitBgAssetId(const auto& row) { return AssetOf(row, row.ICON_WHIT_BG_FOR_TITLE_BAR); }
std::string GetDecorDotForBannerAssetId(const auto& row) { return AssetOf(row, row.DECOR_DOT_FOR_BANNER); }
std::string GetTitleBarBgAssetId(const auto& row) { return AssetOf(row, row.TITLE_BAR_BG); }
}  // namespace ClanCultDicExt

namespace IsleDecorationsDicExt {
std::string GetAnimationAssetId(const auto& row) { return AssetOf(row, row.ANIMATION); }
}  // namespace IsleDecorationsDicExt

namespace IsleInfoDictExt {
std::string GetBackgroundImageAssetId(const auto& row) { return AssetOf(row, row.BACKGROUND_IMAGE); }
}  // namespace IsleInfoDictExt

namespace TreeBonusAnimationExt {
std::string GetCrystalAssetId(const auto& row) { return AssetOf(row, row.CRYSTALS); }
std::string GetDiamondsAssetId(const auto& row) { return AssetOf(row, row.DIAMONDS); }
std::string GetEnergyAssetId(const auto& row) { return AssetOf(row, row.ENERGY); }
}  // namespace TreeBonusAnimationExt

namespace UserBuildingTypeDicExt {
std::string GetTitle(const auto& row) { return TextOf(row, row.TITLE); }
std::string GetDescription(const auto& row) { return TextOf(row, row.DESCRIPTION); }
std::string GetUpgradeText(const auto& row) { return TextOf(row, row.UPGRADE_TEXT); }
}  // namespace UserBuildingTypeDicExt
