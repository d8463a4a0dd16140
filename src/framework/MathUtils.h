#pragma once

#include <cstdint>
#include <cstdlib>
#include <stdexcept>

namespace MathUtils {

/// Throws for a divisor of 0, also between floating-point numbers.
template <class T, class Divisor>
constexpr T SaferDivide(T value, Divisor divisor) {
  if (divisor == 0) {
    throw std::domain_error("division by zero");
  }
  return value / static_cast<T>(divisor);
}

/// What `p` lies above the next multiple of `q` below it: 2 for -7 and 3. For -count it is what a count lacks
/// to be a multiple.
inline int32_t GetNearestMultiple(int32_t p, int32_t q) {
  const int64_t size = std::abs(int64_t{q});
  return size ? static_cast<int32_t>((p % size + size) % size) : 0;
}

}  // namespace MathUtils
