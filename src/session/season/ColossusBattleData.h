#pragma once

#include <string>

#include "data/tables/Row.h"

class BackTime;
class WorldAxisModel;
namespace protocol::colossus {
class ColossusInfo;
class ScheduleEvent;
}  // namespace protocol::colossus
namespace protocol::dic {
class ColossusDic;
}
namespace world {
class ClanData;
}

/// A colossus of the season, and the battle for it.
class ColossusBattleData final : public Object {
 public:
  /// What the battle means to the player's clan.
  enum class State { UNKNOWN_STATE = 0, ENEMY = 1, NEUTRAL = 2, ALLY = 3 };

  /// One without a battle.
  explicit ColossusBattleData(Row<protocol::dic::ColossusDic> colossus);
  ~ColossusBattleData() override;
  /// None for an event that names no colossus of the static data.
  static Ref<ColossusBattleData> Create(const Shared<protocol::colossus::ScheduleEvent>& event,
                                        State attackState, const WorldAxisModel& season);

  const Row<protocol::dic::ColossusDic>& ColossusDic() const { return _colossus; }
  uint32_t ColossusId() const;
  State ColossusState() const { return _state; }
  /// Who holds it; none if nobody does.
  const Ref<world::ClanData>& ClanData() const { return _clan; }
  /// Until the battle begins or ends; none before the schedule has told of one.
  const Ref<BackTime>& Backtime() const { return _backtime; }
  bool IsValid() const { return static_cast<bool>(_backtime); }
  const Ref<BackTime>& ShieldBacktime() const { return _shieldBacktime; }
  bool ShieldActive() const;

  // In the player's language.

  std::string StateLabel() const;
  std::string BattleStatusLabel() const;

  void UpdateData(const Shared<protocol::colossus::ScheduleEvent>& event, State attackState,
                  const WorldAxisModel& season);
  void UpdateInfo(const protocol::colossus::ColossusInfo& info);

 private:
  Row<protocol::dic::ColossusDic> _colossus;
  State _state = State::UNKNOWN_STATE;
  Ref<world::ClanData> _clan;
  Ref<BackTime> _backtime;
  Ref<BackTime> _shieldBacktime;
};
