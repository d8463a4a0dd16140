/*
 * Builds the localized title of a round from its distance to the final.
 */
#include "competition/tournaments/RoundText.h"

#include <fmt/format.h>

#include "framework/locale/GameLocalization.h"

using GameLocalization::GetValue;

std::string RoundText(uint32_t round, const char* cupKey, const char* roundKey) {
  switch (round) {
    case 0:
      return "";
    case 1:
      return fmt::format("{}. {}", GetValue(cupKey), GetValue("TOURNAMENTS/FINAL"));
    case 2:
      return fmt::format("{}. {}", GetValue(cupKey), GetValue("TOURNAMENTS/SEMIFINAL"));
    default:
      // Round 3 gives 1 << 2, hence 1/4; the cap at 63 keeps the shift within 64 bits.
      return fmt::format("{} 1/{}", GetValue(roundKey), uint64_t{1} << std::min(round - 1, 63u));
  }
}
