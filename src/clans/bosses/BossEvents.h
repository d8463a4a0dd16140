#pragma once

#include <vector>

#include "framework/AbstractMVCEvents.h"

namespace boss {

class BossInstance;

class BossEvents final : public AbstractMVCEvents {
 public:
  /// The line was lost: a view that still waits for an answer asks again.
  Event<> LoggedInAgainEvent;
  /// All that the server has named, in its order.
  Event<const std::vector<Ref<BossInstance>>&> InstanceListChangedEvent;
  /// With the id of the boss on the isle where the player is.
  Event<int64_t> CurrentBossInstanceChangedEvent;
  Event<> CurrentCreateRequestChangedEvent;
  Event<> TotalNotificationNumChangedEvent;
  /// A minion was paid off.
  Event<> MinionSuccessPayoffEvent;
  /// The fight with a minion begins.
  Event<> MinionSuccessAttackEvent;
  /// The minion has gone by himself.
  Event<> MinionCanceledEvent;
};

}  // namespace boss
