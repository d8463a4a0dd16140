/*
 * Starts the application with a configuration written by the test and checks where its server
 * comes from: a launch link, a local file, the boot service or the configured record. The link and
 * the local file have to be in place before the start, which reads them. The number of completions
 * then tells whether the start went through or is waiting for an answer or the player.
 */
#include <gmock/gmock.h>

#include "app/App.h"
#include "app/managers/ConfigurationManager.h"
#include "app/managers/EventBusManager.h"
#include "engine/scene/World.h"
#include "engine/testing/TestEngine.h"
#include "engine/ui/Button.h"
#include "framework/bus/AppScope.h"
#include "framework/config/CuratorData.h"
#include "framework/EventBus.h"
#include "tests/app/OwnParts.h"

namespace {

/// An application with a configuration of its own.
class ConfigurationManagerTest : public testing::Test {
 protected:
  // The configuration is written before Assets is opened on the engine's folder, and the
  // completion handler is added before Init, because a start that needs no answer completes inside
  // Init.
  void Start(std::string_view configuration) {
    Files::Get().Write("SO/Configuration.json", configuration);
    assets.emplace(engine.folder.path);
    app.InitCompleteEvent += [this](IApp&) { ++completed; };
    app.Init({}, {});
  }
  // Null means either that no curator is in use or that it has no data yet.
  const CuratorData* Server() const {
    const auto curator = app.Get<ConfigurationManager>()->Provider().TryGetCurator();
    return curator ? curator->Data() : nullptr;
  }

  // Declared first, so it is destroyed last: the former parts return only after the assets and the
  // engine are gone.
  OwnParts parts;
  TestEngine engine;
  std::optional<Assets> assets;
  App& app = App::Instance();
  int completed = 0;
};

constexpr const char* WITH_SERVICE =
    R"({"Record":{"EndpointUri":"tls://configured:1"},"LaunchAppVars":{"curator_uri":"https://boot.example"},
        "LinkHosts":["linked"]})";

TEST_F(ConfigurationManagerTest, WaitsForTheBootService) {
  Start(WITH_SERVICE);
  int changes = 0;
  // Subscribing after Start is early enough, because the start is still waiting for the HTTP
  // answer given below.
  app.Get<EventBusManager>()->EventBus()->AppScope->ServerIdChangedEvent += [&](const auto&) {
    ++changes;
    // The start goes on before analytics hears of it.
    EXPECT_EQ(completed, 1);
  };
  EXPECT_EQ(completed, 0);
  engine.http.Answer(ScriptedHttp::Ok(R"({"endpoint":"tls://given:1","server":"s1"})"));
  engine.StepFrame();
  EXPECT_EQ(completed, 1);
  EXPECT_EQ(changes, 1);
  EXPECT_EQ(Server()->Endpoint.host, "given");
}

TEST_F(ConfigurationManagerTest, ALinkComesFirst) {
  engine.device.launchLink = "isles://connect.app?endpoint=tls%3A%2F%2Flinked%3A99&server=a%20b";
  Start(WITH_SERVICE);
  EXPECT_EQ(completed, 1);
  EXPECT_EQ(Server()->Endpoint.ToString(), "tls://linked:99/");
  EXPECT_EQ(Server()->Server, "a%20b");
  EXPECT_TRUE(engine.http.sent.empty());
}

TEST_F(ConfigurationManagerTest, ALocalFileSwitchesTheServiceOff) {
  Files::Get().Write("cfg.txt", R"({"EndpointUri":"tls://own:1"})");
  Start(WITH_SERVICE);
  EXPECT_EQ(completed, 1);
  EXPECT_FALSE(Server());
  EXPECT_EQ(app.Get<ConfigurationManager>()->Provider().Config().EndpointUri, "tls://own:1");
}

TEST_F(ConfigurationManagerTest, WithoutAServerThePlayerIsTold) {
  // "nowhere" is no usable service address and there is no configured record, so the start stops
  // at a message with a button.
  Start(R"({"LaunchAppVars":{"curator_uri":"nowhere"}})");
  EXPECT_EQ(completed, 0);
  EXPECT_TRUE(World::Get().Find<Button>());
  Files::Get().Write("cfg.txt", R"({"EndpointUri":"tls://own:1"})");
  // The click makes the start read its sources again, finding the file written just before. It
  // completes within the click, without a frame.
  World::Get().Find<Button>()->Click();
  EXPECT_EQ(completed, 1);
  EXPECT_FALSE(World::Get().Find<Button>());
}

class BadLinkTest : public ConfigurationManagerTest, public testing::WithParamInterface<const char*> {};

TEST_P(BadLinkTest, IsIgnored) {
  engine.device.launchLink = GetParam();
  // There is a record but no boot service, so the start completes at once, and any curator data
  // could only have come from the link.
  Start(R"({"Record":{"EndpointUri":"tls://configured:1"},"LinkHosts":["linked"]})");
  EXPECT_EQ(completed, 1);
  EXPECT_FALSE(Server());
}

INSTANTIATE_TEST_SUITE_P(Links, BadLinkTest,
                         testing::Values("isles://other.app?endpoint=tls%3A%2F%2Flinked%3A99",
                                         "isles://connect.app?endpoint=tls%3A%2F%2Fthief.example",
                                         "isles://connect.app?endpoint=tls%3A%2F%2Flinked%40thief.example",
                                         "isles://connect.app?endpoint=linked",
                                         "isles://connect.app?endpoint=tls%3A%2F%2Flinked&endpoint=x",
                                         "isles://connect.app?server=s1", "isles://connect.app",
                                         "connect.app"));

}  // namespace
