#pragma once

#include <optional>
#include <vector>

#include "data/skills/Skills.h"
#include "engine/Event.h"
#include "engine/Shared.h"

class BackTime;
class UserData;
namespace protocol::boss {
class CaptainRating;
class TeamInfo;
class TeamInfo_CaptainInfo;
class TeamInfo_MercenaryInfo;
}  // namespace protocol::boss

namespace boss {

class BossInfo;

/// Somebody in a team. A newer record of the team makes new ones.
class AbstractTeamMember : public Object {
 public:
  const Ref<::UserData>& UserData() const { return _userData; }
  uint64_t UserId() const;

  const int64_t InstanceId;
  const uint64_t TeamId;

 protected:
  AbstractTeamMember(Ref<::UserData> user, int64_t instanceId, uint64_t teamId)
      : InstanceId(instanceId), TeamId(teamId), _userData(std::move(user)) {}

 private:
  Ref<::UserData> _userData;
};

class TeamCaptainData final : public AbstractTeamMember {
 public:
  TeamCaptainData(const Shared<protocol::boss::TeamInfo_CaptainInfo>& record, int64_t instanceId,
                  uint64_t teamId);

  const uint32_t SlotsCont;
};

/// A helper: asked, or already with the team.
class TeamAssistantData final : public AbstractTeamMember {
 public:
  TeamAssistantData(const Shared<protocol::boss::TeamInfo_MercenaryInfo>& record, const BossInfo& bossInfo,
                    int64_t instanceId, uint64_t teamId);

  const Shared<protocol::boss::TeamInfo_MercenaryInfo>& RawMercenaryInfo() const { return _raw; }
  bool IsAbsent() const;
  bool IsInvited() const;
  bool IsReady() const;

  /// What he adds to the captain; none until he is ready.
  std::optional<Skill> SkillBonus;
  int32_t CultBonusPercent = 0;
  /// Until he has to answer, or leaves.
  Ref<::BackTime> BackTime;

 private:
  Shared<protocol::boss::TeamInfo_MercenaryInfo> _raw;
};

/// A captain and his helpers, against one boss.
class TeamData final : public Object {
 public:
  static constexpr size_t CAPACITY = 5;

  TeamData(Shared<protocol::boss::TeamInfo> record, Ref<BossInfo> bossInfo, const UserData& loggedUser);

  const Shared<protocol::boss::TeamInfo>& RawTeamInfo() const { return _rawTeamInfo; }
  /// Makes captain and helpers anew; the rating stays.
  void SetRawTeamInfo(Shared<protocol::boss::TeamInfo> record);
  /// None until the server has told it.
  const Shared<protocol::boss::CaptainRating>& CaptainRating() const { return _captainRating; }
  void SetCaptainRating(Shared<protocol::boss::CaptainRating> value);

  uint64_t TeamId() const;
  const Ref<TeamCaptainData>& Captain() const { return _captain; }
  const std::vector<Ref<TeamAssistantData>>& Assistants() const { return _assistants; }
  /// None if there is no such helper.
  Ref<TeamAssistantData> GetAssistantById(uint64_t userId) const;
  bool HasEmptySlots() const { return _assistants.size() < CAPACITY; }
  const Skill& TotalSkillBonus() const { return _totalSkillBonus; }
  /// Until the team falls apart.
  const Ref<BackTime>& TimeoutBacktimer() const { return _timeoutBacktimer; }
  /// 0 without a rating.
  uint64_t MyRatingPlace() const;
  /// The captain is who plays on this device.
  bool IsMyTeam() const { return _isMyTeam; }

  /// Among so many he has his place; 0 until it is known.
  uint64_t CaptainsCount = 0;

  Event<> CaptainRatingChangedEvent;

 private:
  Ref<BossInfo> _bossInfo;
  Shared<protocol::boss::TeamInfo> _rawTeamInfo;
  Shared<protocol::boss::CaptainRating> _captainRating;
  Ref<TeamCaptainData> _captain;
  std::vector<Ref<TeamAssistantData>> _assistants;
  Skill _totalSkillBonus;
  Ref<BackTime> _timeoutBacktimer;
  bool _isMyTeam = false;
};

}  // namespace boss
