/*
 * Marks a hole in two ways, with rings that grow and fade endlessly or with particles.
 * `HandleSizeChanged` belongs before `StartAnimation`: the rings grow from the size it set, and
 * the particles use its area and rate. `StopAnimation` ends what runs and also what still waits
 * for its delay.
 */
#include "ui/guide/GuideOutline.h"

#include "engine/motion/ParticleGraphic.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Authored.h"
#include "engine/ui/CanvasGroup.h"

namespace {

/// Rings that spread from the hole, one after the other.
class GuideOutlinePulse final : public AbstractGuideOutline {
 public:
  void HandleSizeChanged(Vector2 size) override {
    for (const Ref<CanvasGroup>& ring : _images.All()) {
      // A size tween still running would overwrite the size set next.
      Tween::KillAll(ring->GetObject());
      // The indent counts on both sides: a hole of 100 by 60 with an indent of 5 gives rings of
      // 110 by 70.
      ring->GetRect().SetSize(size + Vector2{_indent, _indent} * 2);
    }
  }
  void StartAnimation(float) override {
    float delay = 0;
    for (const Ref<CanvasGroup>& ring : _images.All()) {
      ring->SetAlpha(0);
      Tween::Size(ring, ring->GetRect().SizeDelta() + _sizeOffset, _interval)
          .Ease(Ease::LINEAR)
          .Delay(delay)
          .Loops(Tween::ENDLESS);
      // Half the interval up and half down: at 3 seconds a ring is brightest after 1.5 and
      // invisible again when its growth starts over.
      Tween::Alpha(ring, 1, _interval / 2).Delay(delay).Loops(Tween::ENDLESS, LoopKind::BACK_AND_FORTH);
      // Spreads the starts evenly over one interval: three rings at 3 seconds begin at 0, 1 and 2.
      delay += _interval / static_cast<float>(_images.Count());
    }
  }
  void StopAnimation() override {
    for (const Ref<CanvasGroup>& ring : _images.All()) {
      Tween::KillAll(ring->GetObject());
      Tween::KillAll(*ring);
    }
  }

 private:
  AuthoredList<CanvasGroup> _images{"_images"};
  /// How far outside of the hole they begin.
  Authored<float> _indent{"_indent", 0};
  Authored<Vector2> _sizeOffset{"_sizeOffset", {50, 50}};
  /// Seconds.
  Authored<float> _interval{"_interval", 3};
};

/// Sparks around a round or square hole.
class GuideOutlineSparks final : public AbstractGuideOutline {
 public:
  void HandleSizeChanged(Vector2 size) override {
    _particles->SetArea(size / 2);
    // The rate grows with the sides, so a large hole doesn't look sparser: 200 by 100 at 0.1 gives
    // 30.
    _particles->SetRate((size.x + size.y) * _particlesPerPixel);
  }
  void StartAnimation(float delay) override {
    _start = DelayedCall(delay, {this, &GuideOutlineSparks::Play});
    _start.RealTime().Link(*this);
  }
  void StopAnimation() override {
    // If the delay hasn't passed yet, the pending call would otherwise start the particles after
    // the stop.
    _start.Kill();
    _particles->StopAndClear();
  }

 private:
  void Play() { _particles->Play(); }

  Authored<ParticleGraphic> _particles{"_particles"};
  Authored<float> _particlesPerPixel{"_particlesPerPixel", 0.1f};
  Tween _start;
};

}  // namespace

COMPONENT_INTERFACE(AbstractGuideOutline);
COMPONENT(GuideOutlinePulse);
COMPONENT(GuideOutlineSparks);
