#pragma once

#include "data/tables/DictExt.h"

namespace protocol::dic {
class OptionTypesDic;
}

/// Hands over the row of an offer that a letter tells of, none if there is no such one: each type has a table
/// of its own. Letters tell of no other types; then `take` isn't called.
template <class Take, class Types = protocol::dic::OptionTypesDic>
auto TakeOption(const Dicts& dicts, int32_t type, uint32_t id, const Take& take) {
  using Result = decltype(take(DictExt::TryGetDiamondOptionsDic(dicts, id)));
  switch (type) {
    case Types::DIAMOND:
      return take(DictExt::TryGetDiamondOptionsDic(dicts, id));
    case Types::ARTIKUL:
      return take(DictExt::TryGetArtikulOptionsDic(dicts, id));
    case Types::CRYSTAL_ENERGY:
      return take(DictExt::TryGetCrystalEnergyOptionsDic(dicts, id));
    case Types::ONYX:
      return take(DictExt::TryGetNewResourceOptionsDic(dicts, id));
    case Types::COLOSSUS_FRAGMENTS:
      return take(DictExt::TryGetColossusFragmentsOptionsDic(dicts, id));
    default:
      return Result();
  }
}
