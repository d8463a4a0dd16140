#pragma once

#include <charconv>
#include <cmath>
#include <concepts>
#include <limits>

/// To so many decimals, halves to the even neighbour: 2.5 gives 2, 3.5 gives 4.
inline double RoundToEven(double value, int decimals = 0) {
  const double scale = std::pow(10.0, decimals);
  return std::nearbyint(value * scale) / scale;
}

/// To so many decimals, halves away from zero: 2.5 gives 3, -2.5 gives -3.
inline double RoundAway(double value, int decimals = 0) {
  const double scale = std::pow(10.0, decimals);
  return std::round(value * scale) / scale;
}

/// The decimal number that was meant: 1.7f gives 1.7, where a cast gives 1.7000000477.
inline double ToDecimal(float value) {
  char digits[32];
  double decimal = value;
  std::from_chars(digits, std::to_chars(digits, digits + sizeof(digits), value).ptr, decimal);
  return decimal;
}

/// The whole part. Not a number gives 0, an outsized value the nearest limit; a plain cast leaves both open.
template <std::integral T>
T ToWhole(double value) {
  // The upper limit of 64 bits rounds up to a value that no longer fits.
  constexpr double LEAST = static_cast<double>(std::numeric_limits<T>::min());
  constexpr double BEYOND = static_cast<double>(std::numeric_limits<T>::max() / 2 + 1) * 2;
  if (std::isnan(value)) {
    return 0;
  }
  return value >= BEYOND ? std::numeric_limits<T>::max()
         : value < LEAST ? std::numeric_limits<T>::min()
                         : static_cast<T>(value);
}
