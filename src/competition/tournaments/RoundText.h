#pragma once

#include <cstdint>
#include <string>

/// Names a round of a cup, whose rounds count down to the final, 1: "Blitz tournament. Final", "Round 1/4".
/// `cupKey` and `roundKey` are those of the words. There is no round 0.
std::string RoundText(uint32_t round, const char* cupKey, const char* roundKey);
