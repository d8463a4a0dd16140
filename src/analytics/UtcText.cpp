/*
 * Splits a moment into a UTC date and time of day by calendar arithmetic, without a locale.
 */
#include "analytics/UtcText.h"

#include <fmt/format.h>

#include <chrono>

std::string UtcText(int64_t unixMillis) {
  using namespace std::chrono;
  const sys_time<milliseconds> moment{milliseconds(unixMillis)};
  // Floor keeps the time of day positive before 1970: -1 gives 1969-12-31T23:59:59.
  const auto day = floor<days>(moment);
  const year_month_day date(day);
  const hh_mm_ss time(floor<seconds>(moment - day));
  return fmt::format("{:04}-{:02}-{:02}T{:02}:{:02}:{:02}", static_cast<int>(date.year()),
                     static_cast<unsigned>(date.month()), static_cast<unsigned>(date.day()),
                     time.hours().count(), time.minutes().count(), time.seconds().count());
}
