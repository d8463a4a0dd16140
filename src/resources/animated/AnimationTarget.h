#pragma once

#include <optional>

#include "framework/UpperCall.h"

class SceneObject;

/// A place to which freshly won items fly.
class IAnimationTarget {
 public:
  /// Starts the flight; answers how long the caller should wait, in seconds.
  virtual float StartAnimation(SceneObject& movable) = 0;

 protected:
  ~IAnimationTarget() = default;
};

/// Lets items fly if there is a place for them.
class IAnimationProvider {
 public:
  virtual ~IAnimationProvider() = default;
  /// The flight's length in seconds, if one has started.
  virtual std::optional<float> TryStartAnimation(SceneObject& target) = 0;
};

class EmptyAnimationProvider final : public IAnimationProvider {
 public:
  std::optional<float> TryStartAnimation(SceneObject&) override { return std::nullopt; }
};

/// Told of each target that can be seen; the running game fills it in.
struct AnimationTargets {
  UpperCall<void(IAnimationTarget&)> Add{"AnimationTargets::Add", nullptr};
  UpperCall<void(IAnimationTarget&)> Remove{"AnimationTargets::Remove", nullptr};

  static AnimationTargets& Get();
};
