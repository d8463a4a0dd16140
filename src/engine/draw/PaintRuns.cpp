/*
 * Regroups a painted frame so that each call draws one kind of surface from at most one page, and
 * leaves out what can't be seen. The list's triangles are split into polygons, marked from front
 * to back where they are off the screen or behind opaque ones, and the rest are chained into runs
 * in painting order. The steps share `_pieces` and `_ends`, so they work only in the order in
 * which `Sort` calls them. Pieces point into the list's own indices, which must stay as they are
 * until `Sort` returns.
 */
#include "engine/draw/PaintRuns.h"

#include <algorithm>
#include <array>
#include <bit>
#include <cmath>

namespace {

/// So many runs are looked through for one that a piece can join: more would take longer than a call.
constexpr size_t PASSED_RUNS = 64;
/// What covers fewer pixels hides next to nothing.
constexpr int SMALL_COVER = 2000;
/// Of a pixel: drivers round places a little.
constexpr float LITTLE = 1.0f / 64;

Rect Around(const Rect& a, const Rect& b) {
  return Rect::Between({std::min(a.x, b.x), std::min(a.y, b.y)},
                       {std::max(a.Right(), b.Right()), std::max(a.Top(), b.Top())});
}

Rect BoundsOf(const PaintVertex* corners, const uint16_t* indices, uint32_t count) {
  Vector2 min{corners[indices[0]].x, corners[indices[0]].y};
  Vector2 max = min;
  for (uint32_t i = 1; i < count; ++i) {
    const PaintVertex& corner = corners[indices[i]];
    min = {std::min(min.x, corner.x), std::min(min.y, corner.y)};
    max = {std::max(max.x, corner.x), std::max(max.y, corner.y)};
  }
  return Rect::Between(min, max);
}

/// The polygon goes on where a triangle shares the first corner and the last side.
uint32_t CountPolygon(const uint16_t* indices, uint32_t limit) {
  // A fan 0 1 2, 0 2 3, 0 3 4 gives 9: entry 3 repeats entry 0 and entry 4 repeats entry 2, then
  // the same three places on. `limit` is what is left of the batch, so a fan can't run on into the
  // next.
  uint32_t count = 3;
  while (count + 3 <= limit && indices[count] == indices[0] && indices[count + 1] == indices[count - 1]) {
    count += 3;
  }
  return count;
}

/// 0 for what is no number.
float Within(float place, float end) { return std::min(std::max(0.0f, place), end); }

bool IsNear(float a, float b) { return std::abs(a - b) < LITTLE; }

bool IsPicture(const PaintVertex& corner) {
  return corner.shape == Shape::PICTURE || corner.shape == Shape::SILHOUETTE;
}

/// The same only for pieces that look the same.
uint64_t LookOf(const PaintVertex* corners, const uint16_t* indices, uint32_t count, uint64_t look) {
  using Words = std::array<uint64_t, sizeof(PaintVertex) / sizeof(uint64_t)>;
  static_assert(sizeof(Words) == sizeof(PaintVertex));
  for (uint32_t i = 0; i < count; ++i) {
    for (const uint64_t word : std::bit_cast<Words>(corners[indices[i]])) {
      // Each word is mixed into the outcome of those before it, so the order of the corners
      // counts. The product carries changes only to higher bits; the shift brings them back down.
      look = (look ^ word) * 0x9e3779b97f4a7c15u;
      look ^= look >> 29;
    }
  }
  return look;
}

}  // namespace

void PaintRuns::Sort(const PaintList& list, const std::map<int, uint64_t>& versions, ChangedTiles* tiles) {
  Gather(list);
  Hide(list, versions, tiles);
  Join(list);
}

void PaintRuns::Gather(const PaintList& list) {
  _pieces.clear();
  _ends.clear();
  for (const PaintList::Batch& batch : list.Batches()) {
    const PaintVertex* corners = list.Vertices().data() + batch.firstVertex;
    const uint16_t* indices = list.Indices().data() + batch.firstIndex;
    for (uint32_t i = 0; i < batch.indexCount;) {
      const uint32_t count = CountPolygon(indices + i, batch.indexCount - i);
      _pieces.push_back({indices + i, count, BoundsOf(corners, indices + i, count)});
      i += count;
    }
    // A batch without triangles gets an entry too, equal to the one before it, so that `_ends`
    // goes by the list's batch numbers.
    _ends.push_back(_pieces.size());
  }
}

void PaintRuns::Hide(const PaintList& list, const std::map<int, uint64_t>& versions, ChangedTiles* tiles) {
  _covers.clear();
  _screen = list.Screen();
  // What a layer covers counts only within it.
  std::vector<size_t> layers;
  for (size_t i = list.Batches().size(); i-- > 0;) {
    const PaintList::Batch& batch = list.Batches()[i];
    if (batch.kind == PaintList::Batch::Kind::END_LAYER) {
      // Going backwards, a layer is met at its end. Covers found earlier stay in use within it, as
      // they are painted over the whole layer.
      layers.push_back(_covers.size());
    } else if (batch.kind == PaintList::Batch::Kind::BEGIN_LAYER) {
      // Drops what the layer itself has added: with 3 covers at its end and 5 now, 3 are left.
      _covers.resize(layers.empty() ? 0 : layers.back());
      if (!layers.empty()) {
        layers.pop_back();
      }
    }
    if (tiles && batch.kind != PaintList::Batch::Kind::TRIANGLES) {
      tiles->Add(tiles->Screen(),
                 1 + static_cast<uint64_t>(batch.kind) + batch.alpha * 256u + batch.glow * 65536u);
    }
    for (size_t at = _ends[i]; at-- > (i > 0 ? _ends[i - 1] : 0);) {
      Piece& piece = _pieces[at];
      const auto pixel = [](float place, float end) {
        // Pixel n has its middle at n + 0.5, and this gives the first whose middle isn't before
        // the place: 10.3 gives 10, 10.6 gives 11.
        return static_cast<int>(std::ceil(Within(place, end) - 0.5f));
      };
      // Widened by `LITTLE`, while covers are narrowed by it, so that a doubtful edge leaves a
      // piece drawn rather than hidden. Right and top are the first pixels outside.
      const PixelArea pixels{pixel(piece.bounds.x - LITTLE, list.Screen().x),
                             pixel(piece.bounds.y - LITTLE, list.Screen().y),
                             pixel(piece.bounds.Right() + LITTLE, list.Screen().x),
                             pixel(piece.bounds.Top() + LITTLE, list.Screen().y)};
      // One cover has to hold the whole piece; two that do so only together don't count.
      piece.isHidden =
          pixels.left >= pixels.right || pixels.bottom >= pixels.top ||
          std::ranges::any_of(_covers, [&](const PixelArea& one) { return one.Contains(pixels); });
      if (piece.isHidden) {
        continue;
      }
      const PaintVertex* corners = list.Vertices().data() + batch.firstVertex;
      if (tiles) {
        const PaintVertex& corner = corners[piece.indices[0]];
        const int page = IsPicture(corner) ? batch.pages[corner.unit] : -1;
        const auto version = versions.find(page);
        // Corners stay the same when something on their page changes, so the page's version goes
        // into the look too, in the upper half. Times 4 leaves room for the blend, which is 0 to
        // 2.
        const uint64_t look = static_cast<uint64_t>(page) * 4 + static_cast<uint64_t>(batch.blend) +
                              (version == versions.end() ? 0 : version->second << 32);
        tiles->Add(pixels, LookOf(corners, piece.indices, piece.count, look));
      }
      const size_t before = _covers.size();
      // CUT and KEEP work on what lies below, so that must still be drawn.
      if (batch.blend == Blend::OVER) {
        AddCover(corners, piece);
      }
      // Only outside layers: a layer may be laid down faded, so what is opaque within it needn't
      // be so on the screen.
      for (size_t cover = before; tiles && layers.empty() && cover < _covers.size(); ++cover) {
        tiles->Cover(_covers[cover]);
      }
    }
  }
}

void PaintRuns::AddCover(const PaintVertex* corners, const Piece& piece) {
  if (piece.count != 6 || piece.bounds.width * piece.bounds.height < SMALL_COVER) {
    return;
  }
  // The fan 0 1 2, 0 2 3 has its four corners at places 0, 1, 2 and 5.
  const std::array<const PaintVertex*, 4> all = {&corners[piece.indices[0]], &corners[piece.indices[1]],
                                                 &corners[piece.indices[2]], &corners[piece.indices[5]]};
  const PaintVertex& first = *all[0];
  const bool isPlain = first.shape == Shape::PLAIN;
  // In a box `u` and `v` lead from its middle in pixels, so taking them off gives the middle. All
  // four corners agree on it only if the box is neither turned nor mirrored, which `isBox` checks.
  const Vector2 middle{first.x - first.u, first.y - first.v};
  const auto isOpposite = [](const PaintVertex& a, const PaintVertex& b) {
    return !IsNear(a.x, b.x) && !IsNear(a.y, b.y);
  };
  if (!isOpposite(first, *all[2]) || !isOpposite(*all[1], *all[3])) {
    return;
  }
  for (const PaintVertex* corner : all) {
    const bool isUpright = (IsNear(corner->x, piece.bounds.x) || IsNear(corner->x, piece.bounds.Right())) &&
                           (IsNear(corner->y, piece.bounds.y) || IsNear(corner->y, piece.bounds.Top()));
    const bool isBox = corner->shape == Shape::FILL && corner->extent <= 0 &&
                       IsNear(corner->x - corner->u, middle.x) && IsNear(corner->y - corner->v, middle.y);
    if (corner->a < 255 || corner->glow > 0 || !isUpright || !(isPlain || isBox)) {
      return;
    }
  }
  if (isPlain) {
    AddCover(piece.bounds);
    return;
  }
  // Without the smoothed edge, and as a cross without the round corners.
  const float radius = std::max(first.radius, 0.5f);
  // With half sizes of 100 by 50 and a radius of 10, the two arms have half sizes of 99.5 by 40
  // and 90 by 49.5.
  for (const Vector2 inset : {Vector2{0.5f, radius}, {radius, 0.5f}}) {
    const Vector2 half{first.halfWidth - inset.x, first.halfHeight - inset.y};
    // A clip may have cut the polygon, so the box can be larger than what is painted of it.
    const Vector2 min{std::max(middle.x - half.x, piece.bounds.x),
                      std::max(middle.y - half.y, piece.bounds.y)};
    const Vector2 max{std::min(middle.x + half.x, piece.bounds.Right()),
                      std::min(middle.y + half.y, piece.bounds.Top())};
    AddCover(Rect::Between(min, max));
  }
}

void PaintRuns::AddCover(const Rect& area) {
  // Those whose middle lies within.
  const auto first = [](float place, float end) {
    return static_cast<int>(std::ceil(Within(place, end) + LITTLE - 0.5f));
  };
  const auto last = [](float place, float end) {
    return static_cast<int>(std::floor(Within(place, end) - LITTLE - 0.5f));
  };
  // From 10 to 20 this gives pixels 10 to 19, and 20 as the open end. From 10.5, pixel 10 is left
  // out, since its middle lies on the edge.
  const PixelArea cover{first(area.x, _screen.x), first(area.y, _screen.y), last(area.Right(), _screen.x) + 1,
                        last(area.Top(), _screen.y) + 1};
  if (cover.right > cover.left && cover.top > cover.bottom &&
      (cover.right - cover.left) * (cover.top - cover.bottom) >= SMALL_COVER) {
    _covers.push_back(cover);
  }
}

void PaintRuns::Join(const PaintList& list) {
  _runs.clear();
  _batches.clear();
  size_t at = 0;
  for (size_t i = 0; i < list.Batches().size(); ++i) {
    const PaintList::Batch& batch = list.Batches()[i];
    if (batch.kind != PaintList::Batch::Kind::TRIANGLES) {
      _batches.push_back(batch);
      // An empty run keeps `_runs` and `_batches` under the same numbers.
      _runs.emplace_back();
      continue;
    }
    for (; at < _ends[i]; ++at) {
      if (_pieces[at].isHidden) {
        continue;
      }
      const PaintVertex& corner = list.Vertices()[batch.firstVertex + _pieces[at].indices[0]];
      PaintList::Batch wanted{.blend = batch.blend, .firstVertex = batch.firstVertex};
      wanted.pages[0] = IsPicture(corner) ? batch.pages[corner.unit] : -1;
      wanted.only = {.shape = corner.shape,
                     .isSpecial = IsPicture(corner) ? corner.radius > 0
                                                    : corner.shape == Shape::FILL && corner.extent > 0,
                     .isGrey = corner.grey > 0};
      Join(wanted, static_cast<uint32_t>(at) + 1);
    }
  }
  // Chains lead from the newest piece to the oldest, so filling from the back restores the
  // painting order. Where 6 of 12 indices are hidden, the first run begins at 6 and nothing refers
  // to those before it.
  _indices.resize(list.Indices().size());
  size_t begin = _indices.size();
  for (size_t i = _batches.size(); i-- > 0;) {
    for (uint32_t number = _runs[i].lastPiece; number > 0; number = _pieces[number - 1].previous) {
      const Piece& piece = _pieces[number - 1];
      begin -= piece.count;
      std::copy_n(piece.indices, piece.count, _indices.begin() + static_cast<std::ptrdiff_t>(begin));
    }
    _batches[i].firstIndex = static_cast<uint32_t>(begin);
  }
}

bool PaintRuns::Touches(size_t batch, const PixelArea& area) const {
  // Goes by the bounds of the whole run, a pixel wider on each side, so it may say yes where none
  // of its pieces lies.
  const Rect& bounds = _runs[batch].bounds;
  return bounds.x - 1 < static_cast<float>(area.right) &&
         bounds.Right() + 1 > static_cast<float>(area.left) && bounds.y - 1 < static_cast<float>(area.top) &&
         bounds.Top() + 1 > static_cast<float>(area.bottom);
}

bool PaintRuns::Touches(const Run& run, const Rect& area) const {
  if (!run.bounds.Overlaps(area)) {
    return false;
  }
  // A run's bounds also take in the gaps between its pieces, so the pieces decide.
  for (uint32_t number = run.lastPiece; number > 0; number = _pieces[number - 1].previous) {
    if (_pieces[number - 1].bounds.Overlaps(area)) {
      return true;
    }
  }
  return false;
}

void PaintRuns::Join(const PaintList::Batch& wanted, uint32_t number) {
  Piece& piece = _pieces[number - 1];
  // What touches nothing that comes later may as well be drawn before it.
  size_t found = _batches.size();
  // After a picture and a fill, a second picture from the same page joins the first if it doesn't
  // touch the fill. A layer's begin or end is never passed, as that would move the piece into or
  // out of the layer.
  for (size_t i = _batches.size(), passed = 0; i-- > 0 && passed < PASSED_RUNS; ++passed) {
    const PaintList::Batch& batch = _batches[i];
    if (batch.kind != PaintList::Batch::Kind::TRIANGLES) {
      break;
    }
    // Comes before the test for touching: within a run of its own kind the piece is added last, so
    // it still paints over what it overlaps there. `firstVertex` must agree because a call has one
    // start for all its indices.
    if (batch.only == wanted.only && batch.pages[0] == wanted.pages[0] && batch.blend == wanted.blend &&
        batch.firstVertex == wanted.firstVertex) {
      found = i;
      break;
    }
    if (Touches(_runs[i], piece.bounds)) {
      break;
    }
  }
  if (found == _batches.size()) {
    _batches.push_back(wanted);
    _runs.push_back({piece.bounds, 0});
  }
  Run& run = _runs[found];
  run.bounds = Around(run.bounds, piece.bounds);
  piece.previous = run.lastPiece;
  run.lastPiece = number;
  _batches[found].indexCount += piece.count;
}
