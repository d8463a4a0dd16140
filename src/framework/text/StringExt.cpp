/*
 * Fills placeholders in texts and picks the form of a word that goes with a number. A text without
 * the tag, without a comma or with placeholders that can't be filled comes back as it was, so
 * something is still shown.
 */
#include "framework/text/StringExt.h"

#include <cmath>

#include "engine/text/Format.h"
#include "framework/Debug.h"

std::string StringExt::ReplaceTag(std::string text, std::string_view key, std::string_view value) {
  const std::string tag = "$(" + std::string(key) + ")$";
  // The search goes on behind the inserted value, so a value that holds its own tag isn't filled
  // again and can't keep the loop running.
  for (size_t at = text.find(tag); at != text.npos; at = text.find(tag, at + value.size())) {
    text.replace(at, tag.size(), value);
  }
  return text;
}

std::string StringExt::Format(std::string_view text, std::initializer_list<FormatValue> values) {
  try {
    return Compose(text, values);
  } catch (const FormatError& error) {
    Debug::LogWarning("A text can't be filled: {0}", error.what());
    return std::string(text);
  }
}

std::string StringExt::GetDeclension(std::string_view value, double number) {
  const size_t first = value.find(',');
  if (first == value.npos) {
    return std::string(value);
  }
  const std::string_view others = value.substr(first + 1);
  const std::string_view second = others.substr(0, others.find(','));
  // Of two forms, the second also serves as the third.
  const std::string_view third = second.size() == others.size() ? second : others.substr(second.size() + 1);

  const double rest = number < 0 ? -number : std::fmod(number, 100);
  // 111 leaves 11, which stays whole and gets the third form; 21 becomes 1 and 122 becomes 2.
  const double digit = rest > 20 ? std::fmod(rest, 10) : rest;
  // Fractions close to 1 count as 1. Further off, 1.5 takes the second form and 0.5 the third.
  if (std::abs(digit - 1) < 0.2) {
    return std::string(value.substr(0, first));
  }
  return std::string(digit > 4 || digit < 1 ? third.substr(0, third.find(',')) : second);
}
