#pragma once

#include <initializer_list>
#include <string>
#include <string_view>
#include <utility>

class FormatValue;

/// Fills translated texts.
namespace StringExt {

/// Puts the value in the place of each "$(key)$".
std::string ReplaceTag(std::string text, std::string_view key, std::string_view value);

/// The same for pairs of key and value, one after the other: a value may hold the tag of a later pair. Texts
/// with players' words in them are filled in one pass instead, by `StringUtils::TAG_REGEXP`.
template <class Pairs = std::initializer_list<std::pair<std::string_view, std::string_view>>>
std::string Replacer(std::string text, const Pairs& pairs) {
  for (const auto& [key, value] : pairs) {
    text = ReplaceTag(std::move(text), key, value);
  }
  return text;
}

/// Fills "{0}", "{1}" and so on. A text that can't be filled so is reported and shown as it is.
std::string Format(std::string_view text, std::initializer_list<FormatValue> values);

/// The form of a word that goes with the number, of "день,дня,дней": for 1 and 21, for 2 to 4, for all
/// others. A text without a comma has one form.
std::string GetDeclension(std::string_view value, double number);

}  // namespace StringExt
