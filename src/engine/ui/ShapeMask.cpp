/*
 * Lets the shapes below an object decide what is seen of it and, for HoleMask, where it can be
 * hit. Masks and shapes enter themselves in their RectTransform when enabled and ask for painting
 * at each change. The object is painted between Begin, which opens a layer, and End, which walks
 * down the tree, applies each shape to that layer and closes it. Pointer questions take another
 * way: they collect the shapes and ask Covers of each.
 */
#include "engine/ui/ShapeMask.h"

#include <algorithm>

#include "engine/draw/Painter.h"
#include "engine/ui/Canvases.h"
#include "engine/ui/Image.h"

namespace {

/// From the units of an object below to those of one above.
Affine MapTo(const SceneObject& above, const SceneObject& object) {
  // Read from right to left: from the object to the world, then from the world into the object
  // above.
  return above.ToWorld().Inverse() * object.ToWorld();
}

}  // namespace

// Needs an Image on the same object, as the result isn't checked.
Image& MaskShape::GetImage() const { return *Get<Image>(); }

bool MaskShape::Covers(Vector2 screenPoint, float threshold) const {
  const Rect rect = GetRect().LocalRect();
  const Vector2 point = GetRect().FromScreen(screenPoint);
  const auto sprite = GetImage().GetSprite();
  if (!rect.Contains(point)) {
    return false;
  }
  if (!sprite) {
    return true;
  }
  // The sprite is stretched over the rectangle, so the share of the way across leads to its pixel.
  // In a rectangle from -50 of width 100, point 0 is share 0.5; with a sprite 64 wide that starts
  // at 200 in its texture, that is pixel 232.
  const Vector2 share{(point.x - rect.x) / rect.width, (point.y - rect.y) / rect.height};
  const Vector2 pixel = sprite->TextureRect().Min() + share * sprite->Size();
  return sprite->Texture().Pixel(static_cast<int>(pixel.x), static_cast<int>(pixel.y)).a >= threshold;
}

void MaskShape::SetRadius(float radius) {
  _radius = radius;
  Canvases::MarkForPainting();
}

void MaskShape::OnEnable() {
  GetRect()._isMaskShape = true;
  Canvases::MarkForPainting();
}

void MaskShape::OnDisable() {
  GetRect()._isMaskShape = false;
  Canvases::MarkForPainting();
}

std::vector<Ref<MaskShape>> ShapeMask::Shapes() const { return GetObject().AllBelow<MaskShape>(); }

bool ShapeMask::IsInside(Vector2 screenPoint, bool withoutShapes, float threshold) const {
  const auto shapes = Shapes();
  return shapes.empty() ? withoutShapes : std::any_of(shapes.begin(), shapes.end(), [&](const auto& shape) {
    return shape->Covers(screenPoint, threshold);
  });
}

void ShapeMask::OnEnable() {
  // A rectangle holds one mask, so the one enabled last counts.
  GetRect()._mask = this;
  Canvases::MarkForPainting();
}

void ShapeMask::OnDisable() {
  GetRect()._mask = nullptr;
  Canvases::MarkForPainting();
}

void ShapeMask::Begin(Painter& painter) const { painter.BeginLayer(); }

void ShapeMask::End(Painter& painter) const {
  // The shapes have to be applied while the layer is still open, after the content has been
  // painted into it.
  PaintShapes(GetObject(), painter);
  painter.EndLayer();
}

// Painted in every frame, so it makes no list of them.
void ShapeMask::PaintShapes(const SceneObject& object, Painter& painter) const {
  // An inactive object takes all shapes below it out of the mask as well.
  if (!object.IsActive()) {
    return;
  }
  if (const auto shape = object.Get<MaskShape>()) {
    // Restores the painter at the end of this block. MapTo starts from the mask's object for each
    // shape, so the children must not inherit this transform.
    Painter::Saved saved(painter);
    painter.Transform(MapTo(GetObject(), object));
    const Rect rect = shape->GetRect().LocalRect();
    const auto sprite = shape->GetImage().GetSprite();
    // Shapes are applied one after another: cuts add up to several holes, while keeps leave only
    // what they have in common.
    if (_isCut) {
      sprite ? painter.Cut(*sprite, rect) : painter.Cut(rect, shape->Radius());
    } else {
      sprite ? painter.Keep(*sprite, rect) : painter.Keep(rect, shape->Radius());
    }
  }
  for (size_t i = 0; i < object.ChildCount(); ++i) {
    PaintShapes(object.Child(i), painter);
  }
}

bool HoleMask::IsHitAllowed(Vector2 screenPoint) const {
  const auto shapes = Shapes();
  return std::none_of(shapes.begin(), shapes.end(), [&](const auto& shape) {
    // A shape whose image takes hits isn't counted here, so the mask still allows a hit at that
    // point.
    return !shape->GetImage().TakesHits() && shape->Covers(screenPoint);
  });
}

COMPONENT(MaskShape);
COMPONENT_INTERFACE(ShapeMask);
COMPONENT(SoftMask);
COMPONENT(HoleMask);
