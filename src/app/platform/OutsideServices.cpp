#include "app/platform/OutsideServices.h"

#include "app/update/IAppUpdates.h"
#include "engine/Engine.h"
#include "engine/Time.h"
#include "framework/app/IApp.h"
#include "framework/Debug.h"
#include "ui/canvas/AppCanvas.h"
#include "ui/dev/GameConsole.h"

namespace {

constexpr double LONGEST_START = 10;

/// Knows of no advertisement: every player came by himself.
class NoAppsFlyer final : public Object, public IAppsFlyer {
 public:
  void Start(const AppsFlyerSettingsDataAsset::AppsFlyerSettings&) override {}
  void Stop() override {}
  std::string Version() const override { return "local"; }
};

class NoMyTracker final : public Object, public IMyTracker {
 public:
  void Init(const MyTrackerSettingsDataAsset::MyTrackerSettings&) override {}
  void SetCustomUserId(const std::string&) override {}
};

Task<> StartLater() { co_await NextFrame(); }

void ShowLogConsole(bool isEnabled) { IApp::Instance().AppCanvas().GameConsole().SetEnabled(isEnabled); }

/// So that a fault in the call itself counts like one in the task.
Task<> Call(std::function<Task<>()> start) { co_await start(); }

}  // namespace

OutsideServices& OutsideServices::Get() { return Engine::Get().Single<OutsideServices>(); }

OutsideServices::OutsideServices()
    : AppsFlyer(Make<NoAppsFlyer>()),
      MyTracker(Make<NoMyTracker>()),
      InitFacebook(StartLater),
      InitEngineServices([](const std::string&) { return StartLater(); }),
      EnableLogConsole(ShowLogConsole) {}

Task<> OutsideServices::AwaitStart(std::string name, std::function<Task<>()> start) {
  const Ref<Routine> starting = Routine::Start(Call(std::move(start)));
  const double limit = Time::SinceStart() + LONGEST_START;
  const std::function<bool()> isOver = [starting, limit] {
    return !starting || starting->IsEnded() || Time::SinceStart() >= limit;
  };
  co_await Until(isOver);
  if (starting && !starting->IsEnded()) {
    Debug::LogWarning("{} hasn't started after {} seconds; the game goes on without it", name, LONGEST_START);
  }
}
