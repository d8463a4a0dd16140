/*
 * Holds the readers of template texts whose code is not in the header: truth values, numbers,
 * pairs and colours, and the comparison of words. The readers answer none for a text they can't
 * read.
 */
#include "engine/scene/FromText.h"

#include <cctype>

#include "engine/scene/StyleFile.h"
#include "engine/text/ParseNumber.h"

namespace detail {

bool IsSameWord(std::string_view a, std::string_view b) {
  size_t i = 0;
  // Underscores are skipped on both sides, so "OUT_QUAD" equals "outQuad": after the T, the one in
  // `a` is passed before its Q is compared.
  for (char letter : b) {
    if (letter == '_') {
      continue;
    }
    while (i < a.size() && a[i] == '_') {
      ++i;
    }
    if (i == a.size() || std::tolower(static_cast<unsigned char>(a[i++])) !=
                             std::tolower(static_cast<unsigned char>(letter))) {
      return false;
    }
  }
  // Both must be used up, and two empty texts are not the same word.
  return i == a.size() && i > 0;
}

std::optional<bool> FromText<bool>::Read(std::string_view text) {
  return text == "true" ? std::optional(true) : text == "false" ? std::optional(false) : std::nullopt;
}

template <class T>
std::optional<T> ReadNumber(std::string_view text) {
  return ParseNumber<T>(text);
}

// The body stands only here, so a number type without a line in this list fails to link.
template std::optional<int8_t> ReadNumber(std::string_view text);
template std::optional<int16_t> ReadNumber(std::string_view text);
template std::optional<int32_t> ReadNumber(std::string_view text);
template std::optional<int64_t> ReadNumber(std::string_view text);
template std::optional<uint8_t> ReadNumber(std::string_view text);
template std::optional<uint16_t> ReadNumber(std::string_view text);
template std::optional<uint32_t> ReadNumber(std::string_view text);
template std::optional<uint64_t> ReadNumber(std::string_view text);
template std::optional<float> ReadNumber(std::string_view text);
template std::optional<double> ReadNumber(std::string_view text);

std::optional<Vector2> FromText<Vector2>::Read(std::string_view text) {
  const size_t blank = text.find(' ');
  auto x = FromText<float>::Read(text.substr(0, blank));
  // "12 8" gives (12, 8), and "12" alone gives (12, 12).
  auto y = blank == text.npos ? x : FromText<float>::Read(text.substr(blank + 1));
  return x && y ? std::optional(Vector2{*x, *y}) : std::nullopt;
}

std::optional<Color> FromText<Color>::Read(std::string_view text) { return StyleFile::Get().FindColor(text); }

}  // namespace detail
