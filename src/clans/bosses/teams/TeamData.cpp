/*
 * Turns the record of a team into a captain and helpers with their users, bonuses and timers.
 * SetRawTeamInfo builds these anew from one record, so a captain or helper fetched earlier still
 * describes the former one. Helpers share ownership of the record they read from. The captain's
 * rating comes on its own and outlives a change of record.
 */
#include "clans/bosses/teams/TeamData.h"

#include <algorithm>

#include "clans/bosses/BossInfo.h"
#include "data/caches/CacheManager.h"
#include "data/player/UserData.h"
#include "framework/app/Game.h"
#include "framework/text/TimeUtils.h"
#include "framework/time/BackTime.h"
#include "protocol/Common.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/ModBoss.pb.h"

using protocol::boss::TeamInfo;

namespace boss {
namespace {

template <class Record>
Ref<UserData> UserOf(const Shared<Record>& record) {
  // The pointer leads to the user info inside the record but owns the whole record, so the info
  // can't vanish while somebody holds it.
  return Game::Instance()->Get<CacheManager>()->UsersBasic()->GetData(
      Shared<protocol::UserInfo>(record, record->mutable_user_info()));
}

}  // namespace

uint64_t AbstractTeamMember::UserId() const { return _userData->UserId(); }

TeamCaptainData::TeamCaptainData(const Shared<TeamInfo::CaptainInfo>& record, int64_t instanceId,
                                 uint64_t teamId)
    : AbstractTeamMember(UserOf(record), instanceId, teamId), SlotsCont(record->slots_count()) {}

TeamAssistantData::TeamAssistantData(const Shared<TeamInfo::MercenaryInfo>& record, const BossInfo& bossInfo,
                                     int64_t instanceId, uint64_t teamId)
    : AbstractTeamMember(UserOf(record), instanceId, teamId),
      CultBonusPercent(bossInfo.AssistantBonusPercent),
      BackTime(Make<::BackTime>(TimeUtils::MsToSec(record->backtimer()))),
      _raw(record) {
  // The first skill with a value other than 0 is taken and the rest are ignored: 0, 7, 3 gives the
  // one with 7. If none has a value, SkillBonus stays empty.
  for (const auto& [id, skill] : Skills::ParseSkills(record->skill_bonuses())) {
    if (skill.Value != 0) {
      SkillBonus = skill;
      break;
    }
  }
  // With a base of 10 and a dominating bonus of 5, a helper of the dominating cult brings 15
  // percent, another one 10.
  if (bossInfo.DominateCultDic && bossInfo.DominateCultDic->cult_id() == UserData()->CultId()) {
    CultBonusPercent += bossInfo.DominateBonusPercent;
  }
}

bool TeamAssistantData::IsAbsent() const { return _raw->state() == protocol::boss::ABSENT; }
bool TeamAssistantData::IsInvited() const { return _raw->state() == protocol::boss::INVITED; }
bool TeamAssistantData::IsReady() const { return _raw->state() == protocol::boss::READY; }

TeamData::TeamData(Shared<TeamInfo> record, Ref<BossInfo> bossInfo, const UserData& loggedUser)
    : _bossInfo(std::move(bossInfo)) {
  // Has to run first, since it makes the captain whom the next line compares. That comparison is
  // made only here and not repeated for later records.
  SetRawTeamInfo(std::move(record));
  _isMyTeam = _captain->UserId() == loggedUser.UserId();
}

void TeamData::SetRawTeamInfo(Shared<TeamInfo> record) {
  _rawTeamInfo = std::move(record);
  const int64_t instanceId = _rawTeamInfo->instance_id();
  _captain = Make<TeamCaptainData>(
      Shared<TeamInfo::CaptainInfo>(_rawTeamInfo, _rawTeamInfo->mutable_captain()), instanceId, TeamId());
  _assistants.clear();
  // Starts at 0 of the boss's bonus skill, so a team to which nobody adds yet still has a total
  // that names a skill.
  _totalSkillBonus = {_bossInfo->AssistantBonusSkillId, 0};
  for (auto& mercenary : *_rawTeamInfo->mutable_mercenaries()) {
    const auto assistant = Make<TeamAssistantData>(Shared<TeamInfo::MercenaryInfo>(_rawTeamInfo, &mercenary),
                                                   *_bossInfo, instanceId, TeamId());
    if (assistant->SkillBonus) {
      _totalSkillBonus = _totalSkillBonus + *assistant->SkillBonus;
    }
    _assistants.push_back(assistant);
  }
  _timeoutBacktimer = Make<BackTime>(TimeUtils::MsToSec(_rawTeamInfo->timeout_backtimer()));
}

void TeamData::SetCaptainRating(Shared<protocol::boss::CaptainRating> value) {
  // Stored before the event, so that listeners already read the new place. None brings the place
  // back to 0.
  _captainRating = std::move(value);
  CaptainRatingChangedEvent();
}

uint64_t TeamData::TeamId() const { return _rawTeamInfo->team_id(); }
uint64_t TeamData::MyRatingPlace() const { return _captainRating ? _captainRating->place() : 0; }

Ref<TeamAssistantData> TeamData::GetAssistantById(uint64_t userId) const {
  const auto found = std::ranges::find(_assistants, userId, [](const auto& each) { return each->UserId(); });
  return found == _assistants.end() ? Ref<TeamAssistantData>() : *found;
}

}  // namespace boss
