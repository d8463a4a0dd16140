/*
 * Gets the texts and picture ids of items, their types and qualities, effects, spells and crafting
 * rows. Most getters fix the kind in their body, and two take it from the caller for pictures
 * chosen at run time. They only read the row, and none of them tries a second entry when the first
 * is missing. Rows of different types may share constant names, but a number from one type should
 * not be used with another.
 */
#pragma once

#include "data/rows/RowContent.h"

namespace ArtikulDicExt {
std::string GetTitle(const auto& row) { return TextOf(row, row.TITLE); }
std::string GetDescription(const auto& row) { return TextOf(row, row.DESCRIPTION); }
std::string GetIconAssetId(const auto& row) { return AssetOf(row, row.ICON); }
std::string GetPetIconAssetId(const auto& row) { return AssetOf(row, row.PET_ICON); }
// ItemQualityDicExt has the same three substrate getters for quality rows. Neither namespace
// consults the other, so preferring an item's own substrate to that of its quality is up to the
// caller.
std::string GetBgSubstrateAssetId(const auto& row) { return AssetOf(row, row.BG_SUBSTRATE); }
std::string GetBigBgSubstrateAssetId(const auto& row) { return AssetOf(row, row.BIG_BG_SUBSTRATE); }
std::string GetMiddleBgSubstrateAssetId(const auto& row) { return AssetOf(row, row.MIDDLE_BG_SUBSTRATE); }
}  // namespace ArtikulDicExt

namespace ArtikulTypeDicExt {
std::string GetTitle(const auto& row) { return TextOf(row, row.TITLE); }
std::string GetDismantleRestrictionsTitle(const auto& row) {
  return TextOf(row, row.DISMANTLE_RESTRICTIONS_TITLE);
}
}  // namespace ArtikulTypeDicExt

namespace ArtikulTypeFilterDicExt {
std::string GetTitle(const auto& row) { return TextOf(row, row.TITLE); }
// Enabled and disabled icons are two entries, ICON_ON and ICON_OFF. The getters know nothing of
// the filter's state, so the caller picks one by it.
std::string GetIconEnabled(const auto& row) { return AssetOf(row, row.ICON_ON); }
std::string GetIconDisabled(const auto& row) { return AssetOf(row, row.ICON_OFF); }
}  // namespace ArtikulTypeFilterDicExt

namespace ArtikulTypeMetaFilterDicExt {
std::string GetTitle(const auto& row) { return TextOf(row, row.TITLE); }
std::string GetIconEnabled(const auto& row) { return AssetOf(row, row.ICON_ON); }
std::string GetIconDisabled(const auto& row) { return AssetOf(row, row.ICON_OFF); }
}  // namespace ArtikulTypeMetaFilterDicExt

namespace CraftSchemeDicExt {
std::string GetTitle(const auto& row) { return TextOf(row, row.TITLE); }
std::string GetDescription(const auto& row) { return TextOf(row, row.DESCRIPTION); }
}  // namespace CraftSchemeDicExt

namespace EffectDictExt {
std::string GetTitle(const auto& row) { return TextOf(row, row.TITLE); }
std::string GetDescription(const auto& row) { return TextOf(row, row.DESCRIPTION); }
std::string GetIconAssetId(const auto& row) { return AssetOf(row, row.ICON); }
// The constant is spelled with a small x, and the name must match the row type's exactly or the
// call does not compile.
std::string GetIcon44x44AssetId(const auto& row) { return AssetOf(row, row.ICON_44x44); }
// Any uint32_t is accepted here, so the compiler does not check that the number belongs to this
// row type; pass one of the row's own picture constants.
std::string GetAssetId(const auto& row, uint32_t kind) { return AssetOf(row, kind); }
}  // namespace EffectDictExt

namespace ItemQualityDicExt {
std::string GetTitle(const auto& row) { return TextOf(row, row.TITLE); }
std::string GetBgSubstrateAssetId(const auto& row) { return AssetOf(row, row.BG_SUBSTRATE); }
std::string GetBigBgSubstrateAssetId(const auto& row) { return AssetOf(row, row.BIG_BG_SUBSTRATE); }
std::string GetMiddleBgSubstrateAssetId(const auto& row) { return AssetOf(row, row.MIDDLE_BG_SUBSTRATE); }
}  // namespace ItemQualityDicExt

namespace ModifierDicExt {
std::string GetTitle(const auto& row) { return TextOf(row, row.TITLE); }
std::string GetDescription(const auto& row) { return TextOf(row, row.DESCRIPTION); }
}  // namespace ModifierDicExt

namespace ProfessionDicExt {
std::string GetTitle(const auto& row) { return TextOf(row, row.TITLE); }
std::string GetDescription(const auto& row) { return TextOf(row, row.DESCRIPTION); }
}  // namespace ProfessionDicExt

namespace SpellDicExt {
std::string GetTitle(const auto& row) { return TextOf(row, row.TITLE); }
std::string GetDescription(const auto& row) { return TextOf(row, row.DESCRIPTION); }
// Reads only the tutorial text, without turning to DESCRIPTION. A caller who wants the ordinary
// description as a substitute must ask for it separately.
std::string GetTutorialDescription(const auto& row) { return TextOf(row, row.TUTORIAL_DESCRIPTION); }
std::string GetIconAssetId(const auto& row) { return AssetOf(row, row.ICON); }
std::string GetIcon94x94AssetId(const auto& row) { return AssetOf(row, row.ICON_94x94); }
std::string GetAnimationAssetId(const auto& row) { return AssetOf(row, row.ANIMATION); }
// ANIMATION, ANIMATION_CANVAS and ANIMATION_ON_AVATAR_CANVAS are three separate entries, and a row
// may hold some of them without the others.
std::string GetAnimationCanvasAssetId(const auto& row) { return AssetOf(row, row.ANIMATION_CANVAS); }
std::string GetAnimationOnAvatarCanvasAssetId(const auto& row) {
  return AssetOf(row, row.ANIMATION_ON_AVATAR_CANVAS);
}
// Meant for a kind known only at run time. For a fixed kind, the named getters have the advantage
// that a wrong constant is caught by the compiler.
std::string GetAssetId(const auto& row, uint32_t kind) { return AssetOf(row, kind); }
}  // namespace SpellDicExt
