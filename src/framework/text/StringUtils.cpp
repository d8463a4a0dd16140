/*
 * Writes numbers as short or grouped texts, and holds the patterns that texts are searched with.
 * `GetShortNumberString` keeps as much of a fraction as fits, while `GetShortNumberString2` shows
 * whole units only. `GetBarValueString` joins a grouped number and a short one.
 */
#include "framework/text/StringUtils.h"

#include <fmt/format.h>

#include <cmath>

#include "engine/text/Format.h"
#include "engine/text/Pattern.h"

const Pattern StringUtils::TAG_REGEXP(R"(\$\(([a-zA-Z_\-0-9]+)\)\$)");
const Pattern StringUtils::EMAIL_REGEXP(R"(^([\w\.\-]+)@([\w\-]+)((\.(\w){2,3})+)$)");

std::string StringUtils::GetShortNumberString(double value, bool asInt) {
  if (!std::isfinite(value)) {
    return std::isnan(value) ? "0" : value < 0 ? "-∞" : "∞";
  }
  constexpr const char* SUFFIXES[] = {"", "K", "M", "B", "T"};
  double scaled = std::abs(value);
  size_t suffix = 0;
  while (scaled >= 1000 && suffix + 1 < std::size(SUFFIXES)) {
    scaled /= 1000;
    ++suffix;
  }
  // Cut, not rounded: nobody owns "1K" with 999.
  std::string text = fmt::format("{:.12f}", scaled);
  const size_t point = text.find('.');
  // The point is one of the four characters: 1234 is 1.234 here and becomes "1.23", 123456 becomes
  // "123.". The maximum keeps a longer whole part complete, as in "12345T".
  text.resize(asInt ? point : std::max<size_t>(point, 4));
  if (text.find('.') != text.npos) {
    // The point stops this cut, so "100." keeps its zeros until the next line drops the point.
    // Without a point the zeros belong to the number, hence the condition.
    text.resize(text.find_last_not_of('0') + 1);
    text.resize(text.find_last_not_of('.') + 1);
  }
  // -0.001 has been cut to "0" by now and gets no minus.
  return (value < 0 && text != "0" ? "-" : "") + text + SUFFIXES[suffix];
}

std::string StringUtils::GetShortNumberString2(double value) {
  // Largest first, since the first match wins. The last one begins at 100000 but divides by 1000:
  // 123456 gives "123K".
  constexpr struct {
    double from;
    double unit;
    const char* suffix;
  } UNITS[] = {{1e9, 1e9, "B"}, {1e6, 1e6, "M"}, {1e5, 1e3, "K"}};
  for (const auto& unit : UNITS) {
    if (value >= unit.from) {
      return ToText(std::floor(value / unit.unit), "0") + unit.suffix;
    }
  }
  return ToText(std::floor(value), "0");
}

std::string StringUtils::GetNumberStringWithSpaces(double value) {
  static const CultureInfo culture = CultureInfo::Invariant().WithGroupSeparator("\u00A0");
  return ToText(value, "#,0", culture);
}

std::string StringUtils::GetBarValueString(double current, double total) {
  return GetNumberStringWithSpaces(current) + "/" + GetShortNumberString(total);
}

std::string StringUtils::GetRomanNumber(uint32_t value) {
  constexpr const char* NUMBERS[] = {"?", "I", "II", "III", "IV", "V", "VI"};
  // 0 finds the "?" at its own place; 7 and above are sent there.
  return NUMBERS[value < std::size(NUMBERS) ? value : 0];
}
