/*
 * Reads title and description texts out of dictionary rows by a kind constant of the row's own
 * type; callers name the namespace because the function names repeat.
 */
#pragma once

#include "data/rows/RowContent.h"

namespace BossCategoryDicExt {
std::string GetTitle(const auto& row) { return TextOf(row, row.TITLE); }
}  // namespace BossCategoryDicExt

namespace BossGroupDictExt {
std::string GetTitle(const auto& row) { return TextOf(row, row.TITLE); }
}  // namespace BossGroupDictExt

namespace HordeDicExt {
std::string GetTitle(const auto& row) { return TextOf(row, row.TITLE); }
std::string GetDescription(const auto& row) { return TextOf(row, row.DESCRIPTION); }
}  // namespace HordeDicExt
