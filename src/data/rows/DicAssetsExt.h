/*
 * Reads texts and asset ids out of table rows, with one namespace for each table. A getter passes
 * the row and one of the row's own field names to a helper of `RowContent.h`, and keeps nothing
 * itself. `const auto&` makes each getter a template: it can be defined in a header without
 * `inline`, and it takes whatever row type has the field. A row without it fails to compile where
 * the getter is called.
 */
#pragma once

#include "data/rows/RowContent.h"

namespace BonusDicExt {
std::string GetTitle(const auto& row) { return TextOf(row, row.TITLE); }
}  // namespace BonusDicExt

namespace CombatEventDicExt {
std::string GetText(const auto& row) { return TextOf(row, row.TEXT); }
// The animation and its canvas are both asked for as required, unlike the sound.
std::string GetAnimationAssetId(const auto& row) { return RequiredAssetOf(row, row.ANIMATION); }
std::string GetAnimationCanvasAssetId(const auto& row) { return RequiredAssetOf(row, row.ANIMATION_CANVAS); }
std::string GetSoundAssetId(const auto& row) { return AssetOf(row, row.SOUND); }
}  // namespace CombatEventDicExt

namespace ExperienceDicExt {
std::string GetTitle(const auto& row) { return TextOf(row, row.TITLE); }
std::string GetIcon32AssetId(const auto& row) { return AssetOf(row, row.ICON_32); }
std::string GetIcon256AssetId(const auto& row) { return AssetOf(row, row.ICON_256); }
}  // namespace ExperienceDicExt

namespace IsleAnimationsDicExt {
std::string GetDescription(const auto& row) { return TextOf(row, row.DESCRIPTION); }
std::string GetButtonAssetId(const auto& row) { return AssetOf(row, row.BUTTON); }
std::string GetAnimationAssetId(const auto& row) { return AssetOf(row, row.ANIMATION); }
}  // namespace IsleAnimationsDicExt

namespace ResourcesDicExt {
std::string GetTitle(const auto& row) { return TextOf(row, row.TITLE); }
std::string GetDescription(const auto& row) { return TextOf(row, row.DESCRIPTION); }
// This text and the next are separate fields. Nothing here checks whether the resource has a
// limit, so the caller has to choose.
std::string GetLimitToolTipText(const auto& row) { return TextOf(row, row.RESOURCE_LIMIT_TOOL_TIP_TEXT); }
std::string GetUnlimitToolTipText(const auto& row) { return TextOf(row, row.RESOURCE_UNLIMIT_TOOL_TIP_TEXT); }
// The only icon of a resource that is asked for as required; the other sizes go through `AssetOf`.
std::string GetIcon32AssetId(const auto& row) { return RequiredAssetOf(row, row.ICON_32); }
std::string GetIcon64AssetId(const auto& row) { return AssetOf(row, row.ICON_64); }
std::string GetIcon256AssetId(const auto& row) { return AssetOf(row, row.ICON_256); }
std::string GetIconForResourceBar64AssetId(const auto& row) { return AssetOf(row, row.ICON_RESOURCE_BAR_64); }
std::string GetIconForPriceSpellInCombatAssetId(const auto& row) {
  return AssetOf(row, row.ICON_COMBAT_SPELLS_PRICE);
}
}  // namespace ResourcesDicExt

namespace RewardDicExt {
std::string GetIconAssetId(const auto& row) { return AssetOf(row, row.ICON); }
}  // namespace RewardDicExt

namespace UserBuildingViewsDicExt {
std::string GetImageAssetId(const auto& row) { return AssetOf(row, row.IMAGE); }
std::string GetMiniatureAssetId(const auto& row) { return AssetOf(row, row.MINIATURE); }
std::string GetAnimationAssetId(const auto& row) { return AssetOf(row, row.ANIMATION); }
std::string GetAnimationUiAssetId(const auto& row) { return AssetOf(row, row.ANIMATION_UI); }
std::string GetIsleViewAssetId(const auto& row) {
  // The animation goes first, and the image stands in if there is none. Both are looked up before
  // one is chosen.
  return FirstFilled(GetAnimationAssetId(row), GetImageAssetId(row));
}
std::string GetIsleViewUiAssetId(const auto& row) {
  // Falls back to the image, not to the animation of the isle: a row with `ANIMATION` and `IMAGE`
  // but no `ANIMATION_UI` gives the image here and the animation in `GetIsleViewAssetId`.
  return FirstFilled(GetAnimationUiAssetId(row), GetImageAssetId(row));
}
}  // namespace UserBuildingViewsDicExt
