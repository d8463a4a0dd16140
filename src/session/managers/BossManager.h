#pragma once

#include <cstdint>

#include "framework/app/GameManager.h"

class BackTime;
class ICombat;
namespace boss {
class BossInstanceModel;
}

class BossManager : public GameManager {
 public:
  using GameManager::GameManager;

  virtual int32_t NotificationCount() const { return 0; }
  virtual void ShowBossListWindow() { NotBuilt(__func__); }
  /// The fight, which waits for the end of the countdown; none if it can't be.
  virtual Ref<ICombat> TryRunBossCombat(Ref<boss::BossInstanceModel>, Ref<BackTime>) {
    NotBuilt(__func__);
    return {};
  }
  virtual Ref<ICombat> TryRunBossMinionCombat(Ref<BackTime>) {
    NotBuilt(__func__);
    return {};
  }

  Event<> NotificationCountChangedEvent;
};
