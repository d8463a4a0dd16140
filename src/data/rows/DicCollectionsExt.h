/*
 * Gives the picture ids and texts of collection and medal rank rows. A getter hands the row and
 * one kind constant of the row's type to AssetOf or TextOf, so a row type without that constant
 * fails to compile once the getter is called.
 */
#pragma once

#include "data/rows/RowContent.h"

namespace CollectionRankInfoDicExt {
std::string GetFrameAssetId(const auto& row) { return AssetOf(row, row.MEDAL_FRAME); }
std::string GetAprFrameAssetId(const auto& row) { return AssetOf(row, row.APR_FRAME); }
std::string GetQuadBackgroundAssetId(const auto& row) { return AssetOf(row, row.QUAD_BACKGROUND); }
std::string GetHorizontalBackgroundAssetId(const auto& row) {
  return AssetOf(row, row.HORIZONTAL_BACKGROUND);
}
std::string GetAprRibbonAssetId(const auto& row) { return AssetOf(row, row.APR_RIBBON); }
std::string GetAvatarRibbonAssetId(const auto& row) { return AssetOf(row, row.AVATAR_RIBBON); }
}  // namespace CollectionRankInfoDicExt

namespace CollectionsDicExt {
std::string GetTitle(const auto& row) { return TextOf(row, row.TITLE); }
std::string GetDescription(const auto& row) { return TextOf(row, row.DESCRIPTION); }
}  // namespace CollectionsDicExt

namespace MedalRankDicExt {
std::string GetBannerAssetId(const auto& row) { return AssetOf(row, row.BANNER); }
// Same function name as in CollectionRankInfoDicExt but another kind, FRAME instead of
// MEDAL_FRAME, so the namespace has to match the row.
std::string GetFrameAssetId(const auto& row) { return AssetOf(row, row.FRAME); }
}  // namespace MedalRankDicExt
