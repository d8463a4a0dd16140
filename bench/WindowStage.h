#pragma once

#include <benchmark/benchmark.h>

#include "bench/DrawCanvases.h"
#include "engine/testing/TestEngine.h"
#include "tests/ui/InterfaceApp.h"
#include "ui/windows/BaseWindow.h"

/// A screen for a window. Who derives from it sets up what the window shows, and has an `Open` for it. Times
/// are without the graphics driver's share.
struct WindowStage {
  /// Gives the time until all is gathered for the driver.
  double Frame() {
    const double begin = ThreadTime();
    engine.StepFrame();
    return DrawCanvases(surface) - begin;
  }

  TestEngine engine;
  Surface surface{Surface::Kind::OFFSCREEN, 1280, 720};
  InterfaceApp app;
};

/// How long its window takes to open, with the first two frames.
template <class Stage>
void MeasureOpening(benchmark::State& state) {
  Stage stage;
  for (auto _ : state) {
    const double begin = ThreadTime();
    const auto window = stage.Open();
    const double opened = ThreadTime() - begin;
    state.SetIterationTime(opened + stage.Frame() + stage.Frame());
    window->Close(WindowCloseReason::button);
    stage.Frame();
  }
}
