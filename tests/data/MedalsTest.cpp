/*
 * Checks how medal rows are joined into chains, how a player's medal moves through the ranks of
 * its chain, and how a collection climbs to its last rank. The tests share one set of rows, from
 * which the groups and the collection factory are built. Ranks come from the rows and need not be
 * consecutive, while medals are added and removed by medal id.
 */
#include <gtest/gtest.h>

#include "data/collections/CollectionData.h"
#include "data/medals/MedalData.h"
#include "engine/testing/TestEngine.h"
#include "framework/time/BackTime.h"
#include "protocol/ModMain.pb.h"
#include "tests/data/GivenDicts.h"

namespace {

/// Medal 1 is the highest rank, and medal 3 claims one that is taken.
constexpr const char* ROWS = R"(
  medal_types { type_id: 1 visible: true }
  medal_categories { category_id: 1 visible: true }
  medals { medal_id: 1 type_id: 1 category_id: 1 chain_id: 7 rank_id: 30 flags: 1 }
  medals { medal_id: 2 type_id: 1 category_id: 1 chain_id: 7 rank_id: 10 }
  medals { medal_id: 3 type_id: 1 category_id: 1 chain_id: 7 rank_id: 10 flags: 1 }
  medals { medal_id: 4 type_id: 1 category_id: 1 chain_id: 7 rank_id: 20 }
  medals { medal_id: 9 type_id: 1 category_id: 1 rank_id: 1 }
  collections { collection_id: 5 }
  collection_ranks { collection_id: 5 rank: 1 requirement_id: 11 }
  collection_ranks { collection_id: 5 rank: 2 requirement_id: 12 }
)";

// With a backtimer of 0 the medal ends up with no Backtime.
Shared<protocol::main::MedalInfo> Info(uint32_t medalId, uint64_t backtimer = 0) {
  const auto info = std::make_shared<protocol::main::MedalInfo>();
  info->set_medal_id(medalId);
  info->set_backtimer(backtimer);
  return info;
}

TEST(Medals, OfOneChainAreOneMedal) {
  const auto dicts = Make<GivenDicts>(ROWS);
  const MedalDicGroupStorage groups(*dicts);
  // Medals 1, 2 and 4 form chain 7, and medal 9, which names no chain, is a group of its own.
  ASSERT_EQ(groups.MedalDicGroups().size(), 2u);
  const auto chain = groups.GetGroup(1);
  EXPECT_EQ(chain, groups.GetGroup(4));
  EXPECT_EQ(chain->FirstRank(), 10u);
  EXPECT_EQ(chain->GetMedalDicByRank(10)->Id(), 2u);
  EXPECT_FALSE(groups.GetGroup(3)) << "Its rank was taken";
  EXPECT_TRUE(chain->IsVisible()) << "The last row decides";
  // Takes a medal id, not a rank: medal 2 has rank 10, but the highest rank of its chain is 30.
  EXPECT_EQ(groups.GetMaxRank(2), 30u);
  EXPECT_FALSE(groups.IsMedalHasRanks(9));
  EXPECT_FALSE(groups.IsMedalHasRanks(77)) << "Unknown";
}

TEST(Medals, KnowTheNextRank) {
  TestEngine test;
  const auto dicts = Make<GivenDicts>(ROWS);
  const MedalDicGroupStorage groups(*dicts);
  const auto medal = MedalData::Create(groups.GetGroup(2));
  const auto expectRanks = [&](uint32_t current, uint32_t next) {
    EXPECT_EQ(medal->CurrentRank(), current);
    EXPECT_EQ(medal->NextRank(), next);
    EXPECT_EQ(static_cast<bool>(medal->NextMedal()), next != 0);
  };
  expectRanks(0, 10);
  medal->AddMedalInfo(Info(4, 5000));
  expectRanks(20, 30);
  EXPECT_TRUE(medal->Backtime());
  // The lower rank arrives later. It does not pull the current rank down from 20, yet it replaces
  // the time.
  medal->AddMedalInfo(Info(2));
  expectRanks(20, 30);
  EXPECT_FALSE(medal->Backtime()) << "It belongs to the latest one";
  medal->AddMedalInfo(Info(1));
  expectRanks(30, 0);
  // With medals 1 and 4 gone, medal 2 is what remains, so the rank falls back to 10.
  medal->RemoveMedalById(1);
  medal->RemoveMedalById(4);
  expectRanks(10, 20);
}

TEST(Collections, StopAtTheirLastRank) {
  const auto dicts = Make<GivenDicts>(ROWS);
  const CollectionDataFactory factory(dicts->D());
  const auto collection = factory.Create(PartOf(dicts->D(), dicts->D()->collections(0)));
  EXPECT_EQ(collection->NextRank(), 1u);
  collection->IncreaseRank();
  // At rank 1 this gives the row of rank 2, the one to be reached next.
  EXPECT_EQ(collection->CurrentCollectionRanksDic()->requirement_id(), 12u);
  // 9 lies beyond the two ranks in the rows, and the rank still ends at 2.
  collection->SetRank(9);
  collection->IncreaseRank();
  EXPECT_EQ(collection->CurrentRank(), 2u);
  EXPECT_TRUE(collection->IsMaxLevel());
  EXPECT_FALSE(collection->NextMedalDic()) << "The tables have none";
}

}  // namespace
