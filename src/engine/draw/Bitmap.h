#pragma once

#include <cstdint>
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// Pixels in memory: rows from the top, four bytes each (red, green, blue, alpha), colours premultiplied.
struct Bitmap {
  int width = 0;
  int height = 0;
  std::vector<uint32_t> pixels;

  Bitmap() = default;
  Bitmap(int width, int height)
      : width(width), height(height), pixels(static_cast<size_t>(width) * static_cast<size_t>(height)) {}
  bool IsEmpty() const { return pixels.empty(); }
  uint32_t* Row(int y) { return pixels.data() + static_cast<size_t>(y) * static_cast<size_t>(width); }
  const uint32_t* Row(int y) const {
    return pixels.data() + static_cast<size_t>(y) * static_cast<size_t>(width);
  }

  std::string ToPng() const;
  /// False if the file can't be written.
  bool SavePng(const std::filesystem::path& path) const;
};
