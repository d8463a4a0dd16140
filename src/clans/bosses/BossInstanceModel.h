#pragma once

#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "clans/bosses/BossInfo.h"
#include "clans/bosses/BossRecords.h"
#include "clans/bosses/teams/TeamData.h"
#include "framework/AbstractModel.h"

namespace protocol::boss {
class InstanceInfo;
class InstanceState;
enum InstanceStateType : int;
class ShortTeamInfo;
}  // namespace protocol::boss

namespace boss {

/// What the client knows of one boss, and of the player's part in the hunt.
class BossInstanceModel final : public AbstractModel {
 public:
  using TeamRewardInfos = std::vector<Shared<protocol::boss::GetCaptainTeamListAns_TeamRewardInfo>>;
  using ShortTeamInfos = std::vector<Shared<protocol::boss::ShortTeamInfo>>;

  BossInstanceModel(Ref<IDictProvider> dictProvider, Ref<UserData> user, Ref<BossInfo> bossInfo,
                    Shared<protocol::boss::InstanceInfo> instanceInfo);

  int64_t Id() const;
  const Shared<protocol::boss::InstanceInfo>& InstanceInfo() const { return _instanceInfo; }
  /// Its state becomes the present one.
  void SetInstanceInfo(Shared<protocol::boss::InstanceInfo> value);
  protocol::boss::InstanceStateType CurrentState() const { return _currentState; }
  void SetInstanceState(const protocol::boss::InstanceState& value);
  /// Until something else happens to him.
  const Ref<BackTime>& NextPhaseBacktime() const { return _nextPhaseBacktime; }

  bool IsAlive() const;
  bool IsLocked() const;
  bool IsDead() const;
  bool IsEnded() const;
  /// There is somebody to be seen: neither gone nor still to come.
  bool IsThere() const { return IsAlive() || IsLocked() || IsDead(); }
  /// The player may hunt him.
  bool Allowed() const;

  uint64_t CurrentHealth() const;
  /// Raises nothing, unlike that of the `BossInstance`.
  void SetCurrentHealth(uint64_t value);
  /// From 0 to 1.
  float CurrentHealthPercent() const;
  /// "120/220"
  std::string HealthBarValue() const;

  /// The player has led a team against him.
  bool IsIParticipated() const { return !TeamsRewardInfo.empty(); }
  int32_t NumUndistributedRewards() const;
  int32_t NumInvites() const { return static_cast<int32_t>(_myInvites.size()); }
  int32_t NumNotifications() const { return std::max(NumInvites(), NumUndistributedRewards()); }

  /// None without a team.
  const Ref<TeamData>& MyTeam() const { return _myTeam; }
  /// The same object gets a newer record. None takes the team away.
  void SetMyTeam(const Shared<protocol::boss::TeamInfo>& record);
  const std::vector<Ref<BossInviteData>>& MyInvites() const { return _myInvites; }
  void SetMyInvites(std::vector<Ref<BossInviteData>> value) { _myInvites = std::move(value); }

  std::vector<uint64_t> GetTeamIdsForMyCaptain(uint64_t captainId) const;
  std::vector<Ref<TeamAssistantData>> GetAssistantsByCultId(uint32_t cultId) const;

  const Ref<IDictProvider>& DictProvider() const { return _dictProvider; }
  const Ref<boss::BossInfo>& BossInfo() const { return _bossInfo; }

  /// The attack by which the player has begun his last fight: ids of its option and of its variant.
  std::optional<std::pair<int64_t, int32_t>> LastSavedOptionAndVariant;
  /// For how many captains the player may still fight.
  int32_t LicenceCountCurrent = 0;
  /// The player's own teams, as captain.
  TeamRewardInfos TeamsRewardInfo;
  /// 0 until it is known.
  uint64_t CaptainsCount = 0;
  /// Those in which he serves; no value until the server has told.
  std::optional<ShortTeamInfos> MyCaptainsAllTeams;

 private:
  Ref<IDictProvider> _dictProvider;
  Ref<boss::BossInfo> _bossInfo;
  Shared<protocol::boss::InstanceInfo> _instanceInfo;
  protocol::boss::InstanceStateType _currentState{};
  Ref<BackTime> _nextPhaseBacktime;
  Ref<TeamData> _myTeam;
  std::vector<Ref<BossInviteData>> _myInvites;
};

}  // namespace boss
