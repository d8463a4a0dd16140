/*
 * Runs the managers as a chain: StartNext starts one, its ready event leads through HandleReady to
 * the next, and after the last comes Complete. The end walks the same queue backwards through
 * EndNext and HandleEnded. `_started` serves both ways: during the start it is the index of the
 * awaited manager, during the end the number of those still to be ended. Listeners may end the
 * game in the middle of a start, so the state is checked again after they were called.
 */
#include "session/game/AbstractGame.h"

#include "app/start/Preloader.h"
#include "engine/Log.h"
#include "engine/scene/World.h"
#include "framework/app/IApp.h"
#include "framework/bus/AppScope.h"
#include "framework/Debug.h"
#include "framework/EventBus.h"
#include "net/manager/ConnectionManager.h"

namespace {

/// Of the loading screen, after the application's start and the login.
constexpr int GAME_STEP = 3;
/// So that the screen behind it has been drawn.
constexpr float SECONDS_UNTIL_SHOWN = 0.9f;

}  // namespace

void AbstractGame::Init(IApp& application) {
  const Ref<Object> alive(this);
  _application = Ref<IApp>(&application);
  MakeManagers();
  StartNext();
}

void AbstractGame::MakeManagers() {
  std::string unbuilt;
  std::map<std::string, GameManagers::Maker> unknown = GameManagers::Bodies();
  for (const Row& row : Rows()) {
    // `extract` takes the body out of the copy, so what remains in `unknown` after the loop has no
    // row in this game.
    if (const auto body = unknown.extract(row.Name)) {
      _queue.push_back(body.mapped()(row.Name, Ref<IGame>(this), _managers));
      continue;
    }
    const auto& make = row.StandIn ? row.StandIn : &GameManagers::MakePlain;
    _queue.push_back(make(row.Name, Ref<IGame>(this), _managers));
    unbuilt += (unbuilt.empty() ? "" : ", ") + row.Name;
  }
  Debug::Log("{0}: without a body are {1}", Name(), unbuilt);
  for (const auto& [name, body] : unknown) {
    if (!IsLeftOut(name)) {
      Debug::LogWarning("{0}: no row for {1}, which never starts", Name(), name);
    }
  }
}

Ref<GameManager> AbstractGame::Awaited() const {
  return !_isInit && !_isDeInitProcess && _started < _queue.size() ? _queue[_started] : Ref<GameManager>();
}

void AbstractGame::GoOnWithout(const GameManager& manager) {
  // A manager that has already reported is no longer awaited, so the start can't advance twice for
  // it.
  if (Awaited() == &manager) {
    HandleReady(*_queue[_started]);
  }
}

void AbstractGame::StartNext() {
  if (_started == _queue.size()) {
    _completing = Routine::Start(Complete());
    return;
  }
  const Ref<GameManager> manager = _queue[_started];
  Debug::Log("MANAGER_{0}_{1}/{2}_INIT_START", manager->Name(), _started + 1, _queue.size());
  // Subscribed before `Init`, since a manager may report that it is ready while `Init` still runs.
  manager->InitCompleteEvent += {this, &AbstractGame::HandleReady};
  try {
    manager->Init();
  } catch (...) {
    Log::Exception(std::current_exception());
    // It may have reported before it threw; then the start has moved on and there is nothing to
    // skip.
    if (Awaited() == manager) {
      if (StartFailedEvent) {
        StartFailedEvent(*manager);
      } else {
        GoOnWithout(*manager);
      }
    }
  }
}

void AbstractGame::HandleReady(IBaseManager& manager) {
  const Ref<Object> alive(this);
  manager.InitCompleteEvent -= {this, &AbstractGame::HandleReady};
  // Read before publishing, because a listener that ends the game empties the queue.
  const auto total = _queue.size();
  // Who listens must not be able to stop the start. But the game may end here.
  Guarded([&] {
    EventBus::Instance().AppScope->GameLoadingEvent.Publish([&](auto& args) {
      args.Name = manager.Name();
      args.Index = static_cast<int32_t>(_started);
      args.Total = static_cast<int32_t>(total);
    });
  });
  if (!Awaited()) {
    return;
  }
  // With four managers and the second one ready, this goes from 1 to 2 and the progress below is
  // 0.5.
  ++_started;
  Debug::Log("MANAGER_{0}_{1}/{2}_INIT_COMPLETE", manager.Name(), _started, total);
  if (const auto preloader = World::Get().Find<Preloader>()) {
    preloader->SetProgressOfPart(static_cast<float>(_started) / static_cast<float>(total), GAME_STEP);
  }
  StartNext();
}

Task<> AbstractGame::Complete() {
  _isInit = true;
  if (const auto connection = _application->Get<ConnectionManager>()) {
    connection->ConnectionDelay().ResetAll();
  }
  Debug::Log("{0}_INIT_COMPLETED!", Name());
  Guarded([] { EventBus::Instance().AppScope->GameInitCompleteEvent.Publish(); });
  if (IsRunning()) {
    Guarded([this] { InitCompleteEvent(*this); });
  }
  if (!IsRunning()) {
    co_return;
  }
  co_await Seconds(SECONDS_UNTIL_SHOWN);
  if (const auto preloader = World::Get().Find<Preloader>()) {
    preloader->Hide();
  }
}

void AbstractGame::Deinit() {
  // Before the start and after the end there is nothing to end.
  if (_isDeInitProcess || !_application) {
    return;
  }
  const Ref<Object> alive(this);
  _isDeInitProcess = true;
  if (_completing) {
    _completing->Stop();
  }
  // The manager that is still starting has to be ended too, so it is counted as started: if the
  // third is awaited, 2 becomes 3 and the end begins at index 2.
  if (_started < _queue.size()) {
    _queue[_started]->InitCompleteEvent -= {this, &AbstractGame::HandleReady};
    ++_started;
  }
  EndNext();
}

void AbstractGame::EndNext() {
  if (_started == 0) {
    Finish();
    return;
  }
  const Ref<GameManager> manager = _queue[_started - 1];
  Debug::Log("MANAGER_{0}_{1}/{2}_DE_INIT_START", manager->Name(), _started, _queue.size());
  manager->DeinitCompleteEvent += {this, &AbstractGame::HandleEnded};
  manager->Deinit();
}

void AbstractGame::HandleEnded(IBaseManager& manager) {
  manager.DeinitCompleteEvent -= {this, &AbstractGame::HandleEnded};
  Debug::Log("MANAGER_{0}_{1}/{2}_DE_INIT_COMPLETE", manager.Name(), _started, _queue.size());
  --_started;
  EndNext();
}

void AbstractGame::Dispose() {
  Deinit();
  // Doesn't wait for the managers' reports: each is treated as ended right after its `Deinit`,
  // until Finish clears the flag.
  while (_isDeInitProcess) {
    HandleEnded(*_queue[_started - 1]);
  }
}

void AbstractGame::Finish() {
  _isInit = false;
  _isDeInitProcess = false;
  _application = nullptr;
  // They hold the game, also those that never started.
  _managers.Clear();
  // The member is already empty when the old queue releases its managers.
  std::exchange(_queue, {});
  Debug::Log("{0}_ALL_DE_INIT_COMPLETED!", Name());
  DeinitCompleteEvent(*this);
}
