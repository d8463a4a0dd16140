/*
 * Fills in the services of other makers for a machine that has none of them. The three analytics
 * services turn their calls into lines for `OutsideLog`, and the start functions merely let a
 * frame pass. `AwaitStart` is the common way to start a service: it runs the start as a routine
 * and watches it until it ends or its time is up.
 */
#include "app/platform/OutsideServices.h"

#include <fmt/format.h>

#include "app/platform/OutsideLog.h"
#include "app/update/IAppUpdates.h"
#include "engine/Engine.h"
#include "engine/Time.h"
#include "framework/app/IApp.h"
#include "framework/Debug.h"
#include "ui/canvas/AppCanvas.h"
#include "ui/dev/GameConsole.h"

namespace {

// In seconds; the longest that `AwaitStart` holds up its caller.
constexpr double LONGEST_START = 10;

// Events are logged under their own type. Changes of user properties have none, so they go under
// "set once", "set" or "add", with the property as the only entry.
class LocalAmplitude final : public Object, public IAmplitude {
 public:
  void Init(const AmplitudeSettings&, const std::string&) override {}
  void SetOnceUserProperty(std::string_view property, const EventProperty& value) override {
    Add("set once", {{std::string(property), value}});
  }
  void SetUserProperty(std::string_view property, const EventProperty& value) override {
    Add("set", {{std::string(property), value}});
  }
  void AddUserProperty(std::string_view property, const EventProperty& value) override {
    Add("add", {{std::string(property), value}});
  }
  void LogEvent(std::string_view eventType, const EventProperties& properties) override {
    Add(eventType, properties);
  }
  void LogRevenue(std::string_view productId, int32_t quantity, double price,
                  const EventProperties& properties) override {
    // Two pieces of "gems" at 4.5 give "revenue 2x gems 4.5".
    Add(fmt::format("revenue {}x {} {}", quantity, productId, price), properties);
  }

 private:
  static void Add(std::string_view what, const EventProperties& properties) {
    OutsideLog::Get().Add("amplitude", what, properties);
  }
};

/// Knows of no advertisement: every player came by himself.
class LocalAppsFlyer final : public Object, public IAppsFlyer {
 public:
  // Starts nothing and never raises the interface's attribution events, so their listeners hear
  // nothing from this one.
  void Start(const AppsFlyerSettingsDataAsset::AppsFlyerSettings&) override {}
  void Stop() override {}
  std::string Version() const override { return "local"; }
  void SendEvent(std::string_view eventName, const EventProperties& values) override {
    OutsideLog::Get().Add("appsflyer", eventName, values);
  }
};

// Puts the user or the level into the line's text, ahead of the values: level 7 is logged as
// "mytracker level 7" and then the JSON.
class LocalMyTracker final : public Object, public IMyTracker {
 public:
  void Init(const MyTrackerSettingsDataAsset::MyTrackerSettings&) override {}
  void SetCustomUserId(const std::string&) override {}
  void TrackEvent(std::string_view eventName, const EventProperties& values) override {
    Add(eventName, values);
  }
  void TrackLoginEvent(const std::string& userId, const EventProperties& values) override {
    Add("login of " + userId, values);
  }
  void TrackRegistrationEvent(const std::string& userId, const EventProperties& values) override {
    Add("registration of " + userId, values);
  }
  void TrackLevelEvent(int32_t level, const EventProperties& values) override {
    Add("level " + std::to_string(level), values);
  }

 private:
  static void Add(std::string_view what, const EventProperties& values) {
    OutsideLog::Get().Add("mytracker", what, values);
  }
};

// Ends a frame later and not at once, so callers go through a real wait here too.
Task<> StartLater() { co_await NextFrame(); }

// Needs a running application, since the console belongs to its canvas.
void ShowLogConsole(bool isEnabled) { IApp::Instance().AppCanvas().GameConsole().SetEnabled(isEnabled); }

/// So that a fault in the call itself counts like one in the task.
Task<> Call(std::function<Task<>()> start) { co_await start(); }

}  // namespace

OutsideServices& OutsideServices::Get() { return Engine::Get().Single<OutsideServices>(); }

// Sign-in, `PlayGames` and updates stay empty, so their users have to check for null. The members
// filled here can be called without that.
OutsideServices::OutsideServices()
    : Amplitude(Make<LocalAmplitude>()),
      AppsFlyer(Make<LocalAppsFlyer>()),
      MyTracker(Make<LocalMyTracker>()),
      InitFacebook(StartLater),
      InitEngineServices([](const std::string&) { return StartLater(); }),
      EnableLogConsole(ShowLogConsole) {}

Task<> OutsideServices::AwaitStart(std::string name, std::function<Task<>()> start) {
  // `Call` takes the function by value, so its captures live in the coroutine's frame as long as
  // the start runs, even after this wait has been given up.
  const Ref<Routine> starting = Routine::Start(Call(std::move(start)));
  // A start begun at second 100 is waited for until second 110.
  const double limit = Time::SinceStart() + LONGEST_START;
  // Holds its own reference to the routine and counts an empty one as over.
  const std::function<bool()> isOver = [starting, limit] {
    return !starting || starting->IsEnded() || Time::SinceStart() >= limit;
  };
  co_await Until(isOver);
  // Only a start that ran out of time gets here. It isn't stopped and may still finish later.
  if (starting && !starting->IsEnded()) {
    Debug::LogWarning("{} hasn't started after {} seconds; the game goes on without it", name, LONGEST_START);
  }
}
