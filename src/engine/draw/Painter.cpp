/*
 * Turns requests for boxes, pictures, meshes and masks into corners and hands them to the frame's
 * `PaintList` in painting order. One shared state steers this: its transform, tint, grey, glow and
 * clip are read when something is added, so a change counts only for what is painted afterwards.
 * `Saved` and `Whole` bring the earlier state back when they end, and must end in the reverse
 * order of their start. `Frame::Begin` has to come before anything else in a frame. `Keep` and
 * `Cut` act on what is already painted, so the content goes first and its mask after it.
 */
#include "engine/draw/Painter.h"

#include <algorithm>
#include <cmath>

#include "engine/draw/Material.h"
#include "engine/draw/PainterFrame.h"

namespace {

// 0 for what is no number, as the colour of a box that stands nowhere.
uint8_t ToByte(float share) {
  // Rounds to the nearest: 0.5 gives 127.5 + 0.5 = 128. Without the cap, a share above 1 wouldn't
  // fit into the byte.
  return share > 0 ? static_cast<uint8_t>(std::min(share, 1.0f) * 255 + 0.5f) : 0;
}

Color operator*(const Color& a, const Color& b) { return {a.r * b.r, a.g * b.g, a.b * b.b, a.a * b.a}; }

Color Between(const Color& from, const Color& to, float share) {
  // Mixed with the alpha counted in, or a fade to nothing would pass through the colour of nothing.
  const float alpha = std::lerp(from.a, to.a, share);
  // Halfway from opaque white to nothing, alpha is 0.5 and each colour 0.5 / 0.5 = 1, so it stays
  // white. At alpha 0 there is nothing to divide by.
  const auto mix = [&](float a, float b) {
    return alpha <= 0 ? 0 : std::lerp(a * from.a, b * to.a, share) / alpha;
  };
  return {mix(from.r, to.r), mix(from.g, to.g), mix(from.b, to.b), alpha};
}

Rect Overlap(const Rect& a, const Rect& b) {
  const Vector2 min{std::max(a.x, b.x), std::max(a.y, b.y)};
  const Vector2 max{std::min(a.Right(), b.Right()), std::min(a.Top(), b.Top())};
  // Rectangles that lie apart give a size of 0, not a negative one: 0 to 10 and 20 to 30 give 20
  // to 20.
  return Rect::Between(min, {std::max(min.x, max.x), std::max(min.y, max.y)});
}

/// With the pixels that the rectangle covers in part: a box below has its soft edge there, and would else
/// shine out beside what covers it.
Rect ToWholePixels(const Rect& rect, const Affine& toScreen) {
  // A turned rectangle has no edges along the pixels, and a scale of 0 couldn't be divided by on
  // the way back.
  if (toScreen.b != 0 || toScreen.c != 0 || toScreen.a == 0 || toScreen.d == 0) {
    return rect;
  }
  const auto widen = [](float from, float to, float scale, float shift) {
    // Less than this of a pixel can't be seen.
    constexpr float LITTLE = 0.05f;
    // At scale 2 without a shift, 1.2 to 3.3 is 2.4 to 6.6 on the screen, widened to 2 to 7, and
    // so 1 to 3.5 on return. The braces matter: `std::minmax` then returns values, where two plain
    // arguments would give references to temporaries.
    const auto [low, high] = std::minmax({scale * from + shift, scale * to + shift});
    const float first = (std::floor(low + LITTLE) - shift) / scale;
    const float last = (std::ceil(high - LITTLE) - shift) / scale;
    return std::minmax({first, last});
  };
  const auto [left, right] = widen(rect.x, rect.Right(), toScreen.a, toScreen.tx);
  const auto [bottom, top] = widen(rect.y, rect.Top(), toScreen.d, toScreen.ty);
  return Rect::Between({left, bottom}, {right, top});
}

/// What is fainter needs no layer of its own: nobody sees where its parts overlap.
constexpr float FAINT = 0.02f;

/// One surface that the shader draws by formula.
struct BoxPart {
  Shape shape = Shape::FILL;
  Rect rect;
  // Like `rect` and `extent`, in units of the current transform; `AddBox` makes pixels of them.
  float radius = 0;
  float extent = 0;
  // The colour at the top, or at the left if `isSideways`; `second` is at the other end.
  Color first;
  Color second;
  bool isSideways = false;
  /// Nothing stands outside.
  const Rect* limit = nullptr;
};

void AddBox(Painter::Frame& frame, const BoxPart& part, Blend blend = Blend::OVER) {
  const Vector2 pixels = frame.PixelsPerUnit();
  if (frame.state.isExpected || part.rect.width <= 0 || part.rect.height <= 0 || pixels.x <= 0 ||
      pixels.y <= 0) {
    return;
  }
  const float scale = std::min(pixels.x, pixels.y);
  const Vector2 half{part.rect.width / 2 * pixels.x, part.rect.height / 2 * pixels.y};
  const Vector2 middle = part.rect.Center();
  // One pixel more, for the smoothed edge.
  const float reach = 1 + (part.shape == Shape::FILL ? part.extent * scale : 0);
  const Vector2 over{reach / pixels.x, reach / pixels.y};
  Rect area = Rect::Between(part.rect.Min() - over, part.rect.Max() + over);
  if (part.limit) {
    area = Overlap(area, *part.limit);
    if (area.width <= 0 || area.height <= 0) {
      return;
    }
  }
  PaintVertex corners[4];
  const Vector2 places[] = {area.Min(), {area.Right(), area.y}, area.Max(), {area.x, area.Top()}};
  for (size_t i = 0; i < 4; ++i) {
    const Vector2 at = places[i];
    // Corners stand outside the box by `over`, so the share can leave 0 to 1 and is clamped below.
    // Where `limit` cuts the area, it gives the colour that belongs at the cut.
    const float share = part.isSideways ? (at.x - part.rect.x) / part.rect.width
                                        : (part.rect.Top() - at.y) / part.rect.height;
    PaintVertex& corner = corners[i] = frame.Corner(
        frame.state.transform(at), Between(part.first, part.second, std::clamp(share, 0.0f, 1.0f)));
    corner.u = (at.x - middle.x) * pixels.x;
    corner.v = (at.y - middle.y) * pixels.y;
    corner.halfWidth = half.x;
    corner.halfHeight = half.y;
    // No more than half of the shorter side: a radius of 50 in a box of 60 by 20 pixels becomes
    // 10.
    corner.radius = std::min({part.radius * scale, half.x, half.y});
    corner.extent = part.extent * scale;
    corner.shape = part.shape;
  }
  // Masks go in without a clip: where a clip took part of a KEEP box away, what lies below would
  // stay unmasked.
  frame.list.AddPolygon(corners, -1, blend == Blend::OVER ? frame.state.clip : -1, blend);
}

Rect LayerRect(const LookLayer& layer, const Rect& box) {
  Rect rect{box.x + layer.inset, box.y + layer.inset - layer.down, box.width - 2 * layer.inset,
            box.height - 2 * layer.inset};
  if (layer.height > 0) {
    // Up to 1 it is a share of what the inset leaves, above that a length in units: 0.5 is half of
    // it, 12 is 12 units.
    const float height = layer.height <= 1 ? layer.height * rect.height : layer.height;
    // Has to be set before the height, which `Top()` depends on.
    rect.y = layer.isAtFoot ? rect.y : rect.Top() - height;
    rect.height = height;
  }
  return rect;
}

}  // namespace

Painter::Painter() : _frame(std::make_unique<Frame>()) {}
Painter::~Painter() = default;

// No `Saved` or `Whole` may live across this call: `saved` is emptied here, and their ends take
// their state from it.
void Painter::Frame::Begin(Vector2 screen) {
  pages.BeginFrame();
  pictures.BeginFrame();
  lasting.BeginFrame(screen.y);
  letters.BeginFrame();
  wantsFrame = false;
  list.Clear(screen);
  state = {};
  saved.clear();
}

TexturePlace Painter::Frame::Find(Texture& texture, Vector2 scale) {
  // What `lasting` has no place for falls back to `pictures`, which is asked by size in pixels
  // instead of by scale.
  const auto place = state.isDrawnOnce ? lasting.Find(texture, std::max(scale.x, scale.y)) : std::nullopt;
  return place ? *place : pictures.Find(texture, texture.Size().x * scale.x, texture.Size().y * scale.y);
}

Vector2 Painter::Frame::PixelsPerUnit() const {
  const Affine& map = state.transform;
  // The lengths of one unit along each axis once mapped. Turning or mirroring doesn't change them,
  // and they are never negative.
  return {std::hypot(map.a, map.b), std::hypot(map.c, map.d)};
}

PaintVertex Painter::Frame::Corner(Vector2 screen, const Color& color) const {
  const Color shown = color * state.tint;
  PaintVertex corner{screen.x, screen.y};
  // Red at an alpha of 0.5 is stored as 128 in both `r` and `a`. The tint's alpha is counted in
  // first, so fading darkens the stored colours as well.
  corner.r = ToByte(shown.r * shown.a);
  corner.g = ToByte(shown.g * shown.a);
  corner.b = ToByte(shown.b * shown.a);
  corner.a = ToByte(shown.a);
  corner.grey = ToByte(state.grey);
  corner.glow = ToByte(state.glow);
  return corner;
}

Painter::Saved::Saved(Painter& painter) : _painter(painter) {
  painter._frame->saved.push_back(painter._frame->state);
}
Painter::Saved::~Saved() {
  _painter._frame->state = std::move(_painter._frame->saved.back());
  _painter._frame->saved.pop_back();
}

Painter::Whole::Whole(Painter& painter)
    : _painter(painter),
      _saved(painter),
      _alpha(painter.Alpha()),
      _glow(painter._frame->state.glow),
      _hasLayer(_alpha >= FAINT && (_alpha < 1 || _glow > 0)) {
  if (_hasLayer) {
    painter._frame->list.AddLayer(PaintList::Batch::Kind::BEGIN_LAYER);
    // The layer's end applies alpha and glow to all at once. Left in the state, they would count
    // twice: 0.5 would show as 0.25. Grey and the tint's colours stay with the parts.
    painter._frame->state.tint.a = 1;
    painter._frame->state.glow = 0;
  }
}
Painter::Whole::~Whole() {
  if (_hasLayer) {
    // Uses the values from the start, whatever the state has become. `_saved` gives the state back
    // only after this body, as members are destroyed later.
    _painter._frame->list.AddLayer(PaintList::Batch::Kind::END_LAYER, ToByte(_alpha), ToByte(_glow));
  }
}

void Painter::Transform(const Affine& transform) {
  _frame->state.transform = _frame->state.transform * transform;
}
void Painter::Fade(float alpha) { _frame->state.tint.a *= std::clamp(alpha, 0.0f, 1.0f); }
float Painter::Alpha() const { return _frame->state.tint.a; }
void Painter::Tint(Color color) { _frame->state.tint = _frame->state.tint * color; }
void Painter::Grey(float amount) {
  // Takes a share of what colour is left, so calls add up without passing 1: twice 0.5 gives 0.75,
  // in either order.
  _frame->state.grey = 1 - (1 - _frame->state.grey) * (1 - std::clamp(amount, 0.0f, 1.0f));
}
void Painter::Glow(float amount) {
  _frame->state.glow = 1 - (1 - _frame->state.glow) * (1 - std::clamp(amount, 0.0f, 1.0f));
}

// Boxes are then left out altogether, until an enclosing `Saved` brings the state back.
void Painter::ExpectAll() { _frame->state.isExpected = true; }
void Painter::DrawOnce() { _frame->state.isDrawnOnce = true; }

void Painter::Clip(const Rect& rect, Vector2 softness) {
  Frame::State& state = _frame->state;
  const bool isCrisp = softness == Vector2{};
  // A soft edge fades out by itself, so only a crisp one is widened to whole pixels.
  state.clip = _frame->list.AddClip(state.clip, state.transform,
                                    isCrisp ? ToWholePixels(rect, state.transform) : rect, softness);
}

void Painter::Apply(const Material* material, const MaterialProperties* own) {
  // The graphic's own properties come first; the material's then count only under names that the
  // graphic doesn't have.
  for (const MaterialProperties* properties : {own, material ? &material->properties : nullptr}) {
    if (!properties) {
      continue;
    }
    // What the graphic says itself counts, not both.
    const auto isFirst = [&](std::string_view name) { return properties == own || !own || !own->Has(name); };
    for (const char* name : {"_GrayscaleAmount", "_GrayPhase"}) {
      if (isFirst(name)) {
        Grey(properties->Float(name));
      }
    }
    if (isFirst("_Color")) {
      // Some set the alpha alone.
      Fade(properties->Float("_Color", 1));
      Tint(properties->GetColor("_Color"));
    }
    // Texture and shine replace what the state holds instead of adding to it, so they are set only
    // if they are really there.
    if (isFirst("_MainTex") && properties->Has("_MainTex")) {
      _frame->state.mainTexture = properties->GetTexture("_MainTex");
    }
    if (isFirst("_ShineLocation") && properties->Has("_ShineLocation")) {
      _frame->state.shine = properties->Float("_ShineLocation", -1);
    }
  }
  // Without its first letter the word is found whether it is written large or small.
  if (material && material->Shader().find("dditive") != std::string::npos) {
    Glow(1);
  }
}

bool Painter::IsVisible(const Rect& rect) const {
  const Affine& map = _frame->state.transform;
  const Vector2 corners[] = {map(rect.Min()), map({rect.Right(), rect.y}), map(rect.Max()),
                             map({rect.x, rect.Top()})};
  // Goes by the upright bounds of the four mapped corners, so a turned rectangle may pass though
  // it lies just outside the clip.
  const auto [left, right] = std::minmax({corners[0].x, corners[1].x, corners[2].x, corners[3].x});
  const auto [bottom, top] = std::minmax({corners[0].y, corners[1].y, corners[2].y, corners[3].y});
  return _frame->state.tint.a > 0 &&
         Rect::Between({left, bottom}, {right, top}).Overlaps(_frame->list.ClipBounds(_frame->state.clip));
}

void Painter::DrawBox(const Look& look, const Rect& rect) {
  const Rect all = Rect::Between(rect.Min() - Vector2{look.reach, look.reach},
                                 rect.Max() + Vector2{look.reach, look.reach});
  if (!IsVisible(all)) {
    return;
  }
  for (const LookLayer& layer : look.layers) {
    BoxPart part;
    part.shape = layer.kind == LookLayer::Kind::FILL   ? Shape::FILL
                 : layer.kind == LookLayer::Kind::RING ? Shape::RING
                                                       : Shape::INNER;
    part.rect = LayerRect(layer, rect);
    // Keeps the corners of all layers around the same centre: a radius of 10 with an inset of 3
    // gives 7, with an inset of -2 it gives 12.
    part.radius = std::max(0.0f, look.radius - layer.inset);
    part.extent = layer.kind == LookLayer::Kind::RING ? layer.width : layer.soft;
    part.first = layer.top;
    part.second = layer.bottom;
    part.isSideways = layer.isSideways;
    part.limit = layer.isInside ? &rect : nullptr;
    AddBox(*_frame, part);
  }
}

void Painter::DrawBox(Color color, const Rect& rect, float radius) {
  AddBox(*_frame, {.rect = rect, .radius = radius, .first = color, .second = color});
}

void Painter::DrawPicture(const Sprite& sprite, const Rect& rect, const PictureStyle& style) {
  // A turned picture can reach out of `rect`, so the test says nothing about it and it is added
  // anyway.
  if (IsVisible(rect) || style.turn != 0) {
    _frame->AddPicture(sprite.Texture(), sprite.TextureRect(), rect, style, sprite.Edges(), Blend::OVER);
  } else if (_frame->state.isDrawnOnce) {
    // Nothing is painted out of sight, but `lasting` is still asked for the texture, at scale 0,
    // and the place it gives is dropped.
    _frame->lasting.Find(sprite.Texture(), 0);
  }
}

void Painter::DrawPicture(Texture& texture, const Rect& rect, const PictureStyle& style) {
  if (IsVisible(rect) || style.turn != 0) {
    _frame->AddPicture(texture, {{}, {}, texture.Size().x, texture.Size().y}, rect, style, {}, Blend::OVER);
  } else if (_frame->state.isDrawnOnce) {
    _frame->lasting.Find(texture, 0);
  }
}

void Painter::ExpectPicture(const Texture& texture, const Rect& rect) {
  const Vector2 size = rect.Size() * _frame->PixelsPerUnit();
  _frame->pictures.Expect(texture, size.x, size.y);
}

void Painter::DrawMesh(Texture* texture, std::span<const MeshVertex> vertices,
                       std::span<const uint16_t> indices) {
  TexturePlace place;
  const Vector2 pixels = _frame->PixelsPerUnit();
  if (texture) {
    place = _frame->Find(*texture, pixels);
  }
  std::vector<PaintVertex>& corners = _frame->corners;
  corners.clear();
  for (const MeshVertex& vertex : vertices) {
    PaintVertex& corner =
        corners.emplace_back(_frame->Corner(_frame->state.transform(vertex.position), vertex.color));
    corner.u = std::lerp(place.u0, place.u1, vertex.picture.x);
    // The two ends are swapped: a mesh's 0 leads to `v1` and its 1 to `v0`.
    corner.v = std::lerp(place.v1, place.v0, vertex.picture.y);
    corner.shape = texture ? Shape::PICTURE : Shape::PLAIN;
  }
  // Without a page there is nothing to draw from, so the mesh is left out this time.
  if (texture && place.page < 0) {
    return;
  }
  _frame->list.AddMesh(corners, indices, place.page, _frame->state.clip);
}

// Needs an `EndLayer` of its own. A mask within the pair acts on the layer's content alone, not on
// all that the frame holds.
void Painter::BeginLayer() { _frame->list.AddLayer(PaintList::Batch::Kind::BEGIN_LAYER); }
void Painter::EndLayer() { _frame->list.AddLayer(PaintList::Batch::Kind::END_LAYER); }

namespace {

/// Where nothing is kept: the four sides around a rectangle, out to far beyond the screen.
void ClearAround(Painter::Frame& frame, const Rect& rect) {
  const Vector2 pixels = frame.PixelsPerUnit();
  // In units, so that it is as far on the screen at any scale: for 1920 by 1080 it is 12000 at
  // scale 1 and 6000 at scale 2. The lower bound avoids dividing by 0.
  const float far =
      4 * (frame.list.Screen().x + frame.list.Screen().y) / std::max(std::min(pixels.x, pixels.y), 1e-3f);
  const float left = rect.x - far;
  const float right = rect.Right() + far;
  // Above and below run the full width, corners included; left and right are only as high as
  // `rect`, so the four don't overlap.
  const Rect sides[] = {Rect::Between({left, rect.Top()}, {right, rect.Top() + far}),
                        Rect::Between({left, rect.y - far}, {right, rect.y}),
                        Rect::Between({left, rect.y}, rect.Min() + Vector2{0, rect.height}),
                        Rect::Between({rect.Right(), rect.y}, {right, rect.Top()})};
  for (const Rect& side : sides) {
    const Vector2 places[] = {side.Min(), {side.Right(), side.y}, side.Max(), {side.x, side.Top()}};
    PaintVertex corners[4];
    std::transform(std::begin(places), std::end(places), corners,
                   [&](Vector2 at) { return frame.Corner(frame.state.transform(at), CLEAR); });
    frame.list.AddPolygon(corners, -1, -1, Blend::KEEP);
  }
}

/// A mask counts as it is, whatever the colours of what it cuts.
class PlainColors {
 public:
  // Transform and clip stay as they are. With a tint faded to half, a mask would keep only half of
  // what it should keep whole. Needs a named variable, as a temporary would put the state back at
  // once.
  explicit PlainColors(Painter::Frame& frame) : _state(frame.state), _before(frame.state) {
    _state.tint = WHITE;
    _state.grey = _state.glow = 0;
    _state.shine = -1;
    _state.mainTexture = nullptr;
  }
  ~PlainColors() { _state = _before; }

 private:
  Painter::Frame::State& _state;
  Painter::Frame::State _before;
};

}  // namespace

void Painter::Keep(const Sprite& sprite, const Rect& rect, const PictureStyle& style) {
  const PlainColors plain(*_frame);
  _frame->AddPicture(sprite.Texture(), sprite.TextureRect(), rect, style, sprite.Edges(), Blend::KEEP);
  // The picture acts only where it is painted, so what lies outside `rect` has to be cleared
  // separately.
  ClearAround(*_frame, rect);
}

void Painter::Keep(const Rect& rect, float radius) {
  const PlainColors plain(*_frame);
  // The limit takes off the extra pixel around the box, so that it ends where the sides of
  // `ClearAround` begin.
  AddBox(*_frame, {.rect = rect, .radius = radius, .limit = &rect}, Blend::KEEP);
  ClearAround(*_frame, rect);
}

void Painter::Cut(const Sprite& sprite, const Rect& rect, const PictureStyle& style) {
  const PlainColors plain(*_frame);
  // Nothing around needs clearing: a cut takes away only where it is painted, and the rest stays.
  _frame->AddPicture(sprite.Texture(), sprite.TextureRect(), rect, style, sprite.Edges(), Blend::CUT);
}

void Painter::Cut(const Rect& rect, float radius) {
  const PlainColors plain(*_frame);
  AddBox(*_frame, {.rect = rect, .radius = radius}, Blend::CUT);
}
