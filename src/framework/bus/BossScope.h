/*
 * Declares the events for attacking a boss, for attacking or kicking its minions and for accepting
 * an invitation. Each argument type holds the boss instance, so a listener can tell which boss is
 * meant.
 */
#pragma once

#include "framework/bus/AbstractEventBusScope.h"

/// Bosses and their minions.
class BossScope final : public AbstractEventBusScope {
 public:
  struct AttackBossEventArgs : BaseEventBusEventArgs {
    Ref<boss::BossInstanceModel> BossInstanceModel;
    int64_t OptionId = 0;
    int32_t VariantId = 0;
  };

  // Shared by attack and kick; the event tells them apart.
  struct MinionEventArgs : BaseEventBusEventArgs {
    Ref<boss::BossInstanceModel> BossInstanceModel;
    Ref<::MonsterData> MonsterData;
  };

  struct InviteEventArgs : BaseEventBusEventArgs {
    Ref<boss::BossInstanceModel> BossInstanceModel;
    uint64_t CaptainId = 0;
  };

  BusEvent<AttackBossEventArgs> AttackBossEvent{this};
  BusEvent<MinionEventArgs> MinionAttackEvent{this};
  BusEvent<MinionEventArgs> MinionKickedEvent{this};
  BusEvent<InviteEventArgs> AcceptInviteEvent{this};
};
