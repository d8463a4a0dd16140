#pragma once

#include <set>
#include <string>
#include <tuple>
#include <vector>

#include "engine/draw/GlyphCache.h"
#include "engine/draw/LastingPictures.h"
#include "engine/draw/Painter.h"
#include "engine/draw/PaintList.h"
#include "engine/draw/PictureCache.h"

/// What a painter has gathered so far, and what holds for the next thing that it paints.
struct Painter::Frame {
  struct State {
    Affine transform;
    Color tint;  // with the alpha
    float grey = 0;
    float glow = 0;
    int clip = 0;
    Ref<Texture> mainTexture;
    float shine = -1;
    bool isDrawnOnce = false;
    bool isExpected = false;
  };

  /// A span of a picture along one axis: from `a0` to `a1` of the rectangle stands what lies from `t0` to
  /// `t1` in the sprite.
  struct Span {
    float a0, a1, t0, t1;
  };

  void Begin(Vector2 screen);
  /// How many pixels a unit takes along each axis.
  Vector2 PixelsPerUnit() const;
  /// Fills in colour, grey and glow as the state has them.
  PaintVertex Corner(Vector2 screen, const Color& color) const;
  /// Where a picture stands that is seen with so many pixels for one of its own.
  TexturePlace Find(Texture& texture, Vector2 scale);
  void AddPicture(Texture& texture, const Rect& part, const Rect& rect, const PictureStyle& style,
                  const Sprite::Border& border, Blend blend);

  PaintList list;
  TexturePages pages;
  PictureCache pictures{pages};
  LastingPictures lasting;
  GlyphCache letters{pages};
  /// A text that is changing its size can be sharper in one more frame.
  bool wantsFrame = false;
  State state;
  std::vector<State> saved;
  /// Whose letters have been drawn ahead: font, scale, size, outline and that of the shadow.
  std::set<std::tuple<std::string, float, float, float, float>> expectedStyles;
  // Kept for their memory.
  std::vector<Span> columns;
  std::vector<Span> rows;
  std::vector<PaintVertex> corners;
};
