/*
 * Puts the practice server's clans to the test through the services the client uses, without any
 * window. Requests go through Ask(), while server.Do() reaches into the server's own state to
 * prepare a case or to compare it with what was answered. Covered are join requests, the golem's
 * strength and protection, the stages of a war, the league and the treasury. The war commands
 * build on each other: "war" comes before "war now".
 */
#include "net/services/ClansService.h"
#include "net/services/ClanWarsService.h"
#include "net/services/MagicTowerService.h"
#include "net/services/MainService.h"
#include "practice/clans/Clan.h"
#include "practice/combat/Fights.h"
#include "practice/player/Purse.h"
#include "protocol/Consts.pb.h"
#include "protocol/ModClans.pb.h"
#include "protocol/ModClanWar.pb.h"
#include "protocol/ModMain.pb.h"
#include "tests/net/PracticeGame.h"

using namespace protocol::clanWar;
using practice::OwnClan;
using practice::Referee;
using protocol::consts::BUILDING_GOLEM;

namespace {

class ClanServerTest : public PracticeGame {
 protected:
  // A clan's golem has a user id of its own: the base number for golems plus the clan's.
  static constexpr uint64_t GOLEM = practice::GOLEMS + practice::FIRST_CLAN;

  // Gives 0 if the answer holds no war.
  int WarState() {
    const auto answer = Ask(Get<ClanWarsService>()->GetActiveWarInfo());
    return answer->has_war_info() ? answer->war_info().war_info().war_state() : 0;
  }
};

TEST_F(ClanServerTest, WhoeverFoundsAClanIsAskedForAPlace) {
  // The player starts out in a clan and has to leave it before he founds another.
  practice::Obey(server, "expel");
  const auto clan = Ask(Get<ClansService>()->CreateClan("Lanterns", "", 0))->clan_id();
  const auto asking = [&] {
    protocol::clans::ProtoGetJoinRequestListCmd request;
    request.set_clan_id(clan);
    request.set_rating_type(protocol::rating::USER_WINS);
    request.set_rating_period(protocol::rating::ALL_TIME);
    // The largest number there is, so that no rating lies above it and the list leaves nobody out.
    request.set_last_rating_value(std::numeric_limits<uint32_t>::max());
    return Ask(Get<ClansService>()->GetJoinRequestList(request))->users();
  };
  ASSERT_EQ(asking().size(), 3);
  const uint64_t first = asking()[0].user_info().user_id();
  EXPECT_EQ(Ask(Get<ClansService>()->ApproveJoinRequest(clan, first))->error_code(), 0);
  // The founder and the one who was let in, who no longer asks for a place.
  EXPECT_EQ(Ask(Get<ClansService>()->GetMembersList(clan))->members_size(), 2);
  EXPECT_EQ(asking().size(), 2);
}

TEST_F(ClanServerTest, TheGolemFightsAsHisWindowSays) {
  int weaker = 0;
  for (uint32_t level = 1; level <= 3; ++level) {
    server.Do([&] { OwnClan(server)->buildings[BUILDING_GOLEM].level = level; });
    const auto shown = Ask(Get<MainService>()->GetUserSkills(GOLEM));
    // The window tells health in two parts, the golem's own and that of his items; a fighter
    // carries the sum.
    const int health = static_cast<int>(shown->character().absolute(Referee::MAX_HEALTH)) +
                       shown->items().absolute(Referee::MAX_HEALTH);
    EXPECT_GT(health, weaker) << level;
    // After the loop this is the health at level 3, which the golem in the real fight below must
    // have.
    weaker = health;
    server.Do([&] {
      const auto golem = practice::FighterOf(server, GOLEM);
      EXPECT_EQ(golem.info.user_skills(Referee::HEALTH).absolute_value(), health) << level;
    });
  }
  practice::Obey(server, "war");
  practice::Obey(server, "war now");
  const auto fight = Ask(Get<ClanWarsService>()->JoinCombatAsViewer(1));
  EXPECT_EQ(fight->error_code(), 0);
  server.Do([&] {
    const auto* golem = server.Remembered<practice::Fights>().Current()->Find(GOLEM);
    ASSERT_TRUE(golem);
    EXPECT_EQ(golem->info.user_skills(Referee::HEALTH).absolute_value(), weaker);
  });
}

TEST_F(ClanServerTest, NobodyGetsToAProtectedGolem) {
  // Spell 0 stands for the shield, which isn't cast but comes from taking the golem out. Any other
  // spell has to be owned by the clan before it can be used.
  const auto protect = [&](uint32_t spell) {
    if (!spell) {
      EXPECT_EQ(Ask(Get<ClanWarsService>()->TakeOutGolem())->error_code(), 0);
      return;
    }
    server.Do([&] { OwnClan(server)->spells[spell].level = 1; });
    EXPECT_EQ(Ask(Get<MagicTowerService>()->UseSpell(spell))->error_code(), 0);
  };
  // Clears both kinds of protection on the server at once, so it fits whichever protect() has set.
  const auto unprotect = [&] {
    server.Do([&] {
      OwnClan(server)->shield = {};
      OwnClan(server)->casts.clear();
    });
  };
  // Fills the treasury first, so that the spells don't fail for want of money.
  server.Do([&] {
    protocol::ResourceSet much;
    much.set_money_game(9000);
    Earn(OwnClan(server)->treasury, much);
  });
  // The shield, thick skin and fog; the choir only sings.
  for (const uint32_t spell : {0u, 21u, 22u}) {
    protect(spell);
    // A protected golem keeps a war from being declared at all.
    EXPECT_THROW(practice::Obey(server, "war"), std::exception) << spell;
    unprotect();
    practice::Obey(server, "war");
    practice::Obey(server, "war now");
    EXPECT_EQ(WarState(), WAR_STATE_ACTIVE) << spell;
    protect(spell);
    // Protection that comes during the fight throws the war back to its preparation, and it can't
    // be started again until the protection is gone.
    EXPECT_EQ(WarState(), WAR_STATE_PREPAIR) << spell;
    practice::Obey(server, "war now");
    EXPECT_EQ(WarState(), WAR_STATE_PREPAIR) << spell;
    unprotect();
    practice::Obey(server, "war now");
    EXPECT_EQ(WarState(), WAR_STATE_ACTIVE) << spell;
    // Closes this war, so that the next spell can begin with a new one.
    practice::Obey(server, "war paid");
  }
  practice::Obey(server, "war");
  practice::Obey(server, "war now");
  protect(23);
  // This spell protects nobody, so the fight goes on.
  EXPECT_EQ(WarState(), WAR_STATE_ACTIVE);
}

TEST_F(ClanServerTest, HonourLeadsIntoTheGoldenLeague) {
  const auto league = [&] {
    protocol::ClanLeagueInfo info;
    server.Do([&] { info = practice::TellClan(server, practice::FIRST_CLAN).league_info(); });
    return std::pair(info.league_id(), info.place_number());
  };
  EXPECT_EQ(league(), std::pair(1u, 5u));
  server.Do([&] { OwnClan(server)->EarnRating(protocol::rating::HONOR, 40); });
  EXPECT_EQ(league(), std::pair(1u, 2u));
  server.Do([&] { OwnClan(server)->EarnRating(protocol::rating::HONOR, 20); });
  // 40 honour led from the fifth place to the second, and 20 more lead out of the first league.
  EXPECT_EQ(league().first, 2u);
}

TEST_F(ClanServerTest, TheClansAccountAddsToWhatThePlayerPutsIn) {
  protocol::ResourceSet gift;
  gift.set_money_game(200);
  // Measures what reaches the treasury by reading it on the server before and after, so it doesn't
  // matter what was in it.
  const auto put = [&] {
    double before = 0;
    server.Do([&] { before = OwnClan(server)->treasury.Amounts().money_game(); });
    EXPECT_EQ(Ask(Get<ClansService>()->AddToTreasury(practice::FIRST_CLAN, gift))->error_code(), 0);
    double after = 0;
    server.Do([&] { after = OwnClan(server)->treasury.Amounts().money_game(); });
    return after - before;
  };
  EXPECT_EQ(put(), 200);
  constexpr uint32_t GOLDEN = 23;
  server.Do([&] { SetAccount(server, GOLDEN, std::chrono::hours(1)); });
  // The same gift of 200 now brings 240, a fifth more.
  EXPECT_EQ(put(), 240);
}

}  // namespace
