#include <gmock/gmock.h>

#include "engine/testing/TestEngine.h"
#include "framework/bus/AppScope.h"
#include "net/ServerConnection.h"
#include "net/services/BalanceService.h"
#include "net/services/MainService.h"
#include "net/services/ServiceFactory.h"
#include "practice/Console.h"
#include "practice/ContentServer.h"
#include "practice/GameServer.h"
#include "practice/Player.h"
#include "protocol/ModBalance.pb.h"
#include "protocol/ModMain.pb.h"

namespace {

using testing::HasSubstr;

class PracticeTest : public testing::Test {
 protected:
  PracticeTest() {
    practice::ScriptPlayer(server, content);
    connection->SetUri(server.Uri());
    connection->Run();
    EXPECT_TRUE(test.RunUntil([&] { return connection->CurrentState().State == ConnectionStates::OPEN; }));
  }
  double AskForMoney() {
    const auto token = ServiceFactory::GetService<BalanceService>()->GetUserBalance();
    EXPECT_TRUE(test.RunUntil([&] { return token->IsFinished(); }));
    return token->Result()->balance().money_game();
  }

  TestEngine test;
  practice::GameServer server;
  practice::ContentServer content{".", server.Uri()};
  Ref<ServerConnection> connection = Make<ServerConnection>(server.Certificate());
  ServiceFactory factory{connection, Make<AppScope>()};
};

TEST_F(PracticeTest, ObeysWhatIsTyped) {
  EXPECT_GT(AskForMoney(), 0);
  practice::Obey(server, "answer BALANCE GET_USER_BALANCE balance { money_game: 7 }");
  EXPECT_EQ(AskForMoney(), 7);

  uint32_t level = 0;
  ServiceFactory::GetService<MainService>()->NewLevelEvent +=
      [&](const auto& push) { level = push->level(); };
  practice::Obey(server, "push MAIN NEW_LEVEL level: 13");
  EXPECT_TRUE(test.RunUntil([&] { return level == 13; }));

  practice::Obey(server, "disconnect SESSION_ABORT");
  EXPECT_TRUE(test.RunUntil([&] { return connection->CurrentState().State == ConnectionStates::CLOSE; }));
}

TEST_F(PracticeTest, SaysWhatItDoesNotUnderstand) {
  for (const auto& [line, message] : std::vector<std::pair<const char*, const char*>>{
           {"", "push MODULE PUSH FIELDS"},
           {"push MARS", "'MARS'"},
           {"push MAIN NEW_MOON", "'NEW_MOON'"},
           {"push MAIN NEW_LEVEL height: 3", "Main.NewLevel:1:"},
           {"answer BALANCE GET_USER_BALANCE money: 3", "Balance.GetUserBalance:1:"},
       }) {
    try {
      practice::Obey(server, line);
      ADD_FAILURE() << line;
    } catch (const std::exception& error) {
      EXPECT_THAT(error.what(), HasSubstr(message));
    }
  }
}

}  // namespace
