#pragma once

#include <cstdint>
#include <memory>
#include <span>

#include "engine/draw/Looks.h"
#include "engine/draw/Sprite.h"
#include "engine/Geometry.h"

class Material;
class MaterialProperties;
class TextLayout;

/// Where a partly shown picture begins.
enum class FillFrom : uint8_t { LEFT, RIGHT, BOTTOM, TOP, CLOCKWISE, COUNTERCLOCKWISE };

/// How a picture fills its rectangle.
struct PictureStyle {
  enum class Mode : uint8_t {
    STRETCHED,
    /// The sprite's edges keep their size.
    SLICED,
    /// Repeated in its natural size, from the lower left.
    TILED,
  };
  Mode mode = Mode::STRETCHED;
  FillFrom fillFrom = FillFrom::LEFT;
  float fill = 1;  // 0 to 1
  float turn = 0;  // degrees about the middle, counterclockwise
  /// Where a fill in a circle begins: degrees from the top, counterclockwise.
  float fillStart = 0;
  bool isMirrored = false;  // left and right
  bool isFlipped = false;   // top and bottom
  float shade = 0;          // how dark its shadow is
  /// Cut to the ellipse within its rectangle.
  bool isRound = false;
  Color color;
  /// Only the picture's shape is seen, all in `color`: white for a flash.
  bool isSilhouette = false;
  /// The part of the picture that is shown, from its lower left; beyond 0 to 1 it goes on as the texture
  /// wraps.
  Rect part{0, 0, 1, 1};
};

/// A corner of a free mesh.
struct MeshVertex {
  Vector2 position;
  /// 0 to 1 over the picture, from its lower left.
  Vector2 picture;
  Color color;
};

/// Paints one frame, back to front. x runs to the right and y up; one unit is one pixel of the screen until
/// `Transform` says otherwise.
///
/// What changes the state holds until the `Saved` that was made before goes:
///
///     Painter::Saved saved(painter);
///     painter.Transform(object.ToWorld());
///     painter.Fade(0.5f);
///     painter.DrawPicture(*sprite, rect);
class Painter {
 public:
  Painter();
  ~Painter();
  Painter(const Painter&) = delete;

  /// Puts transform, colours and clip back at its end.
  class Saved {
   public:
    explicit Saved(Painter& painter);
    ~Saved();
    Saved(const Saved&) = delete;

   private:
    Painter& _painter;
  };

  /// What is painted until its end fades and glows as a whole, though it overlaps itself.
  class Whole {
   public:
    explicit Whole(Painter& painter);
    ~Whole();
    Whole(const Whole&) = delete;

   private:
    Painter& _painter;
    Saved _saved;
    float _alpha;
    float _glow;
    bool _hasLayer;
  };

  // The state, each on top of what holds already.

  void Transform(const Affine& transform);
  void Fade(float alpha);
  float Alpha() const;
  void Tint(Color color);
  void Grey(float amount);
  /// Nothing more is seen: pictures are only drawn in the background, for when they will be.
  void ExpectAll();
  /// Added as light: 0 covers what is below, 1 only brightens it.
  void Glow(float amount);
  /// Nothing is painted outside; over `softness` (to the sides, up and down) it fades out towards the edge.
  void Clip(const Rect& rect, Vector2 softness = {});
  /// Pictures are drawn once and then shown from that at any size, for what a camera flies past. They are
  /// drawn in the background, also for what isn't visible yet, and appear when they are ready.
  void DrawOnce();
  /// Takes over what the properties say; `own` counts before those of the material. Either may be missing.
  void Apply(const Material* material, const MaterialProperties* own = nullptr);
  /// False if nothing inside the rectangle could be seen, so that it needs no painting.
  bool IsVisible(const Rect& rect) const;

  // Painting.

  void DrawBox(const Look& look, const Rect& rect);
  void DrawBox(Color color, const Rect& rect, float radius = 0);
  void DrawPicture(const Sprite& sprite, const Rect& rect, const PictureStyle& style = {});
  void DrawPicture(Texture& texture, const Rect& rect, const PictureStyle& style = {});
  /// What will take the place of a picture in a moment; it is drawn in the background meanwhile.
  void ExpectPicture(const Texture& texture, const Rect& rect);
  /// `origin` is the lower left of the text's box.
  void DrawText(const TextLayout& text, Vector2 origin);
  /// Triangles; without a texture they are plain.
  void DrawMesh(Texture* texture, std::span<const MeshVertex> vertices, std::span<const uint16_t> indices);

  // Masks. What is painted after `BeginLayer` is kept apart until `EndLayer` puts it on the picture; `Keep`
  // leaves of it only what lies under the sprite, `Cut` takes away what lies under it: a shade with holes is
  // a layer with a box and a cut for each hole. Layers nest.

  void BeginLayer();
  void Keep(const Sprite& sprite, const Rect& rect, const PictureStyle& style = {});
  void Keep(const Rect& rect, float radius);
  void Cut(const Sprite& sprite, const Rect& rect, const PictureStyle& style = {});
  void Cut(const Rect& rect, float radius);
  void EndLayer();

  /// What the surface sends to the graphics card.
  struct Frame;

 private:
  friend class Surface;
  std::unique_ptr<Frame> _frame;
};
