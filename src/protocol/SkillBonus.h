#pragma once

#include <cstdint>

namespace protocol {

// A bonus to a skill. The server packs it into one word: bit 31 marks a percentage, the other bits are the
// signed amount. In a list, the word at position i belongs to the skill with the id i + 1.
struct SkillBonus {
  std::int32_t amount = 0;
  bool relative = false;

  bool operator==(const SkillBonus&) const = default;
};

// Some fields carry the word with 64 bits or with a sign; only its low 32 bits count.
constexpr SkillBonus UnpackSkillBonus(std::uint32_t word) {
  return {static_cast<std::int32_t>(word << 1) >> 1, word >> 31 != 0};
}

constexpr std::uint32_t PackSkillBonus(SkillBonus bonus) {
  return (static_cast<std::uint32_t>(bonus.amount) & 0x7FFFFFFF) | (bonus.relative ? 0x80000000 : 0);
}

}  // namespace protocol
