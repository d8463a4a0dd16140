/*
 * Turns a schedule event into what is shown of a colossus battle: whose side it is on, the time
 * left, the clan and the labels. Create finds the colossus and fills the object through
 * UpdateData, which can be called again with a newer event. The shield's time arrives separately
 * through UpdateInfo.
 */
#include "session/season/ColossusBattleData.h"

#include "data/clans/ClanData.h"
#include "data/player/UserData.h"
#include "data/tables/DictExt.h"
#include "framework/locale/GameLocalization.h"
#include "framework/time/BackTime.h"
#include "protocol/Common.pb.h"
#include "protocol/DicColossus.pb.h"
#include "protocol/ModColossus.pb.h"
#include "session/season/WorldAxisModel.h"

using namespace protocol::colossus;
using GameLocalization::GetTranslation;

// The shield starts with no time left, so it is inactive until UpdateInfo says otherwise. The
// battle's own countdown is not made here but in UpdateData.
ColossusBattleData::ColossusBattleData(Row<protocol::dic::ColossusDic> colossus)
    : _colossus(std::move(colossus)), _shieldBacktime(Make<BackTime>(0.0f)) {}
ColossusBattleData::~ColossusBattleData() = default;

Ref<ColossusBattleData> ColossusBattleData::Create(const Shared<ScheduleEvent>& event, State attackState,
                                                   const WorldAxisModel& season) {
  // The first param is the colossus id. Without params, or with an id that the dictionary lacks,
  // the caller gets an empty reference, so a battle made here has its row.
  const auto row = event->params().empty()
                       ? Row<protocol::dic::ColossusDic>()
                       : DictExt::GetColossusDic(season.Dict(), static_cast<uint32_t>(event->params(0)));
  if (!row) {
    return {};
  }
  const auto battle = Make<ColossusBattleData>(row);
  battle->UpdateData(event, attackState, season);
  return battle;
}

uint32_t ColossusBattleData::ColossusId() const { return _colossus->colossus_id(); }
bool ColossusBattleData::ShieldActive() const { return _shieldBacktime->Backtime() > 0; }

std::string ColossusBattleData::StateLabel() const {
  switch (_state) {
    case State::ENEMY:
      return GetTranslation("WORLD_AXIS/SCHEDULE/ATTACK");
    case State::NEUTRAL:
      return GetTranslation("START_COMBAT");
    case State::ALLY:
      return GetTranslation("WORLD_AXIS/SCHEDULE/DEFENCE");
    default:
      // A battle that is not under way has no action to offer, hence no label.
      return {};
  }
}

std::string ColossusBattleData::BattleStatusLabel() const {
  return GetTranslation(_state == State::UNKNOWN_STATE ? "WORLD_AXIS/INFO/TILL_BATTLE_START"
                                                       : "WORLD_AXIS/INFO/TILL_BATTLE_FINISH");
}

void ColossusBattleData::UpdateData(const Shared<ScheduleEvent>& event, State attackState,
                                    const WorldAxisModel& season) {
  const uint64_t clanId = event->clan_info().clan_id();
  const bool isOngoing = event->type_id() == ONGOING_BATTLE;
  if (!isOngoing) {
    _state = State::UNKNOWN_STATE;
  } else if (attackState == State::ENEMY) {
    // An attack state of ENEMY takes precedence over the clan comparison.
    _state = State::ENEMY;
  } else {
    // The test for 0 keeps an event without a clan neutral even if the user's clan id is 0 too.
    _state = clanId && clanId == season.User()->ClanId() ? State::ALLY : State::NEUTRAL;
  }
  // The remaining duration counts only for an ongoing battle in an active season; in all other
  // cases the start time is used. Both are in milliseconds: 90000 becomes 90 s.
  const double milliseconds = isOngoing && season.SeasonActive ? static_cast<double>(event->duration())
                                                               : static_cast<double>(event->start_time());
  _backtime = Make<BackTime>(static_cast<float>(milliseconds / 1000));
  // The clan info is a part of the event, so the pointer to it shares ownership of the whole event
  // and keeps it alive.
  _clan = clanId ? world::ClanData::Create({event, event->mutable_clan_info()}, season.Dict())
                 : Ref<world::ClanData>();
}

void ColossusBattleData::UpdateInfo(const ColossusInfo& info) {
  // A new countdown replaces the old one: 5000 makes the shield active for 5 s, and 0 switches it
  // off.
  _shieldBacktime = Make<BackTime>(static_cast<float>(static_cast<double>(info.shield_expiration()) / 1000));
}
