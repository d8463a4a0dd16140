#pragma once

#include <vector>

#include "engine/scene/Authored.h"
#include "engine/ui/PointerHandlers.h"

class Image;
class MaskShape;
class Painter;

/// A picture-shaped part of the nearest mask above: its image isn't drawn, it says where the mask is open. It
/// stops the pointer only if its image does. Without a sprite it is a box, with round corners on request.
class MaskShape : public Component {
 public:
  Image& GetImage() const;
  float Radius() const { return _radius; }
  void SetRadius(float radius);
  /// Whether the picture covers a point of the screen at least so much.
  bool Covers(Vector2 screenPoint, float threshold = 0.01f) const;

  void OnEnable() override;
  void OnDisable() override;

 private:
  Authored<float> _radius{"_radius", 0};
};

/// Decides by the shapes below it what is seen of everything else on its object and below.
class ShapeMask : public Component {
 public:
  /// Whether any shape covers the point; `withoutShapes` is the answer if there is none.
  bool IsInside(Vector2 screenPoint, bool withoutShapes = true, float threshold = 0.01f) const;
  /// The live ones, in their order.
  std::vector<Ref<MaskShape>> Shapes() const;

  void OnEnable() override;
  void OnDisable() override;

  /// Around the painting of the object.
  void Begin(Painter& painter) const;
  void End(Painter& painter) const;

 protected:
  explicit ShapeMask(bool isCut) : _isCut(isCut) {}

 private:
  void PaintShapes(const SceneObject& object, Painter& painter) const;

  bool _isCut;
};

/// Shows what lies under its shape, with its soft edges; under several, what lies under all.
class SoftMask : public ShapeMask {
 public:
  SoftMask() : ShapeMask(false) {}
};

/// A shade with a hole for each of its shapes. Presses pass through a hole unless its image takes hits.
class HoleMask : public ShapeMask, public IHitFilter {
 public:
  HoleMask() : ShapeMask(true) {}
  bool IsHitAllowed(Vector2 screenPoint) const override;
};
