/*
 * Checks the data of a player and of the monsters a player fights: balance, level, skills, timed
 * accounts, and the rewards and difficulty of a fight. Each user is built from a protocol record
 * and then changed through setters, while the tests count the events this raises. The monster
 * tests join a user, a monster record and rows of tables, since a reward depends on all three.
 * Time is moved by the test engine, so accounts run out without waiting.
 */
#include <gmock/gmock.h>

#include <cmath>

#include "data/monsters/MonsterData.h"
#include "data/player/LegendaryUsers.h"
#include "data/player/UserData.h"
#include "engine/testing/TestEngine.h"
#include "framework/cost/MoneyUtils.h"
#include "framework/time/BackTime.h"
#include "protocol/ModMain.pb.h"
#include "protocol/ModWorld.pb.h"
#include "tests/data/GivenDicts.h"

using testing::ElementsAre;

namespace {

Ref<UserData> MakeUser(uint32_t level = 10) {
  const auto record = std::make_shared<protocol::UserInfo>();
  record->set_level(level);
  return Make<UserData>(record);
}

// Each pair is an account id and the time it has left, in milliseconds.
google::protobuf::RepeatedPtrField<protocol::AccountInfo> Accounts(
    std::initializer_list<std::pair<uint32_t, int64_t>> accounts) {
  google::protobuf::RepeatedPtrField<protocol::AccountInfo> records;
  for (const auto& [id, millis] : accounts) {
    auto& record = *records.Add();
    record.set_account_id(id);
    record.set_back_timer(millis);
  }
  return records;
}

TEST(UserData, TellsHowTheBalanceChanged) {
  const auto user = MakeUser();
  std::vector<protocol::ResourceSet> deltas;
  user->BalanceChangedEvent +=
      [&](const protocol::ResourceSet&, const protocol::ResourceSet& delta) { deltas.push_back(delta); };
  // The second 6 changes nothing and raises no event, so three calls give two deltas.
  for (const double crystals : {6, 6, 10}) {
    user->SetMoney(MoneyUtils::Create(0, crystals, 0, 0, 0));
  }
  ASSERT_EQ(deltas.size(), 2);
  // The first delta does not report the 6 crystals as a gain, and its onyxes are NaN, so a
  // listener has to cope with that. The second one is 10 - 6 = 4.
  EXPECT_EQ(deltas[0].money_game(), 0);
  EXPECT_TRUE(std::isnan(deltas[0].new_resource()));
  EXPECT_EQ(deltas[1].money_game(), 4);
}

TEST(UserData, ALookThatTheTablesLackMakesNobodyALegend) {
  TestEngine test;
  const auto user = MakeUser();
  // No row has this id, and the lookup has to answer false instead of throwing.
  user->UserInfo()->set_apr_id(77);
  EXPECT_FALSE(LegendaryUsers::Has(*user, GivenDicts::Read("aprs { apr_id: 1 }")));
}

TEST(UserData, GivesPremiumExperienceFromALevelOn) {
  const auto user = MakeUser();
  user->PremiumExpMinLevel = 20;
  int changes = 0;
  user->OnUserLevelChangedEvent += [&] { ++changes; };
  user->SetLevel(19);
  EXPECT_FALSE(user->IsPremiumExp);
  user->SetLevel(20);
  user->SetLevel(20);
  EXPECT_TRUE(user->IsPremiumExp);
  // Levels 19 and 20 count, and the repeated 20 does not. Replacing the whole record below also
  // raises the event and works out the premium flag anew.
  EXPECT_EQ(changes, 2);
  const auto record = std::make_shared<protocol::UserInfo>();
  record->set_level(5);
  user->SetUserInfo(record);
  EXPECT_FALSE(user->IsPremiumExp);
  EXPECT_EQ(changes, 3);
}

TEST(UserData, SumsSkillsOfAllSources) {
  TestEngine test;
  const auto user = MakeUser();
  protocol::main::ProtoSkillsChangedEvt skills;
  // Values are packed: the high bit marks a relative one, so 2147483658 is 10 percent. There are
  // no items in this message, and the total stays empty until they come.
  practice::ReadText(
      "character { absolute: [100, 10] relative: [2147483658, 0] } medals { absolute: [0, 0] }", "skills",
      skills);
  user->SetRawUserSkills(skills);
  EXPECT_EQ(user->SkillsData().TotalAbsoluteSkills().Count(), 0);

  // What the first message had is still known.
  protocol::main::ProtoSkillsChangedEvt items;
  practice::ReadText("items { absolute: [50, 2147483628] }", "skills", items);
  items.mutable_items()->set_absolute(1, 0x7FFFFFEC);  // -20
  user->SetRawUserSkills(items);
  // For skill 1 the character's 100 and the items' 50 make 150, 10 percent of that is 15, and the
  // total is 165. Skill 2 would be 10 - 20 = -10, but the total stops at 0.
  EXPECT_EQ(user->SkillsData().BonusAbsoluteSkills().Find(1)->AbsoluteValue, 15);
  EXPECT_EQ(user->SkillsData().TotalAbsoluteSkills().Find(1)->AbsoluteValue, 165);
  EXPECT_EQ(user->SkillsData().TotalAbsoluteSkills().Find(2)->AbsoluteValue, 0);
}

TEST(Accounts, EndByThemselves) {
  TestEngine test;
  const auto accounts = Make<AccountsStorage>();
  int changes = 0;
  accounts->AccountsChangedEvent += [&] { ++changes; };
  accounts->SetAccounts(Accounts({{1, 1500}, {2, 9000}}));
  test.Advance(1);
  // A list without account 1 does not end it: it runs on until its 1500 ms are over. Account 2
  // takes the new time, and the empty list further down removes it at once.
  accounts->SetAccounts(Accounts({{2, 5000}}));
  EXPECT_TRUE(accounts->TryGetAccount(1));
  test.Advance(0.5);
  EXPECT_FALSE(accounts->TryGetAccount(1));
  EXPECT_EQ(accounts->TryGetAccount(2)->BackTime()->OriginalValue(), 5);
  accounts->SetAccounts({});
  EXPECT_FALSE(accounts->TryGetAccount(2));
  EXPECT_EQ(changes, 2);
}

class Monsters : public testing::Test {
 protected:
  /// "kind: parameters" of each.
  std::vector<std::string> Rewards(const UserData& user, uint32_t monsterId) {
    protocol::world::MonsterInfo info;
    practice::ReadText(
        R"(artikul_stack_sizes { artikul_id: 5 } artikul_stack_sizes { artikul_id: 6 stack_size: 3 }
                          artikul_stack_sizes { artikul_id: 7 })",
        "a monster", info);
    info.set_monster_id(monsterId);
    std::vector<std::string> texts;
    for (const RewardData& reward : MonsterData::Create(info, *_dicts)->GetRewards(user, _dicts->D())) {
      std::string text = std::to_string(reward.RewardId()) + ":";
      for (const int64_t param : reward.RewardInfo()->Params) {
        text += " " + std::to_string(param);
      }
      texts.push_back(text);
    }
    return texts;
  }

  TestEngine _test;
  Ref<GivenDicts> _dicts = Make<GivenDicts>(R"(
      artikuls { artikul_id: 5 art_skills: [0, 0, 0, 0, 0, 0, 0, 9] }
      artikuls { artikul_id: 6 art_skills: [0, 0, 0, 0, 0, 0, 0, 9] }
      artikuls { artikul_id: 7 }
      monsters { monster_id: 1 level: 13 reward_exp: 50 resource_reward { money_game: 8 } }
      monsters { monster_id: 2 level: 9 reward_exp: 50 }
      points_for_monsters { hz_id: SAME_LEVEL points: [5, 0, 0, 2] }
      points_for_monsters { hz_id: DIFF_LEVEL points: [1, 0, 0, 1] }
      battle_account_coefs { rating: 2 })");
};

TEST_F(Monsters, RewardWhoBeatsThem) {
  const auto user = MakeUser();
  // The monster is 3 levels above the user, so the points are the SAME_LEVEL row plus 3 times the
  // DIFF_LEVEL row: 5 + 3 * 1 = 8 and 2 + 3 * 1 = 5. The last reward is the monster's own 8
  // crystals. Artifacts with skills come as kind 13 with a count, and the one without as kind 3.
  EXPECT_THAT(Rewards(*user, 1), ElementsAre("13: 5 1", "13: 6 3", "3: 7", "7: 50",
                                             "20: 8 0 0 5 0 0 0 0 0 0 0", "121: 8 0 0 0 0"));
  user->Accounts()->SetAccounts(Accounts({{1, 1000}}));
  // The rating of 2 doubles the points to 16 and 10 while an account is active.
  EXPECT_EQ(Rewards(*user, 1)[4], "20: 16 0 0 10 0 0 0 0 0 0 0");
  // Nothing for a weaker one, and no premium experience either.
  user->IsPremiumExp = true;
  EXPECT_THAT(Rewards(*user, 2), ElementsAre("13: 5 1", "13: 6 3", "3: 7"));
}

TEST_F(Monsters, AreAsStrongAsTheirLevel) {
  const std::pair<int, const char*> cases[] = {
      {-2, "WEAK"}, {-1, "EQUAL"}, {1, "EQUAL"}, {2, "STRONG"}, {3, "MORTAL"}};
  for (const auto& [difficulty, word] : cases) {
    EXPECT_EQ(MonsterData::GetDifficultyLocaleKey(difficulty), "MONSTER_DIFFICULTY_KEY/" + std::string(word));
  }
  // The difference is the monster's level minus the user's: 9 - 10 = -1.
  EXPECT_EQ(MonsterData::Create(2, {}, *_dicts)->GetDifficulty(*MakeUser(10)), -1);
}

TEST_F(Monsters, ComeBack) {
  protocol::world::MonsterInfo info;
  info.set_respawn_timer(1500);
  // 1500 ms come out as 2 whole seconds.
  EXPECT_EQ(MonsterData::Create(info, *_dicts)->Backtime()->Backtime(), 2);
  // An id that the tables lack still gives an object, which has to be asked whether there is a
  // monster behind it.
  EXPECT_FALSE(MonsterData::Create(404, {}, *_dicts)->HasMonster());
}

}  // namespace
