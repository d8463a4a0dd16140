/*
 * Keeps the clan's current war and the war seasons, as told by the server. Whole war records
 * replace each other in UpdateActiveWar, while UpdateWarState changes the stored one in place.
 * Times arrive as milliseconds left and become countdowns, with a new object for each update, so a
 * reader has to fetch the countdown again after a change.
 */
#include "clans/wars/ClanWarsModel.h"

#include "data/tables/DictExt.h"
#include "framework/text/TimeUtils.h"
#include "framework/time/BackTime.h"
#include "protocol/Common.pb.h"
#include "protocol/ModClanIsle.pb.h"
#include "protocol/ModClanWar.pb.h"
#include "session/clans/ClansModel.h"

namespace {

/// No war is sped up that begins so soon, in seconds.
constexpr float SOON = 60;

// Converts before dividing, which keeps fractions: 1500 gives 1.5 seconds.
Ref<BackTime> Countdown(uint32_t milliseconds) {
  return Make<BackTime>(static_cast<float>(milliseconds) / 1000);
}

}  // namespace

// Starts with a countdown that has run out, and later updates also put a countdown there, so
// CanAccelerate can use it without a check.
ClanWarsModel::ClanWarsModel(Ref<UserData> user, Ref<IDictProvider> dictionaries, Ref<ClansModel> clans)
    : AbstractModel(std::move(user)),
      _dictionaries(std::move(dictionaries)),
      _clans(std::move(clans)),
      _warStateBacktime(Countdown(0)) {}
ClanWarsModel::~ClanWarsModel() = default;

// Points at the part inside the record but shares ownership of the whole, so it stays valid even
// after _activeWar is replaced.
Shared<protocol::clanWar::ClanWarInfo> ClanWarsModel::WarInfo() const {
  return _activeWar ? Shared<protocol::clanWar::ClanWarInfo>(_activeWar, _activeWar->mutable_war_info())
                    : Shared<protocol::clanWar::ClanWarInfo>();
}

bool ClanWarsModel::IsAttacker() const {
  return _activeWar && _activeWar->war_info().attacker_info().clan_id() == _clans->OwnClanId();
}

Shared<protocol::ClanInfo> ClanWarsModel::EnemyClan() const {
  const auto war = WarInfo();
  if (!war) {
    return {};
  }
  // If the own clan is 7 and the attacker is 7, the defender is the enemy; in any other case the
  // attacker is.
  return {war, IsAttacker() ? war->mutable_defender_info() : war->mutable_attacker_info()};
}
uint64_t ClanWarsModel::EnemyClanId() const {
  const auto enemy = EnemyClan();
  return enemy ? enemy->clan_id() : 0;
}

// Exactly 60 seconds left is not enough.
bool ClanWarsModel::CanAccelerate() const { return _warStateBacktime->Backtime() > SOON; }

Row<protocol::dic::SeasonLeagueDic> ClanWarsModel::CurrenSeasonLeagueDic() const {
  const auto isle = _clans->TryGetOwnClanIsleInfo();
  return isle ? DictExt::GetSeasonLeagueDic(Dict(), _currentSeasonId,
                                            isle->clan_info().league_info().league_id())
              : Row<protocol::dic::SeasonLeagueDic>();
}

void ClanWarsModel::UpdateActiveWar(Shared<ActiveWar> war) {
  // Read before the record is moved from below. No record counts as state 0.
  const auto state = war ? war->war_info().war_state() : 0;
  const bool isOver =
      state == protocol::clanWar::WAR_STATE_FINISHED || state == protocol::clanWar::WAR_STATE_PAYED_OFF;
  _activeWar = war && war->has_war_info() && !isOver ? std::move(war) : Shared<ActiveWar>();
  // Goes by _activeWar, as war may have been moved from by now.
  _warStateBacktime = Countdown(_activeWar ? _activeWar->war_info().back_timer() : 0);
}

// Needs an active war, which it doesn't check. Pointers from WarInfo see the new state at once.
void ClanWarsModel::UpdateWarState(const protocol::clanWar::ProtoWarStateChangedEvt& news) {
  auto& war = *_activeWar->mutable_war_info();
  war.set_acceleraton_time_left(news.acceleraton_time_left());
  war.set_war_state(news.new_state());
  _warStateBacktime = Countdown(news.next_state_backtimer());
}

void ClanWarsModel::PopulateSeasonInfo(const protocol::clanWar::ProtoGetCurrentSeasonInfoAns& answer) {
  _currentSeasonBacktime =
      answer.has_current_season() ? Countdown(answer.current_season().backtimer()) : Ref<BackTime>();
  // Without a current season the message yields its default, whose id is 0.
  _currentSeasonId = answer.current_season().season_id();
  if (answer.has_next_season()) {
    _nextSeasonBacktime = Countdown(answer.next_season().backtimer());
  }
}

void ClanWarsModel::HandleSeasonStarted(const protocol::clanWar::ClanWarSeasonInfo& season) {
  _currentSeasonBacktime = Countdown(season.backtimer());
  _currentSeasonId = season.season_id();
  // The season that was next is now the current one, so its countdown must not linger.
  _nextSeasonBacktime = nullptr;
}
