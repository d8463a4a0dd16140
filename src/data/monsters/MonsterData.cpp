/*
 * Describes one monster place and works out what beating the monster brings. Create yields either
 * a monster with its static row and item drops or an empty place with a timer. GetRewards joins
 * the dropped items, the result of GetFame and the resources of the row, in this order; GetFame
 * depends on the player through the premium mark, the level difference and the battle account.
 * What reads the row needs HasMonster to be true.
 */
#include "data/monsters/MonsterData.h"

#include <cmath>

#include "data/cost/ResourceSetExt.h"
#include "data/player/UserData.h"
#include "data/rewards/RewardInfoExt.h"
#include "data/rows/DicPlayerExt.h"
#include "data/tables/DictExt.h"
#include "framework/Collections.h"
#include "framework/time/BackTime.h"
#include "protocol/Common.pb.h"
#include "protocol/Consts.pb.h"
#include "protocol/ConstsRewards.pb.h"
#include "protocol/DicItems.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/DicProfile.pb.h"
#include "protocol/ModWorld.pb.h"

using namespace protocol::consts;
using protocol::ResourceSet;
using protocol::dic::PointsForMonsterDic;

namespace {

constexpr uint32_t BATTLE_ACCOUNT_ID = 1;
/// Parameters of the rating reward, by `UserRatingIndexes`.
constexpr size_t RATINGS_COUNT = 11;

RewardData MakeReward(RewardTypes type, std::vector<int64_t> params) {
  RewardInfoDecorator info(type);
  info.Params = std::move(params);
  return RewardData(std::move(info));
}

RewardData MakeItemReward(const protocol::ArtikulStackSize& item, const Dicts& dicts) {
  const uint32_t artikulId = item.artikul_id();
  // UINT32_MAX is not looked up and ends as a plain artifact reward, like an id without a row.
  const auto artikul = artikulId == UINT32_MAX ? nullptr : DictExt::GetArtikul(dicts, artikulId);
  // The signed cast makes a limit with the upper bit set negative: 0xFFFFFFFF is -1, so not
  // stackable.
  const bool isStackable =
      artikul && static_cast<int32_t>(ValueAt(artikul->art_skills(), ART_SKILL_STACK_LIMIT)) > 0;
  // A stack size of 0 counts as one item.
  return isStackable ? MakeReward(STACKABLE_ARTIFACT_REWARD, {artikulId, std::max(item.stack_size(), 1u)})
                     : MakeReward(ARTIFACTS_REWARD, {artikulId});
}

/// The points that a win adds to one of the player's ratings.
uint64_t GetPoints(UserRatingIndexes rating, int32_t difficulty, const Dicts& dicts) {
  const auto pointsOf = [&](PointsForMonsterDic::HzTypes type) {
    const auto row = DictExt::GetPointPointsForMonsterDic(dicts, type);
    return row ? ValueAt(row->points(), rating) : 0;
  };
  // A monster below the player's level gives the same flat points, however far below it is.
  if (difficulty < 0) {
    return pointsOf(PointsForMonsterDic::LOWER_LEVEL);
  }
  // With 10 points for the same level and 2 for each level above, a difficulty of 3 gives 10 + 3 *
  // 2 = 16.
  return pointsOf(PointsForMonsterDic::SAME_LEVEL) +
         static_cast<uint64_t>(difficulty) * pointsOf(PointsForMonsterDic::DIFF_LEVEL);
}

}  // namespace

MonsterData::MonsterData() = default;
MonsterData::~MonsterData() = default;

Ref<MonsterData> MonsterData::Create(const protocol::world::MonsterInfo& monsterInfo,
                                     const IDictProvider& provider) {
  if (monsterInfo.monster_id()) {
    const auto& artikuls = monsterInfo.artikul_stack_sizes();
    return Create(monsterInfo.monster_id(), {artikuls.begin(), artikuls.end()}, provider);
  }
  auto place = Make<MonsterData>();
  // Milliseconds are rounded up to whole seconds, so 1200 gives 2 and the wait does not end early.
  place->_backtime = Make<BackTime>(std::ceil(static_cast<float>(monsterInfo.respawn_timer() / 1000.0)));
  return place;
}

Ref<MonsterData> MonsterData::Create(uint32_t monsterId, Artikuls artikuls, const IDictProvider& provider) {
  auto monster = Make<MonsterData>();
  monster->_monsterDic = DictExt::GetMonsterDic(provider.D(), monsterId);
  monster->_artikulRewards = std::move(artikuls);
  if (monster->HasMonster()) {
    monster->_apr = provider.WrappersStorage()->AprDicStorage->GetWrapper(monster->_monsterDic->apr_id());
  } else {
    DictExt::LogGetWarning(monsterId, "Monsters");
    // An unknown id leaves an empty place with no time left to wait, so Backtime is set as for
    // other empty places.
    monster->_backtime = Make<BackTime>(0.0f);
  }
  return monster;
}

const ResourceSet& MonsterData::AttackPrice() const { return _monsterDic->attack_price(); }
const ResourceSet& MonsterData::KickPrice() const { return _monsterDic->kick_price(); }
std::string MonsterData::Title() const { return MonsterDictExt::GetTitle(*_monsterDic); }
std::string MonsterData::Description() const { return MonsterDictExt::GetDescription(*_monsterDic); }
uint32_t MonsterData::Level() const { return _monsterDic->level(); }

int32_t MonsterData::GetDifficulty(const UserData& user) const {
  // The result is signed: a monster of level 5 against a player of level 8 gives -3.
  return static_cast<int32_t>(Level() - user.Level());
}

std::string MonsterData::GetDifficultyLocaleKey(const UserData& user) const {
  return GetDifficultyLocaleKey(GetDifficulty(user));
}

std::string MonsterData::GetDifficultyLocaleKey(int32_t difficulty) {
  // The limits are checked from below: up to -2 is weak, -1 to 1 equal, 2 strong, 3 and more
  // mortal.
  return difficulty < -1  ? "MONSTER_DIFFICULTY_KEY/WEAK"
         : difficulty < 2 ? "MONSTER_DIFFICULTY_KEY/EQUAL"
         : difficulty < 3 ? "MONSTER_DIFFICULTY_KEY/STRONG"
                          : "MONSTER_DIFFICULTY_KEY/MORTAL";
}

std::vector<RewardData> MonsterData::GetRewards(const UserData& user, const Dicts& dicts) const {
  std::vector<RewardData> rewards;
  for (const auto& item : _artikulRewards) {
    rewards.push_back(MakeItemReward(item, dicts));
  }
  std::ranges::copy(GetFame(user, dicts), std::back_inserter(rewards));
  if (!ResourceSetExt::IsZero(_monsterDic->resource_reward())) {
    rewards.push_back(
        RewardInfoExt::ToRewardData(ResourceSetExt::ToRewardInfo(_monsterDic->resource_reward())));
  }
  return rewards;
}

std::vector<RewardData> MonsterData::GetFame(const UserData& user, const Dicts& dicts) const {
  std::vector<RewardData> rewards;
  const bool isPremium = user.IsPremiumExp;
  // The premium mark picks the amount and the reward type together, so both have to change
  // together; an amount of 0 adds no reward.
  if (const uint32_t exp = isPremium ? _monsterDic->reward_premium_exp() : _monsterDic->reward_exp()) {
    rewards.push_back(MakeReward(isPremium ? PREMIUM_EXP_REWARD : EXP_REWARD, {exp}));
  }

  const uint64_t factor = user.Accounts()->TryGetAccount(BATTLE_ACCOUNT_ID)
                              ? DictExt::GetBattleAccountCoeffsDic(dicts)->rating()
                              : 1;
  // A parameter's position tells its rating, so the list has its full length and the ratings not
  // set below stay 0.
  std::vector<int64_t> points(RATINGS_COUNT);
  for (const UserRatingIndexes rating : {USER_WINS, HUNTER}) {
    points[static_cast<size_t>(rating)] =
        static_cast<uint32_t>(GetPoints(rating, GetDifficulty(user), dicts) * factor);
  }
  if (points[USER_WINS] || points[HUNTER]) {
    rewards.push_back(MakeReward(RATING_POINTS, std::move(points)));
  }
  return rewards;
}
