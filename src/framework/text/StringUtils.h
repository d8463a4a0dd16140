#pragma once

#include <cstdint>
#include <string>

class Pattern;

/// Numbers as players read them, and what texts are searched for.
namespace StringUtils {

/// Four places and a letter for the thousands: "999", "1.23K", "123M", "-1.5K".
std::string GetShortNumberString(double value, bool asInt = false);
/// Whole, and shortened only from a hundred thousand up: "99999", "100K", "2B".
std::string GetShortNumberString2(double value);
/// Whole, with spaces between the thousands that don't break a line: "1 234 568".
std::string GetNumberStringWithSpaces(double value);
/// "12 345/200K"
std::string GetBarValueString(double current, double total);
/// From 1 to 6; "?" for all others.
std::string GetRomanNumber(uint32_t value);

/// A tag of a translated text, "$(key)$"; group 1 is its key.
extern const Pattern TAG_REGEXP;
extern const Pattern EMAIL_REGEXP;

}  // namespace StringUtils
