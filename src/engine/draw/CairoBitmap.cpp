#include "engine/draw/CairoBitmap.h"

#include <cstring>

namespace {

/// Cairo's pixels are numbers with alpha on top and blue below; ours are bytes from red to alpha.
uint32_t SwapRedAndBlue(uint32_t pixel) {
  return (pixel & 0xff00ff00u) | (pixel & 0xffu) << 16 | (pixel >> 16 & 0xffu);
}

}  // namespace

CairoBitmap::CairoBitmap(const Bitmap& bitmap) : CairoBitmap(bitmap.width, bitmap.height) {
  unsigned char* data = cairo_image_surface_get_data(_surface);
  const int stride = cairo_image_surface_get_stride(_surface);
  for (int y = 0; data && y < bitmap.height; ++y) {
    auto* row = reinterpret_cast<uint32_t*>(data + static_cast<ptrdiff_t>(y) * stride);
    for (int x = 0; x < bitmap.width; ++x) {
      row[x] = SwapRedAndBlue(bitmap.Row(y)[x]);
    }
  }
  cairo_surface_mark_dirty(_surface);
}

Bitmap CairoBitmap::ToBitmap() const {
  cairo_surface_flush(_surface);
  const unsigned char* data = cairo_image_surface_get_data(_surface);
  if (!data) {
    return {};
  }
  Bitmap bitmap(cairo_image_surface_get_width(_surface), cairo_image_surface_get_height(_surface));
  const int stride = cairo_image_surface_get_stride(_surface);
  for (int y = 0; y < bitmap.height; ++y) {
    const auto* row = reinterpret_cast<const uint32_t*>(data + static_cast<ptrdiff_t>(y) * stride);
    for (int x = 0; x < bitmap.width; ++x) {
      bitmap.Row(y)[x] = SwapRedAndBlue(row[x]);
    }
  }
  return bitmap;
}
