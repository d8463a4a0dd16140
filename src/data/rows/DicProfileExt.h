/*
 * Gives features the titles, descriptions and icon ids of rows by passing a constant of the row's
 * own type to `TextOf` or `AssetOf`.
 */
#pragma once

#include "data/rows/RowContent.h"

namespace AprMarkerDicExt {
// `row.TITLE` is looked up in the type of the row, so this compiles for whatever row type declares
// `TITLE` and has `messages()`.
std::string GetTitle(const auto& row) { return TextOf(row, row.TITLE); }
std::string GetIconAssetId(const auto& row) { return AssetOf(row, row.ICON); }
}  // namespace AprMarkerDicExt

namespace AssistantDictExt {
std::string GetTitle(const auto& row) { return TextOf(row, row.TITLE); }
std::string GetDescriptionTeaser(const auto& row) { return TextOf(row, row.TEASER); }
std::string GetDescriptionActive(const auto& row) { return TextOf(row, row.DESCRIPTION); }
}  // namespace AssistantDictExt

namespace GenderDicExt {
std::string GetTitle(const auto& row) { return TextOf(row, row.TITLE); }
}  // namespace GenderDicExt

namespace UserSlotsDicExt {
std::string GetUserTitle(const auto& row) { return TextOf(row, row.USER_TITLE); }
std::string GetGolemTitle(const auto& row) { return TextOf(row, row.GOLEM_TITLE); }
}  // namespace UserSlotsDicExt
