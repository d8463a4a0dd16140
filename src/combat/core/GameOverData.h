#pragma once

#include "data/rewards/RewardData.h"

class CombatPlayer;
namespace protocol::combat {
enum CombatTypes : int;
class PlayerProfit;
}  // namespace protocol::combat

/// What the player has gained by a fight.
struct PlayerProfitData {
  /// In the order in which they are shown; without a gain, none.
  std::vector<RewardData> ToRewards() const;

  Shared<const protocol::combat::PlayerProfit> Data;
};

/// How a fight has ended.
class GameOverData : public Object {
 public:
  bool IsWin = false;
  uint64_t OpponentId = 0;
  /// None if the server names somebody who isn't there.
  Ref<CombatPlayer> LoosePlayer;
  protocol::combat::CombatTypes CombatType{};
  PlayerProfitData PlayerProfit;
};
