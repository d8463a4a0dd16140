#pragma once

#include <concepts>
#include <cstdint>
#include <string>
#include <string_view>

/// Durations and dates, as the server sends them and as players read them. A countdown itself is a
/// `BackTime`.
namespace TimeUtils {

inline constexpr float SEC_ONE = 1;
inline constexpr float MS_IN_SEC = 1000;
inline constexpr float SEC_IN_MINUTE = 60;
inline constexpr float SEC_IN_HOUR = 3600;
inline constexpr float SEC_IN_DAY = 86400;

inline constexpr const char* DATE_TIME_FORMAT = "dd MMMM yyyy, HH:mm";
inline constexpr const char* DATE_FORMAT = "dd.MM.yyyy";
inline constexpr const char* TIMER_FORMAT = "hh':'mm':'ss";
inline constexpr const char* TIMER_FORMAT_24 = "HH':'mm':'ss";
inline constexpr const char* ONLY_SECONDS_TIMER_FORMAT = "ss";

template <std::integral T>
constexpr float MsToSec(T ms) {
  return static_cast<float>(ms) / MS_IN_SEC;
}
template <std::integral T>
constexpr float SecToMs(T sec) {
  return static_cast<float>(sec) * MS_IN_SEC;
}

/// "01:02:03", without whole days.
std::string TimerFormat(double seconds);
/// A countdown in the player's language, by its largest part: "2d 3h", "3:04:05", "04:05".
std::string Format(double seconds);

/// A moment in seconds since 1970, in the device's time zone and the player's language. Throws
/// `std::out_of_range` outside of the years 1 to 9999.
std::string DateFormat(int64_t seconds, std::string_view format = DATE_FORMAT);
/// The same in milliseconds, with the time of the day.
std::string DateTimeFormat(uint64_t milliseconds);

/// Since 1970, by the device's clock.
int64_t UnixTimestamp();
int64_t UnixTimestampMilliseconds();

}  // namespace TimeUtils
