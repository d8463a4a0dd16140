/*
 * Walks UTF-8 by its bit patterns: a byte of the form 10xxxxxx continues a letter, another one
 * begins it. `Count`, `Utf16Length` and `Cut` build on `Forward` and `Next`, which move at least
 * one byte within the text, so that their loops end on malformed input too.
 */
#include "engine/ui/Utf8.h"

namespace utf8 {
namespace {

bool IsInside(char byte) { return (static_cast<unsigned char>(byte) & 0xC0) == 0x80; }

}  // namespace

// The place must lie before the end. `é` is C3 A9: one more byte follows, 0xC3 & 0x1F is 3, and 3
// << 6 | 0x29 is 0xE9. A letter broken off early yields the bits read so far.
char32_t Next(std::string_view text, size_t& place) {
  const auto first = static_cast<unsigned char>(text[place++]);
  const int more = first >= 0xF0 ? 3 : first >= 0xE0 ? 2 : first >= 0xC0 ? 1 : 0;
  char32_t letter = more == 0 ? first : first & (0x3Fu >> more);
  for (int i = 0; i < more && place < text.size() && IsInside(text[place]); ++i) {
    letter = letter << 6 | (static_cast<unsigned char>(text[place++]) & 0x3Fu);
  }
  return letter;
}

std::string Encode(char32_t letter) {
  const auto byte = [](char32_t bits) { return static_cast<char>(bits); };
  if (letter < 0x80) {
    return {byte(letter)};
  }
  if (letter < 0x800) {
    return {byte(0xC0 | letter >> 6), byte(0x80 | (letter & 0x3F))};
  }
  if (letter < 0x10000) {
    return {byte(0xE0 | letter >> 12), byte(0x80 | (letter >> 6 & 0x3F)), byte(0x80 | (letter & 0x3F))};
  }
  return {byte(0xF0 | letter >> 18), byte(0x80 | (letter >> 12 & 0x3F)), byte(0x80 | (letter >> 6 & 0x3F)),
          byte(0x80 | (letter & 0x3F))};
}

void Forward(std::string_view text, size_t& place) {
  if (place < text.size()) {
    ++place;
    while (place < text.size() && IsInside(text[place])) {
      ++place;
    }
  }
}

void Back(std::string_view text, size_t& place) {
  if (place > 0) {
    --place;
    StepBack(text, place);
  }
}

void StepBack(std::string_view text, size_t& place) {
  while (place > 0 && place < text.size() && IsInside(text[place])) {
    --place;
  }
}

size_t Count(std::string_view text) {
  size_t count = 0;
  for (size_t place = 0; place < text.size(); ++count) {
    Forward(text, place);
  }
  return count;
}

int Utf16Length(std::string_view text) {
  int units = 0;
  for (size_t place = 0; place < text.size();) {
    units += Next(text, place) > 0xFFFF ? 2 : 1;
  }
  return units;
}

// Splits no letter: cut to 2 units, an `a` leaves 1, a letter above 0xFFFF behind it needs 2, and
// so the answer is 1 byte.
size_t Cut(std::string_view text, int utf16Units) {
  size_t place = 0;
  while (place < text.size()) {
    size_t next = place;
    utf16Units -= Next(text, next) > 0xFFFF ? 2 : 1;
    if (utf16Units < 0) {
      break;
    }
    place = next;
  }
  return place;
}

}  // namespace utf8
