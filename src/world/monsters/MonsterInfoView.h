#pragma once

#include "data/tables/Row.h"
#include "engine/ui/Text.h"
#include "ui/assets/GameAssetView.h"
#include "ui/elements/LevelCounter.h"
#include "ui/states/ButtonWithCost.h"
#include "views/rewards/AbstractRewardsRender.h"

class BattleAccount;
class MonsterData;
class Payer;
class UserData;

namespace world {

/// A monster that can be met here: what it is and brings, and the two ways to be rid of it.
class MonsterInfoView final : public Component {
 public:
  /// `user` fights it.
  void SetMonster(const MonsterData& monster, const UserData& user, const Dicts& dicts);
  void SetPrices(const MonsterData& monster, const BattleAccount& account, const Ref<Payer>& payer);

  ButtonWithCost& AttackButton() const { return *_attackButton; }
  ButtonWithCost& KickButton() const { return *_kickButton; }

 private:
  Authored<Text> _title{"_title"};
  Authored<LevelCounter> _levelCounter{"_levelCounter"};
  Authored<Text> _difficulty{"_difficulty"};
  Authored<Text> _description{"_description"};
  Authored<GameAssetViewRawImage> _monsterImage{"_monsterImage"};
  Authored<ButtonWithCost> _attackButton{"_attackButton"};
  Authored<ButtonWithCost> _kickButton{"_kickButton"};
  Authored<AbstractRewardsRender> _rewards{"_rewards"};
};

}  // namespace world
