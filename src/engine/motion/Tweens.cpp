#include "engine/motion/Tweens.h"

#include "engine/Log.h"

void Tweens::Step() {
  // What starts meanwhile stands behind `count` and takes its first step in the next frame.
  const size_t count = _running.size();
  for (size_t i = 0; i < count; ++i) {
    const Ref<detail::TweenBody> tween = _running[i];
    if (!tween->IsEnded() && !tween->IsPart()) {
      Guarded([&] { tween->Step(); });
    }
  }
  std::erase_if(_running, [](const auto& tween) { return tween->IsEnded() || tween->IsPart(); });
}

void Tweens::KillAll(const Object& target) {
  const size_t count = _running.size();
  for (size_t i = 0; i < count; ++i) {
    Ref<detail::TweenBody>(_running[i])->KillFor(&target);
  }
}
