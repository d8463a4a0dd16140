#pragma once

#include <algorithm>
#include <cstdint>
#include <iterator>

/// The look of a card that shows this rank, of a medal or a collection; grey and empty for one that isn't
/// held.
inline const char* LookOfRank(uint32_t rank, bool isHeld) {
  constexpr const char* LOOKS[] = {"item-grey",   "item-green", "item-blue",
                                   "item-violet", "item-gold",  "item-red"};
  return isHeld ? LOOKS[std::clamp<uint32_t>(rank, 1, std::size(LOOKS)) - 1] : "cellEmpty";
}

/// The look of the ground behind the large picture of such a rank.
inline const char* GroundOfRank(uint32_t rank) {
  constexpr const char* LOOKS[] = {"art-grey", "art-green", "art-blue", "art-violet", "art-gold", "art-red"};
  return LOOKS[std::clamp<uint32_t>(rank, 1, std::size(LOOKS)) - 1];
}
