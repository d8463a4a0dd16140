/*
 * Exercises game rules that work on protocol messages: converting prices and rewards, ordering
 * players, reading clan counters and deciding who is legendary, plus small collection and
 * build-info helpers. The tests build messages by hand and compare plain values; Amounts flattens
 * a ResourceSet so that one list checks five of its fields. The legendary test routes its lookups
 * through Rows, whose contents it changes between calls.
 */
#include <gmock/gmock.h>

#include <cmath>

#include "engine/io/Json.h"
#include "engine/testing/TestEngine.h"
#include "framework/Collections.h"
#include "framework/config/AppBuildInfo.h"
#include "framework/cost/MoneyUtils.h"
#include "framework/cost/ResourceRewardsUtils.h"
#include "framework/users/ClanInfoExt.h"
#include "framework/users/UserDataComparers.h"
#include "framework/users/UserDataExt.h"
#include "protocol/Common.pb.h"
#include "protocol/ConstsResources.pb.h"
#include "protocol/ConstsRewards.pb.h"
#include "protocol/DicIsles.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/ModRating.pb.h"

using namespace protocol::consts;
using testing::ElementsAre;

namespace {

// The order here gives the ElementsAre lists below their meaning: crystals first, then diamonds,
// energy, new resource and fragments.
std::vector<double> Amounts(const protocol::ResourceSet& set) {
  return {set.money_game(), set.money_real(), set.energy(), set.new_resource(), set.colossus_fragments()};
}

TEST(MoneyUtils, ScalesAndRounds) {
  // Crystals and diamonds count in hundredths: received amounts are divided by 100, sent ones
  // multiplied. Halves go to the even neighbour, so 250 gives 2.5 and then 2, while 350 gives 3.5
  // and then 4. Energy is rounded without scaling.
  for (const auto& [type, value, isSending, expected] :
       std::vector<std::tuple<Resources, double, bool, double>>{{CRYSTALS, 250, false, 2},
                                                                {CRYSTALS, 350, false, 4},
                                                                {CRYSTALS, -250, false, -2},
                                                                {DIAMONDS, 1.5, true, 150},
                                                                {ENERGY, 7.5, true, 8},
                                                                {ENERGY, 6.5, false, 6}}) {
    EXPECT_EQ(MoneyUtils::CalculateResource(type, value, isSending), expected);
  }
}

TEST(MoneyUtils, ReadsPrices) {
  // Keys 1 and 2 hold hundredths, so 500 becomes 5 and 199 becomes 1.99, rounded to 2. The other
  // three amounts pass unscaled. A missing key throws and isn't read as a price of zero.
  EXPECT_THAT(Amounts(MoneyUtils::ExtractSpellCost({{1, 500}, {2, 199}, {4, 7}, {6, 8}, {9, 3}})),
              ElementsAre(5, 2, 7, 8, 3));
  EXPECT_THROW(MoneyUtils::ExtractSpellCost({{1, 500}}), std::out_of_range);
  google::protobuf::RepeatedField<double> skills;
  for (const double value : {0.0, 0.0, 0.0, 700.0, 199.0, 0.0, 0.0, 0.0, std::nan(""), 0.0, 6.0}) {
    skills.Add(value);
  }
  // Position 3 holds 700 and position 4 holds 199. They give 7 and 1, because this method cuts
  // 1.99 off where ExtractSpellCost rounds it to 2. The 6 at position 10 arrives unscaled, and the
  // NaN doesn't reach the result.
  EXPECT_THAT(Amounts(MoneyUtils::ExtractArtifactCost(skills)), ElementsAre(7, 1, 0, 6, 0));
  // Four values are enough: the fifth amount becomes 0. The energy of 2.5 ends as 2.
  EXPECT_THAT(Amounts(MoneyUtils::ExtractResourceSetFromArray(std::vector<double>{100, 200, 2.5, 4})),
              ElementsAre(1, 2, 2, 4, 0));
  // Reward amounts are whole units already, so nothing is divided by 100.
  EXPECT_THAT(Amounts(MoneyUtils::ExtractResourceSetFromReward(std::vector<int64_t>{1, 2, 3, 4, 5})),
              ElementsAre(1, 2, 3, 4, 5));
  // An amount left out of Create is NaN, not 0. It has to be tested with isnan, as NaN equals
  // nothing, itself included.
  EXPECT_TRUE(std::isnan(MoneyUtils::Create(1, 2, 3).new_resource()));
}

TEST(ResourceRewardsUtils, MapsBothWays) {
  // Walks the enum by number, so each value between the two ends needs a reward type: the optional
  // is read without a check.
  for (int resource = CRYSTALS; resource <= COLOSSUS_FRAGMENTS; ++resource) {
    const auto reward = ResourceRewardsUtils::GetRewardTypes(static_cast<Resources>(resource));
    EXPECT_EQ(ResourceRewardsUtils::GetResources(*reward), static_cast<Resources>(resource));
  }
  EXPECT_EQ(ResourceRewardsUtils::GetRewardTypes(UNKNOWN_RESOURCE), std::nullopt);
  EXPECT_EQ(ResourceRewardsUtils::GetResources(ISLE_REWARD), std::nullopt);
}

TEST(UserDataComparers, SortByKeysInTurnAndKeepTies) {
  TestEngine engine;
  const auto user = [](const char* nick, uint32_t level, uint32_t cult) {
    protocol::UserInfo info;
    info.set_nick(nick);
    info.set_level(level);
    info.set_cult_id(cult);
    return info;
  };
  std::vector<protocol::UserInfo> users{user("b", 5, 2), user("é", 5, 1), user("f", 5, 1), user("B", 3, 9)};
  // Sorts the shared list in place, so each call starts from the order the previous one left. That
  // order matters wherever two users tie.
  const auto sorted = [&](const Ref<UserDataComparers::Comparer>& comparer) {
    SortGameData(users, *comparer, [](const protocol::UserInfo& info) { return &info; });
    std::string nicks;
    for (const auto& info : users) {
      nicks += info.nick();
    }
    return nicks;
  };
  // B has the lowest level. Among the three users of level 5, cult 1 comes before cult 2, which
  // puts b last.
  EXPECT_EQ(sorted(UserDataComparers::ByLevel()), "Béfb");
  // The accented letter sorts between b and f; by its bytes it would come after f.
  EXPECT_EQ(sorted(UserDataComparers::ByNick()), "bBéf");
  EXPECT_EQ(sorted(UserDataComparers::ByCult()), "éfbB");
  const auto byLevel = UserDataComparers::ByLevel();
  byLevel->IsDescending = true;
  // Descending turns the later keys round as well: b leads with cult 2, and f now precedes é
  // although the list held them the other way.
  EXPECT_EQ(sorted(byLevel), "bféB");
  // A null user compares as equal, so the comparer doesn't read through the pointer.
  EXPECT_EQ(byLevel->Compare(nullptr, &users[0]), 0);
  EXPECT_EQ(byLevel->Title(), "By level");
}

TEST(ClanInfoExt, ReadsZeroBeyondTheLists) {
  protocol::ClanInfo clan;
  EXPECT_EQ(ClanInfoExt::GetHonorRating(clan) + ClanInfoExt::GetLegendMembersNum(clan), 0u);
  EXPECT_EQ(ClanInfoExt::GetClanRating(clan, protocol::rating::UNKNOWN_CLAN_RATING_TYPE), 0);
  // Both lists get the same four numbers, so a result shows its source: 40 is the fourth entry, 20
  // the second, 30 the third, and 100 the sum.
  for (const int value : {10, 20, 30, 40}) {
    clan.add_total_ratings(value);
    clan.add_user_rank_counts(static_cast<uint32_t>(value));
  }
  EXPECT_EQ(ClanInfoExt::GetHonorRating(clan), 40u);
  EXPECT_EQ(ClanInfoExt::GetTotalMembersNum(clan), 100);
  EXPECT_EQ(ClanInfoExt::GetGeneralMembersNum(clan), 20);
  EXPECT_EQ(ClanInfoExt::GetLegendMembersNum(clan), 30);
}

// Answers the lookups of IsLegendaryUser from three rows that the test edits directly. The
// appearance row is found for any id, the medal only for 1, the isle for 7 or for its current
// owner. The pointers lead into this object, so it has to outlive their use.
struct Rows final : IUserRows {
  const protocol::dic::AprDic* FindApr(uint32_t) const override { return &apr; }
  const protocol::dic::MedalDic* FindMedal(uint32_t id) const override { return id == 1 ? &medal : nullptr; }
  const protocol::dic::IsleInfoDic* FindIsle(uint32_t id) const override { return id == 7 ? &isle : nullptr; }
  const protocol::dic::IsleInfoDic* FindIsleOfUser(uint64_t id) const override {
    return id == isle.owner_id() ? &isle : nullptr;
  }
  double IndividualMedalsCategoryId() const override { return 5; }

  protocol::dic::AprDic apr;
  protocol::dic::MedalDic medal;
  protocol::dic::IsleInfoDic isle;
};

TEST(UserDataExt, LegendaryByAppearanceMedalOrIsle) {
  const std::vector<uint32_t> medals{9, 1};
  protocol::UserInfo user;
  Rows rows;
  const auto isLegendary = [&] { return UserDataExt::IsLegendaryUser(user, medals, rows); };
  // The user id is still 0 and so is the owner id of the blank rows. FindIsleOfUser(0) therefore
  // finds an isle, yet this match must not make anyone legendary.
  EXPECT_FALSE(isLegendary());
  user.set_user_id(42);
  EXPECT_FALSE(isLegendary());

  rows.apr.set_owner_id(42);
  EXPECT_TRUE(isLegendary());
  // Each cause is cleared before the next is tried, so that a true result has one possible reason.
  rows.apr.Clear();

  // Medal 9 has no row and is passed over; medal 1 counts because its category equals
  // IndividualMedalsCategoryId.
  rows.medal.set_category_id(5);
  EXPECT_TRUE(isLegendary());
  EXPECT_FALSE(UserDataExt::IsLegendaryUser(user, {}, rows));
  rows.medal.Clear();

  // The player's own isle counts whatever it hides, others only if they hide skills.
  rows.isle.set_owner_id(42);
  EXPECT_TRUE(isLegendary());
  rows.isle.Clear();
  auto* reward = rows.medal.add_rewards();
  reward->set_reward_id(ISLE_REWARD);
  EXPECT_FALSE(isLegendary());
  // The reward's first parameter is the isle's id. Without it there is nothing to look up, and
  // with 7 the isle is found but doesn't hide skills yet.
  reward->add_params(7);
  EXPECT_FALSE(isLegendary());
  rows.isle.set_hides_skills(true);
  EXPECT_TRUE(isLegendary());
}

TEST(Collections, FindAndShow) {
  using Pair = std::pair<int, std::string>;
  const std::vector<Pair> list{{1, "a"}, {4, "b"}};
  EXPECT_EQ(BinarySearch(list, 4, &Pair::first)->second, "b");
  EXPECT_EQ(BinarySearch(list, 3, &Pair::first), nullptr);
  EXPECT_EQ(BinarySearch(list, 5, &Pair::first), nullptr);
  // The first one met, not the first in the list; one that isn't sorted hides some.
  const std::vector<Pair> doubled{{1, "a"}, {4, "b"}, {4, "c"}, {4, "d"}, {2, "e"}};
  // Five entries put the first probe on index 2, which is "c". A search for 2 probes there too,
  // turns left because 4 is greater, and so misses the entry at the end.
  EXPECT_EQ(BinarySearch(doubled, 4, &Pair::first)->second, "c");
  EXPECT_EQ(BinarySearch(doubled, 2, &Pair::first), nullptr);
  EXPECT_EQ(ToDebugString(list), "{1=a, 4=b}");
  EXPECT_EQ(ToDebugString(std::vector<Pair>()), "{}");
  const std::vector<int> none;
  EXPECT_THROW(GetRandom(none), std::out_of_range);
}

TEST(AppBuildInfo, OneLineForTheStart) {
  AppBuildInfo info;
  EXPECT_TRUE(FromJson(R"({"Version":"1.2.3"})", info));
  EXPECT_EQ(info.ToString(), "V: 1.2.3");
  info.AppVersionExtraInfo = "rc1";
  EXPECT_EQ(info.ToString(), "V: 1.2.3 | i: rc1");
  // A version that can't be parsed makes the whole read report failure.
  EXPECT_FALSE(FromJson(R"({"Version":"new"})", info));
}

}  // namespace
