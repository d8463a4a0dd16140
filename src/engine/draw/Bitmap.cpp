/*
 * Encodes the pixels as PNG from a copy, since CairoBitmap changes the colour order of what it
 * holds, and saves them through WholeFile, whose empty answer counts as success.
 */
#include "engine/draw/Bitmap.h"

#include <cairo.h>

#include "engine/draw/CairoBitmap.h"
#include "engine/io/WholeFile.h"

std::string Bitmap::ToPng() const {
  std::string bytes;
  const CairoBitmap copy(*this);
  cairo_surface_write_to_png_stream(
      copy.Surface(),
      [](void* target, const unsigned char* data, unsigned length) {
        static_cast<std::string*>(target)->append(reinterpret_cast<const char*>(data), length);
        return CAIRO_STATUS_SUCCESS;
      },
      &bytes);
  return bytes;
}

bool Bitmap::SavePng(const std::filesystem::path& path) const {
  return WholeFile::Write(path, ToPng()).empty();
}
