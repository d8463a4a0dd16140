/*
 * Packs pictures, scaled down, into sheets of COLUMNS by ROWS and prints which names each sheet
 * holds. Add saves a sheet when it is full; the caller has to call Finish after the last picture,
 * or a sheet begun is lost.
 */
#include "tests/gallery/Sheets.h"

#include <cstdio>

namespace {

/// The mean of a square of pixels.
uint32_t Mean(const Bitmap& picture, int left, int top, int size) {
  // Each byte of a pixel is summed apart, so channels don't spill into each other. The mean is
  // rounded down: 10, 20, 30 and 41 give 101 / 4 = 25. The sums hold for squares up to 4104 wide.
  uint32_t sums[4] = {};
  for (int y = top; y < top + size; ++y) {
    for (int x = left; x < left + size; ++x) {
      for (int part = 0; part < 4; ++part) {
        sums[part] += picture.Row(y)[x] >> (8 * part) & 0xff;
      }
    }
  }
  const auto count = static_cast<uint32_t>(size * size);
  return sums[0] / count | sums[1] / count << 8 | sums[2] / count << 16 | sums[3] / count << 24;
}

}  // namespace

void Sheets::Add(const std::string& name, const Bitmap& picture) {
  // Rounded up, so the result is no wider than WIDTH: one pixel more than WIDTH already halves the
  // picture. Pixels left over at the right and bottom are dropped.
  const int shrink = (picture.width + WIDTH - 1) / WIDTH;
  const int width = picture.width / shrink;
  const int height = picture.height / shrink;
  if (_names.empty()) {
    // The first picture sets the size of the sheet, so the pictures of one sheet must be equally
    // large.
    _sheet = Bitmap(width * COLUMNS, height * ROWS);
  }
  const int left = static_cast<int>(_names.size()) % COLUMNS * width;
  const int top = static_cast<int>(_names.size()) / COLUMNS * height;
  for (int y = 0; y < height; ++y) {
    for (int x = 0; x < width; ++x) {
      _sheet.Row(top + y)[left + x] = Mean(picture, x * shrink, y * shrink, shrink);
    }
  }
  _names.push_back(name);
  if (_names.size() == COLUMNS * ROWS) {
    Finish();
  }
}

void Sheets::Finish() {
  if (_names.empty()) {
    return;
  }
  // Rows begun, rounded up. The unused ones are at the end of the pixels, so cutting the tail
  // leaves the rest in place.
  const int used = (static_cast<int>(_names.size()) + COLUMNS - 1) / COLUMNS;
  _sheet.height = _sheet.height / ROWS * used;
  _sheet.pixels.resize(static_cast<size_t>(_sheet.width) * static_cast<size_t>(_sheet.height));
  const std::string file = "sheet-" + std::to_string(++_count) + ".png";
  _sheet.SavePng(_folder / file);
  std::printf("%s:", file.c_str());
  for (const std::string& name : _names) {
    std::printf(" %s", name.c_str());
  }
  std::printf("\n");
  _names.clear();
}
