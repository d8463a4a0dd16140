/*
 * These tests drive a ConnectionManager and check when it connects, what it tells the player and
 * in which order. The base fixture fills the hooks of the PlayerNotices and SessionCalls
 * singletons with ones that write into `heard` and `dialogs`, then starts the manager over a line
 * of the test's choice. One group scripts the line by hand and moves engine time itself, so that
 * waits can be measured; the other runs a ServerConnection against a practice server. A step
 * usually changes the line or pushes an event, lets time run and compares what was recorded with
 * the expected sequence.
 */
#include <gmock/gmock.h>

#include "engine/testing/TestEngine.h"
#include "framework/bus/AppScope.h"
#include "framework/config/IPlatformConfigurationProvider.h"
#include "framework/locale/GameLocalization.h"
#include "net/manager/ConnectionManager.h"
#include "net/manager/Ping.h"
#include "net/manager/SessionCalls.h"
#include "net/PlayerNotices.h"
#include "net/ServerConnection.h"
#include "net/services/MainService.h"
#include "practice/server/GameServer.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModMain.pb.h"
#include "protocol/ModSystem.pb.h"
#include "tests/net/ScriptedConnection.h"

namespace {

using namespace protocol::system;
using enum protocol::consts::Services;
using GameLocalization::GetValue;
using testing::ElementsAre;
using testing::IsEmpty;
using States = ConnectionStates;

class Configuration final : public IPlatformConfigurationProvider {
 public:
  // Returned by reference, so `record` can still be changed before the manager starts, as the
  // fixture with the practice server does with EndpointUri.
  const ConfigRecord& Config() const override { return record; }
  const ::LaunchAppVars& LaunchAppVars() const override { return _vars; }
  Task<> UpdateLaunchAppVars() override { co_return; }
  void SetCurator(Ref<ICuratorDataProvider>) override {}
  void SetAuthData(const std::string&) override {}
  Ref<ICuratorDataProvider> TryGetCurator() const override { return {}; }

  ConfigRecord record;

 private:
  ::LaunchAppVars _vars;
};

class Recovery final : public Object, public IRecoveryConnection {
 public:
  explicit Recovery(std::vector<std::string>& heard) : _heard(heard) {}
  void Resolve() override { _heard.push_back("recovery"); }
  void Dispose() override {}

 private:
  std::vector<std::string>& _heard;
};

// Half a second of engine time lies between the two entries, so a test can tell whether the
// manager waited for the restart to end or merely began it. The coroutine keeps a plain pointer,
// so the list must outlive it.
Task<> Restart(std::vector<std::string>* heard) {
  heard->push_back("restart");
  co_await Seconds(0.5);
  heard->push_back("stopped");
}

class ConnectionManagerTest : public testing::Test {
 protected:
  // The hooks go in before any manager exists, because a derived fixture may start one in its own
  // constructor, which runs after this one.
  ConnectionManagerTest() {
    configuration.record.EndpointUri = "tls://play.example:7443";
    PlayerNotices& notices = PlayerNotices::Get();
    notices.ShowToast = [this](ToastTheme, const std::string& text) { heard.push_back("toast " + text); };
    notices.ShowDialog = [this](const DialogNotice& notice) -> Callback<void()> {
      dialogs.push_back(notice);
      // The closer handed to the manager leaves an entry and then calls the notice's own Closed. A
      // test that plays the player calls Closed on the stored copy directly, so "dialog closed" in
      // `heard` means that the manager took the dialog down.
      return [this, closed = notice.Closed] {
        heard.push_back("dialog closed");
        closed();
      };
    };
    notices.ShowResponseTimeExceeded = [](bool) {};
    SessionCalls& session = SessionCalls::Get();
    session.MakeRecoveryConnection = [this] { return Make<Recovery>(heard); };
    session.SuccessLoginCount = [this] { return loginCount; };
    session.IsGameInit = [] { return true; };
    session.RestartGame = [this] { return Routine::Start(Restart(&heard)); };
  }
  // The manager ends first, while its hooks and the lists they write to still exist. The
  // singletons and the static SessionId outlive the fixture: hooks left in place would point to a
  // dead object, and the next test would begin with a session it never opened.
  ~ConnectionManagerTest() override {
    if (manager) {
      manager->Deinit();
    }
    PlayerNotices::Get() = {};
    SessionCalls::Get() = {};
    SrvCommand::SessionId.clear();
  }

  void Start(const Ref<IServerConnection>& connection) {
    manager = Make<ConnectionManager>([this, connection]() -> ConnectionSurroundings {
      return {&configuration, scope, connection};
    });
    // Subscribed before Init, so that an event raised during Init would be heard too.
    manager->InitCompleteEvent += [this](IBaseManager&) { heard.push_back("ready"); };
    manager->Init();
  }

  TestEngine test;
  Configuration configuration;
  Ref<AppScope> scope = Make<AppScope>();
  Ref<ConnectionManager> manager;
  int32_t loginCount = 0;
  std::vector<std::string> heard;
  std::vector<DialogNotice> dialogs;
};

/// Without a server, to the tenth of a second.
class ConnectionLifeTest : public ConnectionManagerTest {
 protected:
  // The line is closed before the manager sees it, so the first attempt is still to come when a
  // test begins, and the first NextRun finds it.
  ConnectionLifeTest() {
    line->SetState(States::CLOSE);
    Start(line);
  }
  void Open() {
    test.Advance(0.1);
    line->SetState(States::OPEN);
  }
  void Fail(ConnectionStateReason reason = {ConnectionStateReasons::INTERNAL}) {
    line->SetState(States::CLOSE, std::move(reason));
  }
  void SendAway(int code) {
    // The code travels as four bytes, lowest first: 11 becomes 0b 00 00 00. Only the first byte is
    // filled, so a code must fit into one.
    line->PushEvent({SYSTEM, CONNECTION_CLOSED, {}, std::string{static_cast<char>(code), 0, 0, 0}});
  }
  /// How long it takes to connect again; none after a minute.
  std::optional<double> NextRun() {
    // Runs are counted from this call on, so an attempt that began earlier is not seen. 600 steps
    // of a tenth make the minute, and the first new run ends the loop. The result comes from the
    // recorded time of that run, not from the number of steps.
    const size_t runs = line->runs.size();
    const double begin = Time::SinceStart();
    for (int i = 0; i < 600 && line->runs.size() == runs; ++i) {
      test.Advance(0.1);
    }
    return line->runs.size() > runs ? std::optional(line->runs.back() - begin) : std::nullopt;
  }

  Ref<ScriptedConnection> line = Make<ScriptedConnection>();
};

// An empty optional does not match, so this also claims that an attempt was made at all.
auto After(double seconds) { return testing::Optional(testing::DoubleNear(seconds, 0.05)); }

TEST_F(ConnectionLifeTest, EachFailureWaitsASecondLongerUntilTheLineOpens) {
  EXPECT_THAT(NextRun(), After(0));
  for (const double seconds : {1, 2, 3}) {
    Fail();
    EXPECT_THAT(NextRun(), After(seconds));
  }
  Open();
  EXPECT_THAT(heard, ElementsAre("ready"));
  // The failures before the opening were followed by waits of 1, 2 and 3 seconds. The opening took
  // the delay back, so this one is followed by an attempt at once.
  Fail();
  EXPECT_THAT(NextRun(), After(0));
  EXPECT_THAT(dialogs, IsEmpty());
}

TEST_F(ConnectionLifeTest, TheServersReasonDecidesWhatFollows) {
  // `dialog` and `buttons` are compared only in rows that expect no reconnect.
  struct Case {
    int code;
    bool isReconnected;
    std::string dialog;
    size_t buttons = 1;
  };
  for (const auto& [code, isReconnected, dialog, buttons] : std::vector<Case>{
           {UNKNOWN_DISCONNECT_CODE, false, "Disconnect Code: UnknownDisconnectCode"},
           {SESSION_TIMEOUT, true, ""},
           {REPLACE_SOCKET, false, "SERVER_DISCONNECT/CODE/REPLACE_SOCKET/DESCRIPTION", 0},
           {BAD_COMMAND_HEADER, false, "Disconnect Code: BadCommandHeader"},
           {BAD_SESSION_ID, false, "Disconnect Code: BadSessionId"},
           {INVALID_SESSION_ID, false, "Disconnect Code: InvalidSessionId"},
           {INVALID_MODULE_ID, false, "Disconnect Code: InvalidModuleId"},
           {MODULE_EXECUTION_ERROR, true, ""},
           {COMMAND_PACKET_ISNT_READ, false, "Disconnect Code: CommandPacketIsntRead"},
           {REQUEST_RATE_TOO_HIGH, true, ""},
           {WRONG_REQUEST_ORDER, true, ""},
           {SESSION_ABORT, false, "SERVER_DISCONNECT/CODE/SESSION_ABORT/DESCRIPTION", 0},
           {99, false, "Disconnect Code: 99"},
       }) {
    SCOPED_TRACE(code);
    // Earlier rows leave a slower delay or an abandoned line behind, so each row resets the delay
    // and asks for a connection itself. The second reset, after the opening, lets the wait
    // measured below start from zero.
    manager->ConnectionDelay().ResetAll();
    manager->ReConnect(nullptr);
    NextRun();
    Open();
    manager->ConnectionDelay().ResetAll();
    dialogs.clear();
    heard.clear();

    SendAway(code);
    // For a timed-out session the manager runs Restart first, and its half second is the whole
    // wait.
    const double wait = code == SESSION_TIMEOUT ? 0.5 : 0;
    const auto next = NextRun();
    EXPECT_EQ(next.has_value(), isReconnected);
    if (isReconnected) {
      EXPECT_THAT(next, After(wait));
      EXPECT_THAT(dialogs, IsEmpty());
      Open();
      // After an ordinary opening a failure would be followed by an attempt at once. Here the
      // delay outlives the opening, so the wait is one second.
      Fail();
      EXPECT_THAT(NextRun(), After(1)) << "being sent away makes the next attempts slower";
    } else {
      ASSERT_EQ(dialogs.size(), 1);
      EXPECT_EQ(dialogs[0].Description, GetValue(dialog));
      EXPECT_EQ(dialogs[0].Buttons.size(), buttons);
      EXPECT_FALSE(dialogs[0].ShowCloseButton);
    }
  }
}

TEST_F(ConnectionLifeTest, ATimedOutSessionEndsTheGameBeforeItConnectsWhateverComesOfThat) {
  NextRun();
  Open();
  heard.clear();
  SendAway(SESSION_TIMEOUT);
  EXPECT_THAT(NextRun(), After(0.5));
  EXPECT_THAT(heard, ElementsAre("restart", "stopped"));

  // No routine, an exception and a restart that calls ReConnect itself must all lead to a single
  // attempt without delay. The second NextRun lets a full minute pass to show that no other
  // attempt is queued.
  for (const auto& restart : std::vector<std::function<Ref<Routine>()>>{
           [] { return Ref<Routine>(); }, []() -> Ref<Routine> { throw std::runtime_error("no game"); },
           // As the real one: it asks for a connection itself.
           [this] {
             manager->ReConnect([this] { heard.push_back("new login"); });
             return Ref<Routine>();
           }}) {
    manager->ConnectionDelay().ResetAll();
    SessionCalls::Get().RestartGame = restart;
    Open();
    heard.clear();
    SendAway(SESSION_TIMEOUT);
    EXPECT_THAT(NextRun(), After(0));
    EXPECT_EQ(NextRun(), std::nullopt) << "one attempt at a time";
  }
  Open();
  // The callback given by the last restart is kept until the line opens and is called after the
  // ready event.
  EXPECT_THAT(heard, ElementsAre("ready", "new login"));
}

TEST_F(ConnectionLifeTest, OnlyALostSessionIsRecovered) {
  NextRun();
  Open();
  SrvCommand::SessionId = "session";
  // With no login counted, the loss empties SessionId and the next opening adds nothing to
  // `heard`: the "ready" found below is still that of the first opening.
  Fail();
  EXPECT_EQ(SrvCommand::SessionId, "");
  NextRun();
  Open();
  EXPECT_THAT(heard, ElementsAre("ready"));
  // One counted login turns the same loss into a toast and a recovery at the next opening.
  loginCount = 1;
  Fail();
  NextRun();
  Open();
  EXPECT_THAT(heard, ElementsAre("ready", "toast " + GetValue("RUN_RECONNECT"), "recovery"));

  heard.clear();
  // A connection that was asked for is not a recovery, even with a login counted: "ready" is
  // raised anew and the callback runs. The failure in between shows that the callback survives an
  // unsuccessful attempt.
  manager->ReConnect([this] { heard.push_back("connected"); });
  EXPECT_THAT(NextRun(), After(0));
  Fail();
  NextRun();
  Open();
  EXPECT_THAT(heard, ElementsAre("ready", "connected"));
}

TEST_F(ConnectionLifeTest, MovesToAnotherServerAlsoFromAClosedLine) {
  NextRun();
  Open();
  int moves = 0;
  manager->ReConnect("tls://other.example:1", [&] { ++moves; });
  // A move to another address waits a second, also when the line is already closed.
  EXPECT_THAT(NextRun(), After(1));
  EXPECT_EQ(line->Uri(), "tls://other.example:1");
  Open();
  SendAway(REPLACE_SOCKET);
  EXPECT_EQ(NextRun(), std::nullopt);
  manager->ReConnect("tls://third.example:1", [&] { ++moves; });
  EXPECT_THAT(NextRun(), After(1));
  Open();
  EXPECT_EQ(moves, 2);
  // The server's last word comes in one packet with what made the client leave, before or after it.
  dialogs.clear();
  // No time passes between the two calls, so the manager meets them as it would meet events from
  // one packet. In either order the request wins: a connection is made, the callback runs and the
  // REPLACE_SOCKET dialog stays away.
  for (const bool isBefore : {false, true}) {
    if (isBefore) {
      SendAway(REPLACE_SOCKET);
    }
    manager->ReConnect([&] { ++moves; });
    if (!isBefore) {
      SendAway(REPLACE_SOCKET);
    }
    EXPECT_TRUE(NextRun());
    Open();
  }
  EXPECT_EQ(moves, 4);
  EXPECT_THAT(dialogs, IsEmpty());
}

TEST_F(ConnectionLifeTest, WhoeverAsksForAnotherLineWhenOneOpensIsCalledByTheNextOne) {
  int lines = 0;
  const auto count = [&] {
    EXPECT_EQ(line->CurrentState().State, States::OPEN);
    ++lines;
  };
  manager->ReConnect(count);
  manager->InitCompleteEvent.AddOnce([&](IBaseManager&) {
    // The fixture's handler was added earlier and has just written "ready", so the size is 1 at
    // the first opening. Asking again from inside the event moves both callbacks to the next line:
    // `lines` is 0 after the first opening and 2 after the second.
    if (heard.size() == 1) {
      manager->ReConnect(count);
    }
  });
  NextRun();
  Open();
  EXPECT_EQ(lines, 0);
  EXPECT_TRUE(NextRun());
  Open();
  EXPECT_EQ(lines, 2);
  EXPECT_THAT(heard, ElementsAre("ready", "ready"));
}

TEST_F(ConnectionLifeTest, MaintenanceIsToldAfterEightSecondsOrAtOnceIfTheServerCantBeFound) {
  NextRun();
  // After 0, 1, 3 and 6 seconds, then after 10.
  for (int i = 0; i < 4; ++i) {
    Fail();
    EXPECT_THAT(dialogs, IsEmpty());
    NextRun();
  }
  // This failure falls at 10 seconds and is the first one past the limit of eight; the one before
  // it came at 6.
  Fail();
  ASSERT_EQ(dialogs.size(), 1);
  EXPECT_EQ(dialogs[0].Title, GetValue("SERVER_MAINTENANCE_TITLE"));
  EXPECT_TRUE(dialogs[0].IsSystem);
  NextRun();
  Fail();
  EXPECT_EQ(dialogs.size(), 1);
  // Read and closed: the time begins anew.
  dialogs[0].Closed();
  NextRun();
  // The dialog was closed at 15 seconds and this failure comes at 21. Six seconds are under the
  // limit, so there is no new dialog.
  Fail();
  EXPECT_EQ(dialogs.size(), 1);
  NextRun();
  Fail({ConnectionStateReasons::INTERNAL, "", COULD_NOT_RESOLVE_HOST});
  EXPECT_EQ(dialogs.size(), 2);
  NextRun();
  Open();
  // The first dialog was closed through the stored notice, which leaves no entry. The one entry
  // belongs to the second dialog, taken down when the line opened.
  EXPECT_THAT(heard, ElementsAre("dialog closed", "ready"));
}

TEST_F(ConnectionLifeTest, AfterATunnelTheSessionIsBackSoon) {
  NextRun();
  Open();
  loginCount = 1;
  const std::string toast = "toast " + GetValue("RUN_RECONNECT");
  struct Case {
    double seconds;
    // When the first attempt at or after `seconds` is made. Attempts fall at 0, 1, 3, 6, 10, 15,
    // 21, 28, 36, 45, 55 and 66, so a line that is back after 60 seconds is found at 66. By then
    // the failure at 10 has brought the maintenance dialog, which is closed before the toast.
    double until;
    std::vector<std::string> heard;
  };
  // Each attempt comes a second later than the last one did.
  for (const auto& [seconds, until, expected] : std::vector<Case>{
           {0, 0, {toast, "recovery"}},
           {1, 1, {toast, "recovery"}},
           {10, 10, {toast, "recovery"}},
           {60, 66, {"dialog closed", toast, "recovery"}},
       }) {
    heard.clear();
    dialogs.clear();
    const double begin = Time::SinceStart();
    do {
      Fail({ConnectionStateReasons::CONNECTION_LOST});
      ASSERT_TRUE(NextRun());
    } while (Time::SinceStart() - begin < seconds);
    Open();
    EXPECT_NEAR(Time::SinceStart() - begin, until, 2);
    EXPECT_EQ(heard, expected);
    EXPECT_LE(dialogs.size(), 1);
  }
}

TEST_F(ConnectionLifeTest, AStoppingServerIsAnnouncedOnce) {
  NextRun();
  Open();
  line->PushEvent({SYSTEM, SERVER_IS_READY_TO_STOP, {}, ""});
  // The dialog of the first event is still open, so this one adds nothing. Once it has been
  // closed, the same event shows a new one.
  line->PushEvent({SYSTEM, SERVER_IS_READY_TO_STOP, {}, ""});
  ASSERT_EQ(dialogs.size(), 1);
  dialogs[0].Closed();
  line->PushEvent({SYSTEM, SERVER_IS_READY_TO_STOP, {}, ""});
  EXPECT_EQ(dialogs.size(), 2);
}

TEST_F(ConnectionLifeTest, PingsEveryHalfMinuteWhileSomebodyIsLoggedIn) {
  NextRun();
  Open();
  test.Advance(45);
  EXPECT_THAT(line->sent, IsEmpty());
  EXPECT_FALSE(manager->Ping().TrySend());
  SrvCommand::SessionId = "session";
  // The half minutes run from the opening, not from the login at 45 seconds. These 14 seconds lead
  // to 59, still silent; the next 32 lead to 91, past 60 and 90, hence two pings.
  test.Advance(14);
  EXPECT_THAT(line->sent, IsEmpty());
  test.Advance(32);
  ASSERT_EQ(line->sent.size(), 2);
  EXPECT_EQ(line->sent[0]->CommandId, protocol::main::PING);
  Fail();
  // The failure emptied SessionId. It is set again to show that a line that isn't open is enough
  // to stop the pings.
  SrvCommand::SessionId = "session";
  test.Advance(100);
  EXPECT_EQ(line->sent.size(), 2);
}

TEST_F(ConnectionLifeTest, NothingGoesOnAfterItsEnd) {
  const auto ping = Ref<Ping>(&manager->Ping());
  manager->Deinit();
  manager->Deinit();
  // The first attempt was still pending when Deinit came, and it is not made any more. The second
  // Deinit changes nothing, and the fixture's destructor makes a third.
  EXPECT_EQ(NextRun(), std::nullopt);
  line->SetState(States::OPEN);
  line->SetState(States::CLOSE);
  EXPECT_THAT(heard, IsEmpty());
  EXPECT_THROW(ping->Run(), std::logic_error);
}

// Owns its requests, which is how it hears that they were dropped: one call of RequestsDropped
// covers those that were waiting together.
struct Asker final : Object, IRequestOwner {
  explicit Asker(std::vector<std::string>& heard) : heard(heard) {}
  void Ask() {
    ServiceFactory::GetService<MainService>()->GetUserSkills(1)->AddResultHandler(
        {this, &Asker::HandleSkills});
  }
  void HandleSkills(AnswerToken<protocol::main::ProtoGetUserSkillsAns>&) { heard.push_back("answer"); }
  void RequestsDropped() override { heard.push_back("dropped"); }

  std::vector<std::string>& heard;
};

/// With the practice server at the other end.
class RealConnectionLifeTest : public ConnectionManagerTest {
 protected:
  // Hides the base's method, hence the qualified call. The practice server's address has to be in
  // the record before the manager starts.
  void Start() {
    configuration.record.EndpointUri = server.Uri();
    ConnectionManagerTest::Start(Make<ServerConnection>(server.Certificate()));
  }
  bool HasHeard(const std::string& text) {
    return test.RunUntil([&] { return std::find(heard.begin(), heard.end(), text) != heard.end(); });
  }

  practice::GameServer server;
};

TEST_F(RealConnectionLifeTest, ComesBackFromEverythingThatTheServerDoes) {
  loginCount = 1;
  server.Refuse();
  Start();
  // The delay grows with failures, so the server begins to accept while the manager is already
  // retrying.
  ASSERT_TRUE(test.RunUntil([&] { return manager->ConnectionDelay().GetDelay() == 2; }));
  server.Accept();
  ASSERT_TRUE(HasHeard("ready"));

  for (const auto& fault : std::vector<std::function<void()>>{
           [&] { server.Cut(); }, [&] { server.Reset(); }, [&] { server.SendRaw("rubbish!"); },
           [&] { server.Disconnect(REQUEST_RATE_TOO_HIGH); }, [&] { server.Disconnect(SESSION_TIMEOUT); }}) {
    heard.clear();
    manager->ConnectionDelay().ResetAll();
    const auto asker = Make<Asker>(heard);
    // Held answers keep the first two requests waiting when the fault strikes. Their owner is told
    // once for both, and the third request, made on the new line after the release, gets the one
    // answer.
    server.SetFaults({.isHolding = true});
    asker->Ask();
    asker->Ask();
    fault();
    ASSERT_TRUE(HasHeard("recovery"));
    SrvCommand::SessionId = "of the next login";
    server.Release();
    asker->Ask();
    ASSERT_TRUE(HasHeard("answer"));
    EXPECT_EQ(std::count(heard.begin(), heard.end(), "dropped"), 1);
    EXPECT_EQ(std::count(heard.begin(), heard.end(), "answer"), 1);
  }
  // Refused attempts don't count: the first opening and one more for each of the five faults make
  // 6.
  EXPECT_EQ(server.ConnectionCount(), 6);
  EXPECT_THAT(dialogs, IsEmpty());

  server.Disconnect(SESSION_ABORT);
  ASSERT_TRUE(test.RunUntil([&] { return !dialogs.empty(); }));
  // Half a minute without a new connection shows that an aborted session ends the retrying, yet an
  // explicit ReConnect still works afterwards.
  test.Advance(30);
  EXPECT_EQ(server.ConnectionCount(), 6);
  heard.clear();
  manager->ReConnect([this] { heard.push_back("connected"); });
  EXPECT_TRUE(HasHeard("connected"));
}

}  // namespace
