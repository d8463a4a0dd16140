/*
 * Runs MainService against a connection that only stores commands, so a test plays the server by
 * answering the latest one or pushing an event. The fixture gives the connection and scope to a
 * factory, and the static GetService then finds the service through it. Answers travel from the
 * command to the asker's token and on to the scope's event, while pushes go straight to the
 * service's own events. The tests also follow requests that are cancelled or lose their line, the
 * text written to the log, and how long services live.
 */
#include <fmt/format.h>
#include <gmock/gmock.h>

#include "engine/testing/TestEngine.h"
#include "net/services/MainService.h"
#include "protocol/ModMain.pb.h"
#include "tests/net/ScriptedConnection.h"

using namespace protocol::main;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

// Writes down what reaches it, in order, so a test can check both the number of calls and their
// sequence.
struct Owner : Object, IRequestOwner {
  // The token is ignored; the bound number alone shows which request was answered.
  void HandleSkills(AnswerToken<ProtoGetUserSkillsAns>&, int question) {
    heard.push_back("answer " + std::to_string(question));
  }
  void RequestsDropped() override { heard.push_back("dropped"); }

  std::vector<std::string> heard;
};

// Members are built in this order and destroyed in reverse: the factory needs the connection and
// scope, and GetService needs the factory.
class ServiceTest : public testing::Test {
 protected:
  // Needs at least one logged line, since back() on an empty log is undefined.
  std::string LastLine() const { return test.log.back().text; }

  TestEngine test;
  Ref<ScriptedConnection> connection = Make<ScriptedConnection>();
  Ref<AppScope> scope = Make<AppScope>();
  ServiceFactory factory{connection, scope};
  Ref<MainService> service = ServiceFactory::GetService<MainService>();
  Ref<Owner> owner = Make<Owner>();
};

TEST_F(ServiceTest, AnswersReachWhoAskedThenTheBus) {
  std::vector<std::string> heard;
  scope->AnswerFromServerReceivedEvent += [&](const auto& args) {
    heard.push_back(fmt::format("{} after {} ms", args.Command->Name, args.Command->Latency));
  };
  service->GetUserStats(1);
  // Copies the Ref, because the next request grows the vector and becomes its last element.
  const auto first = connection->sent.back();
  service->GetUserSkills(42)->AddResultHandler([&](AnswerToken<ProtoGetUserSkillsAns>& token) {
    heard.push_back(token.Result()->has_items() ? "skills" : "nothing");
  });
  EXPECT_EQ(connection->sent.back()->CommandIndex, first->CommandIndex + 1);
  // Touching mutable_items() is enough to make has_items() true, even though the items stay empty.
  connection->Answer<ProtoGetUserSkillsAns>([](auto& answer) { answer.mutable_items(); });
  EXPECT_THAT(heard, ElementsAre("skills", "GetUserSkills 42 after 120 ms"));
}

// The answer still arrives after the cancel, but it neither calls the handler nor changes the
// status.
TEST_F(ServiceTest, CancelledRequestsHearNoAnswer) {
  const auto token = service->GetUserSkills(42);
  token->AddResultHandler({owner, &Owner::HandleSkills, 1});
  token->Cancel();
  connection->Answer<ProtoGetUserSkillsAns>([](auto&) {});
  EXPECT_EQ(token->Status(), OpTokenStatus::CANCELLED);
  EXPECT_THAT(owner->heard, IsEmpty());
}

TEST_F(ServiceTest, ALostLineIsToldOnceToEachOwner) {
  for (int question : {1, 2, 3}) {
    service->GetUserSkills(42)->AddResultHandler({owner, &Owner::HandleSkills, question});
  }
  connection->SetState(ConnectionStates::CLOSE);
  // Closing tells the owner nothing at once; the word comes with the next frame, and three open
  // requests give one "dropped".
  EXPECT_THAT(owner->heard, IsEmpty());
  connection->Answer<ProtoGetUserSkillsAns>([](auto&) {});
  test.StepFrame();
  EXPECT_THAT(owner->heard, ElementsAre("dropped"));

  // What is asked while there is no line, or not yet, ends the same way.
  for (const auto state : {ConnectionStates::CLOSE, ConnectionStates::PENNDING_OPEN}) {
    connection->SetState(state);
    owner->heard.clear();
    service->GetUserSkills(42)->AddResultHandler({owner, &Owner::HandleSkills, 4});
    // The count stays at the three earlier commands: a request made without an open line never
    // reaches the connection.
    EXPECT_EQ(connection->sent.size(), 3);
    test.StepFrame();
    EXPECT_THAT(owner->heard, ElementsAre("dropped"));
  }
}

TEST_F(ServiceTest, PushesBecomeEvents) {
  std::vector<uint32_t> levels;
  service->NewLevelEvent +=
      [&](const Shared<ProtoNewLevelEvt>& message) { levels.push_back(message->level()); };
  auto message = std::make_shared<ProtoNewLevelEvt>();
  message->set_level(7);
  // Handlers are found by service id 2 and run inside this call, so no frame has to be stepped.
  connection->PushEvent({2, NEW_LEVEL, message});
  EXPECT_THAT(LastLine(), HasSubstr("[<<< Event: Main.NewLevel msg: {\"level\":7}]"));
  connection->PushEvent({2, NEW_LOCATION_ID});
  EXPECT_THAT(levels, ElementsAre(7));
  // A push without its message is the listener's fault to bear, not the client's end.
  EXPECT_THROW(connection->PushEvent({2, NEW_LEVEL}), NullReference);
}

TEST_F(ServiceTest, TheLogTellsRequestsAndAnswersWithoutTheSession) {
  // The session id is static and shared by all commands. It is set before the request, which is
  // logged as it is made, and cleared before the answer, whose line therefore shows empty brackets
  // instead of the mask.
  SrvCommand::SessionId = "secret";
  service->SwapSlots(-1, 2);
  SrvCommand::SessionId.clear();
  const uint32_t index = connection->sent.back()->CommandIndex;
  // Slot -1 is sent in an unsigned 32-bit field and so reads 4294967295, while the error code
  // below is signed and stays -3.
  EXPECT_THAT(LastLine(), HasSubstr(fmt::format("[>>> Request: Cmd Index: {} Sid: [***] Name: Main.SwapSlots "
                                                "CName: SwapSlots msg: {{\"fromSlotId\":4294967295,"
                                                "\"toSlotId\":2}}]",
                                                index)));
  connection->Answer<ProtoSwapSlotsAns>([](auto& answer) { answer.set_error_code(-3); });
  EXPECT_THAT(LastLine(), HasSubstr(fmt::format("[<<< Response: Cmd Index: {} Sid: [] Latency: 120 Name: "
                                                "Main.SwapSlots CName: SwapSlots msg: {{\"errorCode\":-3}}]",
                                                index)));
}

TEST_F(ServiceTest, TheFactoryHoldsOneOfEachAndLetsThemGo) {
  EXPECT_EQ(service, ServiceFactory::GetService<MainService>());
  const int before = LiveObjects()["MainService"];
  {
    // The newer factory takes over GetService. The service it makes must be gone when the block
    // ends, or the count below would stay one higher.
    ServiceFactory other(Make<ScriptedConnection>(), scope);
    EXPECT_NE(service, ServiceFactory::GetService<MainService>());
  }
  EXPECT_EQ(LiveObjects()["MainService"], before);
}

}  // namespace
