#pragma once

#include <string>
#include <string_view>

class CultureInfo;

namespace detail {

/// A number as its decimal digits: 0.digits * 10^point. Rounding works on them, so that 1.005 rounds as it
/// reads.
struct Decimal {
  static Decimal Of(double value, int precision);
  static Decimal Of(uint64_t magnitude, bool isNegative);

  /// Halves away from zero.
  void Round(int decimals);

  std::string digits;
  int point = 0;
  bool isNegative = false;
};

/// The general form: with an exponent where the number has more places than `precision`.
std::string WriteGeneral(const Decimal& number, int precision, const CultureInfo& culture);
/// By a pattern such as "#,0.##" or "F2".
std::string WriteByPattern(Decimal number, std::string_view pattern, const CultureInfo& culture);

}  // namespace detail
