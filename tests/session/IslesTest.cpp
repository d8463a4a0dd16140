/*
 * Checks the data objects behind the isles: the chain of isles that lie ahead, a clan's cults and
 * passing restrictions, and a building's prices and level texts. Clans and buildings are made from
 * a server message and static rows, both given as text, and their answers combine the two. The
 * expected numbers follow from those rows, so a change to one calls for working out the other
 * again.
 */
#include <gmock/gmock.h>

#include "data/clans/ClanData.h"
#include "data/player/UserData.h"
#include "framework/time/BackTime.h"
#include "protocol/Common.pb.h"
#include "protocol/Consts.pb.h"
#include "protocol/DicIsles.pb.h"
#include "session/isles/ClanBuildingData.h"
#include "session/isles/IsleHeap.h"
#include "session/isles/UserBuildingData.h"
#include "tests/data/GivenDicts.h"
#include "tests/protocol/Read.h"
#include "tests/resources/Bundles.h"

using world::ClanData;

namespace {

struct IslesTest : testing::Test {
  ResourcesEngine test;
};

// The heap finds its items by Id, which here is the letter's own code.
struct Letter final : Object {
  explicit Letter(char letter) : letter(letter) {}
  uint64_t Id() const { return static_cast<uint64_t>(letter); }
  char letter;
};

TEST_F(IslesTest, WhatLiesAheadInAChain) {
  const auto heap = Make<world::IsleHeap<Letter>>();
  const auto stranger = Make<Letter>('X');
  EXPECT_FALSE(heap->GetNextIsle(stranger, 1));
  EXPECT_TRUE(heap->IsHeapNeedUpdate(stranger));
  for (const char letter : std::string("ABCDE")) {
    heap->AddToHeap(Make<Letter>(letter));
  }
  const auto next = [&](char from, int depth) {
    const auto isle = heap->GetIsle(static_cast<uint64_t>(from));
    // A letter that isn't in the heap stands for the stranger, and '-' for no isle found.
    const auto found = heap->GetNextIsle(isle ? isle : stranger, depth);
    return found ? found->letter : '-';
  };
  EXPECT_EQ(next('B', 0), 'B');
  EXPECT_EQ(next('B', 1), 'C');
  // From A, two steps give C, but from B they give nothing, although D is in the heap.
  EXPECT_EQ(next('A', 2), 'C');
  EXPECT_EQ(next('B', 2), '-') << "only one follows it";
  EXPECT_EQ(next('E', 1), '-');
  // For an isle outside the chain, the next one is the chain's first.
  EXPECT_EQ(next('X', 1), 'A');

  heap->HeapLimit = 3;
  EXPECT_FALSE(heap->IsHeapNeedUpdate(heap->List[0]));
  // Four isles follow A and three follow B, so with a limit of 3 more are wanted as soon as no
  // more than three lie ahead.
  EXPECT_TRUE(heap->IsHeapNeedUpdate(heap->List[1]));
}

TEST_F(IslesTest, ClansAndTheirCults) {
  const auto rows = GivenDicts::Read(
      "clan_cults { clan_cult_id: 4 } clan_cults { clan_cult_id: 101 } "
      "clan_cults { clan_cult_id: 102 }");
  const struct {
    const char* clan;
    uint32_t clanCult;
    std::vector<uint32_t> cults;
  } cases[] = {
      {"cult_id: 2 flags: 1", 101, {1, 2, 3}},
      {"cult_id: 5 flags: 1", 102, {4, 5, 6}},
      {"cult_id: 4", 4, {4}},
  };
  for (const auto& each : cases) {
    const auto clan = ClanData::Create(Read<protocol::ClanInfo>(each.clan), rows);
    EXPECT_EQ(clan->ClanCultDic()->clan_cult_id(), each.clanCult);
    std::vector<uint32_t> cults;
    // Tries each cult from 1 to 6, so one too many shows as well as one missing.
    for (uint32_t cult = 1; cult <= 6; ++cult) {
      if (clan->ContainsCult(cult)) {
        cults.push_back(cult);
      }
    }
    EXPECT_EQ(cults, each.cults);
  }
}

TEST_F(IslesTest, AClansCursesPass) {
  const auto clan = ClanData::Create(
      Read<protocol::ClanInfo>("restrictions { restriction_id: 1 backtimer: 1000 } "
                               "restrictions { restriction_id: 2 backtimer: 60000 }"),
      GivenDicts::Read("clan_restrictions { restriction_id: 1 } clan_restrictions { restriction_id: 2 }"));
  EXPECT_EQ(clan->Restrictions().size(), 2u);
  // No message comes in between: the 1000 ms restriction drops out by time alone, and the other
  // has 60 - 2 = 58 seconds left.
  test.Advance(2);
  ASSERT_EQ(clan->Restrictions().size(), 1u);
  EXPECT_NEAR(clan->Restrictions()[0].BackTime->Backtime(), 58, 0.5);
}

TEST_F(IslesTest, WhatABuildingCosts) {
  const auto rows = GivenDicts::Read(R"(
      parameters { name: "user_buildings_build_price_coef" value: "2" }
      parameters { name: "money_real_to_time_rate" value: "60000" }
      user_building_levels { type_id: 3 level: 1 requirement_id: 7 }
      user_building_levels { type_id: 3 level: 3 requirement_id: 7 upgrade_time: 5000 }
      requirements { requirement_id: 7 price { money_game: 101 } })");
  const struct {
    const char* building;
    double price;
  } cases[] = {
      {"type: 3 level: 2 upgrade_timer: 90500 build_price_coeff: 1.5", 151},
      {"type: 3 level: 2 build_price_coeff: 1.5", 202},
      {"type: 3 level: 0 upgrade_timer: 90500 build_price_coeff: 1.5", 202},
  };
  for (const auto& each : cases) {
    const auto info = "building_info { " + std::string(each.building) + " }";
    const auto shop = world::UserBuildingData::Create(Read<protocol::UserBuildingInfo>(info), rows);
    EXPECT_EQ(shop->BuildPrice()->money_game(), each.price) << each.building;
  }

  const auto shop = world::UserBuildingData::Create(
      Read<protocol::UserBuildingInfo>("building_info { type: 3 level: 2 upgrade_timer: 90500 }"), rows);
  // 90500 / 60000 is about 1.51, charged as 2.
  EXPECT_EQ(shop->AcceleratePrice()->money_real(), 2);
  // Taken from the row of level 3, the next one, not from the current level.
  EXPECT_EQ(shop->UpgradeTime(), 5000u);
  shop->SetUpgradeTimer(0);
  // With no time left there is nothing to speed up, so there is no price at all, rather than one
  // of zero.
  EXPECT_FALSE(shop->AcceleratePrice());
  shop->SetLevel(3);
  // No row follows level 3, so the building can't be raised and has no build price either.
  EXPECT_TRUE(shop->IsMaxLevel());
  EXPECT_FALSE(shop->BuildPrice());
}

TEST_F(IslesTest, WhatALevelBrings) {
  const auto rows = GivenDicts::Read(
      "arena_levels { level: 2 tournament_prize_coef: 0.07 } "
      "tree_levels { level: 2 max_energy: 1200 }");
  const auto tellsOf = [&](int type, const std::string& tag) {
    const auto info = "building_info { type: " + std::to_string(type) + " }";
    const auto building = world::UserBuildingData::Create(Read<protocol::UserBuildingInfo>(info), rows);
    return building->GetReplacementsForLevel(2, rows)[tag];
  };
  // The share 0.07 is shown as a percentage.
  EXPECT_EQ(tellsOf(protocol::consts::BUILDING_ARENA, "tournament_prize_coef"), "7%");
  // Thousands are set apart by a no-break space, so an ordinary space would not match.
  EXPECT_EQ(tellsOf(protocol::consts::BUILDING_TREE, "energy_regen_limit"), "1\u00A0200");
}

}  // namespace
