#pragma once

#include "data/rows/RowContent.h"
#include "protocol/DicCollections.pb.h"

namespace CollectionRankInfoDicExt {
using Dic = protocol::dic::CollectionRanksInfoDic;
inline constexpr AssetOf<Dic, Dic::MEDAL_FRAME> GetFrameAssetId;
inline constexpr AssetOf<Dic, Dic::APR_FRAME> GetAprFrameAssetId;
inline constexpr AssetOf<Dic, Dic::QUAD_BACKGROUND> GetQuadBackgroundAssetId;
inline constexpr AssetOf<Dic, Dic::HORIZONTAL_BACKGROUND> GetHorizontalBackgroundAssetId;
inline constexpr AssetOf<Dic, Dic::APR_RIBBON> GetAprRibbonAssetId;
inline constexpr AssetOf<Dic, Dic::AVATAR_RIBBON> GetAvatarRibbonAssetId;
}  // namespace CollectionRankInfoDicExt

namespace CollectionsDicExt {
using Dic = protocol::dic::CollectionsDic;
inline constexpr TextOf<Dic, Dic::TITLE> GetTitle;
inline constexpr TextOf<Dic, Dic::DESCRIPTION> GetDescription;
}  // namespace CollectionsDicExt

namespace MedalRankDicExt {
using Dic = protocol::dic::MedalRanks;
inline constexpr AssetOf<Dic, Dic::BANNER> GetBannerAssetId;
inline constexpr AssetOf<Dic, Dic::FRAME> GetFrameAssetId;
}  // namespace MedalRankDicExt
