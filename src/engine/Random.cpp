#include "engine/Random.h"

#include <random>

namespace {

std::mt19937_64& Generator() {
  static std::mt19937_64 generator(std::random_device{}());
  return generator;
}

}  // namespace

int32_t Random::Below(int32_t count) {
  return count > 1 ? std::uniform_int_distribution<int32_t>(0, count - 1)(Generator()) : 0;
}

double Random::Unit() {
  // The upper 53 bits: the library's own distribution may round up to 1.
  return static_cast<double>(Generator()() >> 11) * 0x1p-53;
}

void Random::SetSeed(uint64_t seed) { Generator().seed(seed); }
