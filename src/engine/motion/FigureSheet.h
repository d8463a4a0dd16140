#pragma once

#include <string>
#include <vector>

#include "engine/draw/PictureSource.h"
#include "engine/Geometry.h"

/// The parts of a figure, drawn side by side into one picture, so that they come to the screen together.
class FigureSheet final : public PictureSource {
 public:
  /// `shared`: what stands before each drawing, such as its styles and colours. `scale`: how many pixels one
  /// of their units takes.
  FigureSheet(std::string shared, float scale) : _shared(std::move(shared)), _scale(scale) {}

  /// The elements of an SVG file, cut to a box of its page. Equal ones are drawn once.
  size_t Add(std::string drawing, const Rect& box);
  /// After the last one. False if they are too large.
  bool Arrange();
  /// In shares of the sheet, from its lower left.
  Rect PlaceOf(size_t drawing) const;

  bool IsScalable() const override { return true; }
  Bitmap Draw(int toWidth, int toHeight) const override;

 private:
  struct Drawing {
    std::string elements;
    Rect box;
    /// On the sheet; y runs down.
    Rect place;
  };
  /// Drawings that stand beside each other, up to where the next row begins.
  struct Row {
    std::vector<size_t> drawings;
    float top, bottom;
  };
  void DrawOne(const Drawing& drawing, void* cairo) const;

  std::string _shared;
  float _scale;
  std::vector<Drawing> _drawings;
  std::vector<Row> _rows;
};
