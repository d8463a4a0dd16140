#pragma once

#include <string>
#include <vector>

#include "data/tables/IDictProvider.h"
#include "framework/AbstractModel.h"
#include "framework/AbstractMVCEvents.h"
#include "session/season/ColossusBattleData.h"

namespace protocol {
class ResourceSet;
}
namespace protocol::dic {
class ColossusPartiesInfoDic;
class DollsInfoDic;
}  // namespace protocol::dic
namespace protocol::main {
class ProtoStackableChangesAns;
}

/// Starts the fight for a colossus.
class IColossusCombatLauncher : public Object {
 public:
  /// False if it can't begin; the player has been told why.
  virtual bool TryRun(const Row<protocol::dic::ColossusDic>& colossus) = 0;
};

/// The season in which clans fight for the colossi, and how the player takes part in it.
class WorldAxisModel final : public AbstractModel {
 public:
  using Doll = Row<protocol::dic::DollsInfoDic>;
  using Party = Row<protocol::dic::ColossusPartiesInfoDic>;

  WorldAxisModel(Ref<IColossusCombatLauncher> launcher, Ref<UserData> user, Ref<IDictProvider> dictionaries);
  ~WorldAxisModel() override;
  void Dispose() override;

  const Dicts& Dict() const { return _dictionaries->D(); }
  /// None while no feature fights for colossi.
  const Ref<IColossusCombatLauncher>& CombatLauncher() const { return _launcher; }

  // As the schedule tells; the controller keeps them.

  bool SeasonActive = false;
  /// Until the season begins or ends; none before the server has named one.
  Ref<BackTime> SeasonBacktime;
  /// One for each colossus, by their ids.
  std::vector<Ref<ColossusBattleData>> ColossusBattles;

  std::string SeasonStatusText() const;
  /// None if it holds no colossus.
  Ref<ColossusBattleData> FindBattleOfClan(uint64_t clanId) const;

  /// The classes in which the player may fight, each a doll.
  std::vector<Doll> AvaliableDolls;
  /// Empty if he has chosen none.
  Doll SelectedDoll;
  /// The doll that he is dressing just now, which may not be chosen yet, and the place for which he is
  /// looking for something.
  uint64_t DressedDollId = 0;
  uint32_t SelectedSlotId = 0;
  /// The squad in which he has a place; empty without one.
  Party SelectedParty;

  /// What a fight costs the clan.
  protocol::ResourceSet AttackPrice() const;
  protocol::ResourceSet DefencePrice() const;

 private:
  Ref<IColossusCombatLauncher> _launcher;
  Ref<IDictProvider> _dictionaries;
};

/// `InitEvent` comes with each answer about the schedule.
class WorldAxisEvents final : public AbstractMVCEvents {
 public:
  /// The season, a battle or a shield.
  Event<> ScheduleChangedEvent;
  /// The player's own squad may be another one.
  Event<> PartyChangedEvent;
  /// What some places of this doll hold now.
  Event<uint64_t, const Shared<protocol::main::ProtoStackableChangesAns>&> DollItemsChangedEvent;
};
