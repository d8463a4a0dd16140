#include <gmock/gmock.h>

#include "app/analytics/AnalyticsManager.h"
#include "app/App.h"
#include "app/managers/EventBusManager.h"
#include "app/platform/IEnvironment.h"
#include "app/platform/OutsideServices.h"
#include "engine/io/Preferences.h"
#include "engine/scene/Templates.h"
#include "engine/scene/World.h"
#include "engine/testing/Finger.h"
#include "engine/testing/TestEngine.h"
#include "engine/ui/Text.h"
#include "framework/app/ExternAppMethods.h"
#include "framework/app/IAppHolder.h"
#include "framework/bus/AppScope.h"
#include "framework/bus/AuthScope.h"
#include "framework/bus/EventSources.h"
#include "framework/bus/PlatformSpecificScope.h"
#include "framework/EventBus.h"
#include "tests/app/OwnParts.h"
#include "ui/canvas/AppCanvas.h"

/// Stands in for the login's data.
class IAuthDataProvider : public Object {
 public:
  uint64_t userId = 42;
  bool isTester = true;
};

namespace {

// Remembers just whether it is running, which lets tests see when the start switches it on
// relative to other events.
class QuietAppsFlyer final : public Object, public IAppsFlyer {
 public:
  void Start(const AppsFlyerSettingsDataAsset::AppsFlyerSettings&) override { isRunning = true; }
  void Stop() override { isRunning = false; }
  std::string Version() const override { return "test"; }
  void SendEvent(std::string_view, const EventProperties&) override {}

  bool isRunning = false;
};

class Tracker final : public Object, public IMyTracker {
 public:
  void Init(const MyTrackerSettingsDataAsset::MyTrackerSettings&) override {}
  void SetCustomUserId(const std::string& id) override { userId = id; }
  void TrackEvent(std::string_view, const EventProperties&) override {}
  void TrackLoginEvent(const std::string&, const EventProperties&) override {}
  void TrackRegistrationEvent(const std::string&, const EventProperties&) override {}
  void TrackLevelEvent(int32_t, const EventProperties&) override {}

  std::string userId;
};

/// The application with all parts that this folder gives it.
class StartTest : public testing::Test {
 protected:
  // The local configuration keeps the start from asking a boot service, so what delays it here is
  // consent or an outside service.
  StartTest() {
    ConfigureWithoutBootService();
    OutsideServices::Get().AppsFlyer = appsFlyer;
    app.InitCompleteEvent += [this](IApp&) { ++completed; };
  }

  // Gives the application a canvas copied from the real template, on which the consent question
  // can appear and be tapped.
  void Start() {
    app.Init({}, CopyOf(Templates::Get().Find<AppCanvas>("Prefabs/App/AppCanvas"), &World::Get().Root()));
  }
  const Ref<EventBus>& Bus() { return app.Get<EventBusManager>()->EventBus(); }

  // The argument copies the application's parts before the constructor swaps them out, so this
  // list is the usual one without the connection manager. Being the first member, it is restored
  // last.
  OwnParts parts{OwnParts::AllButConnection()};
  TestEngine engine;
  Ref<QuietAppsFlyer> appsFlyer = Make<QuietAppsFlyer>();
  App& app = App::Instance();
  int completed = 0;
};

TEST_F(StartTest, ThePlayerIsAskedForConsentOnce) {
  Start();
  engine.Advance(1);
  EXPECT_EQ(completed, 0);
  EXPECT_FALSE(appsFlyer->isRunning);
  // Both events come only after consent, so subscribing at this point misses neither.
  std::string heard;
  Bus()->PlatformSpecificScope->GDPRAgreedEvent += [&](const auto&) { heard += "agreed "; };
  // Looks at the service at the very moment of the event: "init" means that it wasn't running yet,
  // so listeners hear of the start before it does.
  Bus()->AppScope->AppInitEvent += [&](const auto&) { heard += appsFlyer->isRunning ? "late" : "init"; };
  Finger(engine).Tap("Accept");
  engine.Advance(1);
  EXPECT_EQ(heard, "agreed init");
  EXPECT_TRUE(appsFlyer->isRunning);
  EXPECT_EQ(completed, 1);
  // This is the value that later starts look for; ConsentedStartTest sets it to pass over the
  // question.
  EXPECT_EQ(Preferences::Get().GetInt("GDPR_ACCEPTED"), 1);
  app.Dispose();
  EXPECT_FALSE(appsFlyer->isRunning);
}

class ConsentedStartTest : public StartTest {
 protected:
  // The base class has built the engine by now, so the preferences written here belong to this
  // test.
  ConsentedStartTest() { Preferences::Get().SetInt("GDPR_ACCEPTED", 1); }
};

TEST_F(ConsentedStartTest, SilentServicesDontHoldTheStart) {
  OutsideServices::Get().InitEngineServices = [](const std::string&) -> Task<> {
    // Nobody completes this source, so the service's start never ends by itself.
    const auto never = Make<CompletionSource<int>>();
    co_await never->Result();
  };
  // Without co_await or co_return this lambda is no coroutine, so the exception leaves the call
  // itself instead of being kept in the task. The start has to survive that too.
  OutsideServices::Get().InitFacebook = []() -> Task<> { throw std::runtime_error("no network"); };
  Start();
  // The start gives up waiting between 9 and 11 seconds. The failed service doesn't shorten that,
  // because the silent one still holds it.
  engine.Advance(9);
  EXPECT_EQ(completed, 0);
  engine.Advance(2);
  EXPECT_EQ(completed, 1);
}

TEST_F(ConsentedStartTest, AttributionReachesTheBus) {
  Start();
  engine.Advance(1);
  ASSERT_EQ(completed, 1);
  EventProperties properties;
  int successes = 0;
  Bus()->PlatformSpecificScope->OnAppsFlyerConversionDataSuccessEvent += [&](const auto& args) {
    properties = args.GetEventProperties();
    ++successes;
  };
  appsFlyer->ConversionDataSuccessEvent(R"({"af_status":"Organic","campaign":"x"})");
  // An organic install isn't passed on to the bus; only the second answer is.
  EXPECT_EQ(successes, 0);
  const std::string raw = R"({"campaign":"x","af_status":"Non-organic","agency":null,"is_first":true})";
  appsFlyer->ConversionDataSuccessEvent(raw);
  // Keys get the prefix "af_" unless they have it: "campaign" becomes "af_campaign", while
  // "af_status" stays. Null turns into empty text and true into "True", and the whole answer is
  // added unchanged.
  EXPECT_EQ(properties, (EventProperties{{"af_campaign", "x"},
                                         {"af_status", "Non-organic"},
                                         {"af_agency", ""},
                                         {"af_is_first", "True"},
                                         {"af_raw_answer", raw}}));
}

TEST_F(ConsentedStartTest, TheServicesLearnWhoPlays) {
  const auto tracker = Make<Tracker>();
  OutsideServices::Get().MyTracker = tracker;
  bool hasConsole = false;
  OutsideServices::Get().EnableLogConsole = [&](bool isEnabled) { hasConsole = isEnabled; };
  // The accessors are shared by the whole process, so the test keeps a copy and puts it back at
  // the end.
  const EventSources known = EventSources::Get();
  EventSources::Get().UserId = [](const IAuthDataProvider& provider) { return provider.userId; };
  EventSources::Get().IsTester = [](const IAuthDataProvider& provider) { return provider.isTester; };
  Start();
  engine.Advance(1);
  const auto provider = Make<IAuthDataProvider>();
  // The lambda fills in the event's arguments before the handlers get them. The number 42 reaches
  // the tracker as the text "42".
  Bus()->AuthScope->UserIdChangedEvent.Publish([&](auto& args) { args.Provider = provider; });
  EXPECT_EQ(tracker->userId, "42");
  EXPECT_TRUE(hasConsole);
  // The flag is read anew at each event, so the same user can lose the console again.
  provider->isTester = false;
  Bus()->AuthScope->UserIdChangedEvent.Publish([&](auto& args) { args.Provider = provider; });
  EXPECT_FALSE(hasConsole);
  EventSources::Get() = known;
}

class Listener final : public Object, public IAnalyticsListener {
 public:
  void SetEventBus(Ref<EventBus> eventBus) override { bus = eventBus; }
  void Init() override { ++inits; }
  void Dispose() override { ++disposals; }

  Ref<EventBus> bus;
  int inits = 0;
  int disposals = 0;
};

class Services final : public Object, public IAnalyticsServiceProvider {
 public:
  void SetupListeners(IAnalyticsListenerProvider& listeners) override {
    // Asks twice for the same type, to show that both requests give one shared listener.
    first = listeners.GetAnalyticsListener<Listener>();
    second = listeners.GetAnalyticsListener<Listener>();
  }
  // Notes how often the listener had been disposed of by then. SetupListeners must have run
  // before, as it sets the pointer. -1 means that this was never called.
  void Dispose() override { listenersDisposedBefore = first->disposals; }

  Ref<Listener> first;
  Ref<Listener> second;
  int listenersDisposedBefore = -1;
};

TEST_F(ConsentedStartTest, AnalyticsServicesShareTheirListeners) {
  // Takes the place of the fixture's parts for this test, so analytics is the one manager. As a
  // local it is destroyed before the fixture, which restores the two sets in the right order.
  OwnParts only;
  AppParts::AddManager<AnalyticsManager>("AnalyticsManager",
                                         [](IApp& each) { return Make<AnalyticsManager>(each); });
  const auto services = Make<Services>();
  std::string user;
  // Returns the object that the test holds, so its counts can still be read after the application
  // has let go of it.
  AppParts::Get().AnalyticsServiceProvider = [&](const std::string& id, const std::string&) {
    user = id;
    return services;
  };
  Start();
  EXPECT_EQ(user, "test-device");
  EXPECT_EQ(services->first, services->second);
  EXPECT_EQ(services->first->inits, 1);
  EXPECT_EQ(services->first->bus, Bus());
  app.Dispose();
  // Zero shows the order: the service is disposed of while its listeners are still alive, and they
  // follow once each.
  EXPECT_EQ(services->listenersDisposedBefore, 0);
  EXPECT_EQ(services->first->disposals, 1);
}

TEST(SettingsAssets, EachServerHasItsKey) {
  TestEngine engine;
  const AmplitudeSettingsDataAsset asset{{{"s1", "one"}, {"s2", "two"}}};
  EXPECT_EQ(asset.GetSettingsForServer("s2").ApiKey, "two");
  EXPECT_TRUE(engine.log.empty());
  // A server without an entry gets the first entry's key and one line in the log. An asset without
  // entries gives an empty key instead of failing.
  EXPECT_EQ(asset.GetSettingsForServer("").ApiKey, "one");
  EXPECT_EQ(engine.log.size(), 1u);
  EXPECT_EQ(AmplitudeSettingsDataAsset().GetSettingsForServer("s1").ApiKey, "");
}

TEST(ExternAppMethods, WhatOnlyABrowserHasFailsInsideTheCall) {
  // The exception must come out of the call itself, not out of a result looked at later. The cast
  // drops that result explicitly.
  EXPECT_THROW(static_cast<void>(ExternAppMethods::SetEmailAndPassword("a@b", "c")), NotImplemented);
}

}  // namespace
