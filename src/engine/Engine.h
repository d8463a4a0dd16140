#pragma once

#include <array>
#include <filesystem>
#include <memory>
#include <typeinfo>
#include <utility>
#include <vector>

#include "engine/Callback.h"
#include "engine/Clock.h"
#include "engine/device/Device.h"
#include "engine/device/Notifications.h"
#include "engine/Event.h"
#include "engine/io/Assets.h"
#include "engine/io/Files.h"
#include "engine/io/Http.h"
#include "engine/io/Preferences.h"
#include "engine/io/Workers.h"
#include "engine/Scheduler.h"
#include "engine/Service.h"
#include "engine/sound/Sound.h"

class Figures;
class Tweens;
class Canvases;
class Input;
class Looks;
class Pictures;
class Selection;
class SceneLoader;
class Templates;
class TextSprites;
class World;

/// The parts of a frame, in their order. Between them the engine runs posted calls (after INPUT, and while it
/// waits for the next frame) and the coroutines whose wait is over (after TWEENS); those that wait for the
/// end of the frame come last.
enum class Phase {
  INPUT,
  /// Runs before UPDATE, LATE_UPDATE and LAYOUT.
  STARTS,
  /// Also animations, particles and lists.
  UPDATE,
  TWEENS,
  LATE_UPDATE,
  /// Runs after LATE_UPDATE, and before and after each coroutine that waited for the end of the frame.
  REMOVAL,
  LAYOUT,
  DRAWING,
  COUNT
};

/// What an engine is made of; the defaults are the real things.
struct EngineParts {
  std::unique_ptr<ClockSource> clock;
  std::unique_ptr<Device> device;
  std::unique_ptr<Http> http;
  std::unique_ptr<Notifications> notifications;
  std::unique_ptr<Sound> sound;
  std::filesystem::path dataFolder;
  std::filesystem::path assetsFolder = "assets";
  /// None: the preferences live in memory.
  std::filesystem::path preferencesFile;
  int workerThreads = 4;
};

/// Owns the clock, the scheduler, the services and the world of scene objects, and runs the frames. One at a
/// time; made first, gone last.
class Engine : public Service<Engine> {
 public:
  explicit Engine(EngineParts parts);
  ~Engine();

  /// Has the callback run in this phase of every frame, behind those that are there. A fault in it is logged
  /// and ends only that call.
  void On(Phase phase, Callback<void()> callback);

  void RunFrame();
  /// Sixty frames a second until `Quit`.
  void Run();
  /// Lets `Run` return after the present frame.
  void Quit();

  /// The one `T` of this engine, made when first asked for and disposed at the engine's end: what the folders
  /// above have one of, so that each test begins with new ones.
  template <class T>
  T& Single() {
    for (const auto& [type, single] : _singles) {
      if (*type == typeid(T)) {
        return static_cast<T&>(*single);
      }
    }
    const auto single = Make<T>();
    _singles.emplace_back(&typeid(T), single);
    return *single;
  }

  /// The player turned to the game, or away from it.
  Event<bool> FocusChangedEvent;
  /// The game is about to end; everything is still there.
  Event<> QuittingEvent;

 private:
  void Run(Phase phase);
  void WaitUntil(int64_t due);

  std::unique_ptr<ClockSource> _clockSource;
  Clock _clock;
  Scheduler _scheduler;
  Preferences _preferences;
  Files _files;
  Assets _assets;
  std::unique_ptr<Workers> _workers;
  std::unique_ptr<Device> _device;
  std::unique_ptr<Http> _http;
  std::unique_ptr<Notifications> _notifications;
  std::unique_ptr<Sound> _sound;
  std::unique_ptr<Tweens> _tweens;
  std::unique_ptr<Figures> _figures;
  std::unique_ptr<Looks> _looks;
  std::unique_ptr<Pictures> _pictures;
  std::unique_ptr<TextSprites> _textSprites;
  std::unique_ptr<Canvases> _canvases;
  std::unique_ptr<Selection> _selection;
  std::unique_ptr<Input> _input;
  std::unique_ptr<World> _world;
  std::unique_ptr<Templates> _templates;
  std::unique_ptr<SceneLoader> _sceneLoader;
  std::array<std::vector<Callback<void()>>, static_cast<size_t>(Phase::COUNT)> _callbacks;
  std::vector<std::pair<const std::type_info*, Ref<Object>>> _singles;
  bool _isQuitting = false;
};
