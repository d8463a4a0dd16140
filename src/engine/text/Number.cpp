/*
 * Writes numbers by way of their decimal digits, so that rounding works on the digits and not on
 * binary fractions. A `Decimal` holds digits and the place of the point: 1234.5 is "12345" with
 * point 4, 0.05 is "5" with point -1. `Round` also keeps the form that the writers rely on: no
 * trailing zeros, and zero as no digits, point 0 and no sign. A pattern becomes a `Picture`, the
 * number is rounded to its decimals and then written place by place.
 */
#include "engine/text/Number.h"

#include <algorithm>
#include <charconv>
#include <cstdio>
#include <cstdlib>

#include "engine/text/Format.h"

namespace detail {
namespace {

/// What a pattern asks for.
struct Picture {
  std::string before;
  std::string after;
  // The least number of whole digits, filled up with zeros; a longer number is not cut.
  int wholeDigits = 0;
  int leastDecimals = 0;
  int mostDecimals = 0;
  bool isGrouped = false;
};

// A letter with at most two digits behind it. The pattern must not be empty, as its first letter
// is read unchecked.
bool IsStandard(std::string_view pattern) {
  return std::isalpha(static_cast<unsigned char>(pattern[0])) && pattern.size() <= 3 &&
         std::all_of(pattern.begin() + 1, pattern.end(), [](unsigned char c) { return std::isdigit(c); });
}

/// "F2": fixed; "N2": the same with groups; "D2": whole digits.
Picture ReadStandard(std::string_view pattern) {
  // Stays -1 when no digits follow, which tells "F" (two decimals) from "F0" (none).
  int digits = -1;
  std::from_chars(pattern.data() + 1, pattern.data() + pattern.size(), digits);
  switch (std::toupper(static_cast<unsigned char>(pattern[0]))) {
    case 'F':
    case 'N':
      digits = digits < 0 ? 2 : digits;
      return {.wholeDigits = 1,
              .leastDecimals = digits,
              .mostDecimals = digits,
              .isGrouped = std::toupper(static_cast<unsigned char>(pattern[0])) == 'N'};
    case 'D':
      return {.wholeDigits = std::max(digits, 1)};
    default:
      throw FormatError("unknown number pattern " + std::string(pattern));
  }
}

Picture ReadCustom(std::string_view pattern) {
  Picture picture;
  bool hasDigits = false;
  bool isBehindPoint = false;
  for (size_t i = 0; i < pattern.size(); ++i) {
    const char c = pattern[i];
    if (c == '0' || c == '#') {
      hasDigits = true;
      if (!isBehindPoint) {
        // A "#" counts only behind a "0": "#,0" asks for one digit, "0#" for two.
        picture.wholeDigits += c == '0' || picture.wholeDigits > 0;
      } else {
        ++picture.mostDecimals;
        // A "0" also requires the places before it: "0.#0" writes two decimals at least.
        picture.leastDecimals = c == '0' ? picture.mostDecimals : picture.leastDecimals;
      }
    } else if (c == ',' && hasDigits && !isBehindPoint) {
      picture.isGrouped = true;
    } else if (c == '.') {
      isBehindPoint = true;
    } else {
      std::string& literal = hasDigits ? picture.after : picture.before;
      if (c == '\'' || c == '"') {
        // A quote left open runs to the end of the pattern.
        const size_t end = std::min(pattern.find(c, i + 1), pattern.size());
        literal += pattern.substr(i + 1, end - i - 1);
        i = end;
      } else {
        literal += c == '\\' && i + 1 < pattern.size() ? pattern[++i] : c;
      }
    }
  }
  return picture;
}

}  // namespace

Decimal Decimal::Of(double value, int precision) {
  char text[48];
  std::snprintf(text, sizeof(text), "%.*e", precision - 1, std::abs(value));
  const std::string_view written = text;
  const size_t exponent = written.find('e');
  // The printed form has one digit before its point, hence the 1: 1234.5 is printed as 1.2345e+03,
  // so the point is 4.
  Decimal number{.point = std::atoi(text + exponent + 1) + 1, .isNegative = value < 0};
  for (char c : written.substr(0, exponent)) {
    if (std::isdigit(static_cast<unsigned char>(c))) {
      number.digits += c;
    }
  }
  // So many decimals that nothing is cut, even for 5e-324 with its point at -323. Only trailing
  // zeros go.
  number.Round(precision + 400);
  return number;
}

Decimal Decimal::Of(uint64_t magnitude, bool isNegative) {
  Decimal number{.digits = std::to_string(magnitude), .isNegative = isNegative};
  number.point = static_cast<int>(number.digits.size());
  // Strips zeros without moving the point: 1200 becomes "12" with point 4.
  number.Round(0);
  return number;
}

void Decimal::Round(int decimals) {
  const int kept = point + decimals;
  if (kept < static_cast<int>(digits.size())) {
    // The first digit dropped decides. Below 0 even the place before the first digit is dropped,
    // so 0.04 without decimals is 0.
    const bool isUp = kept >= 0 && digits[static_cast<size_t>(kept)] >= '5';
    digits.resize(static_cast<size_t>(std::max(kept, 0)));
    if (isUp) {
      // Nines pass the carry on: 99.96 to one decimal keeps "999", which empties and becomes "1"
      // with point 3, that is 100.
      while (digits.ends_with('9')) {
        digits.pop_back();
      }
      if (digits.empty()) {
        digits = "1";
        ++point;
      } else {
        ++digits.back();
      }
    }
  }
  while (digits.ends_with('0')) {
    digits.pop_back();
  }
  if (digits.empty()) {
    // Makes -0.004 by "0.00" read "0.00", without a sign.
    point = 0;
    isNegative = false;
  }
}

std::string WriteGeneral(const Decimal& number, int precision, const CultureInfo& culture) {
  // Plain from 0.00001 up to `precision` whole digits; 0.000001 becomes "1E-06". Zero has point 0
  // and ends here, so below there is always a first digit.
  if (number.point <= precision && number.point > -5) {
    return WriteByPattern(number, "0.##############################", culture);
  }
  std::string text = number.isNegative ? "-" : "";
  text += number.digits[0];
  if (number.digits.size() > 1) {
    text += culture.DecimalSeparator() + number.digits.substr(1);
  }
  char exponent[16];
  std::snprintf(exponent, sizeof(exponent), "E%+03d", number.point - 1);
  return text + exponent;
}

std::string WriteByPattern(Decimal number, std::string_view pattern, const CultureInfo& culture) {
  const Picture picture = IsStandard(pattern) ? ReadStandard(pattern) : ReadCustom(pattern);
  number.Round(picture.mostDecimals);
  const auto digitAt = [&](int place) {
    // Place 0 is the ones, 1 the tens, -1 the tenths. Places beyond the digits read as '0', which
    // brings back the zeros that `Round` stripped.
    const int i = number.point - 1 - place;
    return i >= 0 && i < static_cast<int>(number.digits.size()) ? number.digits[static_cast<size_t>(i)] : '0';
  };
  std::string text = (number.isNegative ? "-" : "") + picture.before;
  for (int place = std::max(number.point, picture.wholeDigits) - 1; place >= 0; --place) {
    text += digitAt(place);
    // A separator goes where a multiple of three digits is still to come: 1234567 gets one after
    // places 6 and 3.
    if (picture.isGrouped && place > 0 && place % 3 == 0) {
      text += culture.GroupSeparator();
    }
  }
  // After rounding, the digits behind the point are at most `mostDecimals`; `leastDecimals` fills
  // up with zeros, so 1.5 by "0.00" gives "1.50".
  const int decimals = std::max(static_cast<int>(number.digits.size()) - number.point, picture.leastDecimals);
  if (decimals > 0) {
    text += culture.DecimalSeparator();
    for (int place = 1; place <= decimals; ++place) {
      text += digitAt(-place);
    }
  }
  return text + picture.after;
}

}  // namespace detail
