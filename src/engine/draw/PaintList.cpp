/*
 * Gathers polygons and meshes into vertices, 16-bit indices and batches, using few batches while
 * keeping the order of what overlaps. Clear comes first in a frame, as it makes clip 0, the
 * screen. What a clip touches goes through Cut, from the inner clip to the outer ones. The rest
 * reaches AddVertices, which picks a batch; its caller then adds the indices and calls TakeIndices
 * before anything else is added. The end of a layer may move its triangles to a second list, drawn
 * ahead, and leave one rectangle in their place.
 */
#include "engine/draw/PaintList.h"

#include <algorithm>
#include <cmath>
#include <cstring>

namespace {

// Indices have 16 bits and count from the first vertex of their batch, so a batch can't reach
// further than this.
constexpr size_t MAX_VERTICES = 65536;
/// That a rectangle has at most when a few others have cut it.
constexpr size_t USUAL_CORNERS = 16;
/// What takes less of the screen is sooner drawn with the rest than by another call.
constexpr float LARGE = 1.0f / 16;
/// Of what something new may be drawn before: more would take longer to look through than another call.
constexpr uint32_t PASSED_INDICES = 200;

uint8_t Mix(uint8_t from, uint8_t to, float share) {
  // The difference is an int and may be negative; 0.5 makes the cast round to the nearest: from
  // 200 to 100 at 0.25 gives 175.
  return static_cast<uint8_t>(static_cast<float>(from) + static_cast<float>(to - from) * share + 0.5f);
}

PaintVertex Mix(const PaintVertex& from, const PaintVertex& to, float share) {
  PaintVertex mixed = from;
  mixed.x += (to.x - from.x) * share;
  mixed.y += (to.y - from.y) * share;
  mixed.u += (to.u - from.u) * share;
  mixed.v += (to.v - from.v) * share;
  mixed.halfWidth += (to.halfWidth - from.halfWidth) * share;
  mixed.halfHeight += (to.halfHeight - from.halfHeight) * share;
  mixed.r = Mix(from.r, to.r, share);
  mixed.g = Mix(from.g, to.g, share);
  mixed.b = Mix(from.b, to.b, share);
  mixed.a = Mix(from.a, to.a, share);
  return mixed;
}

/// Parts a polygon by a line; `distance` is positive on the inner side.
template <class Distance>
void Part(const std::vector<PaintVertex>& polygon, Distance distance, std::vector<PaintVertex>& inner,
          std::vector<PaintVertex>* outer) {
  inner.clear();
  for (size_t i = 0; i < polygon.size(); ++i) {
    const PaintVertex& here = polygon[i];
    const PaintVertex& next = polygon[(i + 1) % polygon.size()];
    const float atHere = distance(here);
    const float atNext = distance(next);
    if (atHere >= 0) {
      inner.push_back(here);
    }
    if (outer && atHere <= 0) {
      outer->push_back(here);
    }
    // A corner right on the line went to both sides above, so just true crossings add one. With
    // distances 3 and -1 the new corner lies 3 / 4 of the way along. Both sides get the same
    // corner, so no gap opens between them.
    if ((atHere > 0 && atNext < 0) || (atHere < 0 && atNext > 0)) {
      inner.push_back(Mix(here, next, atHere / (atHere - atNext)));
      if (outer) {
        outer->push_back(inner.back());
      }
    }
  }
}

Rect BoundsOf(std::span<const PaintVertex> corners) {
  Vector2 min{corners[0].x, corners[0].y};
  Vector2 max = min;
  for (const PaintVertex& corner : corners) {
    min = {std::min(min.x, corner.x), std::min(min.y, corner.y)};
    max = {std::max(max.x, corner.x), std::max(max.y, corner.y)};
  }
  return Rect::Between(min, max);
}

float AreaOf(const PaintVertex& a, const PaintVertex& b, const PaintVertex& c) {
  return std::abs((b.x - a.x) * (c.y - a.y) - (c.x - a.x) * (b.y - a.y)) / 2;
}

Rect Around(const Affine& map, const Rect& rect) {
  const Vector2 corners[] = {map(rect.Min()), map({rect.Right(), rect.y}), map(rect.Max()),
                             map({rect.x, rect.Top()})};
  Vector2 min = corners[0];
  Vector2 max = min;
  for (const Vector2 corner : corners) {
    min = {std::min(min.x, corner.x), std::min(min.y, corner.y)};
    max = {std::max(max.x, corner.x), std::max(max.y, corner.y)};
  }
  return Rect::Between(min, max);
}

Rect Common(const Rect& a, const Rect& b) {
  const Vector2 min{std::max(a.x, b.x), std::max(a.y, b.y)};
  const Vector2 max{std::min(a.Right(), b.Right()), std::min(a.Top(), b.Top())};
  // Rectangles that lie apart give an empty one, not one of negative size: 0 to 10 and 20 to 30
  // become 20 to 20.
  return Rect::Between(min, {std::max(min.x, max.x), std::max(min.y, max.y)});
}

bool Covers(const Rect& outer, const Rect& inner) {
  return inner.x >= outer.x && inner.y >= outer.y && inner.Right() <= outer.Right() &&
         inner.Top() <= outer.Top();
}

}  // namespace

// Lends a polygon from the list's _spare and gives it back when the scope ends. Cut calls itself
// and needs several at once; this way their memory is used again instead of being allocated for
// each cut.
class PaintList::Lent {
 public:
  explicit Lent(PaintList& list) : _list(list) {
    if (list._spare.empty()) {
      _polygon.reserve(USUAL_CORNERS);
      return;
    }
    _polygon.swap(list._spare.back());
    list._spare.pop_back();
    _polygon.clear();
  }
  Lent(const Lent&) = delete;
  ~Lent() { _list._spare.push_back(std::move(_polygon)); }

  Polygon& operator*() { return _polygon; }

 private:
  PaintList& _list;
  Polygon _polygon;
};

void PaintList::Clear(Vector2 screen) {
  _screen = screen;
  _vertices.clear();
  _indices.clear();
  _batches.clear();
  _clips.clear();
  _aheadAreas.clear();
  const Rect all{0, 0, screen.x, screen.y};
  // What sticks out of the screen costs nothing: the graphics card cuts it.
  constexpr float FAR = 1e9f;
  // Stands for the screen: its bounds drop what lies outside, while the last rectangle, its
  // `whole`, is so large that what overlaps the screen is passed on uncut.
  _clips.push_back({-1, {}, all, {}, all, {-FAR, -FAR, 2 * FAR, 2 * FAR}});
}

int PaintList::AddClip(int outer, const Affine& toScreen, const Rect& rect, Vector2 softness) {
  Clip clip;
  clip.outer = outer;
  clip.toClip = toScreen.Inverse();
  clip.rect = rect;
  // At most half, so that the strips of two opposite sides can't overlap: a softness of 80 in a
  // width of 100 becomes 50. The rectangle must not have a negative size.
  clip.softness = {std::clamp(softness.x, 0.0f, rect.width / 2),
                   std::clamp(softness.y, 0.0f, rect.height / 2)};
  clip.bounds = Common(Around(toScreen, rect), ClipBounds(outer));
  // `whole` is where this clip neither cuts nor fades. It is set only if the map has no turn or
  // slant, as the box around a turned rectangle is larger than the rectangle.
  if (toScreen.b == 0 && toScreen.c == 0) {
    clip.whole = Around(toScreen, Rect::Between(rect.Min() + clip.softness, rect.Max() - clip.softness));
  }
  _clips.push_back(clip);
  return static_cast<int>(_clips.size()) - 1;
}

void PaintList::AddPolygon(std::span<const PaintVertex> corners, int page, int clip, Blend blend) {
  const Rect bounds = BoundsOf(corners);
  if (clip >= 0 && !bounds.Overlaps(ClipBounds(clip))) {
    return;
  }
  // A clip that leaves the polygon as it is gets skipped and the next outer one is tried, since
  // `whole` says nothing about those. Below 0 none is left.
  while (clip >= 0 && Covers(_clips[static_cast<size_t>(clip)].whole, bounds)) {
    clip = _clips[static_cast<size_t>(clip)].outer;
  }
  if (clip < 0) {
    Emit(corners, page, blend);
    return;
  }
  Lent polygon(*this);
  (*polygon).assign(corners.begin(), corners.end());
  Cut(*polygon, clip, page, blend);
}

void PaintList::Cut(Polygon& polygon, int clipNumber, int page, Blend blend) {
  if (clipNumber <= 0) {
    Emit(polygon, page, blend);
    return;
  }
  const Clip clip = _clips[static_cast<size_t>(clipNumber)];
  const auto x = [&clip](const PaintVertex& at) { return clip.toClip({at.x, at.y}).x; };
  const auto y = [&clip](const PaintVertex& at) { return clip.toClip({at.x, at.y}).y; };
  Lent lentInner(*this);
  Polygon& inner = *lentInner;
  const auto isInside = [](const Polygon& all, auto distance) {
    return std::ranges::all_of(all, [&](const PaintVertex& at) { return distance(at) >= 0; });
  };
  const auto keep = [&](auto distance) {
    if (!isInside(polygon, distance)) {
      Part(polygon, distance, inner, nullptr);
      polygon.swap(inner);
    }
  };
  // Measured in the clip's own coordinates, where its rectangle is upright even if it is turned on
  // the screen.
  keep([&](const PaintVertex& at) { return x(at) - clip.rect.x; });
  keep([&](const PaintVertex& at) { return clip.rect.Right() - x(at); });
  keep([&](const PaintVertex& at) { return y(at) - clip.rect.y; });
  keep([&](const PaintVertex& at) { return clip.rect.Top() - y(at); });
  if (polygon.size() < 3) {
    return;
  }
  if (clip.softness == Vector2{}) {
    Cut(polygon, clip.outer, page, blend);
    return;
  }

  const auto fade = [](float inside, float softness) {
    return softness > 0 ? std::clamp(inside / softness, 0.0f, 1.0f) : 1.0f;
  };
  // Fading is linear only within each strip, so the polygon is parted where the strips end: left and right,
  // below and above.
  const auto paint = [&](auto& self, Polygon& part, int end) -> void {
    // Ends 0 to 3 are left, right, below and above. The distance is negative within a strip: with
    // a width of 100 and a softness of 10, x = 95 gives 100 - 95 - 10 = -5 at the right end.
    for (; end < 4; ++end) {
      const float soft = end < 2 ? clip.softness.x : clip.softness.y;
      const auto distance = [&](const PaintVertex& at) {
        const float inside = end < 2 ? x(at) - clip.rect.x : y(at) - clip.rect.y;
        const float length = end < 2 ? clip.rect.width : clip.rect.height;
        return (end % 2 == 0 ? inside : length - inside) - soft;
      };
      if (soft > 0 && !isInside(part, distance)) {
        Lent outer(*this);
        Part(part, distance, inner, &*outer);
        // Swapped before the call below, since that one writes to the same `inner`. The strip goes
        // on with the next end, so a corner of the clip, where two strips meet, becomes a piece of
        // its own.
        part.swap(inner);
        self(self, *outer, end + 1);
      }
    }
    if (part.size() < 3) {
      return;
    }
    // The two shares multiply: halfway into a side strip and clear of the others, a channel of 200
    // becomes 100. All four channels shrink alike, as colours already multiplied by alpha need.
    for (PaintVertex& corner : part) {
      const float share =
          fade(std::min(x(corner) - clip.rect.x, clip.rect.Right() - x(corner)), clip.softness.x) *
          fade(std::min(y(corner) - clip.rect.y, clip.rect.Top() - y(corner)), clip.softness.y);
      for (uint8_t* channel : {&corner.r, &corner.g, &corner.b, &corner.a}) {
        *channel = static_cast<uint8_t>(static_cast<float>(*channel) * share + 0.5f);
      }
    }
    Cut(part, clip.outer, page, blend);
  };
  paint(paint, polygon, 0);
}

void PaintList::AddMesh(std::span<const PaintVertex> corners, std::span<const uint16_t> indices, int page,
                        int clip) {
  if (corners.empty() || indices.empty()) {
    return;
  }
  const Rect bounds = BoundsOf(corners);
  if (!bounds.Overlaps(ClipBounds(clip))) {
    return;
  }
  while (clip >= 0 && Covers(_clips[static_cast<size_t>(clip)].whole, bounds)) {
    clip = _clips[static_cast<size_t>(clip)].outer;
  }
  if (clip < 0 && corners.size() < MAX_VERTICES) {
    float area = 0;
    for (size_t i = 0; i + 2 < indices.size(); i += 3) {
      area += AreaOf(corners[indices[i]], corners[indices[i + 1]], corners[indices[i + 2]]);
    }
    const size_t batch = AddVertices(corners, area, page, Blend::OVER);
    // Where the new corners begin, seen from the batch: with 120 vertices now, 4 of them new, and
    // a batch that starts at 100, this is 16.
    const size_t first = _vertices.size() - corners.size() - _batches[batch].firstVertex;
    for (const uint16_t index : indices) {
      _indices.push_back(static_cast<uint16_t>(first + index));
    }
    TakeIndices(batch, indices.size());
    return;
  }
  for (size_t i = 0; i + 2 < indices.size(); i += 3) {
    const PaintVertex triangle[] = {corners[indices[i]], corners[indices[i + 1]], corners[indices[i + 2]]};
    AddPolygon(triangle, page, clip);
  }
}

// Draws a fan around the first corner: 4 corners give the triangles 0 1 2 and 0 2 3. The corners
// must therefore go around a convex shape, and there must be at least 3, or the count at the end
// wraps around.
void PaintList::Emit(std::span<const PaintVertex> corners, int page, Blend blend) {
  float area = 0;
  for (size_t i = 2; i < corners.size(); ++i) {
    area += AreaOf(corners[0], corners[i - 1], corners[i]);
  }
  const size_t batch = AddVertices(corners, area, page, blend);
  const size_t first = _vertices.size() - corners.size() - _batches[batch].firstVertex;
  for (size_t i = 2; i < corners.size(); ++i) {
    _indices.push_back(static_cast<uint16_t>(first));
    _indices.push_back(static_cast<uint16_t>(first + i - 1));
    _indices.push_back(static_cast<uint16_t>(first + i));
  }
  TakeIndices(batch, 3 * (corners.size() - 2));
}

size_t PaintList::FindUnit(const Batch& batch, size_t corners, int page, bool isLarge, Blend blend) const {
  // PAGES as the answer means that the batch can't take it. New vertices go to the very end, so an
  // older batch has to reach over all that came after it. Something large from a quick page shares
  // a batch with its own page alone.
  const bool isSame = batch.isQuick && page == batch.pages[0];
  if (batch.kind != Batch::Kind::TRIANGLES || batch.blend != blend ||
      _vertices.size() + corners - batch.firstVertex > MAX_VERTICES ||
      (!isSame && (isLarge || batch.hasLarge))) {
    return PAGES;
  }
  // Its own place if it is there already, else the first free one.
  const auto found = std::ranges::find_if(batch.pages, [page](int one) { return one == page || one < 0; });
  return page < 0 ? 0 : static_cast<size_t>(found - batch.pages.begin());
}

bool PaintList::Touches(const Batch& batch, const Rect& area) const {
  for (size_t i = batch.firstIndex; i < batch.firstIndex + batch.indexCount; i += 3) {
    const auto corner = [&](size_t at) { return _vertices[batch.firstVertex + _indices[i + at]]; };
    // Boxes around the triangles are compared, so a near miss may count as touching; that can cost
    // a batch but not the right order.
    if (BoundsOf(std::array{corner(0), corner(1), corner(2)}).Overlaps(area)) {
      return true;
    }
  }
  return false;
}

size_t PaintList::AddVertices(std::span<const PaintVertex> corners, float area, int page, Blend blend) {
  const bool isQuick = page >= FIRST_OWN_CALL;
  const bool isLarge = isQuick && area > LARGE * _screen.x * _screen.y;
  size_t number = _batches.size();
  size_t unit = PAGES;
  std::optional<Rect> bounds;
  // Goes back from the newest batch until one has room. A batch that touches the new polygon can't
  // be passed, or the polygon would be painted before what belongs beneath it. The indices passed
  // add up: 90 and 90 are fine, another 30 make 210 and end the search.
  for (uint32_t passed = 0; number > 0 && unit == PAGES;) {
    const Batch& batch = _batches[--number];
    unit = FindUnit(batch, corners.size(), page, isLarge, blend);
    if (unit < PAGES) {
      break;
    }
    // What doesn't touch those few that come later may as well be drawn before them.
    passed += batch.indexCount;
    if (batch.kind != Batch::Kind::TRIANGLES || batch.blend != Blend::OVER || blend != Blend::OVER ||
        passed > PASSED_INDICES) {
      break;
    }
    bounds = bounds ? bounds : BoundsOf(corners);
    if (Touches(batch, *bounds)) {
      break;
    }
  }
  if (unit == PAGES) {
    // Shares its first vertex with the batch before while 16 bits reach that far; otherwise it
    // starts anew at the end.
    uint32_t firstVertex = _batches.empty() ? 0 : _batches.back().firstVertex;
    if (_vertices.size() + corners.size() - firstVertex > MAX_VERTICES) {
      firstVertex = static_cast<uint32_t>(_vertices.size());
    }
    number = _batches.size();
    unit = 0;
    _batches.push_back({.blend = blend,
                        .firstVertex = firstVertex,
                        .firstIndex = static_cast<uint32_t>(_indices.size()),
                        .isQuick = isQuick});
  }
  Batch& batch = _batches[number];
  // Stays quick only while everything in it is from one page; a new batch has no indices yet, and
  // its page isn't set until below.
  batch.isQuick &= page == batch.pages[0] || batch.indexCount == 0;
  batch.hasLarge |= isLarge;
  if (page >= 0) {
    batch.pages[unit] = page;
  }
  for (const PaintVertex& corner : corners) {
    _vertices.push_back(corner);
    _vertices.back().unit = static_cast<uint8_t>(unit);
  }
  return number;
}

void PaintList::TakeIndices(size_t batch, size_t count) {
  _batches[batch].indexCount += static_cast<uint32_t>(count);
  if (batch + 1 == _batches.size()) {
    return;
  }
  // The newest indices stand at the end but belong behind those of their batch. With 6 in the
  // first batch, 9 in the second and 3 new ones for the first, these move from 15 to 6, and the
  // second then starts at 9.
  const auto newest = _indices.end() - static_cast<std::ptrdiff_t>(count);
  std::rotate(_indices.begin() + _batches[batch + 1].firstIndex, newest, _indices.end());
  for (size_t i = batch + 1; i < _batches.size(); ++i) {
    _batches[i].firstIndex += static_cast<uint32_t>(count);
  }
}

std::optional<Vector2> PaintList::FindRoomAhead(const Rect& area) const {
  const auto isFree = [&](Vector2 place) {
    const Rect room{place.x, place.y, area.width, area.height};
    return Covers({0, 0, _screen.x, _screen.y}, room) &&
           std::ranges::none_of(_aheadAreas, [&](const Rect& other) { return other.Overlaps(room); });
  };
  if (isFree(area.Min())) {
    return area.Min();
  }
  // Beside another, or in a corner of the screen.
  for (const Rect& other : _aheadAreas) {
    const float left = other.x - area.width;
    const float below = other.y - area.height;
    for (const Vector2 place : {Vector2{other.Right(), other.y},
                                {left, other.y},
                                {other.x, other.Top()},
                                {other.x, below},
                                {other.Right(), 0},
                                {left, 0},
                                {0, other.Top()},
                                {0, below}}) {
      if (isFree(place)) {
        return place;
      }
    }
  }
  return std::nullopt;
}

bool PaintList::DrawAhead(uint8_t alpha, uint8_t glow) {
  // Looks back for the start of the layer. Each return of false comes before this list's batches,
  // indices or vertices change, so AddLayer can go on as usual.
  size_t begin = _batches.size();
  while (begin > 0 && _batches[begin - 1].kind == Batch::Kind::TRIANGLES) {
    --begin;
    if (_batches[begin].blend != Blend::OVER || std::ranges::count(_batches[begin].pages, AHEAD) > 0) {
      return false;
    }
  }
  if (begin == 0 || _batches[begin - 1].kind != Batch::Kind::BEGIN_LAYER) {
    return false;
  }
  const auto forEachCorner = [&](auto take) {
    for (size_t i = begin; i < _batches.size(); ++i) {
      const Batch& batch = _batches[i];
      for (size_t at = batch.firstIndex; at < batch.firstIndex + batch.indexCount; ++at) {
        take(batch, batch.firstVertex + _indices[at]);
      }
    }
  };
  size_t firstVertex = _vertices.size();
  // AddVertices never goes back past the start of a layer, so all vertices from the lowest one on
  // belong to this layer and can be cut off below.
  forEachCorner([&](const Batch&, size_t corner) { firstVertex = std::min(firstVertex, corner); });
  Rect area;
  if (firstVertex < _vertices.size()) {
    const Rect bounds = BoundsOf(std::span(_vertices).subspan(firstVertex));
    // Rounded outwards, so that pixels covered in part are kept: 10.3 to 20.6 becomes 10 to 21.
    area = Common(Rect::Between({std::floor(bounds.x), std::floor(bounds.y)},
                                {std::ceil(bounds.Right()), std::ceil(bounds.Top())}),
                  {0, 0, _screen.x, _screen.y});
  }
  Vector2 room;
  const bool isSeen = area.width > 0 && area.height > 0;
  if (isSeen) {
    const std::optional<Vector2> found = FindRoomAhead(area);
    if (!found) {
      return false;
    }
    room = *found;
    if (!_ahead) {
      _ahead = std::make_unique<PaintList>();
    }
    if (_aheadAreas.empty()) {
      _ahead->Clear(_screen);
    }
    _aheadAreas.push_back({room.x, room.y, area.width, area.height});
    std::array<PaintVertex, 3> triangle;
    size_t count = 0;
    forEachCorner([&](const Batch& batch, size_t corner) {
      triangle[count] = _vertices[corner];
      triangle[count].x += room.x - area.x;
      triangle[count].y += room.y - area.y;
      ++count;
      if (count == triangle.size()) {
        // For other shapes the unit says nothing about a page, so none is asked for.
        const bool isPicture = triangle[0].shape == Shape::PICTURE || triangle[0].shape == Shape::SILHOUETTE;
        _ahead->Emit(triangle, isPicture ? batch.pages[triangle[0].unit] : -1, Blend::OVER);
        count = 0;
      }
    });
  }
  _vertices.resize(firstVertex);
  // Needs the batch that starts the layer, so it comes before the batches are shortened. If
  // nothing was seen, the layer just disappears.
  _indices.resize(_batches[begin - 1].firstIndex);
  _batches.resize(begin - 1);
  if (isSeen) {
    const std::array<Vector2, 4> places = {
        area.Min(), {area.Right(), area.y}, area.Max(), {area.x, area.Top()}};
    std::array<PaintVertex, 4> corners;
    // The picture is taken to be as large as the screen: with an area at 100 moved to 0 and a
    // screen 1000 wide, x = 150 gives u = 50 / 1000 = 0.05.
    std::ranges::transform(places, corners.begin(), [&](Vector2 at) {
      return PaintVertex{.x = at.x,
                         .y = at.y,
                         .u = (at.x - area.x + room.x) / _screen.x,
                         .v = (at.y - area.y + room.y) / _screen.y,
                         .r = alpha,
                         .g = alpha,
                         .b = alpha,
                         .a = alpha,
                         .shape = Shape::PICTURE,
                         .glow = glow};
    });
    Emit(corners, AHEAD, Blend::OVER);
  }
  return true;
}

void PaintList::AddLayer(Batch::Kind kind, uint8_t alpha, uint8_t glow) {
  if (kind == Batch::Kind::END_LAYER && DrawAhead(alpha, glow)) {
    return;
  }
  _batches.push_back({.kind = kind,
                      .firstVertex = _batches.empty() ? 0 : _batches.back().firstVertex,
                      .firstIndex = static_cast<uint32_t>(_indices.size()),
                      .alpha = alpha,
                      .glow = glow});
}

int PaintList::CountCalls() const {
  const auto count = std::ranges::count_if(
      _batches, [](const Batch& batch) { return batch.kind != Batch::Kind::BEGIN_LAYER; });
  return static_cast<int>(count) + (Ahead() ? Ahead()->CountCalls() : 0);
}

bool PaintList::operator==(const PaintList& other) const {
  const auto isSameAhead = [&] {
    return Ahead() && other.Ahead() ? *Ahead() == *other.Ahead() : Ahead() == other.Ahead();
  };
  // The vertices are compared byte by byte, so 0 and -0 count as different. With none, memcmp
  // isn't called, as it must not be given null.
  return _screen == other._screen && _batches == other._batches && _indices == other._indices &&
         _vertices.size() == other._vertices.size() &&
         (_vertices.empty() || std::memcmp(_vertices.data(), other._vertices.data(),
                                           _vertices.size() * sizeof(PaintVertex)) == 0) &&
         isSameAhead();
}
