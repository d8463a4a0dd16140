/*
 * Gets the texts and pictures of announcements, daily goals and quests, game events, portals and
 * themed duels. Most getters bind one kind constant of the row's type, and a few take the kind as
 * an argument. Pictures come through AssetOf or, for announcements and the activity widget,
 * through RequiredAssetOf. GetAsset differs from the rest in returning a pointer to the asset
 * record instead of a string.
 */
#pragma once

#include "data/rows/RowContent.h"

namespace ActivityTypeDicExt {
std::string GetTitle(const auto& row) { return TextOf(row, row.TITLE); }
}  // namespace ActivityTypeDicExt

namespace AnnouncementsDictExt {
std::string GetTitle(const auto& row) { return TextOf(row, row.TITLE); }
std::string GetDescription(const auto& row) { return TextOf(row, row.DESCRIPTION); }
std::string GetActivityBtnLabel(const auto& row) { return TextOf(row, row.ACTIVITY_BTN_LABEL); }
// Both named pictures of an announcement use RequiredAssetOf. For one that a row may lack,
// GetAsset lets the caller test for its absence.
std::string GetBackgroundAssetId(const auto& row) { return RequiredAssetOf(row, row.BACKGROUND); }
std::string GetImgAssetId(const auto& row) { return RequiredAssetOf(row, row.IMG); }
/// Null if the row lacks it.
const protocol::ContentResourceAsset* GetAsset(const auto& row, uint32_t kind) {
  // Gives access to the whole record, not just its id. Treat the pointer as borrowed from the row:
  // do not free it, and do not keep it after the row is changed or destroyed.
  return protocol::FindAsset(row.assets(), kind);
}
}  // namespace AnnouncementsDictExt

namespace DailyGoalDicExt {
std::string GetTitle(const auto& row) { return TextOf(row, row.TITLE); }
std::string GetDescription(const auto& row) { return TextOf(row, row.DESCRIPTION); }
std::string GetIcon(const auto& row) { return AssetOf(row, row.ICON); }
// The large icon is an entry of its own and not a scaled ICON. Neither getter turns to the other.
std::string GetLargeIcon(const auto& row) { return AssetOf(row, row.LARGE_ICON); }
}  // namespace DailyGoalDicExt

namespace DailyQuestCategoriesDicExt {
std::string GetTitle(const auto& row) { return TextOf(row, row.TITLE); }
}  // namespace DailyQuestCategoriesDicExt

namespace DailyQuestsDicExt {
std::string GetTitle(const auto& row) { return TextOf(row, row.TITLE); }
std::string GetDescription(const auto& row) { return TextOf(row, row.DESCRIPTION); }
std::string GetIcon(const auto& row) { return AssetOf(row, row.ICON); }
}  // namespace DailyQuestsDicExt

namespace GameActivityDicExt {
std::string GetTextOnWidget(const auto& row) { return TextOf(row, row.TEXT_ON_WIDGET); }
// Uses RequiredAssetOf, unlike the icons and banners of GameEventExt below, so the two groups are
// not interchangeable patterns.
std::string GetWidgetImageAssetId(const auto& row) { return RequiredAssetOf(row, row.WIDGET_IMAGE); }
}  // namespace GameActivityDicExt

namespace GameEventExt {
std::string GetTitle(const auto& row) { return TextOf(row, row.TITLE); }
std::string GetDescription(const auto& row) { return TextOf(row, row.DESCRIPTION); }
std::string GetDescriptionExecConditions(const auto& row) {
  // A text separate from DESCRIPTION; the two are not joined here, so a view that shows both has
  // to call both getters.
  return TextOf(row, row.DESCRIPTION_EXECUTION_CONDITIONS);
}
std::string GetBigBannerAssetId(const auto& row) { return AssetOf(row, row.BIG_BANNER); }
std::string GetSmallBannerAssetId(const auto& row) { return AssetOf(row, row.SMALL_BANNER); }
std::string GetEntryPointIconAssetId(const auto& row) { return AssetOf(row, row.ENTRY_POINT_ICON); }
}  // namespace GameEventExt

namespace MilestoneExt {
std::string GetTitle(const auto& row) { return TextOf(row, row.TITLE); }
std::string GetDescription(const auto& row) { return TextOf(row, row.DESCRIPTION); }
// Does not turn to DESCRIPTION when the row has no text for lists, so any such substitution
// belongs to the caller.
std::string GetDescriptionInList(const auto& row) { return TextOf(row, row.DESCRIPTION_IN_LIST); }
}  // namespace MilestoneExt

namespace PortalDicExt {
std::string GetCurrencyIcon32(const auto& row) { return AssetOf(row, row.CURRENCY_ICON_32); }
std::string GetCurrencyIcon64(const auto& row) { return AssetOf(row, row.CURRENCY_ICON_64); }
// This constant has a capital X in 60X66, unlike the getter's own name and unlike constants such
// as ICON_44x44 of the effect rows.
std::string GetCurrencyIcon60x66(const auto& row) { return AssetOf(row, row.CURRENCY_ICON_60X66); }
std::string GetRewardIcon(const auto& row) { return AssetOf(row, row.CURRENCY_STAGE_REWARD_ICON); }
std::string GetPopupDecor(const auto& row) { return AssetOf(row, row.POPUP_DECOR); }
// Takes a picture kind, while GetMessage takes a text kind. Both are plain uint32_t, so mixing
// them up compiles and looks in the wrong set of entries.
std::string GetAssetId(const auto& row, uint32_t kind) { return AssetOf(row, kind); }
std::string GetMessage(const auto& row, uint32_t kind) { return TextOf(row, kind); }
}  // namespace PortalDicExt

namespace ThemeDuelDicExt {
std::string GetTitle(const auto& row) { return TextOf(row, row.TITLE); }
std::string GetDescription(const auto& row) { return TextOf(row, row.DESCRIPTION); }
std::string GetIcon32AssetId(const auto& row) { return AssetOf(row, row.ICON_32); }
std::string GetIcon64AssetId(const auto& row) { return AssetOf(row, row.ICON_64); }
std::string GetBtnImgBattleListAssetId(const auto& row) { return AssetOf(row, row.BTN_IMG_BATTLE_LIST); }
std::string GetIconForResourceCounterAssetId(const auto& row) {
  return AssetOf(row, row.ICON_FOR_RESOURCE_COUNTER);
}
std::string GetAprImgAssetId(const auto& row) { return AssetOf(row, row.APR_IMG); }
std::string GetImgForRulesAssetId(const auto& row) { return AssetOf(row, row.IMG_FOR_RULES); }
// Unlike the functions of this name in many other namespaces, this one needs a kind, so there is
// no default icon. Shared code that calls GetIconAssetId with just a row will not compile for this
// namespace.
std::string GetIconAssetId(const auto& row, uint32_t kind) { return AssetOf(row, kind); }
}  // namespace ThemeDuelDicExt

namespace ThemeRatingKindDicExt {
std::string GetTitle(const auto& row) { return TextOf(row, row.TITLE); }
std::string GetDescription(const auto& row) { return TextOf(row, row.DESCRIPTION); }
}  // namespace ThemeRatingKindDicExt
