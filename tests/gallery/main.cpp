#include <algorithm>
#include <cstdio>
#include <string>
#include <vector>

#include "engine/draw/Surface.h"
#include "engine/io/WholeFile.h"
#include "engine/scene/Templates.h"
#include "engine/testing/TestEngine.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Canvases.h"
#include "tests/gallery/Samples.h"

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

void Draw(const Sample& sample, const SceneObject& backdrop, TestEngine& engine, Surface& surface,
          const std::filesystem::path& file) {
  auto canvas = SceneObject::New("Canvas");
  canvas->Add<Canvas>();
  backdrop.Copy(canvas.Get());
  sample.Show(canvas.Get());
  // A few frames, since views may fill themselves when they start and pictures sharpen once they rest.
  for (int i = 0; i < 4; ++i) {
    engine.StepFrame();
    surface.Draw([](Painter& painter) { Canvases::Get().Paint(painter); });
  }
  if (!surface.Screenshot().SavePng(file)) {
    std::fprintf(stderr, "error: Can't write %s\n", file.c_str());
  }
  canvas->Destroy();
  engine.StepFrame();
}

}  // namespace

/// ./test --gallery [WIDTHxHEIGHT] [NAME...]: draws all templates and samples, or those whose names contain
/// one of the arguments, into build/gallery.
int main(int count, char** arguments) {
  const Options options = Read(count, arguments);
  TestEngine engine;
  engine.device.screen = {options.width, options.height};
  Surface surface(Surface::Kind::OFFSCREEN, options.width, options.height);
  const std::filesystem::path folder = "build/gallery";
  std::filesystem::create_directories(folder);
  const auto backdrop =
      Templates::Get().Parse(WholeFile::Read("tests/gallery/Backdrop.xml").value_or(""), "Backdrop.xml");
  int drawn = 0;
  for (const Sample& sample : Sample::All()) {
    const bool isWanted = options.names.empty() ||
                          std::any_of(options.names.begin(), options.names.end(), [&](const auto& name) {
                            return sample.Name().find(name) != std::string::npos;
                          });
    if (isWanted) {
      Draw(sample, *backdrop, engine, surface, folder / (sample.Name() + ".png"));
      ++drawn;
    }
  }
  std::printf("%d pictures are in %s\n", drawn, folder.c_str());
  return Templates::Get().Mistakes().empty() ? 0 : 1;
}
