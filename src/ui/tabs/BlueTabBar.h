#pragma once

#include "ui/tabs/TabBar.h"

class CanvasGroup;
class ParticleGraphic;

/// A bar with a marker that glides to the selected tab. What the marker shows fades in the first time.
class BlueTabBar final : public TabBar {
 public:
  void OnDestroy() override;

 protected:
  void ResetView() override;
  void HandleSelected() override;

 private:
  void KillTweens();
  void PlayIntro(float tabWidth);
  void HandleIntroShown() { _initialAnimationShown = true; }

  /// 15 wider at each side than the tab, so that its picture may glow.
  Authored<CanvasGroup> _selector{"_selector"};
  Authored<ParticleGraphic> _selectorParticles{"_selectorParticles", Field::MAY_MISS};
  bool _initialAnimationShown = false;
};
