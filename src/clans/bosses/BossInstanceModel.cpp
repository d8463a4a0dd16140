/*
 * Holds what is known of one boss: the server's record, the state and countdown copied out of it,
 * and the player's own team. Health is read from and written to the record itself, while the state
 * is kept beside it. After `SetInstanceState` the record's own state may therefore be older than
 * `CurrentState`, and the methods here go by the latter.
 */
#include "clans/bosses/BossInstanceModel.h"

#include <algorithm>

#include "data/player/UserData.h"
#include "data/tables/IDictProvider.h"
#include "framework/text/StringUtils.h"
#include "framework/text/TimeUtils.h"
#include "framework/time/BackTime.h"
#include "protocol/ModBoss.pb.h"

using namespace protocol::boss;

namespace boss {

BossInstanceModel::BossInstanceModel(Ref<IDictProvider> dictProvider, Ref<UserData> user,
                                     Ref<boss::BossInfo> bossInfo,
                                     Shared<protocol::boss::InstanceInfo> instanceInfo)
    : AbstractModel(std::move(user)), _dictProvider(std::move(dictProvider)), _bossInfo(std::move(bossInfo)) {
  SetInstanceInfo(std::move(instanceInfo));
}

int64_t BossInstanceModel::Id() const { return _instanceInfo->id(); }

// The record must not be null. It replaces health, state and countdown together.
void BossInstanceModel::SetInstanceInfo(Shared<protocol::boss::InstanceInfo> value) {
  _instanceInfo = std::move(value);
  // Read from the member, as `value` is empty after the move.
  SetInstanceState(_instanceInfo->state());
}

void BossInstanceModel::SetInstanceState(const InstanceState& value) {
  _currentState = value.current_state();
  // A new object each time: whoever keeps the former one goes on with the former countdown.
  _nextPhaseBacktime = Make<BackTime>(TimeUtils::MsToSec(value.next_phase_backtimer()));
}

bool BossInstanceModel::IsAlive() const { return _currentState == ALIVE; }
bool BossInstanceModel::IsLocked() const { return _currentState == LOCKED; }
bool BossInstanceModel::IsDead() const { return _currentState == DEAD; }
bool BossInstanceModel::IsEnded() const { return _currentState == ENDED; }
bool BossInstanceModel::Allowed() const { return _instanceInfo->allowed(); }

uint64_t BossInstanceModel::CurrentHealth() const { return _instanceInfo->current_health(); }
void BossInstanceModel::SetCurrentHealth(uint64_t value) { _instanceInfo->set_current_health(value); }

float BossInstanceModel::CurrentHealthPercent() const {
  const auto total = static_cast<float>(_bossInfo->TotalHealth());
  // Both are floats before the division, as 120 / 220 in integers would be 0 rather than about
  // 0.55. Without a total it is 0.
  return total > 0 ? static_cast<float>(CurrentHealth()) / total : 0;
}
std::string BossInstanceModel::HealthBarValue() const {
  return StringUtils::GetBarValueString(static_cast<double>(CurrentHealth()),
                                        static_cast<double>(_bossInfo->TotalHealth()));
}

// With two of three teams still `NOT_DISTRIBUTED` it gives 2.
int32_t BossInstanceModel::NumUndistributedRewards() const {
  return static_cast<int32_t>(
      std::ranges::count(TeamsRewardInfo, NOT_DISTRIBUTED, [](const auto& team) { return team->state(); }));
}

// A team already known is updated in place, so those who hold its `Ref` see the newer record.
// After a null record the next one makes a new object.
void BossInstanceModel::SetMyTeam(const Shared<TeamInfo>& record) {
  if (!record) {
    _myTeam = nullptr;
  } else if (_myTeam) {
    _myTeam->SetRawTeamInfo(record);
  } else {
    _myTeam = Make<TeamData>(record, _bossInfo, *User());
  }
}

// Empty both when he has no team with this captain and when the server hasn't told yet.
std::vector<uint64_t> BossInstanceModel::GetTeamIdsForMyCaptain(uint64_t captainId) const {
  std::vector<uint64_t> ids;
  for (const auto& team : MyCaptainsAllTeams.value_or(ShortTeamInfos())) {
    if (team->captain_id() == captainId) {
      ids.push_back(team->team_id());
    }
  }
  return ids;
}

std::vector<Ref<TeamAssistantData>> BossInstanceModel::GetAssistantsByCultId(uint32_t cultId) const {
  std::vector<Ref<TeamAssistantData>> assistants;
  if (_myTeam) {
    std::ranges::copy_if(_myTeam->Assistants(), std::back_inserter(assistants),
                         [&](const auto& each) { return each->UserData()->CultId() == cultId; });
  }
  return assistants;
}

}  // namespace boss
