#pragma once

#include <vector>

#include "combat/arena/ArenaRequests.h"
#include "data/monsters/MonsterData.h"
#include "framework/AbstractController.h"

class IGame;
class WorldService;
namespace protocol {
class ProtoDefaultAns;
}
namespace protocol::dic {
class HordeDic;
class MonsterHordesDic;
}  // namespace protocol::dic
namespace protocol::world {
class ProtoGetHordeInfoAns;
}

namespace world {

/// A member of a horde.
struct HordeMonsterData {
  Ref<::MonsterData> MonsterData;
  Row<protocol::dic::MonsterHordesDic> HordeMonsterDic;
};

/// Monsters that sit in one place and are fought one after the other. The server keeps how many have gone.
class HordeModel final : public AbstractModel {
 public:
  HordeModel(Ref<IGame> game, Ref<UserData> user);
  ~HordeModel() override;

  const Ref<IGame>& Game() const { return _game; }
  const Dicts& Dictionaries() const;

  /// Takes what the server tells of those who have been reached, in their order. False if that can't be.
  bool PopulateHordeMonsters(const protocol::world::ProtoGetHordeInfoAns& answer);

  /// Its first, who stands for all.
  uint32_t MainMonsterId = 0;
  bool IsCave = false;
  /// Its texts.
  Row<protocol::dic::HordeDic> Dic;
  std::vector<HordeMonsterData> Monsters;
  /// Who is to be fought now: all before him are beaten.
  int32_t CurrentMonsterIndex = 0;
  bool IsUnderWay() const { return CurrentMonsterIndex > 0; }

 private:
  const Ref<IGame> _game;
};

class HordeEvents final : public AbstractMVCEvents {
 public:
  Event<> HordeInfoRequestedEvent;
  /// The player has left it, whatever the server says to that.
  Event<> HordeExitedEvent;
};

/// Raises `StopRequestEvent` once it is known how the horde stands, or that this can't be known.
class HordeController final : public AbstractController<HordeModel, HordeEvents> {
 public:
  HordeController(Ref<HordeModel> model, Ref<HordeEvents> events);
  ~HordeController() override;

  void GetHordeInfo();
  void ExitHorde();

 private:
  void HandleLoggedInAgain() override;
  void HandleHordeInfo(AnswerToken<protocol::world::ProtoGetHordeInfoAns>& token);
  void HandleExit() { Events()->HordeExitedEvent(); }

  const Ref<WorldService> _service;
};

/// The member of a horde whose turn it is. After a defeat the player goes back to its window.
class AttackRequestedHordeMonster final : public arena::AttackRequestedMonster {
 public:
  AttackRequestedHordeMonster(Ref<IMonsterSource> source, HordeMonsterData hordMonster);
  ~AttackRequestedHordeMonster() override;

  Ref<MonsterData> Monster() const override { return _hordMonster.MonsterData; }
  Price GetStartMonsterAttackCost(const BattleAccount& account) const override;
  Price GetResumeMonsterAttackCost(const BattleAccount&) const override { return {}; }

 private:
  const HordeMonsterData _hordMonster;
};

}  // namespace world
