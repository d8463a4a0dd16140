/*
 * Measures the start of the program against the moment the kernel created the process, so that the
 * time before main counts too. Each event of the start, from the first window and picture to the
 * loading of the managers, ends in one printing method, which keeps the time of the last printed
 * line.
 */
#include "client/StartTimes.h"

#include <fmt/format.h>
#include <unistd.h>

#include <chrono>
#include <fstream>
#include <sstream>

#include "app/App.h"
#include "app/managers/EventBusManager.h"
#include "engine/Engine.h"
#include "engine/GameWindow.h"
#include "framework/EventBus.h"

namespace {

/// Of this process, in seconds after the machine's own start.
double FindProcessStart() {
  std::ifstream file("/proc/self/stat");
  std::string text;
  std::getline(file, text);
  // The program's name, in brackets, may hold anything. The twentieth field after it is the time in ticks.
  std::istringstream fields(text.substr(text.rfind(')') + 1));
  std::string field;
  // Each read overwrites the one before, so the twentieth is left at the end.
  for (int i = 0; i < 20; ++i) {
    fields >> field;
  }
  return std::stod(field) / static_cast<double>(sysconf(_SC_CLK_TCK));
}

double SinceProcessStart() {
  static const double START = FindProcessStart();
  timespec now{};
  // The kernel counts the process's start on this clock, which goes on while the machine sleeps.
  // Another one could give a wrong difference.
  clock_gettime(CLOCK_BOOTTIME, &now);
  return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) / 1e9 - START;
}

}  // namespace

void StartTimes::Watch(Engine& engine, GameWindow& window) {
  Print("window");
  engine.On(Phase::DRAWING, {this, &StartTimes::HandleFrame, &window});
  App::Instance().ProgressEvent += {this, &StartTimes::HandleFirstManager};
}

void StartTimes::HandleFrame(GameWindow* window) {
  if (!_isSeen && window->GetSurface().LastFrame().quads > 0) {
    _isSeen = true;
    Print("first picture");
  }
}

// Needed once only: it takes itself off and leaves the rest to the event bus.
void StartTimes::HandleFirstManager(float) {
  App& app = App::Instance();
  app.ProgressEvent -= {this, &StartTimes::HandleFirstManager};
  Print("loader scene");
  app.Get<EventBusManager>()->EventBus()->AppScope->AppLoadingEvent += {this, &StartTimes::HandleManager};
}

void StartTimes::HandleManager(const AppScope::LoadingEventArgs& args) { Print(args.Name); }

void StartTimes::Print(std::string_view step) {
  const double now = SinceProcessStart();
  // A step left out doesn't move the mark. With steps at 1.0000, 1.0006 and 1.0012, the second is
  // silent and the third shows +0.001.
  if (now - _before >= 0.001) {
    fmt::print("{:7.3f} s {:+7.3f}  {}\n", now, now - _before, step);
    _before = now;
  }
}
