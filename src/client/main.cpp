/*
 * Reads the command line, builds the engine with its device, network and window, starts the first
 * scene and runs until the engine ends. The parts depend on their order: the engine comes before
 * what is set in it, and the routines are started before the loop that carries them. Failures end
 * as exit codes: 2 for wrong usage, 1 for other errors, 0 otherwise.
 */
#include <malloc.h>

#include <cstdio>

#include "app/AppParts.h"
#include "app/CommandLine.h"
#include "app/platform/OutsideServices.h"
#include "client/Hand.h"
#include "client/HastyClock.h"
#include "client/PreparedWindows.h"
#include "client/StartTimes.h"
#include "engine/device/SystemDevice.h"
#include "engine/Engine.h"
#include "engine/GameWindow.h"
#include "engine/io/Assets.h"
#include "engine/io/CurlHttp.h"
#include "engine/scene/SceneLoader.h"
#include "framework/config/ResourcesConfigPaths.h"
#include "player/linking/PracticeSignIn.h"

namespace {

constexpr const char* TITLE = "Isles";

int Run(const CommandLine& line) {
  // Made before all else, as its constructor already prints the first time.
  const Ref<StartTimes> times = line.isTimed ? Make<StartTimes>() : nullptr;
  const std::filesystem::path folder = SystemDevice::DataFolder(TITLE);
  // A negative number means that nobody plays by machine; 0 is a valid one.
  const bool isPlayed = line.hand >= 0;
  // Whoever watches wants to see it as it is.
  Engine engine({.clock = isPlayed && line.isOffscreen ? std::make_unique<HastyClock>() : nullptr,
                 .device = std::make_unique<SystemDevice>(SystemDevice::Build{.launchLink = line.link}),
                 .http = std::make_unique<CurlHttp>(line.trusted),
                 .dataFolder = folder,
                 .preferencesFile = folder / "preferences.json"});
  // Has to be done before the first scene is loaded, so that nothing reads the usual configuration
  // first.
  if (!line.configuration.empty()) {
    Assets::Get().Replace(std::string(ResourcesConfigPaths::Configuration) + ".json", line.configuration);
  }
  AppParts::Get().TrustedCertificates = line.trusted;
  OutsideServices::Get().GoogleSignIn = Make<PracticeSignIn>();
  GameWindow window(engine, line.isOffscreen ? Surface::Kind::OFFSCREEN : Surface::Kind::WINDOW, line.width,
                    line.height, TITLE);
  if (!line.isSizeGiven) {
    window.GetSurface().FitToScreen();
  }
  if (times) {
    times->Watch(engine, window);
  }
  if (isPlayed) {
    Make<Hand>(engine, line.hand);
  }
  if (line.seconds) {
    // The engine and the seconds are parameters, not captures: a coroutine keeps its parameters,
    // while the captures would go with the temporary lambda at the end of this statement.
    Routine::Start([](Engine* ending, double seconds) -> Task<> {
      co_await RealSeconds(seconds);
      ending->Quit();
    }(&engine, *line.seconds));
  }
  SceneLoader::Get().Load("Preloader");
  Routine::Start(PrepareWindows());
  engine.Run();
  // Taken after the loop, while the window still exists, so it shows the last state. A picture
  // that can't be written makes the whole run fail.
  if (!line.screenshot.empty() && !window.GetSurface().Screenshot().SavePng(line.screenshot)) {
    std::fprintf(stderr, "error: Can't write %s\n", line.screenshot.c_str());
    return 1;
  }
  return 0;
}

}  // namespace

int main(int count, char** arguments) {
  // Pictures get memory of their own, which goes back when they do: among small objects they would leave
  // holes.
  mallopt(M_MMAP_THRESHOLD, 256 << 10);
  // Else each thread gets a heap of its own, with holes that no other can fill.
  mallopt(M_ARENA_MAX, 2);
  try {
    // The first argument is the program's own name and is skipped.
    const auto line = CommandLine::Parse({arguments + 1, arguments + count});
    if (line.isHelpWanted) {
      std::fputs(CommandLine::USAGE, stdout);
      return 0;
    }
    return Run(line);
  } catch (const UsageError& error) {
    std::fprintf(stderr, "%s.\n%s", error.what(), CommandLine::USAGE);
    return 2;
  } catch (const std::exception& error) {
    std::fprintf(stderr, "error: %s\n", error.what());
    return 1;
  }
}
