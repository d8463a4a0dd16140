#pragma once

#include "data/tables/DictWrappers.h"

/// What the row itself shows: DicPlayerExt.h.
namespace MedalDicExt {

/// The appearance that the medal brings to a player of this cult and gender: the first that suits, else the
/// last. Empty if it brings none.
Ref<AprDicWrapper> TryGetApr(const protocol::dic::MedalDic& medal, const IDictProvider& provider,
                             uint32_t cult, uint32_t gender);
/// It is sold for less than usual.
bool IsSetDiscount(const protocol::dic::MedalDic& medal);

}  // namespace MedalDicExt
