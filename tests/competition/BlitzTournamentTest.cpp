/*
 * Follows a blitz tournament from the queue to the final as the client sees it. A test sets what
 * the server answers about the tournament, sometimes adds a push, and runs the game until the
 * model, the windows and the list of fights have followed. The model is reached through the open
 * window, so Open has to come first. The wording of the rounds is checked apart, without a game.
 */
#include "competition/tournaments/BlitzTournamentProgressWindow.h"
#include "competition/tournaments/BlitzTournaments.h"
#include "competition/tournaments/RoundText.h"
#include "practice/combat/Fights.h"
#include "practice/server/ReadText.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModBlitzTournament.pb.h"
#include "protocol/ModCombat.pb.h"
#include "protocol/ModTournaments.pb.h"
#include "session/combat/CombatManager.h"
#include "tests/session/WholeGame.h"
#include "ui/progress/ProgressBar.h"

using namespace protocol::blitz_tournaments;
using protocol::consts::BLITZ_TOURNAMENT;
using Info = BlitzTournamentModel::Info;

namespace {

// The player, 1, stands second in the battle. The rival, 31, is the one whom a test below names as
// the loser of the final.
const std::string AWAITED = R"(tournament_info {
    user_state: IN_TOURNAMENT type_id: 2 current_state: WAITING current_round: 1 next_state_time: 60000
    battles { fighters { user_info { user_id: 31 nick: "Yara" } current_health: 60 total_health: 60 }
              fighters { user_info { user_id: 1 nick: "Lumi" } current_health: 60 total_health: 60 } } })";

class Blitz : public WholeGame {
 protected:
  void SetUp() override {
    Start();
    ASSERT_TRUE(GetsIntoGame());
  }
  bool IsSoon(const std::function<bool()>& isTrue) { return test.RunFastUntil(isTrue); }
  // Changes what the next question gets and sends nothing by itself, so the client learns of it
  // when it asks.
  void Answer(const std::string& info) { server.OnForNow(BLITZ_TOURNAMENT, GET_TOURNAMENT_INFO, info); }
  static void Open() {
    ::Game::Instance()->Get<BlitzTournamentManager>()->ShowBlitzTournamentWindow(
        BlitzTournamentManager::WindowState::Default);
  }
  template <class T>
  static Ref<T> Window() {
    // Empty when no window of this kind is open, by which the tests also see that one has closed.
    return IApp::Instance().PopupController().GetLastWindow<T>();
  }
  // Goes through the window and its controller, so a BlitzTournamentWindow must be open.
  static const Ref<BlitzTournamentModel> Model() {
    return Window<BlitzTournamentWindow>()->WindowArgs()->Controller->Model();
  }
  static const std::vector<Ref<ICombat>>& Fights() {
    return ::Game::Instance()->Get<CombatManager>()->Combats();
  }
  // The end of a battle and the end of the final carry the same message here and differ in the
  // number of the push.
  void Tell(int push, const std::string& text) {
    protocol::tournaments::ProtoFinalTnmCombatCompleteEvt news;
    practice::ReadText(text, "news", news);
    server.Push(BLITZ_TOURNAMENT, push, news);
  }
};

TEST(RoundText, CountsDownToTheFinal) {
  // Rounds are counted backwards, with 1 as the final. The first two have names and take the cup
  // before them. From 3 on the text is a fraction over 2 to the power of round - 1, so 3 gives 1/4
  // and 5 gives 1/16. Round 0 has no text.
  const std::pair<uint32_t, const char*> rounds[] = {{0, ""},
                                                     {1, "CUP. TOURNAMENTS/FINAL"},
                                                     {2, "CUP. TOURNAMENTS/SEMIFINAL"},
                                                     {3, "ROUND 1/4"},
                                                     {5, "ROUND 1/16"}};
  for (const auto& [round, text] : rounds) {
    EXPECT_EQ(RoundText(round, "CUP", "ROUND"), text);
  }
}

TEST_F(Blitz, WhateverTheServerSaysTheWindowFollows) {
  struct Case {
    std::string info;
    bool isQueued, isLocked, isAwaited;
  };
  // The cases follow each other in one window, so each also tries the way out of the state before
  // it. Neighbouring rows differ in isQueued or isLocked. A row that repeated both would let the
  // wait below end at once, on the old state.
  const Case cases[] = {
      {"tournament_info { user_state: IN_QUEUE type_id: 2 fighters_count: 3 }", true, true, false},
      {AWAITED, false, true, true},
      // Called off while it waited.
      {"", false, false, false},
      {AWAITED, false, true, true},
      // Thrown back into the queue.
      {"tournament_info { user_state: IN_QUEUE type_id: 1 }", true, true, false},
      {"tournament_info {}", false, false, false},
  };
  Open();
  // The list has to be there first, because a queue of a type that it doesn't offer is left, as
  // the next test shows.
  ASSERT_TRUE(IsSoon([] { return bool(Model()->BlitzTournaments.size()); }));
  for (const auto& each : cases) {
    SCOPED_TRACE(each.info);
    Answer(each.info);
    Window<BlitzTournamentWindow>()->WindowArgs()->Controller->GetTournamentInfo();
    ASSERT_TRUE(
        IsSoon([&] { return Model()->InQueue == each.isQueued && Model()->UIBlocked == each.isLocked; }));
    // The flags of the model come first, the fight and the progress window may need a moment more.
    test.Advance(0.1);
    EXPECT_EQ(Fights().size(), each.isAwaited ? 1u : 0u);
    // A locked window refuses to close, in the queue just as before a battle.
    EXPECT_EQ(Window<BlitzTournamentWindow>()->CheckForClose(), !each.isLocked);
    EXPECT_EQ(bool(Window<BlitzTournamentProgressWindow>()), each.isAwaited);
  }
}

TEST_F(Blitz, AQueueThatNoListOffersIsLeft) {
  Answer("tournament_info { user_state: IN_QUEUE type_id: 77 }");
  Open();
  // The test never asks to leave, so the request has to come from the client itself when it meets
  // the type 77.
  EXPECT_TRUE(IsSoon([&] { return Count(BLITZ_TOURNAMENT, LEAVE_QUEUE) > 0; }));
}

TEST_F(Blitz, ARefusedWayOutIsAskedFor) {
  Answer("tournament_info { user_state: IN_QUEUE type_id: 1 }");
  Open();
  ASSERT_TRUE(IsSoon([] { return Model()->UIBlocked; }));
  // The new answer is in place before the push, so a question that the push brings about already
  // meets it. Leaving is refused with -2, so the window has to be freed without a successful
  // LEAVE_QUEUE.
  Answer("");
  server.OnForNow(BLITZ_TOURNAMENT, LEAVE_QUEUE, "error_code: -2");
  server.Push(BLITZ_TOURNAMENT, JOIN_REQUEST_CANCELED);
  EXPECT_TRUE(IsSoon([] { return !Model()->UIBlocked; }));
}

TEST_F(Blitz, OnlyItsOwnBattleEndsAFightThatIsStillJoined) {
  Answer(AWAITED);
  Open();
  ASSERT_TRUE(IsSoon([] { return Fights().size() == 1; }));
  const auto fight = Fights().front();
  // Now the request to join is sent but stays without an answer, which catches the fight between
  // its call and its beginning.
  server.SetFaults({.isHolding = true});
  server.Push(protocol::consts::STONE_GAME, protocol::combat::JUMP_TO_COMBAT);
  ASSERT_TRUE(
      IsSoon([&] { return Count(protocol::consts::STONE_GAME, protocol::combat::JOIN_TO_COMBAT) > 0; }));
  // Neither 32 nor 33 fights in this battle, so its end mustn't touch the fight. The half second
  // gives a wrong reaction time to show.
  Tell(CURRENT_BATTLE_COMPLETE, "tnm_type: 2 winner_id: 32 loser_id: 33");
  test.Advance(0.5);
  EXPECT_TRUE(fight->IsCurrent());

  server.SetFaults({});
  Answer("");
  // This time the player is the winner and the rival from AWAITED the loser, so the fight ends and
  // leaves the list.
  Tell(FINAL_BATTLE_COMPLETE, "tnm_type: 2 winner_id: 1 loser_id: 31");
  EXPECT_TRUE(IsShownSoon("BLITZ/WIN_ANNOTATION"));
  EXPECT_TRUE(Fights().empty());
}

TEST_F(Blitz, ABracketThatIsFilledAnewForgetsWhoHasLeft) {
  Answer(AWAITED);
  Open();
  ASSERT_TRUE(IsSoon([] { return bool(Window<BlitzTournamentProgressWindow>()); }));
  const auto read = [](const std::string& text) {
    const auto info = std::make_shared<Info>();
    practice::ReadText(text, "info", *info);
    // Init returns a view for each battle. The test keeps the first list to see what becomes of
    // its views when the window is filled again.
    return Window<BlitzTournamentProgressWindow>()->Init(Shared<Info>(info));
  };
  const auto before =
      read(R"(battles { fighters { user_info { user_id: 5 } } fighters { user_info { user_id: 6 } } }
                              battles { fighters { user_info { user_id: 7 } total_health: 50 }
                                        fighters { user_info { user_id: 8 } total_health: 0 current_health: 9 } })");
  ASSERT_EQ(before.size(), 2u);
  EXPECT_TRUE(before[1]->TryGetPlayerView(8));
  EXPECT_FALSE(before[0]->TryGetPlayerView(8));
  test.Advance(1);
  // Fighter 8 has 9 of 0 health. The bar must show 0 and not what a division by zero would give.
  EXPECT_EQ(before[1]->Player2().GetObject().GetBelow<ProgressBar>()->Value(), 0) << "of nobody's health";
  before[1]->Player1().SetHealth(25);
  // The bar needs time to reach its value. 25 of 50 is 0.5, which a float holds exactly.
  test.Advance(1);
  EXPECT_EQ(before[1]->Player1().GetObject().GetBelow<ProgressBar>()->Value(), 0.5f);

  const auto after =
      read("battles { fighters { user_info { user_id: 7 } } fighters { user_info { user_id: 5 } } }");
  ASSERT_EQ(after.size(), 1u);
  EXPECT_EQ(after[0]->Player1().UserId(), 7u);
  // One battle comes after two, so the second view has to be switched off. Otherwise it would go
  // on showing 7, who now stands in the first battle.
  EXPECT_FALSE(before[1]->GetObject().IsActive());
}

}  // namespace
