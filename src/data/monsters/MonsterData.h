#pragma once

#include <string>
#include <vector>

#include "data/rewards/RewardData.h"
#include "data/tables/DictWrappers.h"

class BackTime;
class UserData;
namespace protocol {
class ArtikulStackSize;
class ResourceSet;
namespace dic {
class MonsterDic;
}
namespace world {
class MonsterInfo;
}
}  // namespace protocol

/// The place of a monster on an isle: the monster, or the time until it comes back.
class MonsterData final : public Object {
 public:
  using Artikuls = std::vector<protocol::ArtikulStackSize>;

  static Ref<MonsterData> Create(const protocol::world::MonsterInfo& monsterInfo,
                                 const IDictProvider& provider);
  /// A monster that drops these items; an empty place if there is no such monster.
  static Ref<MonsterData> Create(uint32_t monsterId, Artikuls artikuls, const IDictProvider& provider);
  MonsterData();
  ~MonsterData() override;

  bool HasMonster() const { return bool(_monsterDic); }
  /// For an empty place; none for a monster.
  const Ref<BackTime>& Backtime() const { return _backtime; }

  // Only for a monster.

  const Row<protocol::dic::MonsterDic>& MonsterDic() const { return _monsterDic; }
  const Ref<AprDicWrapper>& Apr() const { return _apr; }
  const protocol::ResourceSet& AttackPrice() const;
  const protocol::ResourceSet& KickPrice() const;
  std::string Title() const;
  std::string Description() const;
  uint32_t Level() const;

  /// By how many levels the monster is above the player.
  int32_t GetDifficulty(const UserData& user) const;
  /// In words, by the key of their text.
  std::string GetDifficultyLocaleKey(const UserData& user) const;
  static std::string GetDifficultyLocaleKey(int32_t difficulty);
  /// What the player gets for beating it.
  std::vector<RewardData> GetRewards(const UserData& user, const Dicts& dicts) const;
  /// Of that, only experience and rating points.
  std::vector<RewardData> GetFame(const UserData& user, const Dicts& dicts) const;

 private:
  Row<protocol::dic::MonsterDic> _monsterDic;
  Ref<AprDicWrapper> _apr;
  Ref<BackTime> _backtime;
  Artikuls _artikulRewards;
};
