/*
 * Measures the life of a large template: reading its XML, copying the objects, and opening a copy
 * on a canvas up to the painted picture. Window makes the same XML for the three benchmarks, so
 * their times can be compared. Parsing is part of the measured time only in ReadTemplate.
 */
#include <benchmark/benchmark.h>

#include <chrono>

#include "engine/draw/Surface.h"
#include "engine/scene/Templates.h"
#include "engine/testing/TestEngine.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Canvases.h"

namespace {

/// A window as large as the largest: some 300 objects with 260 components.
std::string Window() {
  std::string xml = "<Column>";
  // A row has 8 elements, counting the button's text, so 37 rows and the column make 37 * 8 + 1 =
  // 297 objects.
  for (int i = 0; i < 37; ++i) {
    xml += R"(
        <Row padding="4" spacing="8">
          <Picture picture="🐉" size="20"/><Text text="Ember Wardens" style="strong"/>
          <Text text="1 284 000" style="number"/><Picture picture="⭐" size="18"/>
          <Button style="green"><Text text="Join" style="onColor"/></Button><Picture picture="🔒"/>
        </Row>)";
  }
  return xml + "</Column>";
}

void CopyTemplate(benchmark::State& state) {
  TestEngine engine;
  auto original = Templates::Get().Parse(Window());
  for (auto _ : state) {
    benchmark::DoNotOptimize(original->Copy(nullptr));
  }
}
BENCHMARK(CopyTemplate)->Unit(benchmark::kMicrosecond);

/// Opened, laid out and gathered for the picture, without the graphics driver.
void OpenWindow(benchmark::State& state) {
  using Clock = std::chrono::steady_clock;
  TestEngine engine;
  Surface surface(Surface::Kind::OFFSCREEN, 1280, 720);
  const auto canvas = SceneObject::New("Canvas")->Add<Canvas>();
  auto original = Templates::Get().Parse(Window());
  for (auto _ : state) {
    const auto begin = Clock::now();
    auto window = original->Copy(&canvas->GetObject());
    engine.StepFrame();
    surface.Draw([&](Painter& painter) {
      Canvases::Get().Paint(painter);
      // The time is taken here, right after painting, so it covers the copy, the frame and the
      // gathering, but not what Draw does after the callback.
      state.SetIterationTime(std::chrono::duration<double>(Clock::now() - begin).count());
    });
    // Outside the measured time. Without it the windows would pile up on the canvas and each pass
    // would lay out more.
    window->Destroy();
    engine.StepFrame();
  }
}
BENCHMARK(OpenWindow)->Unit(benchmark::kMicrosecond)->UseManualTime();

void ReadTemplate(benchmark::State& state) {
  TestEngine engine;
  const std::string xml = Window();
  for (auto _ : state) {
    benchmark::DoNotOptimize(Templates::Get().Parse(xml));
  }
}
BENCHMARK(ReadTemplate)->Unit(benchmark::kMicrosecond);

}  // namespace
