#pragma once

#include <cairo.h>

#include "engine/draw/Bitmap.h"

/// Pixels that Cairo draws into.
class CairoBitmap {
 public:
  CairoBitmap(int width, int height) : CairoBitmap(Bitmap(width, height)) {}
  /// With something in it already.
  explicit CairoBitmap(Bitmap bitmap);
  ~CairoBitmap();
  CairoBitmap(const CairoBitmap&) = delete;

  cairo_surface_t* Surface() const { return _surface; }
  cairo_t* Context() const { return _context; }
  const Bitmap& Pixels() const { return _bitmap; }
  /// Ends the drawing.
  Bitmap Take();

  /// A surface over some rows, so that several threads can draw into one picture.
  cairo_surface_t* Rows(int first, int count);

 private:
  void Close();

  Bitmap _bitmap;
  cairo_surface_t* _surface;
  cairo_t* _context;
};
