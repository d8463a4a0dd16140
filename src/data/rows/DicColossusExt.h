#pragma once

#include "data/rows/RowContent.h"
#include "protocol/DicColossus.pb.h"

namespace ColossusDicExt {
using Dic = protocol::dic::ColossusDic;
inline constexpr TextOf<Dic, Dic::NAME> GetTitle;
inline constexpr TextOf<Dic, Dic::DESCRIPTION> GetDescription;
inline constexpr AssetOf<Dic, Dic::ICON_256> GetIcon256;
inline constexpr AssetOf<Dic, Dic::ICON_1024> GetIcon1024;
inline constexpr AssetOf<Dic, Dic::ICON_FILTER> GetIconFilter;
inline constexpr AssetOf<Dic, Dic::ISLE_ICON> GetIsleIcon;
inline constexpr AssetOf<Dic, Dic::EVENT_ICON> GetEventIcon;
}  // namespace ColossusDicExt

/// The rows of three kinds of ratings, each under numbers of its own: the heroes' of a season, the clans' of
/// a season, and the scores of a battle.
namespace ColossusRatingDicExt {
using Dic = protocol::dic::ColossusRatingDic;
using Heroes = protocol::dic::ColossusHeroesRatingDic;
using Season = protocol::dic::ColossusSeasonRatingDic;
using Scores = protocol::dic::ColossusBattleHistoryScoresDic;
inline constexpr TextOf<Dic, Heroes::NAME> GetHeroesRatingTitle;
inline constexpr TextOf<Dic, Season::NAME> GetClanRatingTitle;
inline constexpr TextOf<Dic, Scores::NAME> GolossusBattleHistoryScoreTitle;
inline constexpr TextOf<Dic, Season::DESCRIPTION> GetClanRatingDescription;
inline constexpr TextOf<Dic, Heroes::DESCRIPTION> GetHeroesRatingDescription;
inline constexpr TextOf<Dic, Scores::DESCRIPTION> GolossusBattleHistoryScoreDescription;
inline constexpr AssetOf<Dic, Season::ICON> GetClanRatingIcon;
inline constexpr AssetOf<Dic, Heroes::ICON> GetHeroesRatingIcon;
inline constexpr AssetOf<Dic, Scores::ICON> GolossusBattleHistoryScoreIcon;

// Whatever the row's kind is.

inline constexpr FirstTextOf<Dic, Heroes::NAME, Season::NAME, Scores::NAME> GetTitle;
inline constexpr FirstTextOf<Dic, Season::DESCRIPTION, Heroes::DESCRIPTION, Scores::DESCRIPTION>
    GetDescription;
inline std::string GetIcon(const Dic& row) {
  return FirstFilled(row, GetClanRatingIcon, GetHeroesRatingIcon, GolossusBattleHistoryScoreIcon);
}
}  // namespace ColossusRatingDicExt

namespace DollInfoDicExt {
using Dic = protocol::dic::DollsInfoDic;
inline constexpr TextOf<Dic, Dic::NAME> GetTitle;
inline constexpr TextOf<Dic, Dic::DESCRIPTION> GetDescription;
inline constexpr TextOf<Dic, Dic::TRAITS> GetTraitsColumn;
inline constexpr AssetOf<Dic, Dic::ICON_FILTER> GetFilterIcon;
}  // namespace DollInfoDicExt

namespace DollSkillDicExt {
using Dic = protocol::dic::DollSkillDic;
inline constexpr TextOf<Dic, Dic::TITLE> GetTitle;
inline constexpr TextOf<Dic, Dic::DESCRIPTION> GetDescription;
inline constexpr AssetOf<Dic, Dic::ICON> GetIconAssetId;
}  // namespace DollSkillDicExt

namespace PartyInfoDicExt {
using Dic = protocol::dic::ColossusPartiesInfoDic;
inline constexpr TextOf<Dic, Dic::TITLE> GetTitle;
}  // namespace PartyInfoDicExt

namespace StoneDicExt {
using Dic = protocol::dic::StoneDic;
inline constexpr TextOf<Dic, Dic::TITLE> GetTitle;
inline constexpr AssetOf<Dic, Dic::ICON> GetIcon;
}  // namespace StoneDicExt
