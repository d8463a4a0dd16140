/*
 * These tests drive the provider that learns the game server's address from a boot service,
 * against scripted HTTP answers and a simulated clock, network and preference store. The fixture
 * builds a provider, subscribes to its completion and runs it. The test then steps frames or
 * advances time so that answers and retries can happen, and looks at the data, the requests sent
 * and the stored record. Preferences outlive a provider within one test, so an earlier run decides
 * whether a later one sends a request.
 */
#include <gtest/gtest.h>

#include "app/boot/CuratorDataProvider.h"
#include "app/boot/CuratorService.h"
#include "engine/scene/World.h"
#include "engine/testing/TestEngine.h"
#include "engine/ui/Button.h"
#include "protocol/Consts.pb.h"

namespace {

constexpr const char* ANSWER =
    R"({"endpoint":"tls://game.example:7000","server":"s1","client_ip":"10.0.0.1","country":"LV"})";

class BootTest : public testing::Test {
 protected:
  // The default address carries a path and a query on purpose: the request that comes of it
  // replaces "/old" with "/boot", keeps "a=1" and appends its own parameters.
  Ref<CuratorDataProvider> RunProvider(const char* service = "https://boot.example/old?a=1") {
    auto provider =
        Make<CuratorDataProvider>(protocol::consts::ANDROID, Make<CuratorService>(*Uri::Parse(service), 10),
                                  Uri::Parse("tls://configured.example:7000"));
    // Subscribing has to come before Run, because a provider with a stored or given answer
    // completes inside that call.
    provider->CompleteEvent += [this](ICuratorDataProvider&) { ++completed; };
    provider->Run();
    return provider;
  }
  // Takes the presence of any button in the world as the message to the player, so a test that
  // adds buttons of its own can't use it.
  static bool IsPlayerTold() { return static_cast<bool>(World::Get().Find<Button>()); }

  TestEngine engine;
  int completed = 0;
};

TEST_F(BootTest, AsksOnceAndKeepsTheAnswer) {
  engine.http.script = [](const HttpMessage&) { return ScriptedHttp::Ok(ANSWER); };
  auto provider = RunProvider();
  // The user id is usable before the answer. The server's name is appended once it is known, which
  // turns "12345" into "12345_s1".
  EXPECT_EQ(provider->GetUserId(12345), "12345");
  engine.StepFrame();
  EXPECT_EQ(completed, 1);
  EXPECT_EQ(engine.http.sent[0].url, "https://boot.example/boot?a=1&platform=android&lang=en-us");
  EXPECT_EQ(provider->Data()->Endpoint.host, "game.example");
  EXPECT_EQ(provider->Data()->Country, "LV");
  EXPECT_EQ(provider->GetUserId(12345), "12345_s1");

  // No frame is stepped after this run: the stored record completes it at once. The record doesn't
  // hold the client's address, hence "not-set" below.
  provider = RunProvider();
  EXPECT_EQ(completed, 2);
  EXPECT_EQ(provider->Data()->Endpoint.ToString(), "tls://game.example:7000/");
  EXPECT_EQ(provider->Data()->ClientIp, "not-set");
  EXPECT_EQ(engine.http.sent.size(), 1u);

  // Another service, or a record that can't be read, is asked anew.
  RunProvider("https://other.example/");
  EXPECT_EQ(engine.http.sent.size(), 2u);
  engine.StepFrame();
  // The first record is broken JSON. The second is well formed and names the right host, but its
  // endpoint "here" is no usable address.
  for (const char* stored : {"{", R"({"Endpoint":"here","SourceHost":"other.example"})"}) {
    Preferences::Get().SetText(CuratorDataProvider::CURATOR_BOOT_DATA_NAME, stored);
    const size_t sent = engine.http.sent.size();
    RunProvider("https://other.example/");
    EXPECT_EQ(engine.http.sent.size(), sent + 1) << stored;
    engine.StepFrame();
  }
}

TEST_F(BootTest, AServiceThatFailsIsAskedAgainThenTheConfiguredServerIsTaken) {
  // Covers an error status, a body that isn't JSON, JSON of the wrong type, an endpoint without a
  // scheme, and three requests that end without an answer. All must lead to the same outcome.
  const HttpAnswer failures[] = {ScriptedHttp::Ok("", 500),
                                 ScriptedHttp::Ok("<html>"),
                                 ScriptedHttp::Ok("[]"),
                                 ScriptedHttp::Ok(R"({"endpoint":"nowhere"})"),
                                 ScriptedHttp::Ended(HttpState::FAILED),
                                 ScriptedHttp::Ended(HttpState::TIMED_OUT),
                                 ScriptedHttp::Ended(HttpState::CONNECTION_TIMED_OUT)};
  for (const HttpAnswer& failure : failures) {
    // All rounds share one engine and one counter, so both are reset before the next failure is
    // scripted.
    completed = 0;
    engine.http.sent.clear();
    engine.http.script = [&](const HttpMessage&) { return failure; };
    const auto provider = RunProvider();
    // After half a second only the first attempt is out. By 5.5 seconds three have failed, and the
    // configured address is taken.
    engine.Advance(0.5);
    EXPECT_EQ(engine.http.sent.size(), 1u);
    EXPECT_TRUE(IsPlayerTold());
    engine.Advance(5);
    EXPECT_EQ(completed, 1);
    EXPECT_EQ(engine.http.sent.size(), 3u);
    EXPECT_EQ(provider->Data()->Endpoint.host, "configured.example");
    EXPECT_FALSE(IsPlayerTold());
    // The next start asks again.
    EXPECT_FALSE(Preferences::Get().Has(CuratorDataProvider::CURATOR_BOOT_DATA_NAME));
  }
}

TEST_F(BootTest, WithoutANetworkItWaitsForOne) {
  engine.device.reachability = Reachability::NONE;
  engine.http.script = [](const HttpMessage&) { return ScriptedHttp::Ended(HttpState::FAILED); };
  const auto provider = RunProvider();
  // Far longer than the three attempts above need, yet without a network the provider doesn't fall
  // back to the configured address.
  engine.Advance(20);
  EXPECT_EQ(completed, 0);
  EXPECT_TRUE(IsPlayerTold());
  engine.device.reachability = Reachability::LOCAL;
  engine.http.script = [](const HttpMessage&) { return ScriptedHttp::Ok(ANSWER); };
  engine.Advance(20);
  EXPECT_EQ(provider->Data()->Server, "s1");
}

TEST_F(BootTest, ThePlayerNeedNotWaitForTheNextAttempt) {
  engine.http.script = [](const HttpMessage&) { return ScriptedHttp::Ok("", 503); };
  const auto provider = RunProvider();
  engine.StepFrame();
  engine.http.script = [](const HttpMessage&) { return ScriptedHttp::Ok(ANSWER); };
  // Only single frames pass in this test, too short for the pause between attempts, so it is the
  // click that sends the second request.
  World::Get().Find<Button>()->Click();
  engine.StepFrame();
  EXPECT_EQ(completed, 1);
  EXPECT_EQ(provider->Data()->Server, "s1");
}

TEST_F(BootTest, AStoppedProviderStaysSilent) {
  const auto provider = RunProvider();
  provider->Stop();
  // The request was still under way when the provider stopped, so this answer arrives late and
  // must change nothing.
  engine.http.Answer(ScriptedHttp::Ok(ANSWER));
  engine.Advance(1);
  EXPECT_EQ(completed, 0);
  EXPECT_FALSE(provider->Data());
}

TEST_F(BootTest, GivenDataAsksNobody) {
  auto provider = Make<CuratorDataProvider>(CuratorData{.Endpoint = *Uri::Parse("tls://linked.example:1")});
  provider->CompleteEvent += [this](ICuratorDataProvider&) { ++completed; };
  provider->Run();
  // Commit is called as well, to show that data given to the constructor isn't stored for later
  // starts.
  provider->Commit();
  EXPECT_EQ(completed, 1);
  EXPECT_TRUE(engine.http.sent.empty());
  EXPECT_FALSE(Preferences::Get().Has(CuratorDataProvider::CURATOR_BOOT_DATA_NAME));
}

}  // namespace
