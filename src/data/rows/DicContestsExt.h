/*
 * Gets the titles, descriptions, banners and icons of contest, clan and rating rows. The kind
 * constant is read through the row, so the same word may stand for different numbers in different
 * row types. Nothing ties a namespace to its row type: a row passed to the wrong namespace still
 * compiles if it has a constant of that name. The getters keep no state and can be called in any
 * order.
 */
#pragma once

#include "data/rows/RowContent.h"

namespace BlitzTournamentsDicExt {
std::string GetTitle(const auto& row) { return TextOf(row, row.TITLE); }
std::string GetDescription(const auto& row) { return TextOf(row, row.DESCRIPTION); }
std::string GetBannerAssetId(const auto& row) { return AssetOf(row, row.BANNER); }
}  // namespace BlitzTournamentsDicExt

namespace ClanLeagueDicExt {
std::string GetTitle(const auto& row) { return TextOf(row, row.TITLE); }
std::string GetDescription(const auto& row) { return TextOf(row, row.DESCRIPTION); }
std::string GetBannerAssetId(const auto& row) { return AssetOf(row, row.BANNER); }
// BANNER2 is an entry of its own. This getter does not turn to BANNER, nor does GetBannerAssetId
// turn to BANNER2.
std::string GetBanner2AssetId(const auto& row) { return AssetOf(row, row.BANNER2); }
std::string GetIconAssetId(const auto& row) { return AssetOf(row, row.ICON); }
}  // namespace ClanLeagueDicExt

namespace ClanRatingKindDicExt {
std::string GetTitle(const auto& row) { return TextOf(row, row.TITLE); }
std::string GetDescription(const auto& row) { return TextOf(row, row.DESCRIPTION); }
// The size is part of the kind, not an argument, so another size needs both a constant in the row
// type and a getter of its own.
std::string GetIcon32AssetId(const auto& row) { return AssetOf(row, row.ICON_32); }
std::string GetButton128AssetId(const auto& row) { return AssetOf(row, row.BUTTON_128); }
}  // namespace ClanRatingKindDicExt

namespace ClanRestrictionDicExt {
std::string GetTitle(const auto& row) { return TextOf(row, row.TITLE); }
std::string GetDescription(const auto& row) { return TextOf(row, row.DESCRIPTION); }
std::string GetIcon(const auto& row) { return AssetOf(row, row.ICON); }
}  // namespace ClanRestrictionDicExt

namespace ClanSeasonDicExt {
std::string GetTitle(const auto& row) { return TextOf(row, row.TITLE); }
}  // namespace ClanSeasonDicExt

namespace ClanWarResultDicExt {
std::string GetTitle(const auto& row) { return TextOf(row, row.TITLE); }
std::string GetDescription(const auto& row) { return TextOf(row, row.DESCRIPTION); }
std::string GetBannerAssetId(const auto& row) { return AssetOf(row, row.BANNER); }
}  // namespace ClanWarResultDicExt

namespace CultRatingKindDicExt {
std::string GetTitle(const auto& row) { return TextOf(row, row.TITLE); }
std::string GetDescription(const auto& row) { return TextOf(row, row.DESCRIPTION); }
std::string GetIcon32AssetId(const auto& row) { return AssetOf(row, row.ICON_32); }
std::string GetButton128AssetId(const auto& row) { return AssetOf(row, row.BUTTON_128); }
}  // namespace CultRatingKindDicExt

namespace DuelUserStateFlagsExt {
std::string GetDescription(const auto& row) { return TextOf(row, row.DESCRIPTION); }
}  // namespace DuelUserStateFlagsExt

namespace GameFieldGemSetsDicExt {
// The result is the id stored under ATLAS, not the atlas; loading it is left to the caller.
std::string GetGemsSpriteAtlasAssetId(const auto& row) { return AssetOf(row, row.ATLAS); }
}  // namespace GameFieldGemSetsDicExt

namespace RatingPrizeDicExt {
// This getter and the next must stay declared above GetPrizeBanner. A template finds a plain name
// like this where it is defined, or later only through the namespaces of its arguments.
std::string GetUserPrizeBanner(const auto& row) { return AssetOf(row, row.USER_PRIZE_BANNER); }
std::string GetClanPrizeBanner(const auto& row) { return AssetOf(row, row.CLAN_PRIZE_BANNER); }
std::string GetPrizeBanner(const auto& row) {
  // Both lookups run before FirstFilled is called. The order of the arguments puts the user's
  // banner ahead of the clan's.
  return FirstFilled(GetUserPrizeBanner(row), GetClanPrizeBanner(row));
}
}  // namespace RatingPrizeDicExt

namespace TournamentDicExt {
std::string GetTitle(const auto& row) { return TextOf(row, row.TITLE); }
std::string GetDescription(const auto& row) { return TextOf(row, row.DESCRIPTION); }
std::string GetBannerAssetId(const auto& row) { return AssetOf(row, row.BANNER); }
}  // namespace TournamentDicExt

namespace UserRatingKindDicExt {
std::string GetTitle(const auto& row) { return TextOf(row, row.TITLE); }
std::string GetDescription(const auto& row) { return TextOf(row, row.DESCRIPTION); }
std::string GetIcon32AssetId(const auto& row) { return AssetOf(row, row.ICON_32); }
// The clan and cult rating namespaces have no counterpart to this getter, so code shared by the
// three kinds of ratings cannot call it.
std::string GetIcon256AssetId(const auto& row) { return AssetOf(row, row.ICON_256); }
std::string GetButton128AssetId(const auto& row) { return AssetOf(row, row.BUTTON_128); }
}  // namespace UserRatingKindDicExt
