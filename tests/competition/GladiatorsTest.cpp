/*
 * Plays cups in a whole running game against a practice server, and checks what the player is
 * shown, what he sends and what he is paid. A test first tells the server how to behave, by fixed
 * answers, pushed news or typed commands, then opens the tournament window and acts through its
 * controller or by taps. Since requests and answers take game time, results are awaited with
 * IsSoon and not read at once. A fixed answer reaches the client only when it next asks for the
 * list, while pushed news arrives unasked.
 */
#include "competition/tournaments/TournamentBank.h"
#include "competition/tournaments/TournamentCombatView.h"
#include "competition/tournaments/TournamentHistoryWindow.h"
#include "competition/tournaments/TournamentProgressWindow.h"
#include "data/caches/CacheManager.h"
#include "data/player/UserData.h"
#include "engine/testing/Finger.h"
#include "engine/ui/TextField.h"
#include "practice/server/Console.h"
#include "practice/server/ReadText.h"
#include "protocol/Common.pb.h"
#include "protocol/ConstsResources.pb.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModCombat.pb.h"
#include "protocol/ModTournaments.pb.h"
#include "session/combat/CombatManager.h"
#include "session/managers/TournamentsManager.h"
#include "session/user/UserManager.h"
#include "tests/session/WholeGame.h"
#include "ui/states/ButtonWithCost.h"

using namespace protocol::tournaments;
using protocol::consts::TOURNAMENT;

namespace {

// The trailing space lets several fighters be joined into one message. What is passed as more
// lands beside user_info, inside the fighter, so a bank given there is the bank of that fighter
// alone.
std::string FighterText(int id, int loseRound = 0, const std::string& more = "") {
  return "fighters { user_info { user_id: " + std::to_string(id) + " nick: \"Mage " + std::to_string(id) +
         "\" } current_health: 60 lose_round: " + std::to_string(loseRound) + " " + more + "} ";
}

// The helpers look things up anew on each call and keep no window or fight, so they stay right
// when a window is opened again or a fight ends.
class Gladiators : public WholeGame {
 protected:
  // A failed assertion here keeps the test body from running, so the tests may take it for granted
  // that the player is in the game.
  void SetUp() override {
    Start();
    ASSERT_TRUE(GetsIntoGame());
  }
  bool IsSoon(const std::function<bool()>& isTrue) { return test.RunFastUntil(isTrue); }
  /// What the server says of the only cup, from now on.
  void Answer(const std::string& state, const std::string& more = "") {
    // The first text goes inside state_info and the second one beside it, which is where
    // current_bet belongs. Setting this changes nothing on the client until it asks for the list.
    server.OnForNow(TOURNAMENT, GET_TOURNAMENTS_LIST,
                    "tournament_list { type_id: 1 minimal_bet { money_game: 300 } state_info { " + state +
                        " } " + more + " }");
  }
  // Changes the client's state without touching the answer to a later list request. Type 1 is the
  // same cup that Answer describes.
  void Push(const std::string& state) {
    ProtoStateChangedEvt news;
    practice::ReadText("tnm_type: 1 state_info { " + state + " }", "news", news);
    server.Push(TOURNAMENT, STATE_CHANGED, news);
  }
  // The list fills only after the server has answered, so a test that reached for the window's
  // contents straight away could find it empty.
  void Open() {
    ::Game::Instance()->Get<TournamentsManager>()->ShowTournamentWindow();
    ASSERT_TRUE(IsSoon([] { return !Window<TournamentsWindow>()->ListElements().empty(); }));
    test.Advance(0.2);
  }
  // The result is empty when no such window is there, and several tests use that as their
  // condition.
  template <class T>
  static Ref<T> Window() {
    return IApp::Instance().PopupController().GetLastWindow<T>();
  }
  static const std::vector<Ref<ICombat>>& Fights() {
    return ::Game::Instance()->Get<CombatManager>()->Combats();
  }
  // Stricter than asking whether there is a fight: one that is awaited is already in the list but
  // not yet in Process. Only the newest is looked at, so a finished one does not count.
  static bool IsFighting() {
    return !Fights().empty() && Fights().back()->GetState() == CombatStates::Process;
  }
  // Goes past the text field and its button, straight to the controller. The sum decides the part
  // played: 100 or 150 makes a viewer and 300 a gladiator.
  static void Stake(double amount) {
    protocol::ResourceSet stake;
    stake.set_money_game(amount);
    Window<TournamentsWindow>()->WindowArgs()->Controller->AddBet(1, stake);
  }
  static bool IsWritten(const std::string& words) { return bool(Finger::FindText(words)); }

  Finger finger{test};
};

// All cases are pushed into the same game one after another, so their order matters: the fight has
// to appear, stay, vanish, come back and vanish again.
TEST_F(Gladiators, AFightWaitsAsLongAsThePlayerIsInPlay) {
  struct Case {
    std::string state;
    bool isAwaited;
  };
  const std::string both = FighterText(1) + FighterText(2);
  // The player is number 1. Rounds count down to 1, the final, so a lose_round of 2 in round 1
  // means out since the round before. That ends the waiting when it is his own, but not when it is
  // fighter 3's.
  const Case cases[] = {
      {"my_status: GLADIATOR current_state: BATTLE current_round: 2 " + both, false},
      {"my_status: GLADIATOR current_state: DO_BETS current_round: 2 " + both, true},
      {"my_status: GLADIATOR current_state: WAITING current_round: 2 " + both, true},
      {"my_status: GLADIATOR current_state: CANCELED current_round: 2 " + both, false},
      {"my_status: GLADIATOR current_state: WAITING current_round: 1 " + FighterText(3, 2) + both, true},
      {"my_status: GLADIATOR current_state: WAITING current_round: 1 " + FighterText(1, 2) + FighterText(2),
       false},
      {"my_status: VIEWER current_state: DO_BETS current_round: 1 " + FighterText(3) + FighterText(2), false},
  };
  Open();
  for (const auto& each : cases) {
    SCOPED_TRACE(each.state);
    Push(each.state);
    EXPECT_TRUE(IsSoon([&] { return Fights().size() == (each.isAwaited ? 1u : 0u); }));
    // Where two neighbouring cases expect the same number, the wait above is over before the news
    // has been handled. The second look catches a fight that appears or goes too late.
    test.Advance(0.2);
    EXPECT_EQ(Fights().size(), each.isAwaited ? 1u : 0u);
    // Whoever is shown in a cup is known everywhere: the next news of it must not make somebody else of him.
    EXPECT_EQ(::Game::Instance()->Get<UserManager>()->User()->UserId(), 1u);
  }
}

TEST_F(Gladiators, OnlyWhatIsAStakeIsSentAndOnlyOnce) {
  Answer("current_state: COLLECT_BETS next_state_backtimer: 60000");
  server.OnForNow(TOURNAMENT, ADD_BET, "current_bet { money_game: 100 }");
  Open();
  // Both taps fall with no game time between them, as from an impatient player. The returned
  // number counts all bets since the start, not those of this call, so it stays 0 only while every
  // stake so far was refused on the client.
  const auto stake = [&](const std::string& text) {
    const auto control =
        Ref(Window<TournamentsWindow>()->InfoBox().BetControlView().GetObject().GetBelow<TextField>());
    control->SetText(text);
    const auto button = Window<TournamentsWindow>()->GetObject().GetBelow<ButtonWithCost>();
    finger.Tap(*button);
    finger.Tap(*button);
    test.Advance(0.5);
    return Count(TOURNAMENT, ADD_BET);
  };
  EXPECT_EQ(stake("99"), 0) << "less than a viewer's";
  EXPECT_EQ(stake("-500"), 0);
  // While answers are held back the first bet stays unanswered, which is when a second press could
  // slip through. Requests are still counted meanwhile.
  server.SetFaults({.isHolding = true});
  stake("100");
  ASSERT_TRUE(IsSoon([&] { return Count(TOURNAMENT, ADD_BET) > 0; }));
  // Gives a second request the time to arrive; without it the count of 1 could be read too early.
  test.Advance(0.5);
  EXPECT_EQ(Count(TOURNAMENT, ADD_BET), 1) << "two quick presses";
  server.SetFaults({});
  server.Release();
  ASSERT_TRUE(IsSoon([&] { return IsShown("TOURNAMENTS/VIEWER"); }));
}

// Reads the promised prize off the screen before the fight and compares it with what the purse
// gains after it, so the text and the payment cannot drift apart unnoticed.
TEST_F(Gladiators, AVictoryPaysWhatWasShown) {
  // The test ends each step itself.
  practice::Obey(server, "pace 0.01");
  Open();
  const auto user = ::Game::Instance()->Get<UserManager>()->User();
  const auto controller = Window<TournamentsWindow>()->WindowArgs()->Controller;
  Stake(300);
  ASSERT_TRUE(IsSoon(
      [&] { return controller->Model()->CurrentTournament()->Info->state_info().my_status() == GLADIATOR; }));
  // Closes the stage in progress and moves the cup on. It is sent twice here: once to reach the
  // screen with the prize, once more to reach the fight.
  practice::Obey(server, "stakes");
  // Both parts of the prize.
  int forVictory = 0;
  int fromBets = 0;
  // A text that does not match leaves the number as it was, so all the texts on screen can be
  // tried without losing what was found. The wait ends once both parts have been seen.
  ASSERT_TRUE(IsSoon([&] {
    for (const auto& text : World::Get().Root().AllBelow<Text>()) {
      std::sscanf(text->GetText().c_str(), "For the victory: %d", &forVictory);
      std::sscanf(text->GetText().c_str(), "The bets on you add %d", &fromBets);
    }
    return forVictory > 0 && fromBets > 0;
  }));
  practice::Obey(server, "pace 10");
  practice::Obey(server, "stakes");
  ASSERT_TRUE(IsSoon(IsFighting));
  // Taken when the fight is already on, so the stake paid earlier does not enter the difference.
  const double before = user->Money()->money_game();
  practice::Obey(server, "fight won");
  // The wait ends at the first rise, so the check below also asks that both parts of the prize
  // arrive together.
  ASSERT_TRUE(IsSoon([&] { return user->Money()->money_game() > before; }));
  EXPECT_EQ(user->Money()->money_game() - before, forVictory + fromBets);
}

TEST_F(Gladiators, WhoHasWonAndRisenSinceKeepsHisLevel) {
  // Else he sleeps through a fight on a slow machine.
  practice::Obey(server, "pace 2");
  Open();
  const auto user = ::Game::Instance()->Get<UserManager>()->User();
  const auto controller = Window<TournamentsWindow>()->WindowArgs()->Controller;
  Stake(300);
  ASSERT_TRUE(IsSoon(
      [&] { return controller->Model()->CurrentTournament()->Info->state_info().my_status() == GLADIATOR; }));
  practice::Obey(server, "stakes");
  // Each lap waits for its fight to be over. Otherwise the second lap could take the first fight
  // for its own.
  for (int round = 0; round < 2; ++round) {
    ASSERT_TRUE(IsSoon(IsFighting));
    practice::Obey(server, "fight won");
    ASSERT_TRUE(IsSoon([&] { return !IsFighting(); }));
  }
  practice::Obey(server, "rise");
  ASSERT_TRUE(IsSoon([&] { return user->Level() == 13; }));
  // The count shows only that the new request has reached the server. The second of game time
  // further down lets the answer, which may name the player again among the fighters, be taken in
  // before his level is checked.
  const int asked = Count(TOURNAMENT, GET_TOURNAMENTS_LIST);
  controller->GetTournamentsList();
  ASSERT_TRUE(IsSoon([&] { return Count(TOURNAMENT, GET_TOURNAMENTS_LIST) > asked; }));
  test.Advance(1);
  EXPECT_EQ(user->Level(), 13);
}

TEST_F(Gladiators, ABetPaysWhatWasShown) {
  // The test ends each step itself.
  practice::Obey(server, "pace 0.01");
  Open();
  const auto controller = Window<TournamentsWindow>()->WindowArgs()->Controller;
  const auto user = ::Game::Instance()->Get<UserManager>()->User();
  // Fetched from the model on each call, so a waiting condition sees the present state and not a
  // message kept from earlier.
  const auto state = [&]() -> const StateInfo& {
    return controller->Model()->CurrentTournament()->Info->state_info();
  };
  // With the two bets of 100 the bank comes to 350, and 150 of 350 is 42.86 percent, which is
  // shown as 43%.
  Stake(150);
  ASSERT_TRUE(IsSoon([&] { return state().my_status() == VIEWER; }));
  practice::Obey(server, "stakes");
  ASSERT_TRUE(IsSoon([&] { return state().current_state() == DO_BETS; }));
  // The third fighter, as the index starts from 0. The same index picks whom to watch later, so
  // the fight won there is meant to be that of the fighter betted on.
  const uint64_t chosen = state().fighters(2).user_info().user_id();
  controller->SetBet(1, chosen);
  // Two others have bet a hundred each.
  ASSERT_TRUE(IsSoon([] { return IsWritten("Your share of the bets: 43%"); }));
  int gain = 0;
  for (const auto& text : World::Get().Root().AllBelow<Text>()) {
    std::sscanf(text->GetText().c_str(), "You may win %d", &gain);
  }
  practice::Obey(server, "pace 1");
  practice::Obey(server, "stakes");
  ASSERT_TRUE(IsSoon([&] { return state().current_state() == BATTLE; }));
  const double before = user->Money()->money_game();
  const auto cache = ::Game::Instance()->Get<CacheManager>()->UsersBasic();
  controller->WatchCombat(cache->GetData(
      Shared<protocol::UserInfo>(std::make_shared<protocol::UserInfo>(state().fighters(2).user_info()))));
  ASSERT_TRUE(IsSoon(IsFighting));
  practice::Obey(server, "fight won");
  ASSERT_TRUE(IsSoon([&] { return user->Money()->money_game() > before; }));
  EXPECT_EQ(user->Money()->money_game() - before, gain);
}

// Follows one window through two cups: a viewer may leave, a gladiator may not, and in the next
// cup the player starts again from nothing.
TEST_F(Gladiators, UntilTheFirstRoundAViewerMayThinkBetterOfIt) {
  Open();
  const auto window = Window<TournamentsWindow>();
  const auto controller = window->WindowArgs()->Controller;
  const auto canLeave = [&] { return window->QuitButton().GetObject().IsActive(); };
  Stake(100);
  ASSERT_TRUE(IsSoon(canLeave));
  EXPECT_FALSE(window->InTournamentButton().GetObject().IsActive()) << "nobody fights yet";
  EXPECT_FALSE(window->CheckForClose());
  // Stakes add up: 100 and 200 make the 300 of a gladiator, and the way out disappears.
  Stake(200);
  ASSERT_TRUE(IsSoon([&] { return !canLeave(); })) << "a gladiator stays";
  practice::Obey(server, "gladiators");
  ASSERT_TRUE(IsSoon([&] { return window->CheckForClose(); }));
  ASSERT_TRUE(IsSoon([&] {
    return controller->Model()->CurrentTournament()->Info->state_info().current_state() == COLLECT_BETS;
  }));
  // This makes a viewer again and not a gladiator, so the 300 of the cup before no longer count.
  Stake(100);
  ASSERT_TRUE(IsSoon(canLeave));
  finger.Tap(window->QuitButton());
  EXPECT_TRUE(IsSoon([] { return IsShown("TOURNAMENTS/NOBODY"); }));
  EXPECT_TRUE(window->CheckForClose());
}

TEST_F(Gladiators, AShareIsRoundedToTheEvenNeighbour) {
  struct Case {
    int bank;
    const char* text;
  };
  // The share is the bet of 50 over the fighter's bank: 50 of 200 is 25%, and 50 of 400 is 12.5,
  // which goes to the even 12 and not to 13. An empty bank gives 100% instead of a division by
  // zero. The user_bank of 1000 plays no part.
  const Case cases[] = {{0, "Your share of the bets: 100%"},
                        {200, "Your share of the bets: 25%"},
                        {400, "Your share of the bets: 12%"}};
  Open();
  for (const auto& each : cases) {
    SCOPED_TRACE(each.bank);
    Answer(
        "my_status: VIEWER current_state: BATTLE current_round: 1 user_id: 5 user_bank { money_game: 1000 "
        "} " +
            FighterText(5, 0, "bank { money_game: " + std::to_string(each.bank) + " }") + FighterText(6),
        "current_bet { money_game: 50 }");
    Window<TournamentsWindow>()->WindowArgs()->Controller->GetTournamentsList();
    // Only the first case has to open the progress window. Later ones find it open, so they also
    // check that it is redrawn when a new list comes.
    if (!Window<TournamentProgressWindow>()) {
      ASSERT_TRUE(
          IsSoon([] { return Window<TournamentsWindow>()->InTournamentButton().GetObject().IsActive(); }));
      finger.Tap(Window<TournamentsWindow>()->InTournamentButton());
    }
    EXPECT_TRUE(IsSoon([&] { return IsWritten(each.text); }));
  }
}

TEST_F(Gladiators, EachRoundWantsAChoiceOfItsOwn) {
  const auto bets = [](int round, const std::string& fighters) {
    return "my_status: VIEWER current_state: DO_BETS current_round: " + std::to_string(round) +
           " user_id: 5 " + fighters;
  };
  const std::string final = bets(1, FighterText(5) + FighterText(6));
  Open();
  Answer(bets(2, FighterText(5) + FighterText(6) + FighterText(7) + FighterText(8)),
         "current_bet { money_game: 100 }");
  const auto controller = Window<TournamentsWindow>()->WindowArgs()->Controller;
  controller->GetTournamentsList();
  ASSERT_TRUE(IsShownSoon("TOURNAMENTS/CHOOSE_BET_ANNOTATION"));
  server.OnForNow(TOURNAMENT, SET_BET, "fighter_id: 5");
  controller->SetBet(1, 5);
  ASSERT_TRUE(IsSoon([] { return !IsShown("TOURNAMENTS/CHOOSE_BET_ANNOTATION"); }));
  // The list is the same as before and does not say whom he has chosen, so the client has to
  // remember it by itself.
  controller->GetTournamentsList();
  test.Advance(0.5);
  EXPECT_FALSE(IsShown("TOURNAMENTS/CHOOSE_BET_ANNOTATION")) << "he has chosen in this one";
  // Fighter 5, chosen in round 2, is still in the final. The request to choose must come back all
  // the same, since the choice belongs to the round and not to the fighter.
  Push(final);
  EXPECT_TRUE(IsShownSoon("TOURNAMENTS/CHOOSE_BET_ANNOTATION")) << "the last one is still in";
}

TEST_F(Gladiators, ABankIsShownToTheLastCrystal) {
  Open();
  const auto bank = Ref(Window<TournamentsWindow>()->GetObject().GetBelow<TournamentBank>());
  protocol::ResourceSet amount;
  // One more than 2 to the power of 24, the first whole number a float cannot hold: it would be
  // shown as 16 777 216. The second amount would likewise turn into 33 554 436. The groups are
  // parted by no-break spaces, so plain ones would not be found.
  amount.set_money_game(16'777'217);
  bank->ChangeGladiatorsBank(amount);
  EXPECT_TRUE(IsSoon([] { return IsWritten("16\u00A0777\u00A0217"); }));
  amount.set_money_game(33'554'435);
  bank->RenderRewards({}, amount, {}, protocol::consts::MONEY_GAME);
  EXPECT_TRUE(IsWritten("33\u00A0554\u00A0435"));
}

TEST_F(Gladiators, WhoLeavesAFightThatHeWatchesHasSeenItsEnd) {
  practice::Obey(server, "pace 0.01");
  Open();
  const auto controller = Window<TournamentsWindow>()->WindowArgs()->Controller;
  const auto state = [&]() -> const StateInfo& {
    return controller->Model()->CurrentTournament()->Info->state_info();
  };
  protocol::ResourceSet stake;
  stake.set_money_game(100);
  controller->AddBet(1, stake);
  ASSERT_TRUE(IsSoon([&] { return state().my_status() == VIEWER; }));
  practice::Obey(server, "stakes");
  ASSERT_TRUE(IsSoon([&] { return state().current_state() == DO_BETS; }));
  practice::Obey(server, "pace 1");
  practice::Obey(server, "stakes");
  ASSERT_TRUE(IsSoon([&] { return state().current_state() == BATTLE; }));
  controller->WatchCombat(::Game::Instance()->Get<CacheManager>()->UsersBasic()->GetData(
      Shared<protocol::UserInfo>(std::make_shared<protocol::UserInfo>(state().fighters(2).user_info()))));
  ASSERT_TRUE(IsSoon(IsFighting));
  const auto exit = [] { return World::Get().Root().GetBelow<TournamentCombatView>(); };
  ASSERT_TRUE(IsSoon([&] { return bool(exit()); }));
  test.Advance(1);
  exit()->CloseButton().ClickedEvent();
  ASSERT_TRUE(IsSoon([] { return bool(Window<TournamentsWindow>()); }));
  // Gives the place of the latest such command, counted from the first one received and made
  // negative. Of ten commands the fourth gives -4 and the last -10, so the greater number belongs
  // to the earlier command.
  const auto at = [&](int module, int id) {
    const auto all = server.Received();
    return std::find_if(all.rbegin(), all.rend(),
                        [&](const auto& each) { return each.module == module && each.id == id; }) -
           all.rend();
  };
  using protocol::consts::STONE_GAME;
  EXPECT_GT(at(TOURNAMENT, UNJOIN_BATTLE), at(STONE_GAME, protocol::combat::REWARDS_GOT));
  EXPECT_GT(at(STONE_GAME, protocol::combat::REWARDS_GOT), at(TOURNAMENT, SUBSCRIBE));
}

TEST_F(Gladiators, WhoComesTooLateToWatchIsBackAtTheCup) {
  Answer("my_status: VIEWER current_state: BATTLE current_round: 1 user_id: 5 " + FighterText(5) +
         FighterText(6));
  server.OnForNow(TOURNAMENT, JOIN_BATTLE_AS_VIEWER, "error_code: -100");
  Open();
  finger.Tap(Window<TournamentsWindow>()->InTournamentButton());
  test.Advance(0.5);
  finger.Tap("Watch");
  // Before the request is sent there is no fight and the window is open, so the last check would
  // hold without anything having been tried.
  ASSERT_TRUE(IsSoon([&] { return Count(TOURNAMENT, JOIN_BATTLE_AS_VIEWER) == 1; }));
  EXPECT_TRUE(IsSoon([] { return Fights().empty() && Window<TournamentsWindow>(); }));
}

TEST_F(Gladiators, AnOldCupIsReadBackwards) {
  // Of 120 participants 8 are fighters, which leaves the 112 viewers expected below.
  std::string history =
      "participiants_count: 120 winner_info { user_info { user_info { user_id: 7 nick: \"Wren\" } } } ";
  for (int id = 1; id <= 8; ++id) {
    history += FighterText(id);
  }
  // Rounds are listed from the earliest to the final, and the window opens at the last one. Loser
  // 99 is not among the fighters, so the window also has to cope with a battle whose loser it
  // cannot look up.
  server.OnForNow(TOURNAMENT, GET_TOURNAMENT_HISTORY,
                  "history { " + history +
                      "rounds { battles { winner_id: 1 loser_id: 2 } battles { winner_id: 7 loser_id: 99 } }"
                      "rounds { battles { winner_id: 7 loser_id: 1 winner_health: 30 } } }");
  Open();
  finger.Tap(Window<TournamentsWindow>()->HistoryButton());
  ASSERT_TRUE(IsSoon([] { return bool(Window<TournamentHistoryWindow>()); }));
  test.Advance(0.5);
  const auto window = Window<TournamentHistoryWindow>();
  EXPECT_TRUE(IsWritten("Viewers: 112"));
  EXPECT_TRUE(window->LoseImage().IsActive());
  EXPECT_FALSE(window->NextButton().IsInteractable());
  finger.Tap(window->PrevButton());
  test.Advance(0.2);
  // There are just two rounds, so one step back reaches the first. Mage 2, who lost there, is now
  // to be seen.
  EXPECT_FALSE(window->PrevButton().IsInteractable());
  EXPECT_FALSE(window->LoseImage().IsActive()) << "only the final tells who has won";
  EXPECT_TRUE(IsWritten("Mage 2"));
}

}  // namespace
