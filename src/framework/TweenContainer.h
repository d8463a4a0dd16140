#pragma once

#include <utility>
#include <vector>

#include "engine/motion/Tween.h"

/// A view's running animations, to be ended together. A member of the view; it ends them when it goes.
class TweenContainer {
 public:
  TweenContainer() = default;
  TweenContainer(const TweenContainer&) = delete;
  TweenContainer& operator=(const TweenContainer&) = delete;
  ~TweenContainer() { StopAllTweens(); }

  void AddTween(Tween tween) { _tweens.push_back(std::move(tween)); }
  /// Where they are; none of them completes.
  void StopAllTweens() {
    for (const Tween& tween : std::exchange(_tweens, {})) {
      tween.Kill();
    }
  }

 private:
  std::vector<Tween> _tweens;
};
