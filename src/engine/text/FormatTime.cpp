#include <unicode/dtptngen.h>
#include <unicode/smpdtfmt.h>
#include <unicode/timezone.h>

#include <memory>
#include <unordered_map>
#include <utility>

#include "engine/text/CultureData.h"
#include "engine/text/Format.h"

namespace {

/// One piece of a pattern: a run of the same letter, or literal text.
struct Piece {
  char letter = 0;
  size_t count = 0;
  std::string literal;
};

/// Takes the next piece off the pattern. What stands in quotes or behind a backslash is literal.
Piece TakePiece(std::string_view& pattern) {
  const char c = pattern[0];
  size_t length = 1;
  Piece piece;
  if (c == '\'' || c == '"') {
    const size_t end = pattern.find(c, 1);
    if (end == pattern.npos) {
      throw FormatError("an open quote in a pattern");
    }
    piece.literal = pattern.substr(1, end - 1);
    length = end + 1;
  } else if (c == '\\' && pattern.size() > 1) {
    piece.literal = pattern[1];
    length = 2;
  } else if (std::isalpha(static_cast<unsigned char>(c))) {
    length = std::min(pattern.find_first_not_of(c), pattern.size());
    piece.letter = c;
    piece.count = length;
  } else {
    piece.literal = c;
  }
  pattern.remove_prefix(length);
  return piece;
}

/// The library's letters for a run of ours.
std::string Translated(const Piece& piece) {
  switch (piece.letter) {
    case 'd':
      return piece.count > 3 ? "EEEE" : piece.count == 3 ? "EEE" : std::string(piece.count, 'd');
    case 'f':
      return std::string(piece.count, 'S');
    case 't':
      return "a";
    case 'z':
      return "xxx";
    case 'y':
    case 'M':
    case 'H':
    case 'h':
    case 'm':
    case 's':
      return std::string(piece.count, piece.letter);
    default:
      throw FormatError("unknown letter in a date pattern");
  }
}

std::string LibraryPattern(std::string_view pattern) {
  std::string translated;
  std::string literal;
  // Literal pieces go together: two quoted texts side by side would read as one with a quote in it.
  const auto writeLiteral = [&] {
    if (!literal.empty()) {
      translated += "'" + std::exchange(literal, {}) + "'";
    }
  };
  while (!pattern.empty()) {
    const Piece piece = TakePiece(pattern);
    if (piece.letter) {
      writeLiteral();
      translated += Translated(piece);
    } else {
      for (char c : piece.literal) {
        literal += c == '\'' ? "''" : std::string(1, c);
      }
    }
  }
  writeLiteral();
  return translated;
}

/// By the parts that it has, in the library's letters.
std::string BestPattern(const CultureInfo& culture, const char16_t* parts) {
  UErrorCode error = U_ZERO_ERROR;
  const std::unique_ptr<icu::DateTimePatternGenerator> generator(
      icu::DateTimePatternGenerator::createInstance(culture.GetData().locale, error));
  std::string pattern;
  return generator->getBestPattern(parts, error).toUTF8String(pattern);
}

/// What the pattern "d" stands for.
std::string ShortDatePattern(const CultureInfo& culture) {
  return culture.Name().empty() ? "MM/dd/yyyy" : BestPattern(culture, u"yMd");
}

std::string GeneralPattern(const CultureInfo& culture) {
  return ShortDatePattern(culture) + ' ' +
         (culture.Name().empty() ? "HH:mm:ss" : BestPattern(culture, u"jms"));
}

/// Kept, since making one takes many times as long as using it. There are few patterns, all written by hand.
const icu::SimpleDateFormat& FormatOf(std::string_view pattern, const CultureInfo& culture, Zone zone) {
  thread_local std::unordered_map<std::string, std::unique_ptr<icu::SimpleDateFormat>> formats;
  const icu::Locale& locale = culture.GetData().locale;
  std::string key = culture.Name() + '\n' + (zone == Zone::UTC ? "UTC\n" : "\n");
  key += pattern;
  std::unique_ptr<icu::SimpleDateFormat>& format = formats[key];
  if (!format) {
    const std::string translated = pattern.empty()  ? GeneralPattern(culture)
                                   : pattern == "d" ? ShortDatePattern(culture)
                                                    : LibraryPattern(pattern);
    UErrorCode error = U_ZERO_ERROR;
    format = std::make_unique<icu::SimpleDateFormat>(icu::UnicodeString::fromUTF8(translated), locale, error);
    if (zone == Zone::UTC) {
      format->setTimeZone(*icu::TimeZone::getGMT());
    }
  }
  return *format;
}

}  // namespace

std::string FormatDate(int64_t unixMillis, std::string_view pattern, const CultureInfo& culture, Zone zone) {
  icu::UnicodeString text;
  FormatOf(pattern, culture, zone).format(static_cast<UDate>(unixMillis), text);
  // Some cultures put a narrow space before AM and PM, which few fonts have.
  text.findAndReplace(u"\u202F", u" ");
  std::string utf8;
  return text.toUTF8String(utf8);
}

std::string FormatSpan(int64_t millis, std::string_view pattern) {
  const uint64_t span = millis < 0 ? 0 - static_cast<uint64_t>(millis) : static_cast<uint64_t>(millis);
  const uint64_t days = span / 86'400'000;
  if (pattern.empty()) {
    const std::string fraction = span % 1000 ? FormatSpan(millis, "'.'fff'0000'") : "";
    return (millis < 0 ? "-" : "") + (days ? std::to_string(days) + "." : "") +
           FormatSpan(millis, "hh':'mm':'ss") + fraction;
  }
  std::string text;
  while (!pattern.empty()) {
    const Piece piece = TakePiece(pattern);
    uint64_t value = 0;
    size_t most = 2;
    switch (piece.letter) {
      case 0:
        // The mark that lets a letter stand alone.
        text += piece.literal == "%" ? "" : piece.literal;
        continue;
      case 'd':
        value = days;
        most = 8;
        break;
      case 'h':
        value = span / 3'600'000 % 24;
        break;
      case 'm':
        value = span / 60'000 % 60;
        break;
      case 's':
        value = span / 1000 % 60;
        break;
      case 'f':
        value = span % 1000;
        most = 3;
        for (size_t i = piece.count; i < 3; ++i) {
          value /= 10;
        }
        break;
      default:
        most = 0;
    }
    if (piece.count > most) {
      throw FormatError("unknown letters in a time span pattern");
    }
    const std::string digits = std::to_string(value);
    text.append(piece.count > digits.size() ? piece.count - digits.size() : 0, '0');
    text += digits;
  }
  return text;
}
