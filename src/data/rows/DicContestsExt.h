#pragma once

#include "data/rows/RowContent.h"
#include "protocol/DicContests.pb.h"

namespace BlitzTournamentsDicExt {
using Dic = protocol::dic::BlitzTournamentsDic;
inline constexpr TextOf<Dic, Dic::TITLE> GetTitle;
inline constexpr TextOf<Dic, Dic::DESCRIPTION> GetDescription;
inline constexpr AssetOf<Dic, Dic::BANNER> GetBannerAssetId;
}  // namespace BlitzTournamentsDicExt

namespace ClanLeagueDicExt {
using Dic = protocol::dic::ClanLeagueDic;
inline constexpr TextOf<Dic, Dic::TITLE> GetTitle;
inline constexpr TextOf<Dic, Dic::DESCRIPTION> GetDescription;
inline constexpr AssetOf<Dic, Dic::BANNER> GetBannerAssetId;
inline constexpr AssetOf<Dic, Dic::BANNER2> GetBanner2AssetId;
inline constexpr AssetOf<Dic, Dic::ICON> GetIconAssetId;
}  // namespace ClanLeagueDicExt

namespace ClanRatingKindDicExt {
using Dic = protocol::dic::ClanRatingKindDic;
inline constexpr TextOf<Dic, Dic::TITLE> GetTitle;
inline constexpr TextOf<Dic, Dic::DESCRIPTION> GetDescription;
inline constexpr AssetOf<Dic, Dic::ICON_32> GetIcon32AssetId;
inline constexpr AssetOf<Dic, Dic::BUTTON_128> GetButton128AssetId;
}  // namespace ClanRatingKindDicExt

namespace ClanRestrictionDicExt {
using Dic = protocol::dic::ClanRestrictionDic;
inline constexpr TextOf<Dic, Dic::TITLE> GetTitle;
inline constexpr TextOf<Dic, Dic::DESCRIPTION> GetDescription;
inline constexpr AssetOf<Dic, Dic::ICON> GetIcon;
}  // namespace ClanRestrictionDicExt

namespace ClanSeasonDicExt {
using Dic = protocol::dic::ClanSeasonDic;
inline constexpr TextOf<Dic, Dic::TITLE> GetTitle;
}  // namespace ClanSeasonDicExt

namespace ClanWarResultDicExt {
using Dic = protocol::dic::ClanWarResultDic;
inline constexpr TextOf<Dic, Dic::TITLE> GetTitle;
inline constexpr TextOf<Dic, Dic::DESCRIPTION> GetDescription;
inline constexpr AssetOf<Dic, Dic::BANNER> GetBannerAssetId;
}  // namespace ClanWarResultDicExt

namespace CultRatingKindDicExt {
using Dic = protocol::dic::CultRatingKindDic;
inline constexpr TextOf<Dic, Dic::TITLE> GetTitle;
inline constexpr TextOf<Dic, Dic::DESCRIPTION> GetDescription;
inline constexpr AssetOf<Dic, Dic::ICON_32> GetIcon32AssetId;
inline constexpr AssetOf<Dic, Dic::BUTTON_128> GetButton128AssetId;
}  // namespace CultRatingKindDicExt

namespace DuelUserStateFlagsExt {
using Dic = protocol::dic::DuelUserStateFlags;
inline constexpr TextOf<Dic, Dic::DESCRIPTION> GetDescription;
}  // namespace DuelUserStateFlagsExt

namespace GameFieldGemSetsDicExt {
using Dic = protocol::dic::GameFieldGemSetsDic;
inline constexpr AssetOf<Dic, Dic::ATLAS> GetGemsSpriteAtlasAssetId;
}  // namespace GameFieldGemSetsDicExt

namespace RatingPrizeDicExt {
using Dic = protocol::dic::RatingPrizeDic;
inline constexpr AssetOf<Dic, Dic::USER_PRIZE_BANNER> GetUserPrizeBanner;
inline constexpr AssetOf<Dic, Dic::CLAN_PRIZE_BANNER> GetClanPrizeBanner;

inline std::string GetPrizeBanner(const Dic& row) {
  return FirstFilled(row, GetUserPrizeBanner, GetClanPrizeBanner);
}
}  // namespace RatingPrizeDicExt

namespace TournamentDicExt {
using Dic = protocol::dic::TournamentDic;
inline constexpr TextOf<Dic, Dic::TITLE> GetTitle;
inline constexpr TextOf<Dic, Dic::DESCRIPTION> GetDescription;
inline constexpr AssetOf<Dic, Dic::BANNER> GetBannerAssetId;
}  // namespace TournamentDicExt

namespace UserRatingKindDicExt {
using Dic = protocol::dic::UserRatingKindDic;
inline constexpr TextOf<Dic, Dic::TITLE> GetTitle;
inline constexpr TextOf<Dic, Dic::DESCRIPTION> GetDescription;
inline constexpr AssetOf<Dic, Dic::ICON_32> GetIcon32AssetId;
inline constexpr AssetOf<Dic, Dic::ICON_256> GetIcon256AssetId;
inline constexpr AssetOf<Dic, Dic::BUTTON_128> GetButton128AssetId;
}  // namespace UserRatingKindDicExt
