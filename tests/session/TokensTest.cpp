/*
 * Checks how tokens are fetched, shared and dropped, and how the server's clock is kept, over a
 * scripted connection and simulated time. Ask starts a coroutine that waits for a token and adds
 * it to `tokens`; Answer then plays the server, so the order of the two calls decides what each
 * waiter sees.
 */
#include <gmock/gmock.h>

#include "engine/testing/TestEngine.h"
#include "protocol/ModMain.pb.h"
#include "protocol/ModTokenator.pb.h"
#include "session/login/ServerTimeManager.h"
#include "session/tokens/TokenProvider.h"
#include "tests/net/ScriptedConnection.h"

using testing::ElementsAre;

namespace {

class TokensTest : public testing::Test {
 protected:
  /// The answer goes to the end of `tokens`.
  void Ask() {
    // The fixture comes in as a parameter, not a capture: the lambda object is gone after this
    // statement, while parameters live on in the coroutine's frame.
    Routine::Start([](TokensTest* self) -> Task<> {
      const std::string token = co_await self->provider->GetToken();
      self->tokens.push_back(token);
    }(this));
  }
  void Answer(const std::string& token, uint64_t seconds) {
    connection->Answer<protocol::tokenator::GenIDTokenCmd_Ans>([&](auto& answer) {
      answer.set_id_token(token);
      answer.set_expires_in(seconds);
    });
  }

  TestEngine test;
  Ref<ScriptedConnection> connection = [] {
    auto line = Make<ScriptedConnection>();
    line->SetState(ConnectionStates::OPEN);
    return line;
  }();
  ServiceFactory factory{connection, Make<AppScope>()};
  Ref<TokenProvider> provider = Make<TokenProvider>("client", "scope");
  std::vector<std::string> tokens;
};

TEST_F(TokensTest, OneServesAllUntilItRunsOut) {
  Ask();
  Ask();
  ASSERT_EQ(connection->sent.size(), 1u);
  Answer("first", 60);
  EXPECT_THAT(tokens, ElementsAre("first", "first"));
  test.Advance(59);
  Ask();
  EXPECT_THAT(tokens, ElementsAre("first", "first", "first"));
  // 61 s have now passed since a token good for 60 s came, so the next Ask needs a second command.
  test.Advance(2);
  Ask();
  EXPECT_EQ(connection->sent.size(), 2u);
}

TEST_F(TokensTest, NobodyWaitsForALostOne) {
  Ask();
  connection->SetState(ConnectionStates::CLOSE);
  test.Advance(0.1);
  EXPECT_THAT(tokens, ElementsAre(""));
  connection->SetState(ConnectionStates::OPEN);
  Ask();
  Answer("second", 60);
  EXPECT_THAT(tokens, ElementsAre("", "second"));
}

TEST_F(TokensTest, ALateOneOfAnotherPlayerIsForgotten) {
  Ask();
  provider->Reset();
  // Answers the request made before Reset. Had it been stored, the next Ask would get "his" at
  // once.
  Answer("his", 60);
  Ask();
  Answer("mine", 60);
  EXPECT_THAT(tokens, ElementsAre("", "mine"));
}

TEST_F(TokensTest, TheServersClockIsNotThePlayers) {
  const auto manager = Make<ServerTimeManager>(Ref<IGame>());
  bool isReady = false;
  manager->InitCompleteEvent += [&](auto&) { isReady = true; };
  manager->Init();
  EXPECT_EQ(manager->GetUnixTimeMilliseconds(), static_cast<uint64_t>(Time::UtcMillis()));
  test.Advance(0.2);
  connection->Answer<protocol::main::ProtoPingAns>(
      [](auto& answer) { answer.set_timestamp(5'000'000'000'000); });
  EXPECT_TRUE(isReady);
  // The 200 ms between Init and the answer are added to the server's timestamp.
  EXPECT_EQ(manager->GetUnixTimeMilliseconds(), 5'000'000'000'200u);
  // Puts the device's clock forward by an hour. The server's time must advance by just the 1 s
  // that really passes.
  test.clock.utcAtStart += 3'600'000;
  test.Advance(1);
  EXPECT_EQ(manager->GetUnixTimeMilliseconds(), 5'000'000'001'200u);

  // The device has slept, which has cost it the line.
  RequestOwners::TellLoggedIn();
  connection->Answer<protocol::main::ProtoPingAns>(
      [](auto& answer) { answer.set_timestamp(5'000'090'000'000); });
  EXPECT_EQ(manager->GetUnixTimeMilliseconds(), 5'000'090'000'000u);
}

}  // namespace
