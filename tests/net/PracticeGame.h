/*
 * Gives network tests a client without a screen that is already logged into its own practice
 * server. The members are built in the order of their declaration, and then the constructor
 * scripts the player, connects and logs in. Tests get a service with Get, send a command and wait
 * with Ask, which runs the engine until the answer is there. The session id is static and outlives
 * a test, so it is emptied after a cut and at the end.
 */
#pragma once

#include <gmock/gmock.h>

#include "engine/testing/TestEngine.h"
#include "framework/bus/AppScope.h"
#include "net/ServerConnection.h"
#include "net/services/Auth2Service.h"
#include "net/services/BalanceService.h"
#include "net/services/ServiceFactory.h"
#include "net/SrvCommand.h"
#include "practice/content/ContentServer.h"
#include "practice/Player.h"
#include "practice/server/Console.h"
#include "practice/server/GameServer.h"
#include "practice/World.h"
#include "protocol/ModAuth2.pb.h"
#include "protocol/ModBalance.pb.h"

/// A client without a screen, logged into the practice game.
class PracticeGame : public testing::Test {
 protected:
  PracticeGame() {
    practice::ScriptPlayer(server, content);
    connection->SetUri(server.Uri());
    Connect();
    LogIn();
  }
  ~PracticeGame() override { SrvCommand::SessionId.clear(); }

  template <class T>
  static Ref<T> Get() {
    return ServiceFactory::GetService<T>();
  }
  template <class Token>
  auto Ask(const Ref<Token>& token) {
    // An expectation and not an assertion, since an assertion cannot leave a function that returns
    // a value. After a timeout the result is read all the same.
    EXPECT_TRUE(test.RunUntil([&] { return token->IsFinished(); }));
    return token->Result();
  }
  void Connect() {
    connection->Run();
    EXPECT_TRUE(test.RunUntil([&] { return connection->CurrentState().State == ConnectionStates::OPEN; }));
  }
  // Leaves the client connected but not logged in. Tests that need a player call LogIn afterwards.
  void CutAndConnect() {
    practice::Obey(server, "cut");
    EXPECT_TRUE(test.RunUntil([&] { return connection->CurrentState().State == ConnectionStates::CLOSE; }));
    SrvCommand::SessionId.clear();
    Connect();
  }
  uint64_t LogIn(const std::string& device = "me", const std::string& token = "any") {
    const auto answer = Ask(Get<Auth2Service>()->Login(
        protocol::consts::ANDROID, protocol::auth2::ZENTHRA_QUICK, device, token, "en", "1"));
    // Stored for the commands that follow. A refused login has an empty id, and those commands
    // then go out without a session.
    SrvCommand::SessionId = answer->session_id();
    return answer->user_id();
  }

  double Money() { return Ask(Get<BalanceService>()->GetUserBalance())->balance().money_game(); }

  TestEngine test;
  /// The server's thread reads its tables until the server ends, so it ends last.
  practice::ContentServer content{".", ""};
  practice::GameServer server;
  // Needs the server's certificate, so it is declared after the server and ends before it.
  Ref<ServerConnection> connection = Make<ServerConnection>(server.Certificate());
  ServiceFactory factory{connection, Make<AppScope>()};
};
