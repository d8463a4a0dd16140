#pragma once

#include "engine/testing/Finger.h"
#include "engine/testing/TestEngine.h"
#include "tests/ui/InterfaceApp.h"

struct EngineOfTestApp {
  TestEngine test;
};

/// The application's interface on an engine of its own, and a finger.
class TestApp final : public EngineOfTestApp, public InterfaceApp {
 public:
  TestApp() { test.StepFrame(); }

  Finger finger{test};
};
