/*
 * Turns values into text and fills placeholders with them. `Compose` walks the text once and hands
 * the value and pattern of each placeholder to `ToText`, which chooses by the type held. Texts and
 * truth values ignore the pattern; numbers go through `Decimal`, save whole ones without a
 * pattern, which need no rounding.
 */
#include "engine/text/Format.h"

#include <charconv>
#include <cmath>

#include "engine/text/Number.h"

using detail::Decimal;

namespace {

std::string RealToText(double value, int precision, std::string_view pattern, const CultureInfo& culture) {
  // These have no digits for `Decimal::Of` to read, so they must leave here, whatever the pattern.
  if (!std::isfinite(value)) {
    return std::isnan(value) ? "NaN" : value < 0 ? "-Infinity" : "Infinity";
  }
  const Decimal number = Decimal::Of(value, precision);
  return pattern.empty() ? detail::WriteGeneral(number, precision, culture)
                         : detail::WriteByPattern(number, pattern, culture);
}

std::string WholeToText(uint64_t magnitude, bool isNegative, std::string_view pattern,
                        const CultureInfo& culture) {
  return pattern.empty() ? (isNegative ? "-" : "") + std::to_string(magnitude)
                         : detail::WriteByPattern(Decimal::Of(magnitude, isNegative), pattern, culture);
}

struct ValueToText {
  std::string operator()(bool value) const { return value ? "True" : "False"; }
  // At 15 digits 0.1f would show as 0.100000001490116; at 7 it is "0.1".
  std::string operator()(float value) const { return RealToText(value, 7, pattern, culture); }
  std::string operator()(double value) const { return RealToText(value, 15, pattern, culture); }
  std::string operator()(uint64_t value) const { return WholeToText(value, false, pattern, culture); }
  std::string operator()(int64_t value) const {
    const auto bits = static_cast<uint64_t>(value);
    // Negated as unsigned, since the lowest `int64_t` has no positive counterpart.
    return WholeToText(value < 0 ? 0 - bits : bits, value < 0, pattern, culture);
  }
  std::string operator()(std::string_view value) const { return std::string(value); }

  std::string_view pattern;
  const CultureInfo& culture;
};

}  // namespace

std::string ToText(FormatValue value, std::string_view pattern, const CultureInfo& culture) {
  return std::visit(ValueToText{pattern, culture}, value.Get());
}

std::string Compose(std::string_view text, std::initializer_list<FormatValue> values,
                    const CultureInfo& culture) {
  std::string composed;
  for (size_t i = 0; i < text.size(); ++i) {
    const char c = text[i];
    if (c != '{' && c != '}') {
      // A doubled brace is written once, so "{{0}}" gives "{0}" and fills nothing in.
      composed += c;
    } else if (i + 1 < text.size() && text[i + 1] == c) {
      composed += c;
      ++i;
    } else {
      // A lone closing brace fails the same way as an opening one without an end. A pattern stops
      // at the first closing brace, so it cannot contain one.
      const size_t end = c == '{' ? text.find('}', i) : text.npos;
      size_t index = 0;
      if (end == text.npos) {
        throw FormatError("a single brace in \"" + std::string(text) + "\"");
      }
      const auto read = std::from_chars(text.data() + i + 1, text.data() + end, index);
      const std::string_view rest = text.substr(static_cast<size_t>(read.ptr - text.data()),
                                                end - static_cast<size_t>(read.ptr - text.data()));
      // "{1:0.##}" reads index 1 and leaves ":0.##". "{}" and "{-1}" hold no index, and "{0,5}"
      // leaves a rest without a colon, so all three throw.
      if (read.ec != std::errc() || index >= values.size() || (!rest.empty() && rest[0] != ':')) {
        throw FormatError("no value for a placeholder in \"" + std::string(text) + "\"");
      }
      composed += ToText(values.begin()[index], rest.empty() ? rest : rest.substr(1), culture);
      i = end;
    }
  }
  return composed;
}
