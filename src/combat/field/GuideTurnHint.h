#pragma once

#include "combat/field/StoneComponent.h"
#include "engine/draw/Sprite.h"
#include "ui/assets/GameAssetView.h"
#include "ui/IGuideTarget.h"

class GuideTargetView;
namespace protocol::combat {
class ProtoShowHintEvt;
}

/// Lets hints point at a swap that the server has chosen: the stones of its line stay lit, and the hand drags
/// the one that has to move. Stands on the field itself, beside the `GuideTargetView` that it switches.
class GuideTurnHint final : public Component,
                            public IBoundsProvider,
                            public IOverrideGuideShapePointer,
                            public IOverrideGuideGraphicPointerPosition,
                            public IOverrideGuideGraphicPointerAnimationState,
                            public IGuideTargetResolveEventProvider {
 public:
  void Show(const protocol::combat::ProtoShowHintEvt& hint);
  void Hide();
  bool IsShown() const { return _shape != nullptr; }
  /// The stone to drag, and where to.
  FieldCell Source() const { return _source; }
  FieldCell Destination() const { return _destination; }

  /// Of the cells, in the world.
  Rect Bounds() const override;
  Ref<Sprite> GetShape() const override { return _shape; }
  /// On the stone to drag.
  Vector2 GetPosition() const override;
  /// "swipe_down", or "none" if the cells are no neighbours.
  std::string GetState() const override;
  SceneObject& GuideTarget() override { return GetObject(); }

  void Awake() override;

 private:
  void HandleSwapped();

  FieldCell _source;
  FieldCell _destination;
  // Of all lit cells.
  FieldCell _min;
  FieldCell _max;
  Ref<Sprite> _shape;
};
