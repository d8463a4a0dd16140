#pragma once

#include "combat/scene/CombatViews.h"

/// For a test scene: moves several bars of fights at once, to see how they show a loss.
class TestCombatGameOver final : public Component {
 public:
  void TestCombatProgressBar(float value);

 private:
  AuthoredList<CombatProgressBar> _progressBars{"_progressBars"};
};
