#include "engine/Engine.h"

#include <algorithm>

#include "engine/device/SystemDevice.h"
#include "engine/draw/Looks.h"
#include "engine/draw/Pictures.h"
#include "engine/draw/TextSprites.h"
#include "engine/io/CurlHttp.h"
#include "engine/Log.h"
#include "engine/MainThread.h"
#include "engine/motion/Figures.h"
#include "engine/motion/Tweens.h"
#include "engine/scene/SceneLoader.h"
#include "engine/scene/Templates.h"
#include "engine/scene/World.h"
#include "engine/sound/MixerSound.h"
#include "engine/SystemClock.h"
#include "engine/ui/Canvases.h"
#include "engine/ui/Input.h"
#include "engine/ui/Selection.h"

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
      _workers(std::make_unique<Workers>(parts.workerThreads)),
      _device(OrReal<SystemDevice>(std::move(parts.device))),
      _http(OrReal<CurlHttp>(std::move(parts.http))),
      _notifications(OrReal<DesktopNotifications>(std::move(parts.notifications))),
      _sound(OrReal<MixerSound>(std::move(parts.sound))),
      _tweens(std::make_unique<Tweens>()),
      _figures(std::make_unique<Figures>()),
      _looks(std::make_unique<Looks>()),
      _pictures(std::make_unique<Pictures>()),
      _textSprites(std::make_unique<TextSprites>()),
      _canvases(std::make_unique<Canvases>()),
      _selection(std::make_unique<Selection>()),
      _input(std::make_unique<Input>()),
      _world(std::make_unique<World>()),
      _templates(std::make_unique<Templates>(_assets.PathOf(""))),
      _sceneLoader(std::make_unique<SceneLoader>()) {
  On(Phase::INPUT, [this] { _notifications->ShowDue(); });
  On(Phase::STARTS, [this] { _world->StartDue(); });
  On(Phase::UPDATE, [this] { _world->Update(); });
  On(Phase::TWEENS, [this] { _tweens->Step(); });
  On(Phase::LATE_UPDATE, [this] { _world->LateUpdate(); });
  On(Phase::REMOVAL, [this] { _world->RemoveDestroyed(); });
  On(Phase::LAYOUT, [this] {
    _canvases->Update();
    if (Canvases::NeedsPainting()) {
      _input->Update();
    }
  });
}

Engine::~Engine() {
  // What the objects do when they end may still need everything else.
  _world->Clear();
  while (!_singles.empty()) {
    const Ref<Object> single = std::move(_singles.back().second);
    _singles.pop_back();
    Guarded([&] { single->Dispose(); });
  }
  Routine::StopAll();
  _tweens->Clear();
  // Until their threads have ended, they may post.
  _http.reset();
  _workers.reset();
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
    WaitUntil(due);
  }
  Guarded([this] { QuittingEvent(); });
}

void Engine::WaitUntil(int64_t due) {
  for (int64_t now; !_isQuitting && (now = _clockSource->SteadyMicros()) < due;) {
    _clockSource->Sleep(due - now);
    // What follows an answer of another thread doesn't wait for one frame after the other.
    MainThread::RunPosted();
  }
}

void Engine::Quit() { _isQuitting = true; }
