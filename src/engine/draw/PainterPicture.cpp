/*
 * Cuts a picture into textured quads for the frame's paint list. Each axis is first described by
 * spans that pair a share of the rectangle with a share of the sprite; wrapping or slicing makes
 * them, mirroring and a straight fill rework them, and each row crossed with each column gives one
 * quad. Shadow, turn and streak change the state on the way, and it is put back before returning.
 * `columns` and `rows` belong to the frame, so the shadow, which runs through the same function,
 * must be finished before the picture fills them.
 */
#include <algorithm>
#include <cmath>

#include "engine/draw/PainterFrame.h"

namespace {

using Span = Painter::Frame::Span;

/// A picture that is repeated more often is stretched instead: nobody would see it.
constexpr float MAX_REPEATS = 512;

/// From `begin` on `length` sprites' lengths of a texture that goes on as it wraps.
void Wrapped(std::vector<Span>& spans, float begin, float length, WrapMode wrap) {
  spans.clear();
  const float end = begin + length;
  // One span does if no edge of the texture is crossed. A length of 0 also ends here, before
  // `place` would divide by it.
  if ((begin >= 0 && end <= 1) || length <= 0 || length > MAX_REPEATS) {
    spans.push_back({0, 1, std::clamp(begin, 0.0f, 1.0f), std::clamp(end, 0.0f, 1.0f)});
    return;
  }
  const auto place = [&](float at) { return (at - begin) / length; };
  // Beyond the sprite its edge is drawn out: `begin` -0.5 and `length` 2 give the first edge up to
  // 0.25, the sprite up to 0.75 and the last edge up to 1.
  if (wrap == WrapMode::CLAMP) {
    const float first = std::clamp(0.0f, begin, end);
    const float last = std::clamp(1.0f, begin, end);
    if (begin < 0) {
      spans.push_back({0, place(first), 0, 0});
    }
    if (first < last) {
      spans.push_back({place(first), place(last), first, last});
    }
    if (end > 1) {
      spans.push_back({place(last), 1, 1, 1});
    }
    return;
  }
  // One span for each copy that is touched: 2.5 lengths from 0 end at 0.4, 0.8 and 1, the last
  // with half the sprite.
  for (float whole = std::floor(begin); whole < end; ++whole) {
    const float from = std::max(begin, whole);
    const float to = std::min(end, whole + 1);
    // `fmod` keeps the sign, -1 for -1, so comparing with 0 finds the odd copies below 0 too.
    const bool isMirrored = wrap == WrapMode::MIRROR && std::fmod(whole, 2.0f) != 0;
    const float t0 = isMirrored ? whole + 1 - from : from - whole;
    const float t1 = isMirrored ? whole + 1 - to : to - whole;
    spans.push_back({place(from), place(to), t0, t1});
  }
}

/// The outer ones keep their size, in shares of the rectangle and of the sprite.
void Sliced(std::vector<Span>& spans, float low, float high, float length, float natural) {
  const float room = std::max(low + high, 1e-3f);
  // Edges that don't fit shrink together: two of 20 in a length of 30 take 15 each, and the
  // middle, left without width, is erased below.
  const float fit = std::min(1.0f, length / room);
  const float a0 = low * fit / length;
  const float a1 = 1 - high * fit / length;
  spans = {
      {0, a0, 0, low / natural}, {a0, a1, low / natural, 1 - high / natural}, {a1, 1, 1 - high / natural, 1}};
  std::erase_if(spans, [](const Span& span) { return span.a1 <= span.a0; });
}

/// Leaves what lies between `from` and `to` of the rectangle.
void Trim(std::vector<Span>& spans, float from, float to) {
  for (Span& span : spans) {
    const Span whole = span;
    span.a0 = std::clamp(whole.a0, from, to);
    span.a1 = std::clamp(whole.a1, from, to);
    // The picture is cut, not squeezed: keeping 0 to 0.25 of a span {0, 1, 0, 1} leaves {0, 0.25,
    // 0, 0.25}. Spans wholly outside collapse to no width and are erased.
    const auto picture = [&](float at) {
      return std::lerp(whole.t0, whole.t1, (at - whole.a0) / (whole.a1 - whole.a0));
    };
    span.t0 = picture(span.a0);
    span.t1 = picture(span.a1);
  }
  std::erase_if(spans, [](const Span& span) { return !(span.a1 > span.a0); });
}

void Mirror(std::vector<Span>& spans) {
  for (Span& span : spans) {
    // The sprite's ends swap so that `a0` stays below `a1`: {0, 0.2, 0, 0.4} becomes {0.8, 1, 0.4,
    // 0}.
    span = {1 - span.a1, 1 - span.a0, span.t1, span.t0};
  }
}

}  // namespace

void Painter::Frame::AddPicture(Texture& own, const Rect& ownPart, const Rect& rect,
                                const PictureStyle& style, const Sprite::Border& border, Blend blend) {
  // Asked as a negation, so that a NaN in size or fill returns as well.
  if (!(rect.width > 0 && rect.height > 0 && style.fill > 0) || ownPart.width <= 0 || ownPart.height <= 0) {
    return;
  }
  const Ref<Texture> replaced = state.mainTexture;
  Texture& texture = replaced ? *replaced : own;
  const Rect part = replaced ? Rect{0, 0, texture.Size().x, texture.Size().y} : ownPart;
  const State before = state;

  if (style.shade > 0 && blend == Blend::OVER) {
    // Its own shape in black, a little lower.
    PictureStyle shadow = style;
    // Without this the inner call would cast a shadow of its own, and so on without end.
    shadow.shade = 0;
    shadow.isSilhouette = true;
    shadow.color = {0, 0, 0, style.color.a * style.shade};
    // Taken before the turn, which the inner call makes about the lowered middle: a turned
    // picture's shadow is still moved straight down.
    const float drop = std::clamp(rect.height * 0.03f, 1.0f, 4.0f);
    state.shine = -1;
    AddPicture(texture, part, {rect.x, rect.y - drop, rect.width, rect.height}, shadow, border, blend);
    state = before;
  }
  if (style.turn != 0) {
    const Vector2 middle = rect.Center();
    state.transform =
        state.transform * Affine::Of(middle, style.turn, {1, 1}) * Affine::Of(-middle, 0, {1, 1});
  }

  const Vector2 pixels = PixelsPerUnit();
  Vector2 scale = pixels;  // pixels of the screen for one of the texture
  switch (style.mode) {
    case PictureStyle::Mode::STRETCHED:
      Wrapped(columns, style.part.x, style.part.width, texture.WrapX());
      Wrapped(rows, style.part.y, style.part.height, texture.WrapY());
      // 50 pixels of a texture across 200 units, at one screen pixel a unit, give a scale of 4.
      // The other modes keep one texture pixel to a unit.
      scale = pixels * Vector2{rect.width / (part.width * std::max(style.part.width, 1e-3f)),
                               rect.height / (part.height * std::max(style.part.height, 1e-3f))};
      break;
    case PictureStyle::Mode::SLICED:
      Sliced(columns, border.left, border.right, rect.width, part.width);
      Sliced(rows, border.bottom, border.top, rect.height, part.height);
      break;
    case PictureStyle::Mode::TILED:
      Wrapped(columns, 0, rect.width / part.width, WrapMode::REPEAT);
      Wrapped(rows, 0, rect.height / part.height, WrapMode::REPEAT);
      break;
  }
  if (style.isMirrored) {
    Mirror(columns);
  }
  if (style.isFlipped) {
    Mirror(rows);
  }
  const float fill = std::min(style.fill, 1.0f);
  // About the fill only; `style.isRound`, the cut to an ellipse, is separate and becomes `radius`
  // below.
  const bool isRound = style.fillFrom == FillFrom::CLOCKWISE || style.fillFrom == FillFrom::COUNTERCLOCKWISE;
  if (fill < 1 && !isRound) {
    const bool isUpright = style.fillFrom == FillFrom::BOTTOM || style.fillFrom == FillFrom::TOP;
    const bool isFromEnd = style.fillFrom == FillFrom::RIGHT || style.fillFrom == FillFrom::TOP;
    // Comes after mirroring, so `fillFrom` names a side of the rectangle, not of the picture.
    Trim(isUpright ? rows : columns, isFromEnd ? 1 - fill : 0, isFromEnd ? 1 : fill);
  }

  if (state.isExpected) {
    pictures.Expect(texture, texture.Size().x * scale.x, texture.Size().y * scale.y);
    state = before;
    return;
  }
  const TexturePlace place = Find(texture, scale);
  if (place.page < 0) {
    state = before;
    return;
  }
  const float radius = style.isRound ? std::min(rect.width * pixels.x, rect.height * pixels.y) / 2 : 0;
  // Reads transform and glow from the state when called, which lets the streak below reuse it with
  // other light.
  const auto paint = [&](int clip, Shape shape, const Color& color) {
    for (const Span& row : rows) {
      for (const Span& column : columns) {
        const auto corner = [&](float ax, float ay, float tx, float ty) {
          const Vector2 at{rect.x + ax * rect.width, rect.y + ay * rect.height};
          PaintVertex made = Corner(state.transform(at), color);
          made.u = std::lerp(place.u0, place.u1, (part.x + tx * part.width) / texture.Size().x);
          // `v` runs against y: the sprite's lower edge takes the `v1` end.
          made.v = std::lerp(place.v1, place.v0, (part.y + ty * part.height) / texture.Size().y);
          made.shape = shape;
          // From -1 to 1 over the whole rectangle, not over the single quad, so that a sliced or
          // tiled picture is rounded as one.
          made.halfWidth = 2 * ax - 1;
          made.halfHeight = 2 * ay - 1;
          made.radius = radius;
          return made;
        };
        const PaintVertex quad[] = {
            corner(column.a0, row.a0, column.t0, row.t0), corner(column.a1, row.a0, column.t1, row.t0),
            corner(column.a1, row.a1, column.t1, row.t1), corner(column.a0, row.a1, column.t0, row.t1)};
        list.AddPolygon(quad, place.page, clip, blend);
      }
    }
  };

  const int clip = blend == Blend::OVER ? state.clip : -1;
  const Shape shape = style.isSilhouette ? Shape::SILHOUETTE : Shape::PICTURE;
  if (fill < 1 && isRound) {
    // A sector is what two half planes through the middle have in common; more than half a circle takes two.
    const float direction = style.fillFrom == FillFrom::CLOCKWISE ? -1.0f : 1.0f;
    // Longer than the diagonal, so that only the clip's edge through the middle ever cuts the
    // picture.
    const float reach = 2 * (rect.width + rect.height);
    const auto half = [&](int outer, float degrees) {
      // To the left of a ray that leaves the middle at so many degrees from the top.
      return list.AddClip(outer, state.transform * Affine::Of(rect.Center(), degrees, {1, 1}),
                          {-reach, -reach, reach, 2 * reach}, {});
    };
    const auto sector = [&](float from, float degrees) {
      const float begin = style.fillStart + direction * from;
      const float end = begin + direction * degrees;
      // The right of a ray is the left of its opposite, hence the 180. A clockwise quarter from
      // the top is what lies left of 180 and left of -90: the upper right.
      const int side = half(std::max(clip, 0), direction > 0 ? begin : begin + 180);
      paint(degrees >= 180 ? side : half(side, direction > 0 ? end + 180 : end), shape, style.color);
    };
    sector(0, std::min(fill * 360, 180.0f));
    // A fill of 0.75 paints 180 degrees, then the 90 that follow.
    if (fill > 0.5f) {
      sector(180, fill * 360 - 180);
    }
  } else {
    paint(clip, shape, style.color);
  }

  if (state.shine >= 0 && state.shine <= 1 && blend == Blend::OVER) {
    // A slanting streak of light in the picture's shape, from beyond its left edge to beyond its right one.
    const float width = rect.width * 0.4f;
    const float lean = rect.height * 0.4f;
    // For 100 by 50 the streak is 40 wide, leans by 20 and travels 160: its foot starts 60 left of
    // the picture and ends at the right edge.
    const float travel = lean + width + rect.width;
    const Affine slant{1, 0, 0.4f, 1, rect.x - lean - width + state.shine * travel, rect.y};
    // Softness of half the width from both sides leaves full light only along the streak's middle.
    state.clip =
        list.AddClip(state.clip, state.transform * slant, {0, 0, width, rect.height}, {width / 2, 0});
    state.glow = 1;
    state.shine = -1;
    paint(state.clip, Shape::SILHOUETTE, WHITE.WithAlpha(0.6f * style.color.a));
  }
  state = before;
}
