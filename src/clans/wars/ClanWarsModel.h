#pragma once

#include "clans/wars/IClanWars.h"
#include "data/tables/IDictProvider.h"
#include "framework/AbstractModel.h"

class BackTime;
class ClansModel;
namespace protocol {
class ClanInfo;
}
namespace protocol::clanWar {
class ClanWarInfo;
class ClanWarSeasonInfo;
class ProtoGetCurrentSeasonInfoAns;
class ProtoWarStateChangedEvt;
}  // namespace protocol::clanWar
namespace protocol::dic {
class SeasonLeagueDic;
}

/// The own clan's war and the season of wars, for as long as the game runs. All that shows wars reads them
/// here.
class ClanWarsModel final : public AbstractModel {
 public:
  using ActiveWar = IClanWars::ActiveWar;

  ClanWarsModel(Ref<UserData> user, Ref<IDictProvider> dictionaries, Ref<ClansModel> clans);
  ~ClanWarsModel() override;

  /// None if the clan isn't at war.
  const Shared<ActiveWar>& TryGetActiveWar() const { return _activeWar; }
  /// What there is to know of the war; none if there is none.
  Shared<protocol::clanWar::ClanWarInfo> WarInfo() const;
  /// 0 without a war.
  uint64_t EnemyClanId() const;
  /// The other side's record; none without a war.
  Shared<protocol::ClanInfo> EnemyClan() const;
  /// The own clan has declared this war.
  bool IsAttacker() const;
  /// The war's state lasts long enough for it.
  bool CanAccelerate() const;
  /// The season's rules for the own clan's league; empty between seasons, and if the static data has none.
  Row<protocol::dic::SeasonLeagueDic> CurrenSeasonLeagueDic() const;

  /// Until the end of the war's state; run out without a war.
  const Ref<BackTime>& WarStateBacktime() const { return _warStateBacktime; }
  /// Until the end of the season; none between two.
  const Ref<BackTime>& CurrentSeasonBacktime() const { return _currentSeasonBacktime; }
  /// Until the next one begins; none if nobody knows.
  const Ref<BackTime>& NextSeasonBacktime() const { return _nextSeasonBacktime; }
  /// 0 between two seasons.
  uint32_t CurrentSeasonId() const { return _currentSeasonId; }
  /// Until the war may be sped up again; none before the first time.
  Ref<BackTime> AccelerationCooldown;

  /// The current static data.
  const Dicts& Dict() const { return _dictionaries->D(); }

  // For the controller.

  /// None ends it. So does a record that says nothing of the war, or that it is over.
  void UpdateActiveWar(Shared<ActiveWar> war);
  void UpdateWarState(const protocol::clanWar::ProtoWarStateChangedEvt& news);
  void PopulateSeasonInfo(const protocol::clanWar::ProtoGetCurrentSeasonInfoAns& answer);
  void HandleSeasonStarted(const protocol::clanWar::ClanWarSeasonInfo& season);

 private:
  Ref<IDictProvider> _dictionaries;
  Ref<ClansModel> _clans;
  Shared<ActiveWar> _activeWar;
  Ref<BackTime> _warStateBacktime;
  Ref<BackTime> _currentSeasonBacktime;
  Ref<BackTime> _nextSeasonBacktime;
  uint32_t _currentSeasonId = 0;
};
