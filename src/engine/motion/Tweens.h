#pragma once

#include <vector>

#include "engine/motion/TweenBody.h"
#include "engine/Service.h"

/// The running tweens and delayed calls. One per engine, which steps it once a frame, before the routines.
class Tweens final : public Service<Tweens> {
 public:
  void Step();
  void Add(Ref<detail::TweenBody> tween) { _running.push_back(std::move(tween)); }
  void KillAll(const Object& target);
  void Clear();
  size_t Count() const { return _running.size(); }

  const std::vector<Ref<detail::TweenBody>>& Running() const { return _running; }

 private:
  std::vector<Ref<detail::TweenBody>> _running;
  std::vector<Ref<detail::TweenBody>> _ended;
};
