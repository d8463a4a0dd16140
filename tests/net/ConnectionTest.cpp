/*
 * These tests run a ServerConnection against a practice server and check its states, the order of
 * what it delivers and what is left after it ends. The fixture collects state changes in `states`
 * and the money from answers in `answers`. Run and Stop return before their events are told; these
 * arrive while the engine runs, so a test acts, waits with RunUntil and then compares the whole
 * sequence. The tests show that an attempt or an open line ends with one CLOSE, whose reason tells
 * a stop, a loss and a fault apart.
 */
#include <gmock/gmock.h>

#include "engine/MainThread.h"
#include "engine/testing/TestEngine.h"
#include "net/ILowResponseAbilityMonitor.h"
#include "net/ServerConnection.h"
#include "net/SrvAnswer.h"
#include "net/SrvCommand.h"
#include "practice/server/GameServer.h"
#include "practice/server/Identity.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModBalance.pb.h"
#include "protocol/ModSystem.pb.h"

namespace {

using namespace protocol::balance;
using enum protocol::consts::Services;
using practice::Faults;
using practice::GameServer;
using testing::ElementsAre;
using testing::IsEmpty;
using Reasons = ConnectionStateReasons;
using States = ConnectionStates;
using Message = google::protobuf::Message;

// Compares the state and its reason but not the error code or message, which a test has to check
// by itself.
MATCHER_P2(Is, state, reason, "") { return arg.State == state && arg.Reason.Reason == reason; }
const auto PENDING = Is(States::PENNDING_OPEN, Reasons::MANUAL);
const auto OPEN = Is(States::OPEN, Reasons::UNKNOWN);
const auto STOPPED = Is(States::CLOSE, Reasons::MANUAL);
// The tests expect this reason when the server cuts the line or sends the client away, and
// INTERNAL when the line is reset or carries nonsense.
const auto LOST = Is(States::CLOSE, Reasons::CONNECTION_LOST);
const auto BROKEN = Is(States::CLOSE, Reasons::INTERNAL);

class ConnectionTest : public testing::Test {
 protected:
  ConnectionTest() {
    Watch();
    server.On(BALANCE, GET_USER_BALANCE,
              [](ProtoGetUserBalanceAns& answer) { answer.mutable_balance()->set_money_game(100); });
  }

  // Handlers belong to one connection, so a test that replaces `connection` must call this again.
  void Watch() {
    connection->SetUri(server.Uri());
    connection->OnStateChangedEvent() += [this](const ConnectionState& state) { states.push_back(state); };
  }
  bool RunUntil(ConnectionStates state) {
    // Looks at the last recorded state alone. If an earlier line left the same state there, this
    // returns at once, which is why loops clear `states` first.
    return test.RunUntil([&] { return !states.empty() && states.back().State == state; });
  }
  void Open() {
    connection->Run();
    ASSERT_TRUE(RunUntil(States::OPEN));
  }
  /// Who speaks first must have the line, which the server has a little later.
  void OpenOnBothSides() {
    // The client may be open before the server's thread has taken the line over. A full question
    // and answer proves that both have it. `answers` must be empty beforehand, or the wait ends
    // too early.
    Open();
    Ask();
    ASSERT_TRUE(test.RunUntil([&] { return !answers.empty(); }));
  }
  /// Its answer's amount of money goes into `answers`.
  Ref<SrvCommand> Ask() {
    auto command = Make<SrvCommand>(BALANCE, GET_USER_BALANCE, nullptr);
    command->SetCallback(
        ProtoGetUserBalanceAns::default_instance(), [this](SrvCommand&, const Shared<Message>& answer) {
          // A cast to a reference throws on a wrong message type, so a mismatch can't pass as an
          // amount.
          answers.push_back(dynamic_cast<ProtoGetUserBalanceAns&>(*answer).balance().money_game());
        });
    connection->Push(command);
    return command;
  }
  void PushMoney(double amount) {
    ProtoBalanceChangedEvt push;
    push.set_current_value(amount);
    server.Push(BALANCE, MONEY_CHANGED, push);
  }
  void Listen(std::function<void(double)> handler) {
    connection->AddServiceEventHandler(BALANCE, [handler](const SrvAnswer& push) {
      handler(dynamic_cast<ProtoBalanceChangedEvt&>(*push.Message).current_value());
    });
  }

  TestEngine test;
  // Declared before `connection`, whose initialiser needs the certificate.
  GameServer server;
  Ref<ServerConnection> connection = Make<ServerConnection>(server.Certificate());
  std::vector<ConnectionState> states;
  std::vector<double> answers;
};

TEST_F(ConnectionTest, CommandsAreAnsweredInTheirOrder) {
  server.SetFaults({.delay = std::chrono::milliseconds(20)});
  SrvCommand::SessionId = "session-ж";
  Open();
  const auto first = Ask();
  // Changed right after the push: the server must still receive the first command with the old id
  // and the last one with none, which proves that the id is taken when a command is pushed.
  SrvCommand::SessionId = "";
  ProtoBalanceChangedEvt request;
  request.set_current_value(7);
  // Has no callback. It still reaches the server in its place, and the answer after it finds the
  // right command.
  const auto silent = Make<SrvCommand>(BALANCE, 300, &request);
  connection->Push(silent);
  Ask();
  // Nothing is delivered inside Push; callbacks wait until the engine runs.
  EXPECT_THAT(answers, IsEmpty());
  ASSERT_TRUE(test.RunUntil([&] { return answers.size() == 2; }));
  EXPECT_THAT(answers, ElementsAre(100, 100));
  EXPECT_GE(first->Latency, 20);

  const auto received = server.Received();
  ASSERT_EQ(received.size(), 3);
  EXPECT_EQ(received[0].sessionId, "session-ж");
  EXPECT_EQ(received[0].index, first->CommandIndex);
  EXPECT_EQ(received[1].id, 300);
  EXPECT_EQ(received[1].payload, request.SerializeAsString());
  EXPECT_EQ(received[2].sessionId, "");
  EXPECT_THAT(states, ElementsAre(PENDING, OPEN));
}

TEST_F(ConnectionTest, EachFailureToConnectHasItsReason) {
  const practice::Identity stranger;
  GameServer untrusted;
  GameServer mute;
  mute.SetFaults({.isMute = true});
  // Keeps the colon, so that it can be put straight after another host name.
  const std::string port = server.Uri().substr(server.Uri().rfind(':'));
  GameServer refusing;
  refusing.Refuse();

  struct Case {
    std::string uri;
    Reasons reason;
    int code = 0;
    double wait = 0;
  };
  // The 70 letters exceed the 63 that DNS allows in one label, so that name can't be resolved. The
  // untrusted server has a certificate of its own, while the connection was given that of
  // `server`.
  for (const auto& [uri, reason, code, wait] : std::vector<Case>{
           {"nonsense", Reasons::INTERNAL},
           {"tls://no host" + port, Reasons::INTERNAL},
           {"tls://" + std::string(70, 'x') + port, Reasons::INTERNAL, COULD_NOT_RESOLVE_HOST},
           {refusing.Uri(), Reasons::INTERNAL, ECONNREFUSED},
           {untrusted.Uri(), Reasons::SSL_AUTHENTICATION_FAIL},
           // The certificate names the host, not its number.
           {"tls://127.0.0.1" + port, Reasons::SSL_AUTHENTICATION_FAIL},
           {mute.Uri(), Reasons::CONNECT_PROCESS_TIMEOUT, TIMEOUT_ERROR_CODE, 20},
       }) {
    SCOPED_TRACE(uri);
    states.clear();
    connection->SetUri(uri);
    connection->Run();
    if (wait) {
      // Stops at 19.9 seconds, when the attempt must still be pending, then goes on to 20.1, past
      // the limit of 20.
      test.Advance(wait - 0.1);
      EXPECT_THAT(states, ElementsAre(PENDING));
      test.Advance(0.2);
    }
    ASSERT_TRUE(RunUntil(States::CLOSE));
    EXPECT_THAT(states, ElementsAre(PENDING, Is(States::CLOSE, reason)));
    EXPECT_EQ(states.back().Reason.ErrorCode, code) << states.back().Reason.Message;
  }
}

TEST_F(ConnectionTest, AServerThatSpeaksFirstIsLeft) {
  server.SetFaults({.greeting = practice::PushPacket(BALANCE, GAME_BALANCE_CHANGED, "")});
  // The server's thread may have to wait for its turn.
  connection = Make<ServerConnection>(server.Certificate(), std::chrono::minutes(1));
  // The new connection has neither an address nor a handler yet.
  Watch();
  connection->Run();
  ASSERT_TRUE(RunUntil(States::CLOSE));
  EXPECT_THAT(states, ElementsAre(PENDING, LOST));
}

TEST_F(ConnectionTest, AStoppedAttemptEndsOnceAndNeverOpens) {
  connection->Run();
  connection->Run();
  connection->Stop();
  connection->Stop();
  // The state itself changes at once, while its events are still to come. Two runs and two stops
  // make one PENDING and one STOPPED, told in order before those of the next run.
  EXPECT_EQ(connection->CurrentState().State, States::CLOSE);
  EXPECT_THAT(states, IsEmpty());
  connection->Run();
  ASSERT_TRUE(RunUntil(States::OPEN));
  EXPECT_THAT(states, ElementsAre(PENDING, STOPPED, PENDING, OPEN));
}

TEST_F(ConnectionTest, WhatIsPushedWithoutAnOpenLineIsDroppedAndDisturbsNothing) {
  // Asked before the run, while pending and once open: only the third command reaches the server,
  // and the other two are not sent later.
  Ask();
  connection->Run();
  Ask();
  ASSERT_TRUE(RunUntil(States::OPEN));
  Ask();
  ASSERT_TRUE(test.RunUntil([&] { return !answers.empty(); }));
  EXPECT_EQ(server.Received().size(), 1);
  EXPECT_THAT(states, ElementsAre(PENDING, OPEN));
}

TEST_F(ConnectionTest, WhatWasReceivedBeforeAStopStillComesBeforeTheEnd) {
  std::vector<double> heard;
  Listen([&](double amount) {
    heard.push_back(amount);
    EXPECT_THAT(states, ElementsAre(PENDING, OPEN));
    // Stops from inside the first push. The second was sent in the same piece and is still
    // delivered, and the closed state is told after both.
    connection->Stop();
  });
  Open();
  ProtoBalanceChangedEvt push;
  push.set_current_value(5);
  const std::string packet = practice::PushPacket(BALANCE, MONEY_CHANGED, push.SerializeAsString());
  server.SendRaw(packet + packet);
  ASSERT_TRUE(RunUntil(States::CLOSE));
  EXPECT_THAT(heard, ElementsAre(5, 5));
  EXPECT_THAT(states, ElementsAre(PENDING, OPEN, STOPPED));
}

TEST_F(ConnectionTest, AFaultInAHandlerEndsOnlyItsCall) {
  int heard = 0;
  // Registered before the counting handler, so its exception comes first at each push. The other
  // handler must still hear both, and the line must go on answering.
  Listen([](double) { throw std::runtime_error("no such push"); });
  Listen([&](double) { ++heard; });
  Open();
  PushMoney(1);
  PushMoney(2);
  ASSERT_TRUE(test.RunUntil([&] { return heard == 2; }));
  Ask();
  EXPECT_TRUE(test.RunUntil([&] { return !answers.empty(); }));
}

TEST_F(ConnectionTest, AHundredThousandPushesComeInTheirOrder) {
  constexpr int COUNT = 100'000;
  int next = 0;
  // Goes up only when the expected number comes. With 0, 1, 3, 2 it would reach 3 and stay there,
  // so arriving at COUNT proves that nothing was lost, doubled or swapped.
  Listen([&](double amount) { next += amount == next; });
  Open();
  std::string packets;
  for (int i = 0; i < COUNT; ++i) {
    ProtoBalanceChangedEvt push;
    push.set_current_value(i);
    packets += practice::PushPacket(BALANCE, MONEY_CHANGED, push.SerializeAsString());
  }
  server.SendRaw(std::move(packets));
  EXPECT_TRUE(test.RunUntil([&] { return next == COUNT; })) << next;
}

TEST_F(ConnectionTest, AnAnswerInSingleBytesIsOneAnswer) {
  server.SetFaults({.pieceSize = 1});
  Open();
  Ask();
  Ask();
  ASSERT_TRUE(test.RunUntil([&] { return answers.size() == 2; }));
  EXPECT_THAT(answers, ElementsAre(100, 100));
}

TEST_F(ConnectionTest, APacketCutOffIsForgotten) {
  OpenOnBothSides();
  const std::string packet = practice::AnswerPacket(1, std::string(100, 'x'));
  for (const bool isReset : {false, true}) {
    states.clear();
    answers.clear();
    // Half a packet stays unfinished when the line ends. If the client kept it, the bytes of the
    // next line would be added to it and the answer below would be misread.
    server.SendRaw(packet.substr(0, 50));
    isReset ? server.Reset() : server.Cut();
    ASSERT_TRUE(RunUntil(States::CLOSE));
    connection->Run();
    ASSERT_TRUE(RunUntil(States::OPEN));
    Ask();
    ASSERT_TRUE(test.RunUntil([&] { return !answers.empty(); }));
    EXPECT_THAT(states, ElementsAre(isReset ? BROKEN : LOST, PENDING, OPEN));
  }
}

TEST_F(ConnectionTest, WhatMakesNoSenseEndsTheLine) {
  // The first is a proper push packet whose content can't be read as its message; the others are
  // no packets at all. No handler is registered for the push, and it ends the line all the same.
  for (const std::string& rubbish : {practice::PushPacket(BALANCE, MONEY_CHANGED, "\x0b\xff"),
                                     std::string(8, '\xff'), std::string("HTTP/1.1 400 Bad Request\r\n")}) {
    states.clear();
    answers.clear();
    OpenOnBothSides();
    server.SendRaw(rubbish);
    ASSERT_TRUE(RunUntil(States::CLOSE));
    // Leaves time for a second close or a new attempt, which must not come.
    test.Advance(0.1);
    EXPECT_THAT(states, ElementsAre(PENDING, OPEN, BROKEN));
  }
}

TEST_F(ConnectionTest, TheReasonOfACloseComesBeforeIt) {
  std::string content;
  connection->AddServiceEventHandler(SYSTEM, [&](const SrvAnswer& push) { content = push.Content; });
  OpenOnBothSides();
  server.Disconnect(protocol::system::SESSION_ABORT);
  ASSERT_TRUE(RunUntil(States::CLOSE));
  // The length is given because the text contains zeros, which would otherwise end it after one
  // byte.
  EXPECT_EQ(content, std::string("\x0b\0\0\0", 4));
  EXPECT_THAT(states, ElementsAre(PENDING, OPEN, LOST));
}

/// Of this process: sockets and files.
ptrdiff_t OpenFiles() { return std::distance(std::filesystem::directory_iterator("/proc/self/fd"), {}); }

TEST_F(ConnectionTest, FiftyReconnectsLoseWhatWasAskedAndKeepNothing) {
  // One complete opening and closing comes before the counts, so that what is set up once and kept
  // is not taken for a loss.
  Open();
  connection->Stop();
  ASSERT_TRUE(RunUntil(States::CLOSE));
  const auto before = LiveObjects();
  const ptrdiff_t files = OpenFiles();
  for (int i = 0; i < 50; ++i) {
    states.clear();
    answers.clear();
    server.SetFaults({.isHolding = true});
    Open();
    const size_t received = server.Received().size();
    for (int request = 0; request < 5; ++request) {
      Ask();
    }
    // The server's list keeps growing over the rounds, hence the count from before. Waiting here
    // makes sure that the five commands are held by the server and not still on their way.
    ASSERT_TRUE(test.RunUntil([&] { return server.Received().size() == received + 5; }));
    if (i % 2) {
      server.Cut();
    } else {
      connection->Stop();
    }
    // Races with the end: all that has come is told before it, and each answer once.
    server.Release();
    ASSERT_TRUE(RunUntil(States::CLOSE));
    const size_t answered = answers.size();
    test.Advance(0.05);
    EXPECT_LE(answered, 5);
    EXPECT_EQ(answers.size(), answered);
    EXPECT_THAT(states, ElementsAre(PENDING, OPEN, i % 2 ? LOST : STOPPED));
  }
  EXPECT_EQ(LiveObjects(), before);
  // Descriptors may be closed a little after the last state is told, so this waits instead of
  // comparing at once.
  EXPECT_TRUE(test.RunUntil([&] { return OpenFiles() <= files; })) << OpenFiles() << " instead of " << files;
}

class KeepingMonitor final : public Object, public ILowResponseAbilityMonitor {
 public:
  void Monitor(const std::vector<Ref<SrvCommand>>& awaitingAnswer) override {
    // Keeps only the number. Holding the commands themselves would prolong their lives.
    waiting.push_back(awaitingAnswer.size());
  }
  std::vector<size_t> waiting;
};

TEST_F(ConnectionTest, TheMonitorHearsOfWaitingCommandsWhileTheLineIsOpen) {
  const auto monitor = Make<KeepingMonitor>();
  connection->SetMonitor(monitor);
  server.SetFaults({.isHolding = true});
  Open();
  Ask();
  Ask();
  monitor->waiting.clear();
  // Long enough for two calls, each with both commands waiting. After the release 1.3 seconds
  // bring one more with none, and after the stop five seconds bring no further call.
  test.Advance(2.7);
  EXPECT_THAT(monitor->waiting, ElementsAre(2, 2));
  server.Release();
  ASSERT_TRUE(test.RunUntil([&] { return answers.size() == 2; }));
  monitor->waiting.clear();
  test.Advance(1.3);
  EXPECT_THAT(monitor->waiting, ElementsAre(0));
  connection->Stop();
  test.Advance(5);
  EXPECT_EQ(monitor->waiting.size(), 1);
}

}  // namespace
