/*
 * Splits a version text into up to three numbers and the remaining text, and joins them again. A
 * part that isn't set is NaN, and is left out when writing.
 */
#include "framework/config/Version.h"

#include <fmt/format.h>

#include <charconv>
#include <cmath>
#include <stdexcept>

#include "engine/text/Pattern.h"

namespace {

constexpr char NUMERIC_SEPARATOR = '.';
constexpr const char* NUMERIC_VERSION_PATTERN = R"(\d+(?:\.\d+)+)";

}  // namespace

Version Version::Parse(std::string_view text) {
  const Pattern pattern(NUMERIC_VERSION_PATTERN);
  const auto matches = pattern.FindAll(text);
  if (matches.empty()) {
    throw std::invalid_argument("NUMERIC PARTS NOT EXIST " + std::string(text));
  }
  Version version;
  // The last match counts: "2.0 build 1.2.3" gives 1, 2 and 3, and "2.0 build " goes to Meta.
  const std::string_view numbers = matches.back().groups[0];
  const char* at = numbers.data();
  for (float* part : {&version.Major, &version.Minor, &version.Patch}) {
    int number = 0;
    const auto [end, error] = std::from_chars(at, numbers.data() + numbers.size(), number);
    // For "1.2" nothing is left to read at the third turn, so Patch stays NaN. So does a part
    // whose number doesn't fit an int.
    if (error == std::errc()) {
      *part = static_cast<float>(number);
    }
    at = end == numbers.data() + numbers.size() ? end : end + 1;
  }
  // Takes the numbers out and keeps the rest: "1.2.3-rc" leaves "-rc". The comparison is by text,
  // so an equal group elsewhere in the text goes as well.
  version.Meta = pattern.Replace(text, [&](const Pattern::Match& match) {
    return match.groups[0] == numbers ? std::string() : std::string(match.groups[0]);
  });
  return version;
}

std::string Version::ToString() const {
  std::string text;
  if (!std::isnan(Major)) {
    text += fmt::format("{}{}", Major, NUMERIC_SEPARATOR);
  }
  if (!std::isnan(Minor)) {
    text += fmt::format("{}{}", Minor, NUMERIC_SEPARATOR);
  }
  if (!std::isnan(Patch)) {
    text += fmt::format("{}", Patch);
  }
  return text + Meta;
}
