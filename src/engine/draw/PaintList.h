#pragma once

#include <array>
#include <compare>
#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <vector>

#include "engine/Geometry.h"

/// What a corner's surface is made of.
enum class Shape : uint8_t { PLAIN, PICTURE, SILHOUETTE, FILL, RING, INNER };

/// A corner as the shader gets it.
struct PaintVertex {
  float x, y;
  /// In the page's picture, or in pixels from the middle of a box.
  float u = 0, v = 0;
  /// Half the size of a box, its radius, and how wide its blur or ring is, in pixels. For a round picture the
  /// place between the middle (0) and the edge (1), and half its size.
  float halfWidth = 0, halfHeight = 0, radius = 0, extent = 0;
  /// Premultiplied.
  uint8_t r = 0, g = 0, b = 0, a = 0;
  Shape shape = Shape::PLAIN;
  uint8_t grey = 0, glow = 0;
  /// Which of the batch's pages its picture is on.
  uint8_t unit = 0;
};

/// What painting does with the picture below.
enum class Blend : uint8_t {
  OVER,
  /// Takes away what lies below.
  CUT,
  /// Leaves only what lies below.
  KEEP,
};

/// A frame as the graphics card gets it: triangles in as few calls as their order allows.
class PaintList {
 public:
  /// So many pages can be drawn from at a time, by every graphics card.
  static constexpr size_t PAGES = 8;
  /// The page of the layers that are drawn ahead.
  static constexpr int AHEAD = (1 << 20) - 1;
  /// What is large and drawn from this page or a higher one takes calls of its own, which are quicker.
  static constexpr int FIRST_OWN_CALL = 1 << 20;

  /// One kind of surface.
  struct Surfaces {
    Shape shape = Shape::PLAIN;
    /// A picture that is round, or a fill that is soft.
    bool isSpecial = false;
    bool isGrey = false;
    auto operator<=>(const Surfaces&) const = default;
  };
  struct Batch {
    enum class Kind : uint8_t { TRIANGLES, BEGIN_LAYER, END_LAYER };
    Kind kind = Kind::TRIANGLES;
    Blend blend = Blend::OVER;
    /// -1 where there is none.
    std::array<int, PAGES> pages = {-1, -1, -1, -1, -1, -1, -1, -1};
    /// Corners count from here.
    uint32_t firstVertex = 0;
    uint32_t firstIndex = 0;
    uint32_t indexCount = 0;
    /// Of a layer that ends.
    uint8_t alpha = 255;
    uint8_t glow = 0;
    /// Has nothing but pictures from one page that takes calls of its own.
    bool isQuick = false;
    /// Some of those are large, so that nothing else may join them.
    bool hasLarge = false;
    /// It has nothing else, and only its first page. Lists mix them; `PaintRuns` parts them.
    std::optional<Surfaces> only = std::nullopt;
    bool operator==(const Batch&) const = default;
  };

  void Clear(Vector2 screen);
  Vector2 Screen() const { return _screen; }

  /// Adds a clip within another and gives its number; 0 is the screen. `toClip` leads from the screen to
  /// where `rect` is upright.
  int AddClip(int outer, const Affine& toScreen, const Rect& rect, Vector2 softness);
  /// The upright rectangle of the screen around all that a clip lets through.
  const Rect& ClipBounds(int clip) const { return _clips[static_cast<size_t>(clip)].bounds; }

  /// A convex polygon. Without a clip (-1) it is painted whole.
  void AddPolygon(std::span<const PaintVertex> corners, int page, int clip, Blend blend = Blend::OVER);
  /// Corners and triangles as they are, if the clip doesn't cut any; else triangle by triangle.
  void AddMesh(std::span<const PaintVertex> corners, std::span<const uint16_t> indices, int page, int clip);
  void AddLayer(Batch::Kind kind, uint8_t alpha = 255, uint8_t glow = 0);

  /// Layers side by side, to be drawn before the rest, into a picture as large as the screen.
  /// None if it is empty.
  const PaintList* Ahead() const { return _aheadAreas.empty() ? nullptr : _ahead.get(); }
  const std::vector<PaintVertex>& Vertices() const { return _vertices; }
  const std::vector<uint16_t>& Indices() const { return _indices; }
  const std::vector<Batch>& Batches() const { return _batches; }
  /// Of the graphics card; a layer that isn't drawn ahead takes one at its end.
  int CountCalls() const;
  bool operator==(const PaintList& other) const;

 private:
  struct Clip {
    int outer = -1;
    Affine toClip;
    Rect rect;
    Vector2 softness;
    /// On the screen: around all of it, and a part in which nothing is cut or faded.
    Rect bounds;
    Rect whole;
  };
  using Polygon = std::vector<PaintVertex>;

  /// Its memory comes from the spare ones: a frame with soft edges would else ask for new memory all the
  /// time.
  class Lent;

  /// Where a batch could draw from the page, or `PAGES` if it can't draw this.
  size_t FindUnit(const Batch& batch, size_t corners, int page, bool isLarge, Blend blend) const;
  bool Touches(const Batch& batch, const Rect& area) const;
  /// Gives the newest indices to the batch.
  void TakeIndices(size_t batch, size_t count);
  std::optional<Vector2> FindRoomAhead(const Rect& area) const;
  /// Has the layer that ends now drawn ahead, unless it holds others or has something cut out.
  bool DrawAhead(uint8_t alpha, uint8_t glow);
  void Cut(Polygon& polygon, int clip, int page, Blend blend);
  void Emit(std::span<const PaintVertex> corners, int page, Blend blend);
  /// Adds corners to the last batch that they can join, or to a new one, and gives its number. `area`: in
  /// pixels.
  size_t AddVertices(std::span<const PaintVertex> corners, float area, int page, Blend blend);

  Vector2 _screen;
  std::vector<PaintVertex> _vertices;
  std::vector<uint16_t> _indices;
  std::vector<Batch> _batches;
  std::vector<Clip> _clips;
  std::vector<Polygon> _spare;
  std::unique_ptr<PaintList> _ahead;
  std::vector<Rect> _aheadAreas;
};
