/*
 * Gets the texts and pictures of accounts, avatars, cults, medals, monsters, gifts and skills.
 * Most getters read one entry by a constant of the row's type, through TextOf, AssetOf or
 * RequiredAssetOf. AprDicExt goes further: its getters named by size combine the simple ones into
 * a first and a second choice, and its predicates read plain fields instead of entries. Nothing is
 * cached, so a repeated call repeats the lookup.
 */
#pragma once

#include "data/rows/RowContent.h"

namespace AccountDicExt {
std::string GetTitle(const auto& row) { return TextOf(row, row.TITLE); }
// The variants for lists and banners are separate entries, and none of these getters turns to
// TITLE when its own is missing.
std::string GetTitleInList(const auto& row) { return TextOf(row, row.TITLE_IN_LIST); }
std::string GetTitleInBanner(const auto& row) { return TextOf(row, row.TITLE_IN_BANNER); }
std::string GetDescription(const auto& row) { return TextOf(row, row.DESCRIPTION); }
std::string GetDescriptionInBanner(const auto& row) { return TextOf(row, row.DESCRIPTION_IN_BANNER); }
// The spelling of CLARIFICAION_DESCRIPTION has to match the constant in the row type, so it can
// change only together with that type.
std::string GetClarificationDescription(const auto& row) { return TextOf(row, row.CLARIFICAION_DESCRIPTION); }
std::string GetImageListItemAssetId(const auto& row) { return RequiredAssetOf(row, row.IMAGE_LIST_ITEM); }
std::string GetFullImageAssetId(const auto& row) { return RequiredAssetOf(row, row.FULL_IMAGE); }
std::string GetIsleMarkerAnimationAssetId(const auto& row) {
  return RequiredAssetOf(row, row.ISLE_MARKER_ANIMATION);
}
// Also goes through RequiredAssetOf, as the named pictures of this namespace do, while
// CultDicExt::GetIconAssetId passes its kind to AssetOf.
std::string GetContentResourceAssetId(const auto& row, uint32_t kind) { return RequiredAssetOf(row, kind); }
}  // namespace AccountDicExt

namespace AprDicExt {
std::string GetImageIsleAssetId(const auto& row) { return AssetOf(row, row.IMAGE_ISLE); }
std::string GetImageInfoAssetId(const auto& row) { return AssetOf(row, row.IMAGE_INFO); }
std::string GetImageListAssetId(const auto& row) { return AssetOf(row, row.IMAGE_LIST); }
// Reads the general ANIMATION entry, which none of the getters by size below considers.
std::string GetAnimationAssetId(const auto& row) { return AssetOf(row, row.ANIMATION); }
std::string GetAttackAssetId(const auto& row) { return AssetOf(row, row.IMAGE_ATTACK); }
std::string GetUiAnimation128AssetId(const auto& row) { return AssetOf(row, row.ANIMATION_128_UI); }
std::string GetUiAnimation256AssetId(const auto& row) { return AssetOf(row, row.ANIMATION_256_UI); }
std::string GetUiAnimation1024AssetId(const auto& row) { return AssetOf(row, row.ANIMATION_1024_UI); }
std::string GetAnimation1024AssetId(const auto& row) { return AssetOf(row, row.ANIMATION_1024); }
std::string GetTutorialGuideAssetId(const auto& row) { return AssetOf(row, row.IMAGE_TUTORIAL_GUIDE); }
std::string GetAvatarOnMonsterIsle(const auto& row) { return AssetOf(row, row.IMAGE_ON_MONSTER_ISLE); }
std::string Get256x128ImageAssetId(const auto& row) { return AssetOf(row, row.IMAGE_256_128); }

std::string Get128AssetId(const auto& row) {
  // The interface animation ranks above the still image. With ids "a" under ANIMATION_128_UI and
  // "b" under IMAGE_ISLE the result is "a"; with an empty first id it is "b". The getters used
  // here must stay declared above.
  return FirstFilled(GetUiAnimation128AssetId(row), GetImageIsleAssetId(row));
}
std::string Get256AssetId(const auto& row) {
  // The second choice is the picture for lists, not the one for isles, so the substitute differs
  // with the size asked for.
  return FirstFilled(GetUiAnimation256AssetId(row), GetImageListAssetId(row));
}
std::string Get1024AssetId(const auto& row) {
  return FirstFilled(GetUiAnimation1024AssetId(row), GetImageInfoAssetId(row));
}
std::string Get1024CombatAssetId(const auto& row) {
  // Differs from Get1024AssetId only in its first choice, ANIMATION_1024 instead of
  // ANIMATION_1024_UI. Both end at the same still image, so the two give the same id for a row
  // without either animation.
  return FirstFilled(GetAnimation1024AssetId(row), GetImageInfoAssetId(row));
}
// Has no second choice, unlike the other getters by size: it merely forwards to the image getter,
// and no animation is considered.
std::string Get256x128AssetId(const auto& row) { return Get256x128ImageAssetId(row); }

// Being special is not stored as such; it is read from the flag that hides the skills, so setting
// that flag also changes the answer here and in IsSpecialOrIndividual.
bool IsSpecial(const auto& row) { return row.hides_skills(); }
/// Belongs to one player.
bool IsIndividual(const auto& row) { return row.owner_id() != 0; }
// Either condition is enough: a row with owner 7 and visible skills passes, and so does one with
// owner 0 and hidden skills. Only owner 0 with visible skills fails.
bool IsSpecialOrIndividual(const auto& row) { return IsSpecial(row) || IsIndividual(row); }
}  // namespace AprDicExt

namespace CultDicExt {
std::string GetTitle(const auto& row) { return TextOf(row, row.TITLE); }
std::string GetDescription(const auto& row) { return TextOf(row, row.DESCRIPTION); }
std::string GetCultBgAssetId(const auto& row) { return AssetOf(row, row.CULT_BG); }
std::string GetIcon64AssetId(const auto& row) { return AssetOf(row, row.ICON_64); }
std::string GetIcon128AssetId(const auto& row) { return AssetOf(row, row.ICON_128); }
std::string GetIcon46x52AssetId(const auto& row) { return AssetOf(row, row.ICON_46x52); }
std::string GetNickBarBgAssetId(const auto& row) { return AssetOf(row, row.NICK_BAR_BG); }
// The white-background icon for the nick bar and the bar's own background are separate entries, so
// a view needing both must fetch both.
std::string GetIconWhitBgForNickBarAssetId(const auto& row) {
  return AssetOf(row, row.ICON_WHIT_BG_FOR_NICK_BAR);
}
std::string GetDecorDotForAvatarFrameAssetId(const auto& row) {
  return AssetOf(row, row.DECOR_DOT_FOR_AVATAR_FRAME);
}
std::string GetIcon38x34AssetId(const auto& row) { return AssetOf(row, row.ICON_38x34); }
std::string GetBgforIconAssetId(const auto& row) { return AssetOf(row, row.BG_FOR_ICON); }
// The kind selects the size or variant at run time and must be a picture constant of the cult row.
// MedalDicExt has a function of the same name without this argument.
std::string GetIconAssetId(const auto& row, uint32_t kind) { return AssetOf(row, kind); }
}  // namespace CultDicExt

namespace MedalCategoryDicExt {
std::string GetTitle(const auto& row) { return TextOf(row, row.TITLE); }
}  // namespace MedalCategoryDicExt

namespace MedalDicExt {
std::string GetTitle(const auto& row) { return TextOf(row, row.TITLE); }
std::string GetDescription(const auto& row) { return TextOf(row, row.DESCRIPTION); }
std::string GetIconAssetId(const auto& row) { return AssetOf(row, row.ICON); }
}  // namespace MedalDicExt

namespace MedalTypeDicExt {
std::string GetTitle(const auto& row) { return TextOf(row, row.TITLE); }
}  // namespace MedalTypeDicExt

namespace MonsterDictExt {
std::string GetTitle(const auto& row) { return TextOf(row, row.TITLE); }
std::string GetDescription(const auto& row) { return TextOf(row, row.DESCRIPTION); }
// A separate text for the library of game events; DESCRIPTION is not used in its place.
std::string GetGameEventLibraryDescription(const auto& row) {
  return TextOf(row, row.DESCRIPTION_IN_GAME_EVENT_LIBRARY);
}
}  // namespace MonsterDictExt

namespace SaleMarkersDicExt {
// One id is returned although the constant is the plural APRS. The lookup goes through
// RequiredAssetOf.
std::string GetAprAssetId(const auto& row) { return RequiredAssetOf(row, row.APRS); }
}  // namespace SaleMarkersDicExt

namespace SocialGiftDicExt {
std::string GetTitle(const auto& row) { return TextOf(row, row.TITLE); }
std::string GetDescription(const auto& row) { return TextOf(row, row.DESCRIPTION); }
std::string GetIconAssetId(const auto& row) { return AssetOf(row, row.ICON); }
}  // namespace SocialGiftDicExt

namespace TriggerDicExt {
// The description of a trigger is its REQUIREMENT text, so a search for uses of a DESCRIPTION
// constant will not lead here.
std::string GetDescription(const auto& row) { return TextOf(row, row.REQUIREMENT); }
}  // namespace TriggerDicExt

namespace UserSkillDicExt {
std::string GetTitle(const auto& row) { return TextOf(row, row.TITLE); }
std::string GetDescription(const auto& row) { return TextOf(row, row.DESCRIPTION); }
// Returns the stored text as it is, without a value put in, since the getter takes none; any
// filling in is left to the caller.
std::string GetToolTipFormattedTitleWhitValue(const auto& row) {
  return TextOf(row, row.TOOL_TIP_FORMATTED_TITLE_WHIT_VALUE);
}
std::string GetIconAssetId(const auto& row) { return AssetOf(row, row.ICON); }
}  // namespace UserSkillDicExt
