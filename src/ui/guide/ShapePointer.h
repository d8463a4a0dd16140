#pragma once

#include <map>
#include <optional>

#include "engine/draw/Sprite.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Authored.h"
#include "engine/scene/AuthoredRecords.h"
#include "engine/ui/ShapeMask.h"
#include "ui/guide/GuideOutline.h"
#include "ui/guide/Overlap.h"

enum class TargetPointerShape { UNKNOWN, CIRCLE, RECTANGLE, CIRCLE_BLURRY, RECTANGLE_BLURRY };

/// How a step shows its target.
struct TargetPointerConfig {
  TargetPointerShape Shape = TargetPointerShape::RECTANGLE;
  ::OverlapType OverlapType = ::OverlapType::BLACK_SHADE;
  /// From the middle of the target, in units of the canvas.
  Vector2 Offset;
  float ScaleX = 1;
  float ScaleY = 1;
  float ShadeAlpha = 0.75f;
  bool OutlineDisabled = false;
  float OutlineScale = 1;
};

/// A picture-shaped place that stays lit, seen from the middle of the shade.
struct Hole {
  Ref<::Sprite> Sprite;
  Vector2 Position;
  Vector2 Size;
};

/// The shade over the screen, with holes at what matters.
class ShapePointer final : public Component, public IHitFilter {
 public:
  /// Lights these places at once.
  void Show(const std::vector<Hole>& holes, float alpha);
  /// The same ones, where they are on a screen of another size.
  void Place(const std::vector<Hole>& holes);
  void Show(const std::vector<Hole>& holes) { Show(holes, TargetPointerConfig().ShadeAlpha); }
  /// Lights one target: its hole glides there and closes in on it. `target` is in pixels of the screen, as
  /// all places are. A `shape` of its own takes the place of the step's.
  void StartDraw(const TargetPointerConfig& config, const Rect& target, const Ref<::Sprite>& shape = {});
  /// The target has moved; to be called each frame.
  void Follow(const Rect& target);
  /// Of what is lit only this place lets presses through; without one all of it does.
  void SetOpenPlace(const std::optional<Rect>& place);
  /// With it the object turns inactive.
  void Hide();

  ::Overlap& Overlap() const { return *_overlap; }
  /// The hole is still closing in and lets no press through. One that only follows its target's size does.
  bool IsResizeProcessNow() const { return _closingIn.IsRunning(); }
  /// Of the one target, seen from the middle of the shade.
  Vector2 HolePosition() const { return _position; }
  /// What the hole closes in to.
  Vector2 HoleSize() const { return _size; }
  bool IsHitAllowed(Vector2 screenPoint) const override;

 private:
  struct ShapeLook {
    Authored<TargetPointerShape> Shape{"shape"};
    /// Without one the hole is a box with such corners.
    Authored<Ref<::Sprite>> Sprite{"sprite", nullptr};
    Authored<float> Radius{"radius", 0};
    Template<AbstractGuideOutline> Outline{"outline"};
  };

  void Clear();
  /// Holes that are there are used again.
  MaskShape& HoleAt(size_t index);
  void ShowOutline(const ShapeLook& look);
  void CloseIn(Vector2 size);
  void HandleClosedIn();
  void MoveTo(Vector2 position);

  Authored<::Overlap> _overlap{"_overlap"};
  Template<MaskShape> _hole{"_hole"};
  Authored<SceneObject> _outlineContainer{"_outlineContainer"};
  AuthoredRecords<ShapeLook> _looks{"_looks"};
  std::vector<Ref<MaskShape>> _holes;
  std::map<TargetPointerShape, Ref<AbstractGuideOutline>> _outlines;
  Ref<AbstractGuideOutline> _currentOutline;
  TargetPointerConfig _config;
  Vector2 _position;
  Vector2 _aim;
  Vector2 _size;
  std::optional<Rect> _openPlace;
  Tween _move;
  Tween _resize;
  Tween _closingIn;
};
