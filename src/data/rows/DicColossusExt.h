/*
 * Reads the texts and picture ids of colossus, doll, party and stone rows. Most getters are
 * templates that take the kind constant through the row, so they need no generated header here and
 * are compiled only when called. Those in ColossusRatingDicExt are ordinary functions for one
 * message type, with their bodies in the .cpp file, so a forward declaration of that type is
 * enough.
 */
#pragma once

#include "data/rows/RowContent.h"

namespace protocol::dic {
class ColossusRatingDic;
}

namespace ColossusDicExt {
// The title is stored under NAME here, as in DollInfoDicExt, while the doll skill, party and stone
// rows use TITLE.
std::string GetTitle(const auto& row) { return TextOf(row, row.NAME); }
std::string GetDescription(const auto& row) { return TextOf(row, row.DESCRIPTION); }
std::string GetIcon256(const auto& row) { return AssetOf(row, row.ICON_256); }
std::string GetIcon1024(const auto& row) { return AssetOf(row, row.ICON_1024); }
std::string GetIconFilter(const auto& row) { return AssetOf(row, row.ICON_FILTER); }
std::string GetIsleIcon(const auto& row) { return AssetOf(row, row.ISLE_ICON); }
std::string GetEventIcon(const auto& row) { return AssetOf(row, row.EVENT_ICON); }
}  // namespace ColossusDicExt

/// The rows of three kinds of ratings, each under numbers of its own: the heroes' of a season, the clans' of
/// a season, and the scores of a battle.
namespace ColossusRatingDicExt {
using protocol::dic::ColossusRatingDic;
// Asks for the heroes' kind only and does not turn to the clans' or the scores' title. Call
// GetTitle when the row's kind is not known.
std::string GetHeroesRatingTitle(const ColossusRatingDic& row);
std::string GetClanRatingTitle(const ColossusRatingDic& row);
std::string GolossusBattleHistoryScoreTitle(const ColossusRatingDic& row);
std::string GetHeroesRatingDescription(const ColossusRatingDic& row);
std::string GetClanRatingDescription(const ColossusRatingDic& row);
std::string GolossusBattleHistoryScoreDescription(const ColossusRatingDic& row);
std::string GetHeroesRatingIcon(const ColossusRatingDic& row);
std::string GetClanRatingIcon(const ColossusRatingDic& row);
std::string GolossusBattleHistoryScoreIcon(const ColossusRatingDic& row);

// Whatever the row's kind is.

std::string GetTitle(const ColossusRatingDic& row);
// Tries the clans' text, then the heroes', then the battle scores'. A text that is present but
// empty ends the search.
std::string GetDescription(const ColossusRatingDic& row);
// Ranks the kinds as GetDescription does, but chooses among finished strings through FirstFilled
// instead of stopping at the first entry present.
std::string GetIcon(const ColossusRatingDic& row);
}  // namespace ColossusRatingDicExt

namespace DollInfoDicExt {
std::string GetTitle(const auto& row) { return TextOf(row, row.NAME); }
std::string GetDescription(const auto& row) { return TextOf(row, row.DESCRIPTION); }
std::string GetTraitsColumn(const auto& row) { return TextOf(row, row.TRAITS); }
std::string GetFilterIcon(const auto& row) { return AssetOf(row, row.ICON_FILTER); }
}  // namespace DollInfoDicExt

namespace DollSkillDicExt {
std::string GetTitle(const auto& row) { return TextOf(row, row.TITLE); }
std::string GetDescription(const auto& row) { return TextOf(row, row.DESCRIPTION); }
std::string GetIconAssetId(const auto& row) { return AssetOf(row, row.ICON); }
}  // namespace DollSkillDicExt

namespace PartyInfoDicExt {
std::string GetTitle(const auto& row) { return TextOf(row, row.TITLE); }
}  // namespace PartyInfoDicExt

namespace StoneDicExt {
std::string GetTitle(const auto& row) { return TextOf(row, row.TITLE); }
std::string GetIcon(const auto& row) { return AssetOf(row, row.ICON); }
}  // namespace StoneDicExt
