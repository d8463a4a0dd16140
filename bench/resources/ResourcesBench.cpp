/*
 * Measures how long screens full of pictures take to load from the device, and what memory they
 * leave behind. Client writes one bundle for each picture into a temporary folder and points the
 * default bundle source at its own file manager. OpenScreen then shows a range of these pictures
 * and runs frames until they are loaded. Both benchmarks destroy each screen and run a frame
 * before they open the next.
 */
#include <benchmark/benchmark.h>
#include <malloc.h>
#include <unistd.h>

#include <algorithm>
#include <fstream>

#include "engine/GameWindow.h"
#include "engine/io/Compression.h"
#include "engine/io/Files.h"
#include "engine/scene/Templates.h"
#include "engine/scene/World.h"
#include "engine/testing/TestEngine.h"
#include "practice/content/EmojiPicture.h"
#include "resources/bundles/AssetBundleLoader.h"
#include "resources/files/FileManager.h"
#include "ui/assets/GameImage.h"

namespace {

constexpr int PICTURE_SIZE = 128;

std::string UrlOf(int picture) { return "icons/" + std::to_string(picture); }

/// A running client with many small pictures on its device; its network is never asked.
class Client {
 public:
  explicit Client(int pictures) {
    // Animals that the colour font has, over and over.
    std::vector<std::string> bundles;
    // These are the last bytes of UTF-8 characters from U+1F400 to U+1F43E, 63 pictures in all.
    for (char last = '\x80'; last < '\xbf'; ++last) {
      bundles.push_back(
          Zip({{"index.json", R"([{"kind":"texture","name":"animal","file":"animal.png"}])"},
               {"animal.png", practice::DrawEmoji({"\xf0\x9f\x90" + std::string(1, last)}, PICTURE_SIZE)}}));
    }
    for (int i = 0; i < pictures; ++i) {
      // Each picture has a file of its own, though the content repeats: picture 64 gets bundle 1
      // again.
      Files::Get().Write(AssetBundleLoader::GetBundleUrlByResourceUrl(UrlOf(i)),
                         bundles[static_cast<size_t>(i) % bundles.size()]);
    }
    AssetBundleSource::Default() = {[this] { return _files.Get(); }, [] { return "https://cdn.test/"; }};
  }
  // The default source is shared by the whole process and its function holds this client, so it
  // must be emptied before the members go.
  ~Client() { AssetBundleSource::Default() = {}; }

  /// Shows some of them in a grid, until the frame in which none is missing.
  Ref<SceneObject> OpenScreen(int first, int count) {
    const auto screen = _screen->Copy(&World::Get().Root());
    std::vector<Ref<GameRawImage>> pictures;
    // The range has to stay within the pictures that the constructor wrote, as only those are on
    // the device.
    for (int i = first; i < first + count; ++i) {
      pictures.push_back(_picture->Copy(&screen->Child(0))->Get<GameRawImage>());
      pictures.back()->SetDirectUrl(UrlOf(i));
    }
    while (!std::all_of(pictures.begin(), pictures.end(),
                        [](const auto& picture) { return picture->Loader().IsReady(); })) {
      engine.RunFrame();
    }
    // Pictures may become ready in the middle of a frame; this one starts with all of them.
    engine.RunFrame();
    return screen;
  }

  // The order of these members matters: the engine takes its data folder from the first, and the
  // window takes the engine.
  TemporaryFolder folder;
  Engine engine{{.http = std::make_unique<ScriptedHttp>(), .dataFolder = folder.path}};
  GameWindow window{engine, Surface::Kind::OFFSCREEN, 1280, 720, "bench"};

 private:
  Ref<FileManager> _files = Make<FileManager>(20);
  Ref<SceneObject> _screen =
      Templates::Get().Parse("<Canvas><Grid at='fill' columns='32' spacing='2'/></Canvas>");
  Ref<SceneObject> _picture = Templates::Get().Parse("<GameRawImage size='38'/>");
};

void FullScreenFromTheDevice(benchmark::State& state) {
  const int count = static_cast<int>(state.range(0));
  Client client(count);
  for (auto _ : state) {
    const auto screen = client.OpenScreen(0, count);
    state.PauseTiming();
    screen->Destroy();
    client.engine.RunFrame();
    state.ResumeTiming();
  }
}
BENCHMARK(FullScreenFromTheDevice)->Arg(50)->Arg(500)->Unit(benchmark::kMillisecond)->UseRealTime();

double ResidentMegabytes() {
  double pages = 0;
  double residentPages = 0;
  // The second number in statm is the resident size in pages: 25,600 pages of 4096 bytes are 100
  // MB. If the file cannot be read, the result is 0.
  std::ifstream("/proc/self/statm") >> pages >> residentPages;
  return residentPages * static_cast<double>(sysconf(_SC_PAGESIZE)) / (1 << 20);
}

double HeapMegabytes() {
  const auto heap = mallinfo2();
  // Large blocks that malloc maps on their own are not part of uordblks, so hblkhd is added.
  return static_cast<double>(heap.uordblks + heap.hblkhd) / (1 << 20);
}

/// What twenty screens with fifty pictures each leave behind, beyond the first one.
void MemoryAfterTwentyScreens(benchmark::State& state) {
  constexpr int SCREENS = 20;
  constexpr int PICTURES = 50;
  Client client((SCREENS + 1) * PICTURES);
  const auto visit = [&](int screen) {
    client.OpenScreen(screen * PICTURES, PICTURES)->Destroy();
    client.engine.RunFrame();
  };
  for (auto _ : state) {
    // The first screen pays for what is set up only once, so the baseline is taken after it. Later
    // screens show pictures 50 to 1049, none of them seen before.
    visit(0);
    const auto objects = LiveObjects();
    const double heap = HeapMegabytes();
    const double resident = ResidentMegabytes();
    for (int i = 1; i <= SCREENS; ++i) {
      visit(i);
    }
    state.counters["heapMB"] = HeapMegabytes() - heap;
    state.counters["residentMB"] = ResidentMegabytes() - resident;
    state.counters["sameObjects"] = LiveObjects() == objects;
  }
}
BENCHMARK(MemoryAfterTwentyScreens)->Iterations(1)->Unit(benchmark::kMillisecond)->UseRealTime();

}  // namespace
