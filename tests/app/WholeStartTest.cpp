/*
 * Runs the program from the Preloader scene up to its connected screen against a practice server
 * that is in order, has moved, is in trouble or isn't trusted. Each test first sets what the
 * program finds at its start, such as the address, the certificate and the server's faults, and
 * then loads the scene. From there it lets time pass until a localized text appears, which is the
 * main evidence of the outcome.
 */
#include <gmock/gmock.h>

#include "app/boot/CuratorDataProvider.h"
#include "app/start/Preloader.h"
#include "engine/io/Preferences.h"
#include "engine/scene/SceneLoader.h"
#include "engine/scene/World.h"
#include "engine/testing/TestEngine.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Text.h"
#include "framework/app/IApp.h"
#include "framework/locale/GameLocalization.h"
#include "practice/server/GameServer.h"
#include "tests/app/OwnParts.h"
#include "ui/canvas/AppCanvas.h"

namespace {

/// The program from its first scene on, with a game server at the other end.
class WholeStartTest : public testing::Test {
 protected:
  WholeStartTest() {
    Preferences::Get().SetInt("GDPR_ACCEPTED", 1);
    AppParts::Get().Auth = nullptr;
    // The server is a member and so exists by now. Without its certificate here the program
    // refuses to connect, as the last test shows.
    AppParts::Get().TrustedCertificates = server.Certificate();
  }

  static void Start() { SceneLoader::Get().Load("Preloader"); }
  static long CountShown(const std::string& key) {
    // Whole texts are compared, so a count of 1 also rules out a second copy on the screen.
    const std::string words = GameLocalization::GetValue(key);
    return std::ranges::count_if(World::Get().Root().AllBelow<Text>(),
                                 [&](const auto& text) { return text->GetText() == words; });
  }
  /// Lets time pass faster than it does, for those who wait for long.
  bool IsShownSoon(const std::string& key) {
    return test.RunUntil([&] {
      // Each poll adds 0.02 to the test's clock, so fifty polls pass for 1.
      test.Advance(0.02);
      return CountShown(key) > 0;
    });
  }

  practice::GameServer server;
  OwnParts parts{AppParts::Get()};
  TestEngine test;
};

TEST_F(WholeStartTest, AGoodOneHasNothingToComplainAbout) {
  Files::Get().Write("cfg.txt", R"({"EndpointUri":")" + server.Uri() + "\"}");
  Start();
  ASSERT_TRUE(test.RunUntil([&] { return CountShown("START/CONNECTED_TITLE") > 0; }));
  // A single entry of another kind fails the test, even though the screen has come up.
  for (const Log::Entry& entry : test.log) {
    EXPECT_EQ(entry.kind, Log::Kind::INFO) << entry.text;
  }

  EXPECT_EQ(CountShown("V: 1.0.0"), 1);
  const auto purse = IApp::Instance().AppCanvas().ResourceBarPlace().Get<CanvasGroup>();
  EXPECT_EQ(purse->Alpha(), 0) << "it belongs to the isle behind the loading screen";
  EXPECT_FALSE(purse->TakesHits()) << "it lies over its buttons";
  World::Get().Find<Preloader>()->Hide();
  EXPECT_EQ(purse->Alpha(), 1);
  EXPECT_TRUE(purse->TakesHits());
  EXPECT_EQ(CountShown("START/CONNECTED_TITLE"), 0);
  EXPECT_EQ(CountShown("V: 1.0.0"), 1);
}

TEST_F(WholeStartTest, AServerThatHasMovedIsFound) {
  constexpr const char* NAME = CuratorDataProvider::CURATOR_BOOT_DATA_NAME;
  Preferences::Get().SetText(NAME,
                             R"({"Endpoint":"tls://localhost:1","Server":"s1","SourceHost":"localhost"})");
  // The saved address doesn't lead to the server, so a new one has to come by HTTP. A request with
  // "/boot?" gets it; others fail.
  test.http.script = [this](const HttpMessage& message) {
    return message.url.find("/boot?") == std::string::npos
               ? ScriptedHttp::Ended(HttpState::FAILED)
               : ScriptedHttp::Ok(R"({"endpoint":")" + server.Uri() + R"(","server":"s2"})");
  };
  Start();
  EXPECT_TRUE(IsShownSoon("START/CONNECTED_TITLE"));
  EXPECT_THAT(Preferences::Get().GetText(NAME), testing::HasSubstr("s2"));
}

TEST_F(WholeStartTest, ThePlayerHearsOfAServerInTroubleUntilItIsBack) {
  Files::Get().Write("cfg.txt", R"({"EndpointUri":")" + server.Uri() + "\"}");
  server.Refuse();
  Start();
  EXPECT_TRUE(IsShownSoon("SERVER_MAINTENANCE_TITLE"));
  // Muted before it accepts again: a connection without answers must not pass for a recovery, so
  // the notice still stands after 30.
  server.SetFaults({.isMute = true});
  server.Accept();
  test.Advance(30);
  EXPECT_EQ(CountShown("SERVER_MAINTENANCE_TITLE"), 1);
  server.SetFaults({});
  EXPECT_TRUE(IsShownSoon("START/CONNECTED_TITLE"));
  test.Advance(1);
  EXPECT_EQ(CountShown("SERVER_MAINTENANCE_TITLE"), 0);
}

TEST_F(WholeStartTest, AServerThatIsAnotherIsRefused) {
  Files::Get().Write("cfg.txt", R"({"EndpointUri":")" + server.Uri() + "\"}");
  // Has to come before Start, as it takes back the trust given by the fixture.
  AppParts::Get().TrustedCertificates.clear();
  Start();
  EXPECT_TRUE(IsShownSoon("SERVER_MAINTENANCE_TITLE"));
  EXPECT_EQ(server.ConnectionCount(), 0);
}

}  // namespace
