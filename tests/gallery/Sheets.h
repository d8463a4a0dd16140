#pragma once

#include <filesystem>
#include <string>
#include <vector>

#include "engine/draw/Bitmap.h"

/// Small versions of many pictures side by side, to look over all at once.
class Sheets {
 public:
  explicit Sheets(std::filesystem::path folder) : _folder(std::move(folder)) {}

  void Add(const std::string& name, const Bitmap& picture);
  /// Writes what is left.
  void Finish();

 private:
  static constexpr int COLUMNS = 3;
  static constexpr int ROWS = 4;
  static constexpr int WIDTH = 427;

  std::filesystem::path _folder;
  Bitmap _sheet;
  std::vector<std::string> _names;
  int _count = 0;
};
