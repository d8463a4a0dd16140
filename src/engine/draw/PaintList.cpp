#include "engine/draw/PaintList.h"

#include <algorithm>
#include <cmath>
#include <cstring>

namespace {

constexpr size_t MAX_VERTICES = 65536;
/// That a rectangle has at most when a few others have cut it.
constexpr size_t USUAL_CORNERS = 16;
/// What takes less of the screen is sooner drawn with the rest than by another call.
constexpr float LARGE = 1.0f / 16;

uint8_t Mix(uint8_t from, uint8_t to, float share) {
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
  return Rect::Between(min, {std::max(min.x, max.x), std::max(min.y, max.y)});
}

bool Covers(const Rect& outer, const Rect& inner) {
  return inner.x >= outer.x && inner.y >= outer.y && inner.Right() <= outer.Right() &&
         inner.Top() <= outer.Top();
}

}  // namespace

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
  const Rect all{0, 0, screen.x, screen.y};
  // What sticks out of the screen costs nothing: the graphics card cuts it.
  constexpr float FAR = 1e9f;
  _clips.push_back({-1, {}, all, {}, all, {-FAR, -FAR, 2 * FAR, 2 * FAR}});
}

int PaintList::AddClip(int outer, const Affine& toScreen, const Rect& rect, Vector2 softness) {
  Clip clip;
  clip.outer = outer;
  clip.toClip = toScreen.Inverse();
  clip.rect = rect;
  clip.softness = {std::clamp(softness.x, 0.0f, rect.width / 2),
                   std::clamp(softness.y, 0.0f, rect.height / 2)};
  clip.bounds = Common(Around(toScreen, rect), ClipBounds(outer));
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
        part.swap(inner);
        self(self, *outer, end + 1);
      }
    }
    if (part.size() < 3) {
      return;
    }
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
    AddVertices(corners, area, page, Blend::OVER);
    Batch& batch = _batches.back();
    const size_t first = _vertices.size() - corners.size() - batch.firstVertex;
    for (const uint16_t index : indices) {
      _indices.push_back(static_cast<uint16_t>(first + index));
    }
    batch.indexCount += static_cast<uint32_t>(indices.size());
    return;
  }
  for (size_t i = 0; i + 2 < indices.size(); i += 3) {
    const PaintVertex triangle[] = {corners[indices[i]], corners[indices[i + 1]], corners[indices[i + 2]]};
    AddPolygon(triangle, page, clip);
  }
}

void PaintList::Emit(std::span<const PaintVertex> corners, int page, Blend blend) {
  float area = 0;
  for (size_t i = 2; i < corners.size(); ++i) {
    area += AreaOf(corners[0], corners[i - 1], corners[i]);
  }
  AddVertices(corners, area, page, blend);
  Batch& batch = _batches.back();
  const size_t first = _vertices.size() - corners.size() - batch.firstVertex;
  for (size_t i = 2; i < corners.size(); ++i) {
    _indices.push_back(static_cast<uint16_t>(first));
    _indices.push_back(static_cast<uint16_t>(first + i - 1));
    _indices.push_back(static_cast<uint16_t>(first + i));
  }
  batch.indexCount += static_cast<uint32_t>(3 * (corners.size() - 2));
}

void PaintList::AddVertices(std::span<const PaintVertex> corners, float area, int page, Blend blend) {
  const bool isQuick = page >= FIRST_OWN_CALL;
  const bool isLarge = isQuick && area > LARGE * _screen.x * _screen.y;
  size_t unit = PAGES;
  uint32_t firstVertex = 0;
  if (!_batches.empty()) {
    Batch& last = _batches.back();
    const bool hasRoom = _vertices.size() + corners.size() - last.firstVertex <= MAX_VERTICES;
    const bool isSame = last.isQuick && page == last.pages[0];
    if (last.kind == Batch::Kind::TRIANGLES && last.blend == blend && hasRoom &&
        (isSame || !(isLarge || last.hasLarge))) {
      // Its own place if it is there already, else the first free one.
      const auto found = std::find_if(last.pages.begin(), last.pages.end(),
                                      [page](int one) { return one == page || one < 0; });
      unit = page < 0 ? 0 : static_cast<size_t>(found - last.pages.begin());
    }
    firstVertex = hasRoom ? last.firstVertex : static_cast<uint32_t>(_vertices.size());
  }
  if (unit == PAGES) {
    _batches.push_back({.blend = blend,
                        .firstVertex = firstVertex,
                        .firstIndex = static_cast<uint32_t>(_indices.size()),
                        .isQuick = isQuick});
    unit = 0;
  }
  Batch& batch = _batches.back();
  batch.isQuick &= page == batch.pages[0] || batch.indexCount == 0;
  batch.hasLarge |= isLarge;
  if (page >= 0) {
    batch.pages[unit] = page;
  }
  for (const PaintVertex& corner : corners) {
    _vertices.push_back(corner);
    _vertices.back().unit = static_cast<uint8_t>(unit);
  }
}

void PaintList::AddLayer(Batch::Kind kind, uint8_t alpha, uint8_t glow) {
  _batches.push_back({.kind = kind,
                      .firstVertex = _batches.empty() ? 0 : _batches.back().firstVertex,
                      .firstIndex = static_cast<uint32_t>(_indices.size()),
                      .alpha = alpha,
                      .glow = glow});
}

int PaintList::CountCalls() const {
  return static_cast<int>(std::ranges::count_if(
      _batches, [](const Batch& batch) { return batch.kind != Batch::Kind::BEGIN_LAYER; }));
}

bool PaintList::operator==(const PaintList& other) const {
  return _screen == other._screen && _batches == other._batches && _indices == other._indices &&
         _vertices.size() == other._vertices.size() &&
         (_vertices.empty() ||
          std::memcmp(_vertices.data(), other._vertices.data(), _vertices.size() * sizeof(PaintVertex)) == 0);
}
