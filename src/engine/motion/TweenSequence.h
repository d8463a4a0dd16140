#pragma once

#include "engine/motion/Tween.h"

/// Tweens one after another or side by side, handled as one:
///
///     TweenSequence()
///         .Append(Tween::Scale(icon, 1.2f, 0.1f))
///         .Join(Tween::Alpha(glow, 1, 0.1f))
///         .Wait(0.5f)
///         .Append(Tween::Scale(icon, 1, 0.2f))
///         .OnComplete({this, &Badge::HandleShown});
///
/// Its tweens keep their delays, eases, loops and calls; game or real time and links are those of the
/// sequence.
class TweenSequence final : public Tween {
 public:
  TweenSequence();

  /// After everything that is there.
  TweenSequence& Append(const Tween& tween);
  /// Beside the one that was appended last.
  TweenSequence& Join(const Tween& tween);
  TweenSequence& Wait(float seconds);
  TweenSequence& Call(Callback<void()> callback);

 private:
  class Body;
  Body& Get() const;
};
