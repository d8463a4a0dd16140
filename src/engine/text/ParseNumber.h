#pragma once

#include <charconv>
#include <optional>
#include <string_view>

/// None unless the whole text is a number that fits into a `T`.
template <class T>
std::optional<T> ParseNumber(std::string_view text) {
  T number{};
  const char* const end = text.data() + text.size();
  const auto [rest, error] = std::from_chars(text.data(), end, number);
  return error == std::errc() && rest == end ? std::optional(number) : std::nullopt;
}
