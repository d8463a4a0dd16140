#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/scene/Component.h"

class Sprite;

/// What the hint guide can point at. A view that hosts one enables it only while a step means this very view.
class IGuideTarget {
 public:
  /// The name by which steps know it: "isle.monster".
  virtual const std::string& Id() const = 0;
  /// What it covers of the screen, in pixels from the lower left; also for something in the world.
  virtual Rect ScreenRect() const = 0;
  /// What a hint on it lights: more than itself if it belongs to something that has to be read. Only the
  /// target takes presses then.
  virtual Rect LitRect() const { return ScreenRect(); }
  virtual Component& GetComponent() = 0;
  /// Whether a step points at a target with these numbers, such as the id of a tab. The target keeps them, so
  /// that each step finds its own one of several.
  virtual bool CheckParams(std::vector<int64_t> values) = 0;
  /// Whether it suits a step that asks for these numbers, where 0 stands for any.
  virtual bool Matches(const std::vector<int64_t>& wanted) const = 0;

  /// Something else on its object that changes how hints show it, such as one of those below; mostly none.
  template <class T>
  Ref<T> Override() {
    return GetComponent().Get<T>();
  }

  /// The player has done what a hint on it asks for.
  Event<IGuideTarget&> ResolveEvent;

 protected:
  ~IGuideTarget() = default;
};

/// Stays lit in the shape of a picture of its own, without an outline.
class IOverrideGuideShapePointer {
 public:
  virtual Ref<Sprite> GetShape() const = 0;

 protected:
  ~IOverrideGuideShapePointer() = default;
};

/// Says where the hand points, seen from the middle of what is lit.
class IOverrideGuideGraphicPointerPosition {
 public:
  virtual Vector2 GetPosition() const = 0;

 protected:
  ~IOverrideGuideGraphicPointerPosition() = default;
};

/// Says which of its movements the hand makes.
class IOverrideGuideGraphicPointerAnimationState {
 public:
  virtual std::string GetState() const = 0;

 protected:
  ~IOverrideGuideGraphicPointerAnimationState() = default;
};
