#pragma once

#include <cstdint>
#include <string>

/// A moment, in milliseconds since 1970, as "2024-03-05T14:07:09", whatever the device's language and zone.
/// Each record has some, so it is quick.
std::string UtcText(int64_t unixMillis);
