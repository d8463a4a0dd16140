#pragma once

#include "clans/bosses/BossEvents.h"
#include "clans/bosses/BossModel.h"

class ICombat;
namespace protocol {
class ProtoEmptyAns;
}
namespace protocol::boss {
class BeginBattleAns;
class GetInstanceListAns;
class InstanceInfoEvt;
class MinionAttackCancelAns;
class MinionAttackEvt;
class MinionAttackServerCancelationEvt;
class MinionJumpToCombatAns;
class MonsterHealthEvt;
}  // namespace protocol::boss

namespace boss {

/// Knows which bosses there are, and begins the fights with them and their minions.
class BossController final : public AbstractController<BossModel, BossEvents> {
 public:
  BossController(Ref<BossModel> model, Ref<BossEvents> events);

  /// `InstanceListChangedEvent` answers.
  void GetInstanceList();
  /// Attacks the boss of the player's isle. Does nothing while something else is being paid.
  void BeginBattle(int64_t optionId, int32_t variantId);

  // The minion who waits, and his fight with him. If he refuses to fight, there is none any more; if he isn't
  // paid, he is still there.

  void AttackMinion(const Ref<ICombat>& combat);
  void PayoffMinion(const Ref<ICombat>& combat);
  /// One who has attacked before the game was started anew.
  void HandleExternalMinionAttack(const protocol::boss::MinionAttackEvt& attack);

  void Dispose() override;

 private:
  void HandleRun() override;
  void RequestFirstData() override;
  void HandleLoggedInAgain() override;

  /// None if the static data lack him.
  Ref<BossInstance> SetInstance(const Shared<protocol::boss::InstanceInfo>& info);
  Ref<BossInstanceModel> CurrentInstanceModel() const;
  void TellNotifications();

  void HandleReady();
  void HandleInstanceList(AnswerToken<protocol::boss::GetInstanceListAns>& token);
  void HandleBattle(AnswerToken<protocol::boss::BeginBattleAns>& token, Ref<BossInstanceModel> instance,
                    std::pair<int64_t, int32_t> attack, Ref<ICombat> combat);
  void HandleMinionAttacked(AnswerToken<protocol::boss::MinionJumpToCombatAns>& token, Ref<ICombat> combat);
  void HandleMinionPaidOff(AnswerToken<protocol::boss::MinionAttackCancelAns>& token, Ref<ICombat> combat,
                           Ref<BossInstanceModel> instance, Ref<MonsterData> minion);

  void HandleInstanceInfo(const Shared<protocol::boss::InstanceInfoEvt>& news);
  void HandleMonsterHealth(const Shared<protocol::boss::MonsterHealthEvt>& news);
  void HandleCreateRequest(const Shared<protocol::boss::CreateRequestEvt>& news);
  void HandleMinionAttack(const Shared<protocol::boss::MinionAttackEvt>& news);
  void HandleMinionCanceled(const Shared<protocol::boss::MinionAttackServerCancelationEvt>& news);
  void HandleCurrentIsleChanged();

  Ref<BossService> _bossService;
};

}  // namespace boss
