#pragma once

#include <limits>
#include <string>
#include <string_view>

/// A program's version: "1.2.3-rc".
struct Version {
  /// Throws `std::invalid_argument` for a text without numbers in the form "1.2".
  static Version Parse(std::string_view text);

  std::string ToString() const;

  // NaN where it isn't set.
  float Major = std::numeric_limits<float>::quiet_NaN();
  float Minor = std::numeric_limits<float>::quiet_NaN();
  float Patch = std::numeric_limits<float>::quiet_NaN();
  /// What isn't a number.
  std::string Meta;
};
