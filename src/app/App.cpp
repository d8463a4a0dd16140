/*
 * Starts the managers in a fixed order and takes them down in reverse. CreateManagers fills the
 * queue, and HandleManagersQueue starts the one at `_initManagerIndex`. Its completion event leads
 * to ManagerInitComplete, which raises the index and calls HandleManagersQueue again, until
 * InitCompleted announces the end. If a start throws, the index stays and StartAgain tries the
 * same manager after a pause.
 */
#include "app/App.h"

#include "app/AppParts.h"
#include "app/boot/StartProblem.h"
#include "app/managers/AppBuildInfoManager.h"
#include "app/managers/ConfigurationManager.h"
#include "app/managers/EventBusManager.h"
#include "app/managers/FilesAppManager.h"
#include "engine/Engine.h"
#include "engine/Log.h"
#include "framework/app/ReadyManager.h"
#include "framework/bus/AppScope.h"
#include "framework/Debug.h"
#include "framework/EventBus.h"
#include "protocol/Consts.pb.h"
#include "resources/files/FileDownloadLogger.h"

namespace {

/// A row of a manager that every application has.
template <class T>
AppParts::ManagerMaker Own() {
  // A manager that can be made from the application gets it, another is made without arguments;
  // this is decided when compiling.
  return AppParts::ManagerOf<T>([](IApp& app) {
    if constexpr (std::constructible_from<T, IApp&>) {
      return Make<T>(app);
    } else {
      return Make<T>();
    }
  });
}

template <class T>
Ref<T> MakePart(const AppParts::Maker<T>& maker, IApp& app) {
  // Without a registered maker the result is a null Ref.
  return maker ? maker(app) : Ref<T>();
}

}  // namespace

App& App::Instance() { return Engine::Get().Single<App>(); }

App::App() : _fileDownloadLogger(Make<::FileDownloadLogger>(true)) {}

App::~App() { _managers.Clear(); }

void App::Init(Ref<::AppLoader> appLoader, Ref<::AppCanvas> appCanvas) {
  const AppParts& parts = AppParts::Get();
  _appHolder = MakePart(parts.AppHolder, *this);
  Guarded([&] { parts.RunAppUpdate(*this); });
  Log::WrittenEvent() += {this, &App::HandleLogMessage};
  _appLoader = std::move(appLoader);
  _appCanvas = std::move(appCanvas);
  Engine::Get().QuittingEvent += {this, &App::HandleQuit};
  CreateManagers();
  // Needs the AppBuildInfoManager that CreateManagers has just made. Its Init hasn't run yet, so
  // GetText has to work without it.
  ShowVersion();
  // Comes last, because managers that finish at once carry the start through to InitCompleted
  // within this call.
  HandleManagersQueue();
}

void App::CreateManagers() {
  // Later ones read what earlier ones have set up. Those with only a name are in `AppParts`.
  const std::pair<const char*, AppParts::ManagerMaker> rows[] = {
      {"EventBusManager", Own<EventBusManager>()},
      {"EngineServicesManager", {}},
      {"AppBuildInfoManager", Own<AppBuildInfoManager>()},
      {"DeepLinkManager", {}},
      {"ConfigurationManager", Own<ConfigurationManager>()},
      {"PlatformSigninManager", {}},
      {"AnalyticsManager", {}},
      {"PlatformEnvironmentManager", {}},
      // The engine greys and tints animations by itself: there are no materials to hand out.
      {"AnimationSupportManager", {}},
      {"FilesAppManager", Own<FilesAppManager>()},
      {"ConnectionManager", {}},
      {"NotificationManager", {}},
      {"TokensManager", {}},
  };
  const auto& others = AppParts::Get().Managers;
  for (const auto& [name, own] : rows) {
    const auto other = others.find(name);
    // An entry in `AppParts` goes before the row's own maker. A row that yields no manager gets a
    // ReadyManager, so it still has its place in the order and in the progress.
    const auto& make = other == others.end() ? own : other->second;
    Ref<IBaseManager> manager = make ? make(*this, _managers) : Ref<IBaseManager>();
    _queue.push_back(manager ? std::move(manager) : Make<ReadyManager>(name));
  }
}

void App::HandleManagersQueue() {
  if (_initManagerIndex == _queue.size()) {
    InitCompleted();
    return;
  }
  // Init may report completion before it returns, and then `_initManagerIndex` has moved on. The
  // copy lets the handler below tell whether this manager was finished: if it throws after its
  // report, the fault is logged but it isn't started again.
  const size_t index = _initManagerIndex;
  const Ref<IBaseManager> manager = _queue[index];
  // Before Init, or a completion reported within that call would be missed.
  manager->InitCompleteEvent += {this, &App::ManagerInitComplete};
  Debug::Log("App: MANAGER_{0}_{1}/{2} INIT_START", manager->Name(), index + 1, _queue.size());
  try {
    manager->Init();
  } catch (...) {
    Log::Exception(std::current_exception());
    if (_initManagerIndex == index) {
      // The next try subscribes again.
      manager->InitCompleteEvent -= {this, &App::ManagerInitComplete};
      Routine::Start(StartAgain());
    }
  }
}

Task<> App::StartAgain() {
  // The same StartProblem serves repeated failures of a manager, until one completes.
  if (!_problem) {
    _problem = Make<StartProblem>();
  }
  co_await _problem->Pause("START/FAILED");
  HandleManagersQueue();
}

void App::ManagerInitComplete(IBaseManager& manager) {
  // First of all, so that a second report from this manager can't move the index again.
  manager.InitCompleteEvent -= {this, &App::ManagerInitComplete};
  _problem = nullptr;
  // Who listens must not be able to end the start.
  Guarded([&] {
    EventBus::Instance().AppScope->AppLoadingEvent.Publish([&](auto& args) {
      args.Name = manager.Name();
      args.Index = static_cast<int32_t>(_initManagerIndex);
      args.Total = static_cast<int32_t>(_queue.size());
    });
  });
  // Raised between the two announcements: with 13 managers the first one is published with Index
  // 0, then progress is 1/13.
  ++_initManagerIndex;
  Guarded([&] { ProgressEvent(static_cast<float>(_initManagerIndex) / static_cast<float>(_queue.size())); });
  Debug::Log("App: MANAGER_{0}_{1}/{2} INIT_COMPLETE", manager.Name(), _initManagerIndex, _queue.size());
  HandleManagersQueue();
}

void App::InitCompleted() {
  // Shows whether there is an id, without putting the id itself in the log.
  Debug::Log("ZUK Analytics device ID: {0}", Device::Get().Id().empty() ? "" : "***");
  Debug::Log("App: INIT_COMPLETED");
  Guarded([&] { EventBus::Instance().AppScope->AppInitCompleteEvent.Publish(); });
  // Before InitCompleteEvent, so that windows opened by its listeners are already reported on the
  // bus.
  BridgeInterfaceEvents();
  InitCompleteEvent(*this);
}

void App::HandleLogMessage(const Log::Entry& entry) {
  // Until the manager has its bus there is nowhere to publish. Entries of other kinds are passed
  // over, which is why the handler below can log an error without coming back here.
  if (entry.kind != Log::Kind::EXCEPTION || !Get<EventBusManager>()->EventBus()) {
    return;
  }
  try {
    EventBus::Instance().AppScope->UnhandledExceptionEvent.Publish([&](auto& args) {
      args.Condition = entry.text;
      args.Stacktrace = entry.stack;
    });
  } catch (const std::exception& fault) {
    // Not as an exception: that would come back here.
    Debug::LogError("Whoever listens to faults has one: {0}", fault.what());
  }
}

void App::Dispose() {
  // Taken off first, so faults logged while the parts go down are no longer published.
  Log::WrittenEvent() -= {this, &App::HandleLogMessage};
  Engine::Get().QuittingEvent -= {this, &App::HandleQuit};
  // The session works with the managers.
  if (const Ref<Object> auth = std::exchange(_auth, {}).CountedObject()) {
    Guarded([&] { auth->Dispose(); });
  }
  // Backwards, since later managers build on earlier ones. The local Ref holds the manager through
  // Deinit after it has left the queue, and one that never completed loses its subscription here
  // too.
  while (!_queue.empty()) {
    const Ref<IBaseManager> manager = std::move(_queue.back());
    _queue.pop_back();
    manager->InitCompleteEvent -= {this, &App::ManagerInitComplete};
    Guarded([&] { manager->Deinit(); });
  }
  _problem = nullptr;
}

protocol::consts::ClientPlatform App::Platform() const { return protocol::consts::ANDROID; }

void App::SetAuth(Ref<::Auth> auth) { _auth = std::move(auth); }
// The maker is asked at each call and the result isn't kept here.
Ref<::GameRestart> App::GameRestart() { return MakePart(AppParts::Get().GameRestart, *this); }
Ref<::GameResolver> App::GameResolver() { return MakePart(AppParts::Get().GameResolver, *this); }
