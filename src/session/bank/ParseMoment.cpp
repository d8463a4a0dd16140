/*
 * Matches the whole text against one pattern, checks the ranges and turns the parts into
 * milliseconds.
 */
#include "session/bank/ParseMoment.h"

#include <cmath>
#include <ctime>
#include <regex>
#include <string>

namespace bank {

std::optional<int64_t> ParseMoment(std::string_view text) {
  static const std::regex FORM(
      R"((\d{4})-(\d\d)-(\d\d)(?:[T ](\d\d):(\d\d)(?::(\d\d)(\.\d{1,9})?)? ?(Z|([+-])(\d\d):?(\d\d)?)?)?)");
  std::match_results<std::string_view::const_iterator> parts;
  if (!std::regex_match(text.begin(), text.end(), parts, FORM)) {
    return {};
  }
  // Parts left out count as 0, so a bare date means midnight.
  const auto number = [&](int part) { return parts[part].matched ? std::stoi(parts[part]) : 0; };
  std::tm moment{};
  moment.tm_year = number(1) - 1900;
  moment.tm_mon = number(2) - 1;
  moment.tm_mday = number(3);
  moment.tm_hour = number(4);
  moment.tm_min = number(5);
  moment.tm_sec = number(6);
  if (moment.tm_mon < 0 || moment.tm_mon > 11 || moment.tm_mday < 1 || moment.tm_mday > 31 ||
      moment.tm_hour > 23 || moment.tm_min > 59 || moment.tm_sec > 60) {
    return {};
  }
  int64_t seconds = 0;
  if (parts[8].matched) {
    // Local time is ahead of UTC by the offset: 10:00 at +02:00 less 7200 seconds is 08:00.
    const int64_t offset = number(10) * 3600 + number(11) * 60;
    seconds = timegm(&moment) - (parts[9] == "-" ? -offset : offset);
  } else {
    // Lets `mktime` find out whether daylight saving time applies.
    moment.tm_isdst = -1;
    seconds = std::mktime(&moment);
  }
  const double fraction = parts[7].matched ? std::stod("0" + parts[7].str()) : 0;
  // The small addition keeps a product like 122.9999999999 from becoming 122; 0.1239 still gives
  // 123.
  return seconds * 1000 + std::lround(std::floor(fraction * 1000 + 1e-6));
}

}  // namespace bank
