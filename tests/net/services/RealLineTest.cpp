/*
 * Runs the main and system services over a ServerConnection to a practice game server, instead of
 * the scripted connection. One listener records answers, pushes, the closing code and dropped
 * requests in a single list, and the test engine is run until the list has grown as far as each
 * step needs. The final check therefore covers the order of events across all these sources.
 */
#include <gmock/gmock.h>

#include "engine/testing/TestEngine.h"
#include "framework/bus/AppScope.h"
#include "net/ServerConnection.h"
#include "net/services/MainService.h"
#include "net/services/ServiceFactory.h"
#include "net/services/SystemService.h"
#include "practice/server/GameServer.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModMain.pb.h"
#include "protocol/ModSystem.pb.h"

using namespace protocol;
using namespace protocol::main;
using testing::ElementsAre;

namespace {

struct Listener : Object, IRequestOwner {
  void HandleSkills(AnswerToken<ProtoGetUserSkillsAns>&) { heard.push_back("answer"); }
  void HandleLevel(const Shared<ProtoNewLevelEvt>& message) {
    heard.push_back("level " + std::to_string(message->level()));
  }
  void HandleClosed(system::DisconnectCode code) { heard.push_back("code " + std::to_string(code)); }
  // Heard once for the owner, not once per request: two requests are pending at the end, yet one
  // "dropped" is expected.
  void RequestsDropped() override { heard.push_back("dropped"); }

  std::vector<std::string> heard;
};

TEST(RealLine, CarriesRequestsAndPushesUntilTheServerEndsIt) {
  TestEngine test;
  practice::GameServer server;
  const auto connection = Make<ServerConnection>(server.Certificate());
  const ServiceFactory factory(connection, Make<AppScope>());
  const auto service = ServiceFactory::GetService<MainService>();
  const auto listener = Make<Listener>();
  service->NewLevelEvent += {listener, &Listener::HandleLevel};
  ServiceFactory::GetService<SystemService>()->ConnectionClosedEvent += {listener, &Listener::HandleClosed};
  // Waits for an exact count, so each step must add precisely the entries it is given.
  const auto hasHeard = [&](size_t count) {
    return test.RunUntil([&] { return listener->heard.size() == count; });
  };

  connection->SetUri(server.Uri());
  connection->Run();
  // The first request is sent only after the connection has opened.
  ASSERT_TRUE(test.RunUntil([&] { return connection->CurrentState().State == ConnectionStates::OPEN; }));
  service->GetUserSkills(42)->AddResultHandler({listener, &Listener::HandleSkills});
  ASSERT_TRUE(hasHeard(1));
  ProtoNewLevelEvt level;
  level.set_level(7);
  server.Push(consts::MAIN, NEW_LEVEL, level);
  ASSERT_TRUE(hasHeard(2));

  // Answers must be held before the two requests go out; otherwise one could arrive ahead of the
  // disconnect and add another "answer".
  server.SetFaults({.isHolding = true});
  service->GetUserSkills(1)->AddResultHandler({listener, &Listener::HandleSkills});
  service->GetUserSkills(2)->AddResultHandler({listener, &Listener::HandleSkills});
  server.Disconnect(system::SESSION_ABORT);
  ASSERT_TRUE(hasHeard(4));
  // Runs a little longer so that a late extra entry would show up in the exact list below.
  test.Advance(0.1);
  EXPECT_THAT(listener->heard, ElementsAre("answer", "level 7", "code 11", "dropped"));
}

}  // namespace
