/*
 * Lends a bitmap's own memory to Cairo, so what is drawn lands in it without a copy. The byte
 * order is changed on entry and changed back by Take.
 */
#include "engine/draw/CairoBitmap.h"

#include <utility>

namespace {

/// Cairo's pixels are numbers with alpha on top and blue below; ours are bytes from red to alpha.
void SwapRedAndBlue(Bitmap& bitmap) {
  for (uint32_t& pixel : bitmap.pixels) {
    // Green and alpha stay: 0x80112233 becomes 0x80332211, and a second call restores it.
    pixel = (pixel & 0xff00ff00u) | (pixel & 0xffu) << 16 | (pixel >> 16 & 0xffu);
  }
}

}  // namespace

CairoBitmap::CairoBitmap(Bitmap bitmap) : _bitmap(std::move(bitmap)) {
  SwapRedAndBlue(_bitmap);
  _surface = Rows(0, _bitmap.height);
  _context = cairo_create(_surface);
}

CairoBitmap::~CairoBitmap() { Close(); }

cairo_surface_t* CairoBitmap::Rows(int first, int count) {
  auto* pixels = reinterpret_cast<unsigned char*>(_bitmap.Row(first));
  return cairo_image_surface_create_for_data(pixels, CAIRO_FORMAT_ARGB32, _bitmap.width, count,
                                             4 * _bitmap.width);
}

void CairoBitmap::Close() {
  cairo_destroy(std::exchange(_context, nullptr));
  cairo_surface_destroy(std::exchange(_surface, nullptr));
}

Bitmap CairoBitmap::Take() {
  // Cairo has to let go of the memory before the pixels change and move away.
  Close();
  SwapRedAndBlue(_bitmap);
  return std::move(_bitmap);
}
