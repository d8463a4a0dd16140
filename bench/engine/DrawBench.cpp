#include <benchmark/benchmark.h>

#include "engine/draw/Pictures.h"
#include "engine/draw/Surface.h"
#include "engine/draw/TextLayout.h"
#include "engine/testing/TestEngine.h"

namespace {

struct Placed {
  const char* picture;
  Rect rect;
};

/// The loading screen, back to front.
constexpr Placed SCENE[] = {
    {"sky/sky-dawn", {0, 0, 1280, 720}},       {"sky/cloud-a-dusk", {-64, 459, 330, 149}},
    {"sky/cloud-c-dusk", {700, 541, 250, 83}}, {"sky/isle-keep", {62, 317, 126, 107}},
    {"sky/strip-a-dusk", {0, 130, 1280, 170}}, {"sky/strip-b-dusk", {0, 15, 1280, 250}},
    {"sky/isle-home", {200, 233, 521, 273}},   {"sky/meadow", {200, 357, 521, 149}},
    {"sky/tree-trunk", {336, 423, 253, 159}},  {"sky/tree-bloom", {336, 511, 253, 129}},
    {"sky/shop", {269, 380, 114, 102}},        {"sky/arena", {457, 372, 131, 86}},
    {"sky/ledge", {800, -48, 480, 366}},       {"sky/wizard", {936, 274, 230, 321}},
};

void PaintScene(Painter& painter) {
  for (const auto& [picture, rect] : SCENE) {
    painter.DrawPicture(*Pictures::Get().Find(picture), rect);
  }
}

/// What a player waits for when a scene is seen for the first time.
void FirstFrameOfAScene(benchmark::State& state) {
  const TestEngine engine;
  for (auto _ : state) {
    Surface surface(Surface::Kind::OFFSCREEN, 1280, 720);
    surface.Draw(PaintScene);
  }
}
BENCHMARK(FirstFrameOfAScene)->Unit(benchmark::kMillisecond)->UseRealTime();

void UnchangedFrameOfAScene(benchmark::State& state) {
  const TestEngine engine;
  Surface surface(Surface::Kind::OFFSCREEN, 1280, 720);
  for (auto _ : state) {
    benchmark::DoNotOptimize(surface.Draw(PaintScene));
  }
}
BENCHMARK(UnchangedFrameOfAScene);

/// A list of a hundred rows, each with a look and a text: gathering it costs this, whoever draws it.
void RowsOfTexts(benchmark::State& state) {
  const TestEngine engine;
  Surface surface(Surface::Kind::OFFSCREEN, 1280, 720);
  const Look& card = *Looks::Get().Find("card");
  std::vector<TextLayout> texts;
  for (int i = 0; i < 100; ++i) {
    texts.emplace_back("Ember Wardens " + std::to_string(i), TextStyle{.size = 16, .shadow = 0.4f});
  }
  for (auto _ : state) {
    surface.Draw([&](Painter& painter) {
      for (size_t i = 0; i < texts.size(); ++i) {
        const auto y = static_cast<float>(i) * 7;
        painter.DrawBox(card, {0, y, 600, 56});
        painter.DrawText(texts[i], {20, y + 20});
      }
    });
  }
}
BENCHMARK(RowsOfTexts)->Unit(benchmark::kMicrosecond);

/// What a scrolling list pays for each text that comes into view.
void LayOutANewText(benchmark::State& state) {
  const TestEngine engine;
  int number = 0;
  for (auto _ : state) {
    const TextLayout text("Player " + std::to_string(++number) + " <b>joined</b> the clan", {.wraps = true});
    benchmark::DoNotOptimize(text.PreferredSize());
  }
}
BENCHMARK(LayOutANewText)->Unit(benchmark::kMicrosecond);

}  // namespace
