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
  // Set aside first: what goes with them may start new ones.
  size_t kept = 0;
  for (Ref<detail::TweenBody>& tween : _running) {
    const bool isOver = tween->IsEnded() || tween->IsPart();
    (isOver ? _ended.emplace_back() : _running[kept++]) = std::move(tween);
  }
  _running.resize(kept);
  _ended.clear();
}

void Tweens::Clear() {
  while (!_running.empty()) {
    const auto running = std::exchange(_running, {});
  }
}

void Tweens::KillAll(const Object& target) {
  const size_t count = _running.size();
  for (size_t i = 0; i < count; ++i) {
    Ref<detail::TweenBody>(_running[i])->KillFor(&target);
  }
}
