#pragma once

#include "data/rows/RowContent.h"
#include "protocol/DicSmallGames.pb.h"

namespace SlotMachineSymbolDicExt {
using Dic = protocol::dic::SlotMachineSymbolDic;
inline constexpr AssetOf<Dic, Dic::ICON> GetIconAssetId;
}  // namespace SlotMachineSymbolDicExt
