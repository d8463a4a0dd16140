/*
 * Passes one value on to each listed bar, so that their looks can be compared.
 */
#include "combat/scene/TestCombatGameOver.h"

#include "engine/scene/Operation.h"

void TestCombatGameOver::TestCombatProgressBar(float value) {
  for (const auto& bar : _progressBars.All()) {
    bar->SetValue(value);
  }
}

OPERATION(TestCombatGameOver, TestCombatProgressBar);
COMPONENT(TestCombatGameOver);
