#pragma once

#include <cairo.h>

#include "engine/draw/Bitmap.h"

/// Pixels that Cairo draws into.
class CairoBitmap {
 public:
  CairoBitmap(int width, int height)
      : _surface(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height)),
        _context(cairo_create(_surface)) {}
  explicit CairoBitmap(const Bitmap& bitmap);
  ~CairoBitmap() {
    cairo_destroy(_context);
    cairo_surface_destroy(_surface);
  }
  CairoBitmap(const CairoBitmap&) = delete;

  cairo_surface_t* Surface() const { return _surface; }
  cairo_t* Context() const { return _context; }
  Bitmap ToBitmap() const;

 private:
  cairo_surface_t* _surface;
  cairo_t* _context;
};
