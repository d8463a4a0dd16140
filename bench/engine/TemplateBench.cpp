#include <benchmark/benchmark.h>

#include "engine/scene/Templates.h"
#include "engine/scene/World.h"
#include "engine/testing/TestEngine.h"

namespace {

/// A window as large as the largest: some 300 objects with 260 components.
std::string Window() {
  std::string xml = "<Column>";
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

void OpenTemplate(benchmark::State& state) {
  TestEngine engine;
  auto original = Templates::Get().Parse(Window());
  for (auto _ : state) {
    original->Copy(&World::Get().Root());
    state.PauseTiming();
    World::Get().Clear();
    state.ResumeTiming();
  }
}
BENCHMARK(OpenTemplate)->Unit(benchmark::kMicrosecond);

void ReadTemplate(benchmark::State& state) {
  TestEngine engine;
  const std::string xml = Window();
  for (auto _ : state) {
    benchmark::DoNotOptimize(Templates::Get().Parse(xml));
  }
}
BENCHMARK(ReadTemplate)->Unit(benchmark::kMicrosecond);

}  // namespace
