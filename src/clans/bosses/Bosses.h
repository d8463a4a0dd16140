#pragma once

#include <functional>

#include "clans/bosses/BossController.h"
#include "clans/bosses/BossWindow.h"
#include "framework/app/Feature.h"
#include "session/managers/BossManager.h"

namespace boss {

/// The bosses of the running game: `game->Get<Bosses>()`.
class Bosses final : public BossManager {
 public:
  using BossManager::BossManager;

  const Ref<BossModel>& Model() const { return _feature.Model; }
  const Ref<BossEvents>& Events() const { return _feature.Events; }
  const Ref<BossController>& Controller() const { return _feature.Controller; }

  int32_t NotificationCount() const override;
  void ShowBossListWindow() override;
  /// Does nothing without a boss.
  void ShowBossWindow(const Ref<BossInstance>& instance, BossWindowState tab);
  void ShowBossWindow(int64_t instanceId, BossWindowState tab);
  /// The rewards of these teams, to be shared out or to be looked at.
  void ShowBossRewardingWindow(const Ref<BossInstance>& instance, const std::vector<uint64_t>& teamIds,
                               int32_t selectedIndex);
  void ShowBossRewardingWindow(int64_t instanceId, const std::vector<uint64_t>& teamIds,
                               int32_t selectedIndex);
  /// A minion waits, until the countdown is over.
  void ShowBossMinionWindow(const Ref<ICombat>& combat, const Ref<MonsterData>& minion,
                            const Ref<BackTime>& backTime);

  Ref<ICombat> TryRunBossCombat(Ref<BossInstanceModel> instance, Ref<BackTime> await) override;
  Ref<ICombat> TryRunBossMinionCombat(Ref<BackTime> await) override;

 private:
  void Start() override;
  void End() override { _feature.End(); }
  /// Ends the present fight, then makes this one. None if it can't be.
  Ref<ICombat> Run(const std::function<Ref<ICombat>()>& make);
  void HandleNotificationsChanged() { NotificationCountChangedEvent(); }

  Feature<BossModel, BossEvents, BossController> _feature;
};

}  // namespace boss
