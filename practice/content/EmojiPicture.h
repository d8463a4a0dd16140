#pragma once

#include <string>
#include <vector>

namespace practice {

/// The emoji side by side, each in a square of this size, as a PNG. From any thread.
std::string DrawEmoji(const std::vector<std::string>& emoji, int size);

}  // namespace practice
