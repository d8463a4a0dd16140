/*
 * Reads the icon's asset id from a row through `AssetOf`.
 */
#pragma once

#include "data/rows/RowContent.h"

namespace SlotMachineSymbolDicExt {
std::string GetIconAssetId(const auto& row) { return AssetOf(row, row.ICON); }
}  // namespace SlotMachineSymbolDicExt
