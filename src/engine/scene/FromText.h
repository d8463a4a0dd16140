#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/EnumNames.h"
#include "engine/Geometry.h"

namespace detail {

/// Equal but for case and underscores, and not empty.
bool IsSameWord(std::string_view a, std::string_view b);

/// How a value reads in a template's attribute. Specialise it for further types; an unreadable text is none.
/// `WANTED` completes the sentence "... is wanted" for whoever wrote something else.
template <class T>
struct FromText;

template <>
struct FromText<std::string> {
  static constexpr std::string_view WANTED = "a text";
  static std::optional<std::string> Read(std::string_view text) { return std::string(text); }
};
template <>
struct FromText<bool> {
  static constexpr std::string_view WANTED = "true or false";
  static std::optional<bool> Read(std::string_view text);
};
template <class T>
std::optional<T> ReadNumber(std::string_view text);
template <class T>
requires std::is_arithmetic_v<T>
struct FromText<T> {
  static constexpr std::string_view WANTED = std::is_integral_v<T> ? "a whole number" : "a number";
  static std::optional<T> Read(std::string_view text) { return ReadNumber<T>(text); }
};
template <>
struct FromText<Vector2> {
  static constexpr std::string_view WANTED = "a pair like \"12 8\", or one number for both,";
  static std::optional<Vector2> Read(std::string_view text);
};
template <>
struct FromText<Color> {
  static constexpr std::string_view WANTED = "a colour like #fc0, or one that the style file names,";
  static std::optional<Color> Read(std::string_view text);
};
/// A member's name as the enum has it, or as people write: "outQuad" is OUT_QUAD.
template <class T>
requires std::is_enum_v<T>
struct FromText<T> {
  static std::optional<T> Read(std::string_view text) {
    for (size_t i = 0; i < ENUM_TABLE<T>.size(); ++i) {
      if (IsSameWord(ENUM_TABLE<T>[i], text)) {
        return static_cast<T>(i);
      }
    }
    return std::nullopt;
  }
};
/// Parted by "|".
template <class T>
struct FromText<std::vector<T>> {
  static constexpr std::string_view WANTED = "a list like \"one|two\"";
  static std::optional<std::vector<T>> Read(std::string_view text) {
    std::vector<T> values;
    while (!text.empty()) {
      const size_t end = text.find('|');
      auto value = FromText<T>::Read(text.substr(0, end));
      if (!value) {
        return std::nullopt;
      }
      values.push_back(std::move(*value));
      text = end == text.npos ? std::string_view() : text.substr(end + 1);
    }
    return values;
  }
};

template <class T>
concept AuthoredValue = requires {
  &FromText<T>::Read;
};

/// What a reader of this type would have taken: "LOCKED, OPEN or DONE".
template <class T>
std::string Wanted() {
  if constexpr (std::is_enum_v<T>) {
    std::string names;
    for (std::string_view name : ENUM_TABLE<T>) {
      names += name.empty() ? "" : (names.empty() ? "" : ", ") + std::string(name);
    }
    return "one of " + names;
  } else {
    return std::string(FromText<T>::WANTED);
  }
}

}  // namespace detail
