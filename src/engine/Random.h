#pragma once

#include <cstdint>

/// The game's random numbers. Tests set the seed.
namespace Random {

/// A whole number in [0, count); 0 if there is nothing to choose from.
int32_t Below(int32_t count);
/// A real number in [0, 1).
double Unit();
void SetSeed(uint64_t seed);

}  // namespace Random
