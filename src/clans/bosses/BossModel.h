#pragma once

#include <map>

#include "clans/bosses/BossInstance.h"

class IGame;
class MonsterData;

namespace boss {

/// All bosses that the server has named since the game began.
class BossModel final : public AbstractModel {
 public:
  BossModel(Ref<IGame> game, Ref<UserData> user);

  const Ref<IGame>& Game() const { return _game; }
  const std::map<int64_t, Ref<BossInstance>>& Storage() const { return _storage; }
  /// None if he isn't known.
  Ref<BossInstance> GetBoss(int64_t id) const;
  /// That of the isle where the player was last. None without one.
  Ref<BossInstance> CurrentInstance() const { return GetBoss(CurrentInstanceId); }
  /// Invitations and rewards to be shared out, of all bosses.
  int32_t TotalNotificationNum() const;

  /// The one who is there already stays. None if the static data lack him.
  Ref<BossInstance> AddBoss(const Shared<protocol::boss::InstanceInfo>& info);
  void RemoveBoss(const Ref<BossInstance>& instance);

  void Dispose() override;

  /// 0: none.
  int64_t CurrentInstanceId = 0;
  /// None unless somebody has called a boss to this isle.
  Ref<BossCreateRequestData> CurrentCreateRequest;
  /// The last one who has attacked the player.
  Ref<MonsterData> CurrentMinion;

 private:
  Ref<IGame> _game;
  std::map<int64_t, Ref<BossInstance>> _storage;
};

}  // namespace boss
