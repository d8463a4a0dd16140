#include <dlfcn.h>

#include <algorithm>
#include <array>
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <sstream>
#include <string>
#include <vector>

#include "engine/draw/Surface.h"
#include "engine/draw/WorldGraphic.h"
#include "engine/scene/Templates.h"
#include "engine/testing/TestEngine.h"
#include "engine/ui/Canvases.h"
#include "tests/gallery/Samples.h"
#include "tests/gallery/Sheets.h"
#include "tests/gallery/Stage.h"

namespace {

struct Options {
  int width = 1280;
  int height = 720;
  std::vector<std::string> names;
};

Options Read(int count, char** arguments) {
  Options options;
  for (int i = 1; i < count; ++i) {
    int width = 0;
    int height = 0;
    if (std::sscanf(arguments[i], "%dx%d", &width, &height) == 2 && width > 0 && height > 0) {
      options.width = width;
      options.height = height;
    } else {
      options.names.emplace_back(arguments[i]);
    }
  }
  return options;
}

/// The samples' components, from the libraries in the environment's `GALLERY_CODE`.
bool LoadCode() {
  const char* all = std::getenv("GALLERY_CODE");
  std::istringstream paths(all ? all : "");
  for (std::string path; paths >> path;) {
    if (!dlopen(path.c_str(), RTLD_NOW | RTLD_GLOBAL)) {
      std::fprintf(stderr, "error: %s\n", dlerror());
      return false;
    }
  }
  return true;
}

/// What a running scene or a window costs each frame, without the graphics driver.
void Measure(const std::string& name, TestEngine& engine, Surface& surface) {
  using Clock = std::chrono::steady_clock;
  std::array<double, 61> millis{};
  for (double& one : millis) {
    const auto begin = Clock::now();
    engine.StepFrame();
    surface.Draw([&](Painter& painter) {
      PaintWorld(painter);
      Canvases::Get().Paint(painter);
      one = std::chrono::duration<double, std::milli>(Clock::now() - begin).count();
    });
  }
  // The one in the middle, since other programs take their share of the time.
  std::nth_element(millis.begin(), millis.begin() + millis.size() / 2, millis.end());
  const Surface::Statistics& last = surface.LastFrame();
  std::printf("%-28s %5.2f ms a frame, %2d draw calls, %4d quads\n", name.c_str(), millis[millis.size() / 2],
              last.drawCalls, last.quads);
}

}  // namespace

/// ./test --gallery [WIDTHxHEIGHT] [NAME...]: draws all templates and samples, or those whose names contain
/// one of the arguments, into build/gallery, with sheets that show twelve at once. Of those that were named
/// it also tells what they cost.
int main(int count, char** arguments) {
  const Options options = Read(count, arguments);
  if (!LoadCode()) {
    return 1;
  }
  TestEngine engine;
  engine.device.screen = {options.width, options.height};
  Surface surface(Surface::Kind::OFFSCREEN, options.width, options.height);
  const std::filesystem::path folder = "build/gallery";
  std::filesystem::create_directories(folder);
  Sheets sheets(folder);
  for (const Sample& sample : Sample::All()) {
    const auto isMeant = [&](const std::string& name) {
      return sample.Name().find(name) != std::string::npos;
    };
    if (!options.names.empty() && std::none_of(options.names.begin(), options.names.end(), isMeant)) {
      continue;
    }
    const auto original = sample.Original();
    if (!original) {
      continue;
    }
    const auto stage = ShowSample(*original, engine, surface);
    const Bitmap picture = surface.Screenshot();
    if (!options.names.empty()) {
      Measure(sample.Name(), engine, surface);
    }
    stage->Destroy();
    engine.StepFrame();
    if (!picture.SavePng(folder / (sample.Name() + ".png"))) {
      std::fprintf(stderr, "error: Can't write into %s\n", folder.c_str());
      return 1;
    }
    sheets.Add(sample.Name(), picture);
  }
  sheets.Finish();
  return Templates::Get().Mistakes().empty() ? 0 : 1;
}
