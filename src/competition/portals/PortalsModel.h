#pragma once

#include "data/monsters/MonsterData.h"
#include "data/tables/Row.h"
#include "framework/AbstractModel.h"
#include "ui/tabs/TabBarItemData.h"

class IDictProvider;
class IGame;
namespace protocol {
class ResourceSet;
}
namespace protocol::dic {
class PortalDic;
class PortalStageDic;
}  // namespace protocol::dic
namespace protocol::portal {
class PortalInfo;
class PortalMonsterInfo;
class PortalStageInfo;
class PortalUserInfo;
}  // namespace protocol::portal

/// What the portal's window shows. The tabs' are their ids.
enum class PortalsTargets : uint32_t {
  /// The way to all others.
  None = 0,
  Rating = 1,
  Totalizator = 2,
  MyBets = 3,
  Shop = 4,
  Monster = 10,
};

/// Who guards the portal's stage.
class PortalMonsterData final : public Object {
 public:
  PortalMonsterData(Shared<protocol::portal::PortalMonsterInfo> info, uint32_t dropChance,
                    const IDictProvider& provider);
  ~PortalMonsterData() override;

  /// An empty place if the static data lacks it.
  const Ref<MonsterData>& Monster() const { return _monster; }
  /// None if it can't be attacked.
  Shared<const protocol::ResourceSet> AttackCost() const;
  /// That the player wins the portal's currency, in percent.
  uint32_t DropChance() const { return _dropChance; }
  /// What beating it may bring.
  std::vector<RewardData> GetRewards(const UserData& user, const Dicts& dicts) const;

 private:
  const Shared<protocol::portal::PortalMonsterInfo> _info;
  const Ref<MonsterData> _monster;
  const uint32_t _dropChance;
};

/// The portal that is open, how far all players have come at it, and the player himself. What he has seen of
/// it stays when it closes, until the next one.
class PortalsModel final : public AbstractModel {
 public:
  PortalsModel(Ref<UserData> user, Ref<IGame> game);
  ~PortalsModel() override;

  const Ref<IGame>& Game() const { return _game; }
  Dicts Dict() const;

  /// None while no portal is open.
  const Shared<protocol::portal::PortalInfo>& PortalInfo() const { return _portalInfo; }
  /// Another one, or none, knows nothing of the player and of stages yet.
  void SetPortalInfo(Shared<protocol::portal::PortalInfo> info);
  bool HasPortal() const { return bool(_portalInfo); }
  /// None until there was a portal.
  const Row<protocol::dic::PortalDic>& CurrentPortalDic() const { return _portalDic; }
  /// Small, for rows; "" without a portal.
  std::string CurrencyIcon() const;
  /// Where there is nothing to bet on.
  std::string NotAvailBanner() const;

  /// None before he has registered.
  const Shared<protocol::portal::PortalUserInfo>& UserInfo() const { return _userInfo; }
  void SetUserInfo(Shared<protocol::portal::PortalUserInfo> info);
  bool IsRegistered() const { return bool(_userInfo); }
  /// What he has of the portal's currency.
  uint64_t Balance() const;

  /// None until somebody has asked.
  const Shared<protocol::portal::PortalStageInfo>& PortalStageInfo() const { return _stageInfo; }
  /// Starts the countdowns that its seal tells of.
  void SetPortalStageInfo(Shared<protocol::portal::PortalStageInfo> info);
  const Row<protocol::dic::PortalStageDic>& CurrentPortalStageDic() const { return _stageDic; }
  /// None for the first one.
  const Row<protocol::dic::PortalStageDic>& PrevPortalStageDic() const { return _prevStageDic; }
  /// From 0; -1 if the static data lacks it.
  int StageIndex() const;
  /// No seal keeps the players from fighting.
  bool IsStageOpen() const;
  /// Behind the last seal there is no further stage: the portal closes.
  bool IsLastSeal() const;
  /// The last stage is over, and this one is still to begin.
  bool IsStageAwaited() const;
  /// He stands where all others do.
  bool IsCombatAvailable() const;

  /// None if nobody guards the stage, or nobody has asked.
  const Ref<PortalMonsterData>& Monster() const { return _monster; }
  void SetMonsterInfo(Shared<protocol::portal::PortalMonsterInfo> info);
  /// It knows the player's chances as they are now.
  void UpdateMonster();

  // In seconds. Each change is a new countdown: whoever shows one goes on with it.

  /// Until the stage's seal breaks.
  const Ref<BackTime>& StageBackTime() const { return _stageBackTime; }
  /// Until the portal closes; only known at its last stage.
  const Ref<BackTime>& PortalBackTime() const { return _portalBackTime; }
  /// What the isle shows.
  const Ref<BackTime>& EntryPointBackTime() const { return _entryPointBackTime; }
  void SetEntryPointBackTime(uint64_t milliseconds);

  /// What the window has shown last.
  PortalsTargets LastPortalsTarget = PortalsTargets::Rating;
  // The last ones told.
  Shared<const protocol::ResourceSet> CurrentBetPool;
  Shared<const protocol::ResourceSet> CurrentJackpot;

  /// The window's tabs.
  static std::vector<Ref<TabBarItemData<>>> GetTabBarItemData();

 private:
  const Ref<IGame> _game;
  Shared<protocol::portal::PortalInfo> _portalInfo;
  Shared<protocol::portal::PortalUserInfo> _userInfo;
  Shared<protocol::portal::PortalStageInfo> _stageInfo;
  Shared<protocol::portal::PortalMonsterInfo> _monsterInfo;
  Ref<PortalMonsterData> _monster;
  Row<protocol::dic::PortalDic> _portalDic;
  Row<protocol::dic::PortalStageDic> _stageDic;
  Row<protocol::dic::PortalStageDic> _prevStageDic;
  Ref<BackTime> _stageBackTime;
  Ref<BackTime> _portalBackTime;
  Ref<BackTime> _entryPointBackTime;
};
