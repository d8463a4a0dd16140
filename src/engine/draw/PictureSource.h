#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/draw/Bitmap.h"

/// Draws a picture at any size.
class PictureSource {
 public:
  virtual ~PictureSource() = default;

  /// The natural size.
  int width = 0;
  int height = 0;

  /// Worth drawing anew for each size, since it gets sharper.
  virtual bool IsScalable() const = 0;
  /// One of many that follow each other, so that a size near the right one will do.
  virtual bool IsPassing() const { return false; }
  /// From any thread.
  virtual Bitmap Draw(int toWidth, int toHeight) const = 0;
  /// The pixels behind it, if it has any; they may be written to.
  virtual Bitmap* Pixels() { return nullptr; }

  static std::unique_ptr<PictureSource> OfPixels(Bitmap bitmap);
  /// From the bytes of an SVG, PNG, JPEG or the like. None if they can't be read; `fault` tells why.
  static std::unique_ptr<PictureSource> Read(std::string_view bytes, std::string& fault);
  /// An SVG that is known to be sound: only its size is read now, the rest by the thread that draws it first.
  /// None if its head doesn't tell the size plainly.
  static std::unique_ptr<PictureSource> ReadLater(std::string_view svg);
  /// One sign of the colour emoji font. None if the font lacks it.
  static std::unique_ptr<PictureSource> OfEmoji(const std::string& emoji);

  /// No picture is larger.
  static constexpr int MAX_SIZE = 8192;
};
