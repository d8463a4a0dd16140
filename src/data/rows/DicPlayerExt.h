#pragma once

#include "data/rows/RowContent.h"
#include "protocol/DicPlayer.pb.h"

namespace AccountDicExt {
using Dic = protocol::dic::AccountDic;
inline constexpr TextOf<Dic, Dic::TITLE> GetTitle;
inline constexpr TextOf<Dic, Dic::TITLE_IN_LIST> GetTitleInList;
inline constexpr TextOf<Dic, Dic::TITLE_IN_BANNER> GetTitleInBanner;
inline constexpr TextOf<Dic, Dic::DESCRIPTION> GetDescription;
inline constexpr TextOf<Dic, Dic::DESCRIPTION_IN_BANNER> GetDescriptionInBanner;
inline constexpr TextOf<Dic, Dic::CLARIFICAION_DESCRIPTION> GetClarificationDescription;
inline constexpr RequiredAssetOf<Dic, Dic::IMAGE_LIST_ITEM> GetImageListItemAssetId;
inline constexpr RequiredAssetOf<Dic, Dic::FULL_IMAGE> GetFullImageAssetId;
inline constexpr RequiredAssetOf<Dic, Dic::ISLE_MARKER_ANIMATION> GetIsleMarkerAnimationAssetId;
inline constexpr AnyRequiredAssetOf<Dic> GetContentResourceAssetId;
}  // namespace AccountDicExt

namespace AprDicExt {
using Dic = protocol::dic::AprDic;
inline constexpr AssetOf<Dic, Dic::IMAGE_ISLE> GetImageIsleAssetId;
inline constexpr AssetOf<Dic, Dic::IMAGE_INFO> GetImageInfoAssetId;
inline constexpr AssetOf<Dic, Dic::IMAGE_LIST> GetImageListAssetId;
inline constexpr AssetOf<Dic, Dic::ANIMATION> GetAnimationAssetId;
inline constexpr AssetOf<Dic, Dic::IMAGE_ATTACK> GetAttackAssetId;
inline constexpr AssetOf<Dic, Dic::ANIMATION_128_UI> GetUiAnimation128AssetId;
inline constexpr AssetOf<Dic, Dic::ANIMATION_256_UI> GetUiAnimation256AssetId;
inline constexpr AssetOf<Dic, Dic::ANIMATION_1024_UI> GetUiAnimation1024AssetId;
inline constexpr AssetOf<Dic, Dic::ANIMATION_1024> GetAnimation1024AssetId;
inline constexpr AssetOf<Dic, Dic::IMAGE_TUTORIAL_GUIDE> GetTutorialGuideAssetId;
inline constexpr AssetOf<Dic, Dic::IMAGE_ON_MONSTER_ISLE> GetAvatarOnMonsterIsle;
inline constexpr AssetOf<Dic, Dic::IMAGE_256_128> Get256x128ImageAssetId;

inline std::string Get128AssetId(const Dic& row) {
  return FirstFilled(row, GetUiAnimation128AssetId, GetImageIsleAssetId);
}
inline std::string Get256AssetId(const Dic& row) {
  return FirstFilled(row, GetUiAnimation256AssetId, GetImageListAssetId);
}
inline std::string Get1024AssetId(const Dic& row) {
  return FirstFilled(row, GetUiAnimation1024AssetId, GetImageInfoAssetId);
}
inline std::string Get1024CombatAssetId(const Dic& row) {
  return FirstFilled(row, GetAnimation1024AssetId, GetImageInfoAssetId);
}
inline std::string Get256x128AssetId(const Dic& row) { return Get256x128ImageAssetId(row); }

inline bool IsSpecial(const Dic& row) { return row.hides_skills(); }
/// Belongs to one player.
inline bool IsIndividual(const Dic& row) { return row.owner_id() != 0; }
inline bool IsSpecialOrIndividual(const Dic& row) { return IsSpecial(row) || IsIndividual(row); }
}  // namespace AprDicExt

namespace CultDicExt {
using Dic = protocol::dic::CultDic;
inline constexpr TextOf<Dic, Dic::TITLE> GetTitle;
inline constexpr TextOf<Dic, Dic::DESCRIPTION> GetDescription;
inline constexpr AssetOf<Dic, Dic::CULT_BG> GetCultBgAssetId;
inline constexpr AssetOf<Dic, Dic::ICON_64> GetIcon64AssetId;
inline constexpr AssetOf<Dic, Dic::ICON_128> GetIcon128AssetId;
inline constexpr AssetOf<Dic, Dic::ICON_46x52> GetIcon46x52AssetId;
inline constexpr AssetOf<Dic, Dic::NICK_BAR_BG> GetNickBarBgAssetId;
inline constexpr AssetOf<Dic, Dic::ICON_WHIT_BG_FOR_NICK_BAR> GetIconWhitBgForNickBarAssetId;
inline constexpr AssetOf<Dic, Dic::DECOR_DOT_FOR_AVATAR_FRAME> GetDecorDotForAvatarFrameAssetId;
inline constexpr AssetOf<Dic, Dic::ICON_38x34> GetIcon38x34AssetId;
inline constexpr AssetOf<Dic, Dic::BG_FOR_ICON> GetBgforIconAssetId;
inline constexpr AnyAssetOf<Dic> GetIconAssetId;
}  // namespace CultDicExt

namespace MedalCategoryDicExt {
using Dic = protocol::dic::MedalCategoryDic;
inline constexpr TextOf<Dic, Dic::TITLE> GetTitle;
}  // namespace MedalCategoryDicExt

namespace MedalDicExt {
using Dic = protocol::dic::MedalDic;
inline constexpr TextOf<Dic, Dic::TITLE> GetTitle;
inline constexpr TextOf<Dic, Dic::DESCRIPTION> GetDescription;
inline constexpr AssetOf<Dic, Dic::ICON> GetIconAssetId;
}  // namespace MedalDicExt

namespace MedalTypeDicExt {
using Dic = protocol::dic::MedalTypeDic;
inline constexpr TextOf<Dic, Dic::TITLE> GetTitle;
}  // namespace MedalTypeDicExt

namespace MonsterDictExt {
using Dic = protocol::dic::MonsterDic;
inline constexpr TextOf<Dic, Dic::TITLE> GetTitle;
inline constexpr TextOf<Dic, Dic::DESCRIPTION> GetDescription;
inline constexpr TextOf<Dic, Dic::DESCRIPTION_IN_GAME_EVENT_LIBRARY> GetGameEventLibraryDescription;
}  // namespace MonsterDictExt

namespace SaleMarkersDicExt {
using Dic = protocol::dic::SaleMarkersDic;
inline constexpr RequiredAssetOf<Dic, Dic::APRS> GetAprAssetId;
}  // namespace SaleMarkersDicExt

namespace SocialGiftDicExt {
using Dic = protocol::dic::SocialGiftDic;
inline constexpr TextOf<Dic, Dic::TITLE> GetTitle;
inline constexpr TextOf<Dic, Dic::DESCRIPTION> GetDescription;
inline constexpr AssetOf<Dic, Dic::ICON> GetIconAssetId;
}  // namespace SocialGiftDicExt

namespace TriggerDicExt {
using Dic = protocol::dic::TriggerDic;
inline constexpr TextOf<Dic, Dic::REQUIREMENT> GetDescription;
}  // namespace TriggerDicExt

namespace UserSkillDicExt {
using Dic = protocol::dic::UserSkillDic;
inline constexpr TextOf<Dic, Dic::TITLE> GetTitle;
inline constexpr TextOf<Dic, Dic::DESCRIPTION> GetDescription;
inline constexpr TextOf<Dic, Dic::TOOL_TIP_FORMATTED_TITLE_WHIT_VALUE> GetToolTipFormattedTitleWhitValue;
inline constexpr AssetOf<Dic, Dic::ICON> GetIconAssetId;
}  // namespace UserSkillDicExt
