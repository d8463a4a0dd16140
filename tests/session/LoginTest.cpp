/*
 * Plays whole starts and logins against a practice server and checks what the player ends up with:
 * a game, a message or neither. A test sets the server's answer or its faults, runs the clock
 * until a condition holds, and in many cases then disturbs the line and looks again. SessionNumber
 * and the pointer from Game::Instance tell a game that went on from one made anew. An answer has
 * to be set before the login it is meant for.
 */
#include "app/SceneAppManager.h"
#include "app/signin/SigninRecord.h"
#include "app/start/Preloader.h"
#include "framework/bus/AppScope.h"
#include "framework/bus/AuthScope.h"
#include "framework/EventBus.h"
#include "net/services/MainService.h"
#include "net/services/ServiceFactory.h"
#include "net/SrvCommand.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModAuth2.pb.h"
#include "protocol/ModSystem.pb.h"
#include "session/game/AbstractGame.h"
#include "session/login/GameRestart.h"
#include "session/managers/BankManager.h"
#include "tests/session/OwnManagers.h"
#include "tests/session/WholeGame.h"
#include "ui/preloader/PreloaderView.h"
#include "ui/windows/DialogWindow.h"

using protocol::auth2::LoginCmd;
using protocol::consts::AUTH2;
using testing::ElementsAre;

namespace {

class LoginTest : public WholeGame {
 protected:
  int CountLogins() const { return Count(AUTH2, protocol::auth2::LOGIN); }
};

TEST_F(LoginTest, LeadsToTheWorld) {
  Start();
  ASSERT_TRUE(GetsIntoGame());
  EXPECT_THAT(SceneAppManager::Instance().CurrentScenes(),
              ElementsAre(Scenes::AppLoader, Scenes::WorldScene));
  // Gives the preloader time to go after the game is entered.
  test.Advance(1);
  EXPECT_FALSE(World::Get().Find<Preloader>()->PreloaderView().GetObject().IsActive());
  for (const Log::Entry& entry : test.log) {
    // What stands on an isle comes from features above, which this program doesn't have.
    if (entry.text.find("Templates/Isle/") != entry.text.npos) {
      continue;
    }
    // An error or exception logged on the way fails the test, even though the world was reached.
    EXPECT_NE(entry.kind, Log::Kind::ERROR) << entry.text;
    EXPECT_NE(entry.kind, Log::Kind::EXCEPTION) << entry.text;
    EXPECT_EQ(entry.text.find("\"any\""), entry.text.npos) << entry.text;
  }
}

/// One that never gets ready.
template <class Interface>
class Stuck final : public Interface {
 public:
  using Interface::Interface;

 private:
  // Does nothing, so whoever waits for this manager to get ready waits until he gives up.
  void Start() override {}
};

// Restarts the game 53 times and cuts the line at another loading step each time, from index 0 to
// 52. A round ends once two more connections are counted, so an index that is never reported
// leaves the count one short and fails the round.
TEST_F(LoginTest, GetsThereWhereverTheLineIsCut) {
  Start();
  ASSERT_TRUE(GetsIntoGame());
  int32_t step = 0;
  bool isCut = false;
  EventBus::Instance().AppScope->GameLoadingEvent += [&](const AppScope::LoadingEventArgs& args) {
    // The index is compared first, so isCut is set by the wanted step and not by an earlier one.
    // The exchange then lets it cut once, even if loading begins again and reports the same index.
    if (args.Index == step && !std::exchange(isCut, true)) {
      server.Cut();
    }
  };
  for (; step < 53; ++step) {
    isCut = false;
    const int lines = server.ConnectionCount();
    IApp::Instance().GameRestart()->Restart(::Game::Instance());
    // One for the restart, one after the cut.
    ASSERT_TRUE(test.RunUntil([&] {
      return server.ConnectionCount() == lines + 2 && IsInGame() && !SrvCommand::SessionId.empty();
    })) << step;
  }
}

TEST_F(LoginTest, ARestartClosesWhatThePlayerOpensMeanwhile) {
  Start();
  ASSERT_TRUE(GetsIntoGame());
  IApp::Instance().GameRestart()->Restart(::Game::Instance());
  // Opened after Restart was called but before the new game is entered: the window may show for
  // now, yet must be gone soon after the game is in.
  const auto args = Make<DialogWindowArgs>();
  args->Title = "LATE";
  DialogWindow::Show(args);
  EXPECT_TRUE(IsShownSoon("LATE"));
  ASSERT_TRUE(GetsIntoGame());
  test.Advance(1);
  EXPECT_FALSE(IsShown("LATE"));
}

TEST_F(LoginTest, AsksAgainIfNobodyAnswersTheLogin) {
  // The held server still counts the login but doesn't answer it. Once it answers again, one more
  // login has to be enough, so the count ends at 2.
  server.SetFaults({.isHolding = true});
  Start();
  ASSERT_TRUE(test.RunUntil([&] { return CountLogins() == 1; }));
  EXPECT_TRUE(IsShownSoon("START/SILENT_SERVER"));
  server.SetFaults({});
  EXPECT_TRUE(GetsIntoGame());
  EXPECT_EQ(CountLogins(), 2);
  test.Advance(1);
  EXPECT_FALSE(IsShown("START/SILENT_SERVER"));
}

TEST_F(LoginTest, AsksAgainIfTheAnswerLacksWhatTheGameNeeds) {
  // It names a user and a session but no dic_path, dic_name or cdn_path. Such an answer counts as
  // none: the message appears and no game is made.
  server.On(AUTH2, protocol::auth2::LOGIN, "user_id: 1 session_id: 'me'");
  Start();
  EXPECT_TRUE(IsShownSoon("START/SILENT_SERVER"));
  EXPECT_FALSE(::Game::Instance());
  server.On(AUTH2, protocol::auth2::LOGIN, [this](const LoginCmd&, LoginCmd::Ans& answer) {
    answer.set_session_id(server.LogIn(1));
    answer.set_user_id(1);
    answer.set_dic_path(practice::ContentServer::DATA_PATH);
    answer.set_dic_name("whole");
    answer.set_cdn_path(content.Uri());
  });
  EXPECT_TRUE(GetsIntoGame());
  EXPECT_TRUE(test.RunFastUntil([] { return !IsShown("START/SILENT_SERVER"); }));
}

TEST_F(LoginTest, ASilentServerIsToldOnlyAsLongAsItIsSilent) {
  Start();
  ASSERT_TRUE(GetsIntoGame());
  // Kept to compare at the end: neither the lost line nor the silence may replace the game.
  const auto game = ::Game::Instance();
  server.SetFaults({.isHolding = true});
  server.Cut();
  ASSERT_TRUE(IsShownSoon("START/SILENT_SERVER"));
  server.SetFaults({});
  EXPECT_TRUE(test.RunFastUntil([] { return !IsShown("START/SILENT_SERVER"); }));
  EXPECT_EQ(::Game::Instance(), game);
}

TEST_F(LoginTest, ASlowServerIsNotTakenForASilentOne) {
  Start();
  // The slow part begins once the connection is there. The log line checked at the end would mean
  // that slowness was taken for silence.
  ASSERT_TRUE(test.RunUntil(ServerConnection::IsThere));
  EXPECT_TRUE(RunSlowlyUntil(IsInGame));
  EXPECT_FALSE(HasLogged("The start still waits"));
}

TEST_F(LoginTest, GoesOnWithoutAManagerThatNobodyNeeds) {
  // Starts from a copy of the present bodies, so that one manager alone is stuck and the others
  // work. The guard puts the former table back when the test ends.
  const OwnManagers managers(GameManagers::Bodies());
  GameManagers::Add<BankManager, Stuck<BankManager>>("BankManager");
  Start();
  ASSERT_TRUE(test.RunUntil([] {
    return ::Game::Instance() &&
           As<AbstractGame>(::Game::Instance())->Awaited() == ::Game::Instance()->Get<BankManager>();
  }));
  // Counted from the moment the game waits for this manager. After 14 it has to be waiting still;
  // after 2 more it may go on without it, and no message is shown.
  test.Advance(14);
  EXPECT_FALSE(IsInGame());
  test.Advance(2);
  EXPECT_TRUE(GetsIntoGame());
  EXPECT_FALSE(IsShown("START/SILENT_SERVER"));
}

TEST_F(LoginTest, BeginsAnewWithoutAManagerThatIsNeeded) {
  // A copy of its own, since the guard keeps the former table to itself and the test needs it back
  // before the guard ends.
  const auto bodies = GameManagers::Bodies();
  const OwnManagers managers(bodies);
  GameManagers::Add<Stuck<GameManager>>("ServerTimeManager");
  Start();
  ASSERT_TRUE(test.RunUntil([] { return bool(::Game::Instance()); }));
  EXPECT_TRUE(IsShownSoon("START/SILENT_SERVER"));
  // A game made from here on gets the former ServerTimeManager body. The one with the stuck
  // manager can't get ready, so it takes a new game to get in.
  GameManagers::Bodies() = bodies;
  EXPECT_TRUE(GetsIntoGame());
}

TEST_F(LoginTest, ARefusedOneMakesNoGame) {
  server.On(AUTH2, protocol::auth2::LOGIN, "result: TEST_MODE");
  Start();
  ASSERT_TRUE(test.RunUntil([] { return IsShown("TEST_MODE_WND/TITLE"); }));
  // Long enough for a repeated login to show itself; the count below must stay at 1.
  test.Advance(30);
  EXPECT_FALSE(::Game::Instance());
  EXPECT_EQ(CountLogins(), 1);
}

TEST_F(LoginTest, AnotherPlayerGetsAnotherGame) {
  Start();
  ASSERT_TRUE(GetsIntoGame());
  const int32_t session = SessionNumber();
  // A user id other than the running game's makes the login after the cut begin a new game, so the
  // session number rises by one. With the same id the game goes on, as in
  // TheGameFollowsTheDataThatALaterLoginNames.
  server.On(AUTH2, protocol::auth2::LOGIN, [this](const LoginCmd&, LoginCmd::Ans& answer) {
    answer.set_session_id(server.LogIn(77));
    answer.set_user_id(77);
    answer.set_dic_path(practice::ContentServer::DATA_PATH);
    answer.set_dic_name("other");
  });
  server.Cut();
  EXPECT_TRUE(test.RunUntil([&] { return SessionNumber() == session + 1 && IsInGame(); }));
  EXPECT_EQ(::Game::Instance()->Login().AuthData()->UserId, 77u);
}

TEST_F(LoginTest, AnotherRecordIsUsedFromThenOnOnceItIsAccepted) {
  std::vector<std::string> tokens;
  bool isRefused = true;
  // Writes down which token came and answers by it: "other" stands for user 77 and is refused
  // while isRefused holds, anything else stands for user 1.
  server.On(AUTH2, protocol::auth2::LOGIN, [&](const LoginCmd& command, LoginCmd::Ans& answer) {
    tokens.push_back(command.token());
    const bool isOther = command.token() == "other";
    if (isOther && isRefused) {
      answer.set_result(LoginCmd::CANT_VERIFY);
      return;
    }
    answer.set_session_id(server.LogIn(isOther ? 77 : 1));
    answer.set_user_id(isOther ? 77 : 1);
    answer.set_cdn_path(content.Uri());
    answer.set_dic_path(practice::ContentServer::DATA_PATH);
    answer.set_dic_name("whole");
  });
  Start();
  ASSERT_TRUE(GetsIntoGame());
  auto& login = IApp::Instance().Auth()->LoggedManager();
  const auto logIn = [&] {
    // Empty until the callback runs, so that a login still under way can't be taken for a result.
    std::optional<int> result;
    login.RequestLogin(Make<SigninRecord>(SigninFields{.UserId = "kim", .Token = "other"}),
                       [&](const auto& answer) { result = answer.result(); });
    EXPECT_TRUE(test.RunUntil([&] { return result.has_value(); }));
    return result;
  };
  // A refused record must leave the stored one alone, or a later login would use something that
  // the server rejects.
  const std::string before = Preferences::Get().GetText("QuickAuth");
  EXPECT_EQ(logIn(), LoginCmd::CANT_VERIFY);
  EXPECT_EQ(Preferences::Get().GetText("QuickAuth"), before);
  isRefused = false;
  EXPECT_EQ(logIn(), LoginCmd::OK);
  EXPECT_EQ(login.AuthData()->UserId, 77u);
  // Forgets the tokens so far, so that the list holds what is sent after the cut.
  tokens.clear();
  server.Cut();
  EXPECT_TRUE(test.RunUntil([&] { return !tokens.empty(); }));
  EXPECT_THAT(tokens, ElementsAre("other"));
}

TEST_F(LoginTest, TheGameFollowsTheDataThatALaterLoginNames) {
  Start();
  ASSERT_TRUE(GetsIntoGame());
  const auto game = ::Game::Instance();
  // Same user, other dic_name: the running game loads the new dictionaries and stays the same
  // object.
  server.On(AUTH2, protocol::auth2::LOGIN, [this](const LoginCmd&, LoginCmd::Ans& answer) {
    answer.set_session_id(server.LogIn(1));
    answer.set_user_id(1);
    answer.set_dic_path(practice::ContentServer::DATA_PATH);
    answer.set_dic_name("newer");
  });
  server.Cut();
  EXPECT_TRUE(test.RunUntil([&] { return HasLogged("dictionaries/newer is ready"); }));
  EXPECT_EQ(::Game::Instance(), game);
  EXPECT_TRUE(IsInGame());
}

TEST_F(LoginTest, APlayerWhoIsMovedGoesOnThere) {
  // Only who was sent by the boot service can be moved.
  Files::Get().Delete("cfg.txt");
  // Copied before the script is replaced. The new one answers the boot request with this server's
  // address and passes everything else on to this copy; without the copy it would call itself.
  const auto others = test.http.script;
  test.http.script = [&](const HttpMessage& message) {
    return message.url.find("/boot?") == std::string::npos
               ? others(message)
               : ScriptedHttp::Ok(R"({"endpoint":")" + server.Uri() + R"(","server":"here"})");
  };
  Start();
  ASSERT_TRUE(GetsIntoGame());
  const int32_t session = SessionNumber();
  protocol::auth2::MoveUserEvt news;
  // A move without a server name, to an endpoint that is no address, comes first. Nothing may come
  // of it: the session number rises by one, and that is for the second event.
  news.set_endpoint("nowhere");
  server.Push(AUTH2, protocol::auth2::MOVE_USER, news);
  news.set_endpoint(server.Uri());
  news.set_server("there");
  server.Push(AUTH2, protocol::auth2::MOVE_USER, news);
  EXPECT_TRUE(test.RunUntil([&] { return SessionNumber() == session + 1 && IsInGame(); }));
  EXPECT_THAT(Preferences::Get().GetText("CURATOR_BOOT_DATA"), testing::HasSubstr("there"));
}

TEST_F(LoginTest, ANewcomerHasAnAccountOnceHeIsRegistered) {
  Start();
  ASSERT_TRUE(GetsIntoGame());
  auto& login = IApp::Instance().Auth()->LoggedManager();
  std::vector<int> results;
  const auto registerAs = [&](const std::string& nick) {
    login.Register(nick, 5, [&](int result) { results.push_back(result); });
  };
  std::vector<int> refused;
  // A refusal is told twice, to the callback and by this event. A registration that works is told
  // to the callback alone, so refused keeps its one entry.
  EventBus::Instance().AuthScope->RegistrationErrorEvent +=
      [&](const auto& args) { refused.push_back(args.ErrorCode); };
  registerAs("X");
  ASSERT_TRUE(test.RunUntil([&] { return results.size() == 1; }));
  EXPECT_THAT(refused, ElementsAre(protocol::auth2::RegisterCmd::INVALID_NICK));
  EXPECT_EQ(login.AuthData()->UserId, 1u);
  // Read after the refusal, so that a difference at the end is due to the registration that
  // worked.
  const std::string before = Preferences::Get().GetText("QuickAuth");

  registerAs("Kim");
  ASSERT_TRUE(test.RunUntil([&] { return results.size() == 2; }));
  EXPECT_EQ(refused.size(), 1u);
  EXPECT_GT(login.AuthData()->UserId, 1u);
  EXPECT_EQ(SrvCommand::SessionId, login.AuthData()->SessionId);
  EXPECT_NE(Preferences::Get().GetText("QuickAuth"), before);
}

TEST_F(LoginTest, ARegistrationEndsWithTheLine) {
  Start();
  ASSERT_TRUE(GetsIntoGame());
  std::vector<int> results;
  server.SetFaults({.isHolding = true});
  IApp::Instance().Auth()->LoggedManager().Register("Kim", 5, [&](int result) { results.push_back(result); });
  // Without this wait the line could end before the request has reached the server, which would be
  // another case.
  ASSERT_TRUE(test.RunUntil([&] { return Count(AUTH2, protocol::auth2::REGISTER) == 1; }));
  server.Reset();
  ASSERT_TRUE(test.RunUntil([&] { return !results.empty(); }));
  // Time for a second call of the callback, which would make results longer than one.
  test.Advance(2);
  EXPECT_THAT(results, ElementsAre(IRegistrationProvider::LOST));
}

/// The server's word and the end of the line may both ask for it.
TEST_F(LoginTest, ASessionThatHasRunOutBeginsAnewOnce) {
  Start();
  ASSERT_TRUE(GetsIntoGame());
  const int32_t session = SessionNumber();
  const auto before = ::Game::Instance();
  server.Disconnect(protocol::system::SESSION_TIMEOUT);
  ASSERT_TRUE(test.RunUntil([&] { return ::Game::Instance() != before && IsInGame(); }));
  // A second restart gets time to show itself here; it would raise the session number once more.
  test.Advance(5);
  EXPECT_TRUE(IsInGame());
  EXPECT_EQ(SessionNumber(), session + 1);
  // The one reference that may be left is the test's own, before.
  EXPECT_EQ(before->RefCount(), 1) << "somebody still holds the old game";
}

TEST_F(LoginTest, WhatWindowsWaitForIsNotAwaitedForEver) {
  Start();
  ASSERT_TRUE(GetsIntoGame());
  const auto game = ::Game::Instance();
  const int logins = CountLogins();
  server.SetFaults({.isHolding = true});
  // Asked into the silence and kept, to see later that the token was dropped. Were it left open, a
  // window waiting for it would never go on.
  const auto asked = ServiceFactory::GetService<MainService>()->InitComplete();
  ASSERT_TRUE(IsShownSoon("START/SILENT_SERVER"));
  server.SetFaults({});
  EXPECT_TRUE(test.RunFastUntil([&] { return CountLogins() > logins && !IsShown("START/SILENT_SERVER"); }));
  EXPECT_TRUE(asked->IsDropped());
  EXPECT_EQ(::Game::Instance(), game);
}

}  // namespace
