/*
 * Fights whole battles against the practice server and checks the events, the answers and what
 * remains afterwards in purse, ratings, things and letters. The fixture notes the client's events
 * in heard, turn and end. A fight starts with an attack, a request or, with a mode of its own,
 * with Begin, and is played by asking the server's referee for a move and sending it through the
 * client. RunUntil runs the client until the news have come. Server state is reached inside
 * server.Do, and orders given with Obey shorten a fight or decide it.
 */
#include "net/services/BlitzTournamentService.h"
#include "net/services/ColossusService.h"
#include "net/services/CombatService.h"
#include "net/services/MainService.h"
#include "net/services/PartyCombatService.h"
#include "net/services/WorldService.h"
#include "practice/combat/Fights.h"
#include "practice/items/Items.h"
#include "practice/liveops/Letters.h"
#include "protocol/Consts.pb.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModBlitzTournament.pb.h"
#include "protocol/ModColossus.pb.h"
#include "protocol/ModCombat.pb.h"
#include "protocol/ModMain.pb.h"
#include "protocol/ModPartyCombat.pb.h"
#include "protocol/ModWorld.pb.h"
#include "tests/net/PracticeGame.h"

using namespace protocol::combat;
using practice::FightMode;
using practice::FightRules;
using practice::Fights;
using practice::GameServer;
using practice::Referee;
using std::chrono::milliseconds;
using testing::ElementsAre;

namespace {

constexpr uint64_t LUMI = practice::Hero::LUMI;
// The user id under which monster 101 fights.
constexpr uint64_t DRAGON = 1000101;

/// Fights without a screen, so that nobody has to wait for one.
class FightServerTest : public PracticeGame {
 protected:
  FightServerTest() {
    // The rival takes no time to think and moves are not drawn out; tests that need a slower fight
    // set other rules.
    SetRules({.thought = milliseconds(0), .pace = 0});
    service->JumpToCombatEvent += [this](const auto&) { heard.push_back("jump"); };
    service->SwitchTurnEvent += [this](const auto& push) { turn = push->user_id(); };
    service->CombatCompleteEvent += [this](const auto& push) {
      heard.push_back(push->is_win() ? "won" : "lost");
      end = *push;
    };
    Get<BalanceService>()->BalanceChangedEvent += [this](const auto&) { heard.push_back("purse"); };
    Get<MainService>()->ExpChangedEvent += [this](const auto&) { heard.push_back("experience"); };
    Get<WorldService>()->IsleMonsterInfoChangedEvent += [this](const auto&) { heard.push_back("monster"); };
  }

  void SetRules(const FightRules& rules) {
    server.Do([&] { server.Remembered<FightRules>(GameServer::EVERYBODY) = rules; });
  }
  int Attack() { return Ask(Get<WorldService>()->AttackMonster(LUMI))->error_code(); }
  Shared<ProtoJoinToCombatAns> Join() {
    return Ask(As<AnswerToken<ProtoJoinToCombatAns>>(service->JoinToCombat()));
  }
  // Each step needs the one before: after a refused attack there is no waiting, and he joins only
  // once the call to fight is the last thing heard. The turn is taken from the answer, so the
  // result is false also when the rival begins.
  bool BeginFight() {
    return Attack() == 0 && test.RunUntil([&] { return heard.size() && heard.back() == "jump"; }) &&
           (turn = Join()->answer().turn_user_id()) == LUMI;
  }
  /// A move that the referee would make himself.
  Referee::Action Move() {
    Referee::Action action;
    server.Do([&] {
      const auto referee = server.Remembered<Fights>().Current();
      // Without a fight, on the rival's turn or after his own move the action stays empty, with id
      // 0, which the loop of a whole fight takes as nothing to do.
      if (referee && referee->Turn() == LUMI && !referee->HasMoved()) {
        action = referee->Choose(9);
      }
    });
    return action;
  }
  /// As another feature would.
  void Begin(const std::function<void(FightMode&)>& change) {
    server.Do([&] {
      FightMode mode;
      // A rival is set first, so that change need only touch what matters to its test. It runs
      // inside Do and may use the server's state.
      mode.rival = practice::FighterOfMonster(server, 101);
      change(mode);
      EXPECT_EQ(server.Remembered<Fights>().Begin(std::move(mode), {}, milliseconds(0)), 0);
    });
  }
  int Act(const Referee::Action& action) {
    const auto share = [](auto part) {
      return Shared<decltype(part)>(std::make_shared<decltype(part)>(part));
    };
    return Ask(service->PlayerAction(action.id(), share(action.src()), share(action.dst()),
                                     share(action.spellkey()), {}))
        ->error_code();
  }
  protocol::main::ProtoGetClientStateAns State() { return *Ask(Get<MainService>()->GetClientState()); }

  const Ref<CombatService> service = Get<CombatService>();
  std::vector<std::string> heard;
  uint64_t turn = 0;
  // my_id stays 0 until the news of the end have come, and the tests use it as the sign for that.
  ProtoCombatCompleteEvt end;
};

TEST_F(FightServerTest, AWonFightPaysWhatItTells) {
  const double before = Money();
  uint64_t victories = 0;
  server.Do([&] { victories = practice::Person(server, LUMI).common_ratings(0); });
  ASSERT_TRUE(BeginFight());
  EXPECT_THAT(heard, ElementsAre("purse", "jump"));
  practice::Obey(server, "rival 50");
  EXPECT_THAT(State().params(), ElementsAre(0, ARENA_COMBAT));
  // Move comes back empty when the server has already ended the fight or the rival is on turn;
  // then the loop just waits. A swap gives the turn away, so turn is cleared before Act: not
  // cleared, the wait below would end at once on the old value, and cleared after Act, it could
  // wipe out news of the next turn that came with the answer.
  while (!end.my_id()) {
    const Referee::Action move = Move();
    // The news of the end may still be on their way.
    test.StepFrame();
    if (move.id() == SWAP_STONES) {
      turn = 0;
    }
    if (move.id()) {
      EXPECT_EQ(Act(move), 0);
    }
    ASSERT_TRUE(test.RunUntil([&] { return turn == LUMI || end.my_id(); }));
  }
  EXPECT_TRUE(test.RunUntil([&] { return heard.back() == "monster"; }));
  // Purse and experience are told before the result, and the monster's change last.
  EXPECT_THAT(heard, ElementsAre("purse", "jump", "purse", "experience", "won", "monster"));
  EXPECT_EQ(end.opponent_id(), DRAGON);
  EXPECT_EQ(end.drop().rating_points_size(), 11);
  EXPECT_GT(end.drop().resources().money_game(), 0);
  // The purse grows by the drop alone, so the price of the attack isn't part of what Money()
  // counts.
  EXPECT_EQ(Money(), before + end.drop().resources().money_game());
  server.Do([&] {
    EXPECT_EQ(practice::Person(server, LUMI).common_ratings(0), victories + end.drop().rating_points(0));
  });
  EXPECT_EQ(State().state(), protocol::main::IDLE);
  EXPECT_GT(Ask(Get<WorldService>()->GetMonsterInfo(LUMI))->monster_info().respawn_timer(), 0u);
  EXPECT_LT(Attack(), 0) << "nobody is there";
}

TEST_F(FightServerTest, WhoLearnsAboutManaHasTimeToReadOfIt) {
  // The flag is stored as a total of 0 or 1. With 0 the turn lasts about 59 seconds, with 1 about
  // 30; the tolerance covers the time between attack and join. The first fight has to be
  // cancelled, or the second attack would be refused.
  const auto follow = [this](bool isFollowed) {
    server.Do(
        [&] { server.Remembered<practice::Counters>().totals[practice::Counters::MANA_HINT] = isFollowed; });
  };
  follow(false);
  ASSERT_EQ(Attack(), 0);
  EXPECT_NEAR(Join()->answer().time_out(), 59'000, 5000);
  follow(true);
  practice::Obey(server, "fight cancelled");
  ASSERT_EQ(Attack(), 0);
  EXPECT_NEAR(Join()->answer().time_out(), 30'000, 5000);
}

TEST_F(FightServerTest, NobodyMeetsHisTwinInTheArena) {
  server.Do([&] {
    const uint32_t own = practice::Person(server, LUMI).apr_id();
    // Asked fifty times, so that a twin who turns up only now and then is noticed as well.
    for (int fight = 0; fight < 50; ++fight) {
      EXPECT_NE(practice::Person(server, practice::FindRival(server, 1)).apr_id(), own);
    }
  });
}

TEST_F(FightServerTest, WhoHasRisenInAFightKeepsHisLevelWhenHeJoinsAgain) {
  ASSERT_TRUE(BeginFight());
  uint32_t health = 0;
  Get<MainService>()->SkillsChangedEvent +=
      [&](const auto& push) { health = push->character().absolute(Referee::MAX_HEALTH); };
  practice::Obey(server, "rise");
  EXPECT_TRUE(test.RunUntil([&] { return health == 125; })) << "the profile counts from it";
  // A copy, not a reference into the answer, which may be gone after this line while own still
  // points into the list.
  const auto players = Join()->answer().players();
  const auto own =
      std::ranges::find(players, LUMI, [](const auto& each) { return each.user_info().user_id(); });
  ASSERT_NE(own, players.end());
  EXPECT_EQ(own->user_info().level(), 13);
}

TEST_F(FightServerTest, WhatIsRefusedCostsNothing) {
  practice::Obey(server, "purse energy: 2");
  EXPECT_EQ(Attack(), -15);
  EXPECT_EQ(State().state(), protocol::main::IDLE);
  practice::Obey(server, "purse energy: 9");
  ASSERT_TRUE(BeginFight());
  // Neither this refusal nor the one for want of energy is heard from the purse.
  EXPECT_EQ(Attack(), YOU_ARE_IN_BATTLE);
  // Twice by order, and one price.
  EXPECT_THAT(heard, ElementsAre("purse", "purse", "purse", "jump"));
  Referee::Action wrong;
  wrong.set_id(SWAP_STONES);
  EXPECT_EQ(Act(wrong), WRONG_SWAP);
  // Ten seconds of thought keep the turn with the rival long enough for the last check. The same
  // empty swap is then refused for the turn and no longer for its stones, so the turn is looked at
  // first.
  SetRules({.thought = milliseconds(10000), .pace = 0});
  EXPECT_EQ(Act(Move()), 0);
  EXPECT_TRUE(test.RunUntil([&] { return turn == DRAGON; }));
  EXPECT_EQ(Act(wrong), WRONG_TURN);
}

TEST_F(FightServerTest, ASwapOfStonesThatHaveGoneIsRefused) {
  SetRules({.thought = milliseconds(0), .pace = 1000});
  ASSERT_EQ(Attack(), 0);
  Join();
  Referee::Action cast;
  practice::Obey(server, "mana 40");
  cast.set_id(USE_SPELL);
  cast.mutable_spellkey()->set_spell_id(2);
  // At this pace the spell is still being shown when the swap arrives. On a quiet turn of his own
  // the empty swap would be a WRONG_SWAP; here he gets WRONG_TURN before his stones matter.
  EXPECT_EQ(Act(cast), 0);
  Referee::Action swap;
  swap.set_id(SWAP_STONES);
  EXPECT_EQ(Act(swap), WRONG_TURN);
}

TEST_F(FightServerTest, WhoComesBackFindsTheNextTurn) {
  // A move that would be shown for hours.
  SetRules({.thought = milliseconds(600000), .pace = 1000});
  ASSERT_TRUE(BeginFight());
  const auto before = Join()->answer().field();
  // The rival would think for ten minutes, so the turn stays with him. The move is already done at
  // the server although its showing isn't over: when the player joins again, the field differs and
  // the turn has passed.
  EXPECT_EQ(Act(Move()), 0);
  CutAndConnect();
  LogIn();
  EXPECT_EQ(State().state(), protocol::main::COMBAT);
  const auto now = Join()->answer();
  EXPECT_EQ(now.turn_user_id(), DRAGON);
  EXPECT_NE(now.field().ShortDebugString(), before.ShortDebugString());
}

TEST_F(FightServerTest, ThingsServeAndWearOut) {
  const auto worn = [&] {
    return Ask(Get<MainService>()->GetUserSkills(LUMI))->items().absolute(Referee::DAMAGE);
  };
  // Adds up the durability left, not the number of things. The sword's goes 3, 2, 1, 0, one for
  // each fight, and with it go the 2 points of damage it gave, part of the 12 in the fight.
  const auto count = [&](uint32_t kind) {
    double found = 0;
    const auto answer = Ask(Get<MainService>()->GetUserArtifacts(LUMI));
    for (const auto& place : answer->changes()) {
      if (place.artifact().artikul_id() == kind) {
        found += place.artifact().skills().art_skills(protocol::consts::ART_SKILL_CURRENT_DURABILITY);
      }
    }
    return found;
  };
  constexpr uint32_t SWORD = 21;
  constexpr uint32_t DRAUGHT = 5;
  EXPECT_EQ(worn(), 2u);
  for (int fight = 3; fight > 0; --fight) {
    EXPECT_EQ(count(SWORD), fight);
    ASSERT_EQ(Attack(), 0);
    const auto me = Join()->answer().players(0);
    EXPECT_EQ(me.user_skills(Referee::DAMAGE).absolute_value(), 12);
    // Hurt first, so that there is something for the draught to heal.
    server.Do([&] { server.Remembered<Fights>().Current()->Set(0, Referee::HEALTH, 50); });
    Referee::Action drink;
    drink.set_id(USE_SPELL);
    drink.mutable_spellkey()->set_spell_id(4);
    drink.mutable_spellkey()->set_artikul_id(DRAUGHT);
    EXPECT_EQ(Act(drink), 0);
    practice::Obey(server, "fight lost");
  }
  EXPECT_EQ(count(SWORD), 0);
  EXPECT_EQ(worn(), 0u);
  EXPECT_EQ(count(DRAUGHT), 3);
}

TEST_F(FightServerTest, NoOrderDecidesAFightBeforeHeHasJoined) {
  ASSERT_EQ(Attack(), 0);
  // An order that can't be followed throws, so elsewhere in these tests it ends the test instead
  // of being overlooked.
  EXPECT_THROW(practice::Obey(server, "fight won"), std::runtime_error);
  Join();
  practice::Obey(server, "fight won");
  EXPECT_TRUE(test.RunUntil([&] { return end.is_win(); }));
}

TEST_F(FightServerTest, WhoMissesThreeTurnsHasLost) {
  // With turns of a millisecond he misses each one, and exactly one warning comes before the fight
  // is lost. The monster is still there afterwards, and even the lost fight has a drop.
  SetRules({.turn = milliseconds(1), .thought = milliseconds(0), .pace = 0});
  std::vector<std::string> words;
  service->ChatEventEvent += [&](const auto& push) { words.push_back(push->msg()); };
  ASSERT_EQ(Attack(), 0);
  Join();
  EXPECT_TRUE(test.RunUntil([&] { return end.my_id() != 0; }));
  EXPECT_THAT(words, ElementsAre(testing::StartsWith("Asleep?")));
  EXPECT_FALSE(end.is_win());
  EXPECT_TRUE(end.has_drop());
  EXPECT_EQ(Ask(Get<WorldService>()->GetMonsterInfo(LUMI))->monster_info().monster_id(), 101u);
}

TEST_F(FightServerTest, TheArenaCallsBehindItsAnswer) {
  const auto request = service->PutJoinRequest(ProtoRequestCombatCmd::ARENA_LEVEL_COMBAT, UNKNOWN_COMBAT);
  // Notes when the answer is handed over, to prove that the call to fight comes after it and not
  // before.
  request->AddResultHandler([&](auto&) { heard.push_back("answer"); });
  EXPECT_TRUE(test.RunUntil([&] { return heard.size() == 3; }));
  EXPECT_THAT(heard, ElementsAre("purse", "answer", "jump"));
  EXPECT_THAT(State().params(), ElementsAre(0, ARENA_COMBAT, ProtoRequestCombatCmd::ARENA_LEVEL_COMBAT));
  EXPECT_EQ(Join()->answer().players(1).user_type(), BOT);
  practice::Obey(server, "fight cancelled");
  EXPECT_EQ(State().state(), protocol::main::IDLE);
}

TEST_F(FightServerTest, WhoFallsByASpellHasNoHealthLeftBeforeTheEnd) {
  SetRules({.thought = milliseconds(0), .pace = 0.05F});
  // Starts at -1, so that a push that never came can't pass for a health of 0.
  int health = -1;
  service->SkillsChangedEvent += [&](const auto& push) {
    if (push->user_id() == DRAGON) {
      health = push->skills(Referee::HEALTH).absolute_value();
    }
  };
  ASSERT_TRUE(BeginFight());
  practice::Obey(server, "rival 10");
  practice::Obey(server, "mana 40");
  Referee::Action bolt;
  bolt.set_id(USE_SPELL);
  bolt.mutable_spellkey()->set_spell_id(1);
  EXPECT_EQ(Act(bolt), 0);
  ASSERT_TRUE(test.RunUntil([&] { return end.is_win(); }));
  EXPECT_EQ(health, 0);
}

TEST_F(FightServerTest, ARivalStaysHurt) {
  std::vector<int> left;
  // Each fight hands its rival's health to the next through left. The first starts at the
  // monster's own 110 and leaves 70; the second starts at 70, is won and leaves 0. The server
  // calls leave, so the list is read inside Do at the end.
  const auto fight = [&](const std::string& order) {
    Begin([&](FightMode& mode) {
      if (!left.empty()) {
        mode.rival.info.mutable_user_skills(Referee::HEALTH)->set_absolute_value(left.back());
      }
      mode.leave = [&](const Referee::Fighter& rival) {
        left.push_back(rival.info.user_skills(Referee::HEALTH).absolute_value());
      };
    });
    const int health = Join()->answer().players(1).user_skills(Referee::HEALTH).absolute_value();
    practice::Obey(server, order);
    return health;
  };
  EXPECT_EQ(fight("rival 70"), 110);
  practice::Obey(server, "fight lost");
  EXPECT_EQ(fight("fight won"), 70);
  server.Do([&] { EXPECT_THAT(left, ElementsAre(70, 0)); });
}

TEST_F(FightServerTest, FriendsGoOnWithoutThePlayer) {
  constexpr uint64_t MATE = 11;
  SetRules({.turn = milliseconds(1), .thought = milliseconds(0), .pace = 0});
  std::vector<uint64_t> fallen;
  service->PlayerRemovedEvent += [&](const auto& push) {
    fallen.push_back(push->user_id());
    // A restart leads to the world.
    server.Do(
        [&] { EXPECT_EQ(server.Remembered<practice::Business>().Tell().state(), protocol::main::IDLE); });
  };
  Begin([&](FightMode& mode) {
    mode.mates = {practice::FighterOf(server, MATE)};
    mode.prepare = [](Referee::Fighter& fighter) {
      for (const auto number : {Referee::MAX_HEALTH, Referee::HEALTH}) {
        // The mate has 1000 and whoever else is prepared 500, so he can fight on after the player
        // has gone.
        fighter.info.mutable_user_skills(number)->set_absolute_value(fighter.Id() == MATE ? 1000 : 500);
      }
    };
  });
  Join();
  ASSERT_TRUE(test.RunUntil([&] { return end.my_id() != 0; }));
  EXPECT_TRUE(end.is_win());
  EXPECT_THAT(fallen, ElementsAre(LUMI)) << "he has missed three turns";
  server.Do([&] {
    const auto& letters = server.Remembered<practice::Letters>().all;
    ASSERT_FALSE(letters.empty());
    EXPECT_EQ(letters.rbegin()->second.type_id(), 29u) << "the result doesn't say why";
  });
}

TEST_F(FightServerTest, WhoHasWatchedStepsIn) {
  constexpr uint64_t MATE = 11;
  SetRules({.thought = milliseconds(0), .pace = 0});
  const auto worn = [&] { return Ask(Get<MainService>()->GetUserArtifacts(LUMI))->ShortDebugString(); };
  const std::string clothes = worn();
  std::set<uint64_t> moved;
  service->PlayersActionEvent += [&](const auto& push) { moved.insert(push->user_id()); };
  const auto watch = [&] {
    Begin([&](FightMode& mode) {
      // The mate fights in the player's place while he watches: my_user_id is the mate's, and the
      // player's own things don't wear.
      mode.own = practice::FighterOf(server, MATE);
      mode.health = 1'000'000;  // On a busy machine they fight long before the test looks again.
      mode.time = std::chrono::hours(1);
    });
    return Join()->answer();
  };
  EXPECT_EQ(watch().my_user_id(), MATE);
  ASSERT_TRUE(test.RunUntil([&] { return moved.size() == 2; }));
  EXPECT_EQ(State().state(), protocol::main::IDLE) << "a restart leads to the world";
  practice::Obey(server, "fight lost");
  EXPECT_EQ(worn(), clothes);

  // He comes while his side has the turn.
  SetRules({.thought = std::chrono::hours(1), .pace = 1000});
  // An hour of thought keeps the mate from moving before the player steps in. He then takes the
  // mate's place, so there are still two fighters, and from here on his own things wear.
  watch();
  server.Do([&] { EXPECT_EQ(server.Remembered<Fights>().StepIn(), 0); });
  const auto joined = Join()->answer();
  EXPECT_EQ(joined.my_user_id(), LUMI);
  EXPECT_EQ(joined.turn_user_id(), LUMI);
  EXPECT_EQ(joined.players_size(), 2);
  EXPECT_NEAR(static_cast<double>(joined.global_time_out()), 3'600'000, 60'000);
  EXPECT_EQ(State().state(), protocol::main::COMBAT);
  EXPECT_EQ(Act(Move()), 0);
  practice::Obey(server, "fight lost");
  EXPECT_NE(worn(), clothes);
}

TEST_F(FightServerTest, PartiesHearOfTheirFightsInTheirOwnWords) {
  const auto party = Get<PartyCombatService>();
  std::vector<std::string> told;
  party->FieldChangedEvent += [&](const auto& push) { EXPECT_GT(push->info(0).points_size(), 0); };
  party->SkillsChangedEvent += [&](const auto& push) {
    if (push->player_skills(0).user_id() == DRAGON) {
      told.push_back(std::to_string(push->player_skills(0).skills(Referee::HEALTH).absolute_value()));
    }
  };
  party->CombatCompleteEvent +=
      [&](const auto& push) { told.push_back("won " + std::to_string(push->player_profit().experience())); };
  party->CombatTerminatedEvent += [&](const auto&) { told.push_back("terminated"); };
  // Both fights start alike. Each tells the rival's 50 once and then its own end; the 7 comes from
  // mode.end.
  for (const char* end : {"fight won", "fight cancelled"}) {
    Begin([&](FightMode& mode) {
      mode.service = protocol::consts::PARTY_COMBAT;
      mode.state = protocol::main::PARTY_COMBAT;
      mode.end = [](bool) {
        PlayerProfit profit;
        profit.set_experience(7);
        return profit;
      };
    });
    EXPECT_EQ(State().state(), protocol::main::PARTY_COMBAT);
    const auto joined =
        Ask(As<AnswerToken<protocol::partycombat::ProtoJoinToCombatAns>>(party->JoinToCombat()));
    EXPECT_EQ(joined->answer().turn_user_id(), LUMI);
    practice::Obey(server, "rival 50");
    practice::Obey(server, end);
  }
  ASSERT_TRUE(test.RunUntil([&] { return told.size() == 4; }));
  EXPECT_THAT(told, ElementsAre("50", "won 7", "50", "terminated"));
}

TEST_F(FightServerTest, AtAColossusADollFightsWithTheNumbersItShows) {
  constexpr uint64_t GUARDIAN = 3000001;
  constexpr uint64_t SORCERESS = 3000002;
  constexpr uint64_t HEALER = 3000003;
  constexpr uint32_t WAND = 63;
  const auto colossi = Get<ColossusService>();
  const auto party = Get<PartyCombatService>();
  practice::Obey(server, "season still");
  server.Do([&] { server.Remembered<practice::Items>().Give(WAND, 1, {practice::Place::SLOT, 1, HEALER}); });
  EXPECT_EQ(Ask(colossi->SwapPartySlot(1, 2, LUMI))->result(), 0);
  std::vector<std::vector<int>> all;
  // What the doll's skills show, character and things together, has to be what it fights with. The
  // rows checked at the end are health, damage and healing; the healer fights with the wand given
  // above.
  for (const uint64_t doll : {GUARDIAN, SORCERESS, HEALER}) {
    Ask(colossi->UserDollSelect(doll));
    const auto told = Ask(colossi->GetDollSkills(LUMI, {doll}))->doll_skills(0).skills();
    EXPECT_EQ(Ask(party->PutJoinRequest(protocol::combat::COLOSSUS_COMBAT, {3}))->error_code(), 0);
    // Joining has to wait until the server is in this fight; the cancelling below frees it for the
    // next doll.
    ASSERT_TRUE(test.RunUntil([&] { return State().state() == protocol::main::COLOSSUS_COMBAT; }));
    const auto joined =
        Ask(As<AnswerToken<protocol::partycombat::ProtoJoinToCombatAns>>(party->JoinToCombat()));
    auto& numbers = all.emplace_back();
    for (const int number : {Referee::MAX_HEALTH, Referee::DAMAGE, Referee::HEALING}) {
      numbers.push_back(joined->answer().players(0).user_skills(number).absolute_value());
      EXPECT_EQ(numbers.back(),
                static_cast<int>(told.character().absolute(number) + told.items().absolute(number)));
    }
    practice::Obey(server, "fight cancelled");
  }
  EXPECT_THAT(all, ElementsAre(ElementsAre(175, 16, 4), ElementsAre(120, 14, 4), ElementsAre(120, 16, 8)));
}

TEST_F(FightServerTest, ATournamentThatWasCalledOffEndsWithItsFight) {
  const auto tournaments = Get<BlitzTournamentService>();
  int state = -1;
  tournaments->StateChangedEvent += [&](const auto& push) { state = push->current_state(); };
  practice::Obey(server, "pace 100");
  ASSERT_EQ(Ask(tournaments->JoinQueue(1))->error_code(), 0);
  ASSERT_TRUE(test.RunUntil([&] { return heard.size() && heard.back() == "jump"; }));
  Join();
  bool isTerminated = false;
  service->CombatTerminatedEvent += [&](const auto&) { isTerminated = true; };
  practice::Obey(server, "blitz");
  // The two pushes are awaited together, so their order doesn't matter. Afterwards the server no
  // longer tells of a tournament.
  ASSERT_TRUE(test.RunUntil([&] { return isTerminated && state == protocol::blitz_tournaments::CANCELED; }))
      << "he would fight on for a next round that never comes";
  EXPECT_FALSE(Ask(tournaments->GetTournamentInfo())->has_tournament_info());
}

}  // namespace
