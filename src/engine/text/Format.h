#pragma once

#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <stdexcept>
#include <string>
#include <string_view>
#include <variant>

#include "engine/text/CultureInfo.h"

/// A value to be shown: a number, a truth value or a text.
class FormatValue {
 public:
  FormatValue(bool value) : _value(value) {}
  FormatValue(float value) : _value(value) {}
  FormatValue(double value) : _value(value) {}
  template <std::signed_integral T>
  FormatValue(T value) : _value(int64_t{value}) {}
  template <std::unsigned_integral T>
  requires(!std::same_as<T, bool>) FormatValue(T value) : _value(uint64_t{value}) {}
  FormatValue(std::string_view value) : _value(value) {}
  FormatValue(const std::string& value) : _value(std::string_view(value)) {}
  FormatValue(const char* value) : _value(std::string_view(value)) {}

  using Variant = std::variant<bool, float, double, int64_t, uint64_t, std::string_view>;
  const Variant& Get() const { return _value; }

 private:
  Variant _value;
};

/// Thrown for a pattern or a composed text that makes no sense; both may come from translators.
class FormatError : public std::invalid_argument {
  using std::invalid_argument::invalid_argument;
};

/// The value as text. Without a pattern a number has as many digits as it needs, at most 15 (floats 7).
/// Patterns: "#,0", "00", "0.##", "F4", "N0", rounded with halves away from zero.
std::string ToText(FormatValue value, std::string_view pattern = {},
                   const CultureInfo& culture = CultureInfo::Current());

/// Fills "{0}", "{1:0.##}" and so on with the values; "{{" and "}}" stand for braces.
std::string Compose(std::string_view text, std::initializer_list<FormatValue> values,
                    const CultureInfo& culture = CultureInfo::Current());

enum class Zone { LOCAL, UTC };

/// A moment, in milliseconds since 1970. Patterns: "dd MMMM yyyy, HH:mm"; without one the culture's general
/// form.
std::string FormatDate(int64_t unixMillis, std::string_view pattern = {},
                       const CultureInfo& culture = CultureInfo::Current(), Zone zone = Zone::LOCAL);

/// A span of time. Patterns: "d'd 'hh':'mm", where hh, mm and ss leave out what larger parts hold, and the
/// sign is not written; without one "1.02:03:04".
std::string FormatSpan(int64_t millis, std::string_view pattern = {});
