/*
 * Turns durations and moments into texts, and reads the clock as Unix time. Both countdown
 * functions round to the millisecond by `ToMillis` before `FormatSpan` gets the value. `Format`
 * takes its pattern from the translations and falls back to `TIMER_FORMAT`; dates are checked for
 * their range and then written in the game's culture.
 */
#include "framework/text/TimeUtils.h"

#include <cmath>
#include <stdexcept>

#include "engine/Rounding.h"
#include "engine/text/Format.h"
#include "engine/Time.h"
#include "framework/Debug.h"
#include "framework/locale/Culture.h"
#include "framework/locale/GameLocalization.h"

namespace {

int64_t ToMillis(double seconds) { return ToWhole<int64_t>(std::round(seconds * 1000)); }

}  // namespace

std::string TimeUtils::TimerFormat(double seconds) { return FormatSpan(ToMillis(seconds), TIMER_FORMAT); }

std::string TimeUtils::Format(double seconds) {
  // Longer than any countdown can be; the server's numbers may still say so.
  constexpr double MOST_SECONDS = 922'337'203'685;
  // Put as a negation so that NaN, which fails every comparison, ends here too.
  if (!(std::abs(seconds) <= MOST_SECONDS)) {
    return "--:--:--";
  }
  const int64_t millis = ToMillis(seconds);
  // The pattern is chosen by the same rounded value that is shown: 3599.9996 seconds become 3600
  // and take the pattern for hours, not the one for minutes.
  const double whole = static_cast<double>(millis) / 1000;
  std::string format;
  if (!GameLocalization::TryGetValue(whole >= SEC_IN_DAY    ? "TIMER_FORMAT_DAYS"
                                     : whole >= SEC_IN_HOUR ? "TIMER_FORMAT_HOURS"
                                                            : "TIMER_FORMAT_MINUTES",
                                     format)) {
    return FormatSpan(millis, TIMER_FORMAT);
  }
  try {
    // The pattern is a translator's text and may be malformed; the countdown is then shown in the
    // fixed format.
    return FormatSpan(millis, format);
  } catch (const FormatError& error) {
    Debug::LogWarning("The countdown format \"{0}\" can't be used: {1}", format, error.what());
    return FormatSpan(millis, TIMER_FORMAT);
  }
}

std::string TimeUtils::DateFormat(int64_t seconds, std::string_view format) {
  constexpr int64_t YEAR_1 = -62'135'596'800;
  constexpr int64_t YEAR_10000 = 253'402'300'800;
  // Within these bounds `seconds * 1000` can't overflow. The upper bound is itself the first
  // second that is too late.
  if (seconds < YEAR_1 || seconds >= YEAR_10000) {
    throw std::out_of_range("no date: " + std::to_string(seconds) + " seconds since 1970");
  }
  return FormatDate(seconds * 1000, format, Culture::Provider()->GetCulture());
}

std::string TimeUtils::DateTimeFormat(uint64_t milliseconds) {
  // The division drops the part of a second and brings each `uint64_t` into the range of
  // `int64_t`. A moment after the year 9999 still throws in `DateFormat`.
  return DateFormat(static_cast<int64_t>(milliseconds / 1000), DATE_TIME_FORMAT);
}

int64_t TimeUtils::UnixTimestamp() { return UnixTimestampMilliseconds() / 1000; }
int64_t TimeUtils::UnixTimestampMilliseconds() { return Time::UtcMillis(); }
