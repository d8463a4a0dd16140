/*
 * Checks that crystals and things owed to the player arrive whole even when purse, treasury or bag
 * are full. Most tests measure, fill everything up, act and measure again. Crystals adds up purse
 * and treasury, and Owned adds up the bag and the letters, so it does not matter which of them
 * paid or received. ClosedGameTest also keeps the game in a file and starts a second server from a
 * copy, to see what a player finds after closing the game in the middle of something.
 */
#include "net/services/BlitzTournamentService.h"
#include "net/services/ClanIsleService.h"
#include "net/services/ClansService.h"
#include "net/services/ColossusService.h"
#include "net/services/CombatService.h"
#include "net/services/CraftService.h"
#include "net/services/DuelService.h"
#include "net/services/EventsService.h"
#include "net/services/MagicTowerService.h"
#include "net/services/MainService.h"
#include "net/services/PartyCombatService.h"
#include "net/services/SchoolService.h"
#include "net/services/ServicesService.h"
#include "net/services/TournamentsService.h"
#include "net/services/WorldService.h"
#include "practice/clans/Clan.h"
#include "practice/combat/Fights.h"
#include "practice/items/Items.h"
#include "practice/items/Payments.h"
#include "practice/liveops/Letters.h"
#include "practice/player/Purse.h"
#include "protocol/Consts.pb.h"
#include "protocol/ConstsRewards.pb.h"
#include "protocol/ModBlitzTournament.pb.h"
#include "protocol/ModClanIsle.pb.h"
#include "protocol/ModClans.pb.h"
#include "protocol/ModColossus.pb.h"
#include "protocol/ModCombat.pb.h"
#include "protocol/ModCraft.pb.h"
#include "protocol/ModDuel.pb.h"
#include "protocol/ModEvents.pb.h"
#include "protocol/ModMagicTower.pb.h"
#include "protocol/ModMain.pb.h"
#include "protocol/ModPartyCombat.pb.h"
#include "protocol/ModSchool.pb.h"
#include "protocol/ModServices.pb.h"
#include "protocol/ModTournaments.pb.h"
#include "protocol/ModWorld.pb.h"
#include "tests/net/PracticeGame.h"

using practice::Items;
using practice::Place;

namespace {

/// What has been paid for comes whole, also if there is no room for it.
class PaidTest : public PracticeGame {
 protected:
  void Obey(const std::string& order) { practice::Obey(server, order); }
  /// Purse and treasury are at their limits.
  void FillPurses() {
    // The treasury is filled only if the player is in a clan at the moment. Whatever is paid in
    // after this goes beyond the limits.
    server.Do([&] {
      const auto fill = [](practice::Purse& purse) { purse.Set(practice::AsNews(purse.Limits())); };
      fill(server.Remembered<practice::Purse>());
      if (practice::Clan* clan = practice::OwnClan(server)) {
        fill(clan->treasury);
      }
    });
  }
  /// Of both together.
  double Crystals() {
    // Prices of the clan's buildings and spells need not come out of the player's own purse, so
    // looking at that alone could miss them.
    double crystals = 0;
    server.Do([&] {
      crystals = server.Remembered<practice::Purse>().Amounts().money_game();
      if (practice::Clan* clan = practice::OwnClan(server)) {
        crystals += clan->treasury.Amounts().money_game();
      }
    });
    return crystals;
  }
  /// Takes what lies in the newest letter.
  void OpenLetter() {
    // The number of the letter is read on the server, but the reward is claimed by the client's
    // own command, as a player would do it.
    uint64_t id = 0;
    server.Do([&] { id = server.Remembered<practice::Letters>().lastId; });
    Ask(Get<EventsService>()->GetEventReward(id));
  }
  /// How many things of a kind the player carries, or finds in letters.
  uint32_t Owned(uint32_t kind) {
    uint32_t count = 0;
    server.Do([&] {
      count = server.Remembered<Items>().Count(kind);
      for (const auto& [id, letter] : server.Remembered<practice::Letters>().all) {
        for (const auto& reward : letter.rewards()) {
          // For this kind of reward the first parameter is the kind of thing and the second is how
          // many. Other rewards are passed over before their parameters are read.
          const bool isThing = reward.reward_id() == protocol::consts::STACKABLE_ARTIFACT_REWARD;
          count += isThing && reward.params(0) == kind ? reward.params(1) : 0;
        }
      }
    });
    return count;
  }
  void JoinFight() {
    using protocol::combat::ProtoJoinToCombatAns;
    Ask(As<AnswerToken<ProtoJoinToCombatAns>>(Get<CombatService>()->JoinToCombat()));
  }
  void Stake(double crystals) {
    protocol::ResourceSet stake;
    stake.set_money_game(crystals);
    // The tests take for granted that the bet is accepted, so a refusal is reported here and not
    // later as a wrong sum.
    Ask(Get<TournamentsService>()->GetTournamentsList());
    EXPECT_EQ(Ask(Get<TournamentsService>()->AddBet(1, stake))->error_code(), 0);
  }
};

/// Somebody closes the game and begins it again.
class ClosedGameTest : public PaidTest {
 protected:
  // The file name is a member with an initializer, so it is set before this body runs. By then the
  // base class has already logged the player in.
  ClosedGameTest() { server.Keep(file); }
  /// What he has then, if he closes it now.
  double MoneyOfNextStart() {
    // Nothing is kept before the last order has been followed whole.
    Money();
    const auto closed = test.folder.path / "closed";
    // A test may look at the next start several times, so an earlier copy is overwritten. The copy
    // also keeps the second server away from the file of the running one.
    std::filesystem::copy_file(file, closed, std::filesystem::copy_options::overwrite_existing);
    // Declared before the server that reads from it, and therefore destroyed after it.
    practice::ContentServer tables{".", ""};
    practice::GameServer next;
    practice::ScriptPlayer(next, tables);
    // Here the file exists already, so the game is taken up from it.
    next.Keep(closed);
    // What breaks off is paid back behind that.
    next.Do([] {});
    double money = 0;
    // Nobody has logged into this second server, so the player whose purse is meant has to be
    // named.
    next.DoFor(practice::Hero::LUMI,
               [&] { money = next.Remembered<practice::Purse>().Amounts().money_game(); });
    return money;
  }

  const std::filesystem::path file = test.folder.path / "game";
};

TEST_F(PaidTest, WhatIsGivenUpIsPaidBackIntoAFullPurse) {
  using protocol::consts::BUILDING_CAVE;
  using protocol::consts::BUILDING_MAGIC_TOWER;
  const auto tournaments = Get<TournamentsService>();
  // Something that is paid for, the way to give it up, and the part of its price that must come
  // back.
  struct Case {
    const char* name;
    std::function<void()> begin;
    std::function<void()> giveUp;
    /// Of the price.
    double share;
  };
  // Half is returned for buildings, spells and the workshop, for the player's as for the clan's. A
  // place in a queue, a stake and the entry to a fight that is called off come back whole.
  const Case cases[] = {
      {"building", [&] { Ask(Get<WorldService>()->StartBuilding(BUILDING_CAVE)); },
       [&] { Ask(Get<WorldService>()->CancelBuilding(BUILDING_CAVE)); }, 0.5},
      {"spell", [&] { Ask(Get<SchoolService>()->StartLearnSpell(1)); },
       [&] { Ask(Get<SchoolService>()->CancelLearnSpell(1)); }, 0.5},
      {"workshop", [&] { Ask(Get<CraftService>()->StartCraft(2, 1)); },
       [&] { Ask(Get<CraftService>()->CancelCraft(1)); }, 0.5},
      {"the clan's building", [&] { Ask(Get<ClanIsleService>()->StartClanBuild(BUILDING_MAGIC_TOWER)); },
       [&] { Ask(Get<ClanIsleService>()->CancelClanBuilding(BUILDING_MAGIC_TOWER)); }, 0.5},
      {"the clan's spell", [&] { Ask(Get<MagicTowerService>()->StartLearnSpell(21)); },
       [&] { Ask(Get<MagicTowerService>()->CancelLearnSpell(21)); }, 0.5},
      {"quick tournament", [&] { Ask(Get<BlitzTournamentService>()->JoinQueue(1)); },
       [&] { Ask(Get<BlitzTournamentService>()->LeaveQueue()); }, 1},
      {"gladiator's stake", [&] { Stake(300); }, [&] { Ask(tournaments->LeaveTournament()); }, 1},
      {"colossus",
       [&] {
         Ask(Get<ColossusService>()->SwapPartySlot(1, 2, practice::Hero::LUMI));
         Ask(Get<PartyCombatService>()->PutJoinRequest(protocol::combat::COLOSSUS_COMBAT, {1}));
       },
       [&] { Obey("fight cancelled"); }, 1},
      {"cup called off in a battle",
       [&] {
         Stake(300);
         Obey("stakes");
         Obey("stakes");
       },
       [&] { Obey("gladiators"); }, 1},
  };
  // The price is measured and not written down. A stake of 300 with a share of 1 must lead from
  // full to full + 300, and a price of 25 with a share of 0.5 to full + 12, because halves are
  // rounded down.
  const auto comesBack = [&](const Case& test) {
    SCOPED_TRACE(test.name);
    const double before = Crystals();
    test.begin();
    const double price = before - Crystals();
    EXPECT_GT(price, 0);
    // Comes after the price was measured and before anything is given up, so the refund meets
    // purses without any room.
    FillPurses();
    const double full = Crystals();
    test.giveUp();
    EXPECT_EQ(Crystals(), full + std::floor(price * test.share));
  };
  std::ranges::for_each(cases, comesBack);

  // The last case needs a player without a clan, while cases before it build and learn for the
  // clan. So it runs after all the others.
  Obey("expel");
  const auto ask = [&] {
    uint64_t clan = practice::FIRST_CLAN;
    // Starts with the clan behind the first one and goes on until a request is accepted. Clans
    // that refuse are passed over, and the assertion ends the search at the last clan.
    while (Ask(Get<ClansService>()->PutRequestForJoin(++clan))->error_code() != 0) {
      ASSERT_LT(clan, practice::LAST_CLAN);
    }
  };
  comesBack({"request to a clan", ask, [&] { Ask(Get<ClansService>()->CancelRequestForJoin()); }, 1});
}

TEST_F(PaidTest, WhatIsBoughtOrSoldComesWholeIntoAFullPurse) {
  const auto buy = [&](uint32_t option) {
    EXPECT_EQ(Ask(Get<ServicesService>()->DoExchange(option))->error_code(), 0);
  };
  double worth = 0;
  server.Do([&] {
    // The price is read before the cloak is sold, because afterwards the slot no longer holds it.
    worth = server.Remembered<Items>().Find({Place::SLOT, 69})->info.sell_price().money_game();
  });
  struct Case {
    const char* name;
    std::function<void()> act;
    double crystals;
  };
  const Case cases[] = {
      {"a bag of crystals: 4 500 + 1 500", [&] { buy(105); }, 6000},
      {"a special offer, now that each purchase is doubled",
       [&] {
         buy(151);
         // The purchase comes by letter, and Crystals does not look into letters. The sum is right
         // only after this one was opened.
         OpenLetter();
       },
       3000},
      {"a cloak", [&] { Ask(Get<MainService>()->SellArtifact(69)); }, worth},
  };
  for (const auto& [name, act, crystals] : cases) {
    SCOPED_TRACE(name);
    // Filled anew for each case, since the one before has gone beyond the limits.
    FillPurses();
    const double full = Crystals();
    act();
    EXPECT_EQ(Crystals(), full + crystals);
  }
}

TEST_F(PaidTest, WhoHasBoughtALotEarnsAllTheSame) {
  // Newcomers have the smallest purses.
  server.Do([&] { server.Remembered<practice::Hero>().info.set_level(1); });
  Obey("purse money_real: 7500");
  // Buys until the bank refuses, so the purse ends with as much as these diamonds can bring.
  while (Ask(Get<ServicesService>()->DoExchange(106))->error_code() == 0) {
  }
  EXPECT_EQ(Ask(Get<WorldService>()->AttackMonster(practice::Hero::LUMI))->error_code(), 0);
  JoinFight();
  const double before = Money();
  Obey("fight won");
  // The prize must be added although the purchases may have carried the purse far beyond what a
  // newcomer's holds.
  EXPECT_GT(Money(), before);
}

TEST_F(ClosedGameTest, AStakeDoesNotComeBackBesideThePrize) {
  const auto cup = Get<TournamentsService>();
  int state = 0;
  // Follows the cup from state to state. The end of each case waits for this variable.
  cup->StateChangedEvent += [&](const auto& push) { state = push->state_info().current_state(); };
  const auto fight = [&] {
    Obey("stakes");
    Obey("stakes");
    JoinFight();
  };
  // Here the player does not fight. He stakes on one of the fighters between the two orders that
  // move the cup on, and then watches that fighter's battle.
  const auto bet = [&] {
    Obey("stakes");
    const auto list = Ask(cup->GetTournamentsList());
    const uint64_t chosen = list->tournament_list(0).state_info().fighters(0).user_info().user_id();
    Ask(cup->SetBet(1, chosen));
    Obey("stakes");
    Ask(cup->BrowseCombat(chosen));
  };
  struct Case {
    const char* name;
    double stake;
    std::function<void()> begin;
  };
  // The first two differ in whether the prize exceeds the stake. The third wins as a spectator.
  const Case cases[] = {{"wins more than he has staked", 300, fight},
                        {"wins less", 9000, fight},
                        {"has bet on the winner", 150, bet}};
  for (const auto& [name, stake, begin] : cases) {
    SCOPED_TRACE(name);
    const double before = Money();
    Stake(stake);
    begin();
    Obey("fight won");
    const double closed = Money();
    EXPECT_GT(closed, before - stake);
    // The next start pays back what is missing to the old sum, but not the stake on top of the
    // prize. Say he had 10000, staked 9000 and won 2000: he closes with 3000 and finds 10000, not
    // 12000. Had he closed with more than 10000, he would keep just that.
    EXPECT_EQ(MoneyOfNextStart(), std::max(before, closed));
    // The same if it is called off. The next one comes at once.
    Obey("pace 100");
    // Calls the cup off in the running game, which must give the same sum as the next start did.
    // The faster pace lasts only for this step.
    Obey("gladiators");
    Obey("pace 1");
    EXPECT_EQ(Money(), std::max(before, closed));
    // The next case can stake only when bets are being collected again.
    EXPECT_TRUE(test.RunUntil([&] { return state == protocol::tournaments::COLLECT_BETS; }));
  }
}

TEST_F(ClosedGameTest, ADuelThatBreaksOffIsPaidBack) {
  constexpr uint64_t RIVAL = 26;
  bool isCalled = false;
  // A duel does not begin with the answer to the attack. The server calls the player to it later,
  // and he must not join before that.
  Get<CombatService>()->JumpToCombatEvent += [&](const auto&) { isCalled = true; };
  const double before = Money();
  Obey("pace 100");
  EXPECT_EQ(Ask(Get<DuelService>()->Attack(RIVAL, 1))->error_code(), 0);
  EXPECT_LT(Money(), before);
  ASSERT_TRUE(test.RunUntil([&] { return isCalled; }));
  JoinFight();
  // The duel is still open in the copied file, so the next start returns its price. After the
  // defeat below nothing is returned any more.
  EXPECT_EQ(MoneyOfNextStart(), before);
  Obey("fight lost");
  EXPECT_LT(MoneyOfNextStart(), before);
}

TEST_F(PaidTest, ThingsThatFindNoRoomComeByLetter) {
  constexpr Place DROP{Place::DROP, protocol::main::DEFAULT_DROP};
  // Hands over an option directly on the server, without anybody buying it. So the delivery is
  // tested apart from the payment.
  const auto deliver = [&](uint32_t option) {
    server.Do([&] {
      protocol::services::OptionEntry entry;
      entry.set_option_id(option);
      practice::Deliver(server, entry);
    });
  };
  // Puts the thing into the drop. The question for the player's artifacts is what makes the server
  // find a place for it.
  const auto win = [&](uint32_t kind) {
    server.Do([&] { server.Remembered<Items>().Give(kind, 1, DROP); });
    // As the next login does.
    Ask(Get<MainService>()->GetUserArtifacts(practice::Hero::LUMI));
  };
  struct Case {
    const char* name;
    std::function<void()> act;
    uint32_t kind;
    uint32_t count;
  };
  const Case cases[] = {
      {"parts of five chests, one of which fits on its pile",
       [&] { Ask(Get<CraftService>()->DismantleArtifact(58, false, true, 0)); }, 33, 5},
      {"from the guild", [&] { deliver(124); }, 27, 1},
      {"of the endless list", [&] { deliver(142); }, 51, 3},
      {"of an offer that has ended meanwhile",
       [&] {
         // The offer is ended before its delivery, so what was paid for must not depend on the
         // offer still running.
         Obey("offer 153 0");
         deliver(153);
       },
       24, 1},
      {"parcel", [&] { Ask(Get<ServicesService>()->DoExchange(162)); }, 28, 1},
      {"loot", [&] { win(22); }, 22, 1},
      {"loot that lies there as the next fight begins",
       [&] {
         // Nothing is asked about the artifacts here: the attack itself has to clear the old loot
         // out of the drop.
         server.Do([&] { server.Remembered<Items>().Give(22, 1, DROP); });
         Ask(Get<WorldService>()->AttackMonster(practice::Hero::LUMI));
       },
       22, 1},
  };
  // Has to come before the bag is filled. A pile of 98 leaves room for one more, so of the five
  // parts one goes onto the pile and four into a letter. Owned counts both.
  server.Do([&] { server.Remembered<Items>().Give(33, 98); });
  Obey("fill");
  for (const auto& [name, act, kind, count] : cases) {
    SCOPED_TRACE(name);
    // Measured anew for each case, because the letters of earlier cases stay and two cases bring
    // the same kind.
    const uint32_t before = Owned(kind);
    act();
    EXPECT_EQ(Owned(kind), before + count);
  }
}

TEST_F(PaidTest, LootFillsThePilesThatAreThere) {
  const auto slots = [&] {
    size_t count = 0;
    server.Do([&] { count = server.Remembered<Items>().All(Place::SLOT).size(); });
    return count;
  };
  const size_t before = slots();
  const uint32_t potions = Owned(5);
  // These two go into the drop and not into the bag, so that taking them out has to look for a
  // place.
  server.Do([&] { server.Remembered<Items>().Give(5, 2, {Place::DROP, protocol::main::DEFAULT_DROP}); });
  Ask(Get<MainService>()->TakeAllDrop(protocol::main::DEFAULT_DROP));
  EXPECT_EQ(Owned(5), potions + 2);
  // No new slot is taken, so both potions must have gone onto a pile that was there before.
  EXPECT_EQ(slots(), before);
}

}  // namespace
