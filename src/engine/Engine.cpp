#include "engine/Engine.h"

#include <algorithm>
#include <thread>

#include "engine/device/SystemDevice.h"
#include "engine/io/CurlHttp.h"
#include "engine/Log.h"
#include "engine/MainThread.h"
#include "engine/scene/World.h"
#include "engine/SystemClock.h"

namespace {

constexpr int64_t FRAME_MICROS = 1'000'000 / 60;

template <class Real, class Base>
std::unique_ptr<Base> OrReal(std::unique_ptr<Base> given) {
  return given ? std::move(given) : std::make_unique<Real>();
}

}  // namespace

Engine::Engine(EngineParts parts)
    : _clockSource(OrReal<SystemClock>(std::move(parts.clock))),
      _clock(*_clockSource),
      _preferences(std::move(parts.preferencesFile)),
      _files(std::move(parts.dataFolder)),
      _assets(std::move(parts.assetsFolder)),
      _workers(parts.workerThreads),
      _device(OrReal<SystemDevice>(std::move(parts.device))),
      _http(OrReal<CurlHttp>(std::move(parts.http))),
      _notifications(OrReal<DesktopNotifications>(std::move(parts.notifications))),
      _world(std::make_unique<World>()) {
  On(Phase::INPUT, [this] { _notifications->ShowDue(); });
  On(Phase::STARTS, [this] { _world->StartDue(); });
  On(Phase::UPDATE, [this] { _world->Update(); });
  On(Phase::LATE_UPDATE, [this] { _world->LateUpdate(); });
  On(Phase::REMOVAL, [this] { _world->RemoveDestroyed(); });
}

Engine::~Engine() {
  // What the objects do when they end may still need everything else.
  _world->Clear();
  Routine::StopAll();
  MainThread::DropPosted();
}

void Engine::On(Phase phase, Callback<void()> callback) {
  _callbacks[static_cast<size_t>(phase)].push_back(std::move(callback));
}

void Engine::Run(Phase phase) {
  auto& callbacks = _callbacks[static_cast<size_t>(phase)];
  for (size_t i = 0; i < callbacks.size(); ++i) {
    Guarded([&] { callbacks[i](); });
  }
}

void Engine::RunFrame() {
  _clock.BeginFrame();
  Run(Phase::INPUT);
  MainThread::RunPosted();
  Run(Phase::STARTS);
  Run(Phase::UPDATE);
  Run(Phase::TWEENS);
  _scheduler.ResumeDue();
  Run(Phase::STARTS);
  Run(Phase::LATE_UPDATE);
  Run(Phase::REMOVAL);
  Run(Phase::STARTS);
  Run(Phase::LAYOUT);
  Run(Phase::DRAWING);
  if (_scheduler.HasEndOfFrameWaits()) {
    Run(Phase::REMOVAL);
    _scheduler.ResumeEndOfFrame([this] { Run(Phase::REMOVAL); });
  }
}

void Engine::Run() {
  int64_t due = _clockSource->SteadyMicros();
  while (!_isQuitting) {
    RunFrame();
    // A late frame moves the later ones instead of having them catch up. Where drawing waits for the screen
    // there is nothing left to wait for here.
    const int64_t now = _clockSource->SteadyMicros();
    due = std::max(due + FRAME_MICROS, now - FRAME_MICROS);
    if (due > now) {
      std::this_thread::sleep_for(std::chrono::microseconds(due - now));
    }
  }
  Guarded([this] { QuittingEvent(); });
}

void Engine::Quit() { _isQuitting = true; }
