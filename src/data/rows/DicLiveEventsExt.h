#pragma once

#include "data/rows/RowContent.h"
#include "protocol/DicLiveEvents.pb.h"

namespace ActivityTypeDicExt {
using Dic = protocol::dic::ActivityTypeDic;
inline constexpr TextOf<Dic, Dic::TITLE> GetTitle;
}  // namespace ActivityTypeDicExt

namespace AnnouncementsDictExt {
using Dic = protocol::dic::AnnouncementsDic;
inline constexpr TextOf<Dic, Dic::TITLE> GetTitle;
inline constexpr TextOf<Dic, Dic::DESCRIPTION> GetDescription;
inline constexpr TextOf<Dic, Dic::ACTIVITY_BTN_LABEL> GetActivityBtnLabel;
inline constexpr RequiredAssetOf<Dic, Dic::BACKGROUND> GetBackgroundAssetId;
inline constexpr RequiredAssetOf<Dic, Dic::IMG> GetImgAssetId;
/// Null if the row lacks it.
inline const protocol::ContentResourceAsset* GetAsset(const Dic& row, uint32_t kind) {
  return protocol::FindAsset(row.assets(), kind);
}
}  // namespace AnnouncementsDictExt

namespace DailyGoalDicExt {
using Dic = protocol::dic::DailyGoalDic;
inline constexpr TextOf<Dic, Dic::TITLE> GetTitle;
inline constexpr TextOf<Dic, Dic::DESCRIPTION> GetDescription;
inline constexpr AssetOf<Dic, Dic::ICON> GetIcon;
inline constexpr AssetOf<Dic, Dic::LARGE_ICON> GetLargeIcon;
}  // namespace DailyGoalDicExt

namespace DailyQuestCategoriesDicExt {
using Dic = protocol::dic::DailyQuestCategoriesDic;
inline constexpr TextOf<Dic, Dic::TITLE> GetTitle;
}  // namespace DailyQuestCategoriesDicExt

namespace DailyQuestsDicExt {
using Dic = protocol::dic::DailyQuestsDic;
inline constexpr TextOf<Dic, Dic::TITLE> GetTitle;
inline constexpr TextOf<Dic, Dic::DESCRIPTION> GetDescription;
inline constexpr AssetOf<Dic, Dic::ICON> GetIcon;
}  // namespace DailyQuestsDicExt

namespace GameActivityDicExt {
using Dic = protocol::dic::GameActivityDic;
inline constexpr TextOf<Dic, Dic::TEXT_ON_WIDGET> GetTextOnWidget;
inline constexpr RequiredAssetOf<Dic, Dic::WIDGET_IMAGE> GetWidgetImageAssetId;
}  // namespace GameActivityDicExt

namespace GameEventExt {
using Dic = protocol::dic::GameEventDic;
inline constexpr TextOf<Dic, Dic::TITLE> GetTitle;
inline constexpr TextOf<Dic, Dic::DESCRIPTION> GetDescription;
inline constexpr TextOf<Dic, Dic::DESCRIPTION_EXECUTION_CONDITIONS> GetDescriptionExecConditions;
inline constexpr AssetOf<Dic, Dic::BIG_BANNER> GetBigBannerAssetId;
inline constexpr AssetOf<Dic, Dic::SMALL_BANNER> GetSmallBannerAssetId;
inline constexpr AssetOf<Dic, Dic::ENTRY_POINT_ICON> GetEntryPointIconAssetId;
}  // namespace GameEventExt

namespace MilestoneExt {
using Dic = protocol::dic::GameEventDic_Milestone;
inline constexpr TextOf<Dic, Dic::TITLE> GetTitle;
inline constexpr TextOf<Dic, Dic::DESCRIPTION> GetDescription;
inline constexpr TextOf<Dic, Dic::DESCRIPTION_IN_LIST> GetDescriptionInList;
}  // namespace MilestoneExt

namespace PortalDicExt {
using Dic = protocol::dic::PortalDic;
inline constexpr AssetOf<Dic, Dic::CURRENCY_ICON_32> GetCurrencyIcon32;
inline constexpr AssetOf<Dic, Dic::CURRENCY_ICON_64> GetCurrencyIcon64;
inline constexpr AssetOf<Dic, Dic::CURRENCY_ICON_60X66> GetCurrencyIcon60x66;
inline constexpr AssetOf<Dic, Dic::CURRENCY_STAGE_REWARD_ICON> GetRewardIcon;
inline constexpr AssetOf<Dic, Dic::POPUP_DECOR> GetPopupDecor;
inline constexpr AnyAssetOf<Dic> GetAssetId;
inline std::string GetMessage(const Dic& row, uint32_t kind) {
  const std::string* text = protocol::FindText(row.messages(), kind);
  return text ? *text : std::string();
}
}  // namespace PortalDicExt

namespace ThemeDuelDicExt {
using Dic = protocol::dic::ThemeDuelDic;
inline constexpr TextOf<Dic, Dic::TITLE> GetTitle;
inline constexpr TextOf<Dic, Dic::DESCRIPTION> GetDescription;
inline constexpr AssetOf<Dic, Dic::ICON_32> GetIcon32AssetId;
inline constexpr AssetOf<Dic, Dic::ICON_64> GetIcon64AssetId;
inline constexpr AssetOf<Dic, Dic::BTN_IMG_BATTLE_LIST> GetBtnImgBattleListAssetId;
inline constexpr AssetOf<Dic, Dic::ICON_FOR_RESOURCE_COUNTER> GetIconForResourceCounterAssetId;
inline constexpr AssetOf<Dic, Dic::APR_IMG> GetAprImgAssetId;
inline constexpr AssetOf<Dic, Dic::IMG_FOR_RULES> GetImgForRulesAssetId;
inline constexpr AnyAssetOf<Dic> GetIconAssetId;
}  // namespace ThemeDuelDicExt

namespace ThemeRatingKindDicExt {
using Dic = protocol::dic::ThemeRatingKindDic;
inline constexpr TextOf<Dic, Dic::TITLE> GetTitle;
inline constexpr TextOf<Dic, Dic::DESCRIPTION> GetDescription;
}  // namespace ThemeRatingKindDicExt
