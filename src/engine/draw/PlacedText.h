#pragma once

#include <pango/pango.h>

#include <vector>

#include "engine/draw/Sprite.h"
#include "engine/Geometry.h"

/// A laid-out text as it is drawn. Places are seen from the upper left of the box, y down.
struct PlacedText {
  struct Letter {
    PangoFont* font;
    PangoGlyph glyph;
    /// On the line that letters stand on.
    Vector2 place;
    /// Of the line, for colours that run over.
    float top, bottom;
    /// Given by a tag; else the text's own counts.
    bool hasColor;
    Color color;
  };
  /// Under or through letters.
  struct Stroke {
    Rect rect;
    bool hasColor;
    Color color;
  };
  struct InlineSprite {
    Ref<Sprite> sprite;
    Rect rect;
  };
  std::vector<Letter> letters;
  std::vector<Stroke> strokes;
  std::vector<InlineSprite> sprites;

  /// The scale at which the letters were drawn last, and the one that was asked for last: a text that is just
  /// growing keeps its letters until it rests.
  mutable float drawnScale = 0;
  mutable float askedScale = 0;
};
