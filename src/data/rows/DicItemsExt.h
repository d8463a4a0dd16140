#pragma once

#include "data/rows/RowContent.h"
#include "protocol/DicItems.pb.h"

namespace ArtikulDicExt {
using Dic = protocol::dic::ArtikulDic;
inline constexpr TextOf<Dic, Dic::TITLE> GetTitle;
inline constexpr TextOf<Dic, Dic::DESCRIPTION> GetDescription;
inline constexpr AssetOf<Dic, Dic::ICON> GetIconAssetId;
inline constexpr AssetOf<Dic, Dic::PET_ICON> GetPetIconAssetId;
inline constexpr AssetOf<Dic, Dic::BG_SUBSTRATE> GetBgSubstrateAssetId;
inline constexpr AssetOf<Dic, Dic::BIG_BG_SUBSTRATE> GetBigBgSubstrateAssetId;
inline constexpr AssetOf<Dic, Dic::MIDDLE_BG_SUBSTRATE> GetMiddleBgSubstrateAssetId;
}  // namespace ArtikulDicExt

namespace ArtikulTypeDicExt {
using Dic = protocol::dic::ArtikulTypeDic;
inline constexpr TextOf<Dic, Dic::TITLE> GetTitle;
inline constexpr TextOf<Dic, Dic::DISMANTLE_RESTRICTIONS_TITLE> GetDismantleRestrictionsTitle;
}  // namespace ArtikulTypeDicExt

namespace ArtikulTypeFilterDicExt {
using Dic = protocol::dic::ArtikulTypeFilters;
inline constexpr TextOf<Dic, Dic::TITLE> GetTitle;
inline constexpr AssetOf<Dic, Dic::ICON_ON> GetIconEnabled;
inline constexpr AssetOf<Dic, Dic::ICON_OFF> GetIconDisabled;
}  // namespace ArtikulTypeFilterDicExt

namespace ArtikulTypeMetaFilterDicExt {
using Dic = protocol::dic::ArtikulTypeMetaFilterDic;
inline constexpr TextOf<Dic, Dic::TITLE> GetTitle;
inline constexpr AssetOf<Dic, Dic::ICON_ON> GetIconEnabled;
inline constexpr AssetOf<Dic, Dic::ICON_OFF> GetIconDisabled;
}  // namespace ArtikulTypeMetaFilterDicExt

namespace CraftSchemeDicExt {
using Dic = protocol::dic::CraftSchemeDic;
inline constexpr TextOf<Dic, Dic::TITLE> GetTitle;
inline constexpr TextOf<Dic, Dic::DESCRIPTION> GetDescription;
}  // namespace CraftSchemeDicExt

namespace EffectDictExt {
using Dic = protocol::dic::EffectDic;
inline constexpr TextOf<Dic, Dic::TITLE> GetTitle;
inline constexpr TextOf<Dic, Dic::DESCRIPTION> GetDescription;
inline constexpr AssetOf<Dic, Dic::ICON> GetIconAssetId;
inline constexpr AssetOf<Dic, Dic::ICON_44x44> GetIcon44x44AssetId;
inline constexpr AnyAssetOf<Dic> GetAssetId;
}  // namespace EffectDictExt

namespace ItemQualityDicExt {
using Dic = protocol::dic::ItemQualityDic;
inline constexpr TextOf<Dic, Dic::TITLE> GetTitle;
inline constexpr AssetOf<Dic, Dic::BG_SUBSTRATE> GetBgSubstrateAssetId;
inline constexpr AssetOf<Dic, Dic::BIG_BG_SUBSTRATE> GetBigBgSubstrateAssetId;
inline constexpr AssetOf<Dic, Dic::MIDDLE_BG_SUBSTRATE> GetMiddleBgSubstrateAssetId;
}  // namespace ItemQualityDicExt

namespace ModifierDicExt {
using Dic = protocol::dic::ModifierDic;
inline constexpr TextOf<Dic, Dic::TITLE> GetTitle;
inline constexpr TextOf<Dic, Dic::DESCRIPTION> GetDescription;
}  // namespace ModifierDicExt

namespace ProfessionDicExt {
using Dic = protocol::dic::ProfessionDic;
inline constexpr TextOf<Dic, Dic::TITLE> GetTitle;
inline constexpr TextOf<Dic, Dic::DESCRIPTION> GetDescription;
}  // namespace ProfessionDicExt

namespace SpellDicExt {
using Dic = protocol::dic::SpellDic;
inline constexpr TextOf<Dic, Dic::TITLE> GetTitle;
inline constexpr TextOf<Dic, Dic::DESCRIPTION> GetDescription;
inline constexpr TextOf<Dic, Dic::TUTORIAL_DESCRIPTION> GetTutorialDescription;
inline constexpr AssetOf<Dic, Dic::ICON> GetIconAssetId;
inline constexpr AssetOf<Dic, Dic::ICON_94x94> GetIcon94x94AssetId;
inline constexpr AssetOf<Dic, Dic::ANIMATION> GetAnimationAssetId;
inline constexpr AssetOf<Dic, Dic::ANIMATION_CANVAS> GetAnimationCanvasAssetId;
inline constexpr AssetOf<Dic, Dic::ANIMATION_ON_AVATAR_CANVAS> GetAnimationOnAvatarCanvasAssetId;
inline constexpr AnyAssetOf<Dic> GetAssetId;
}  // namespace SpellDicExt
