#pragma once

#include <cstdint>
#include <optional>
#include <string_view>

namespace bank {

/// A moment as services write it: "2026-12-23", "2026-12-23T08:00:00.123Z", "2026-12-23 10:00:00+02:00". In
/// milliseconds since 1970; without an offset it is local time. None for any other text.
std::optional<int64_t> ParseMoment(std::string_view text);

}  // namespace bank
