#include "clans/bosses/Bosses.h"

#include "clans/bosses/BossCombat.h"
#include "clans/bosses/BossListWindow.h"
#include "data/monsters/MonsterData.h"
#include "data/player/UserData.h"
#include "framework/app/GameManagers.h"
#include "framework/app/IApp.h"
#include "framework/time/BackTime.h"
#include "session/combat/CombatManager.h"
#include "session/user/UserManager.h"
#include "ui/windows/PopupController.h"

namespace boss {
namespace {

const bool IS_KNOWN = GameManagers::Add<BossManager, Bosses>("BossManager");

}  // namespace

void Bosses::Start() {
  _feature.Build(Make<BossModel>(Game(), Game()->Get<UserManager>()->User()));
  Listen(Events(), &BossEvents::TotalNotificationNumChangedEvent,
         {this, &Bosses::HandleNotificationsChanged});
  ReadyAt(Events(), &BossEvents::InitEvent);
  Controller()->Run();
}

int32_t Bosses::NotificationCount() const { return Model() ? Model()->TotalNotificationNum() : 0; }

// Windows

void Bosses::ShowBossListWindow() {
  const auto args = Make<BossListWindowArgs>();
  args->Model = Model();
  args->Events = Events();
  args->Controller = Controller();
  IApp::Instance().PopupController().Show<BossListWindow>(args);
}

void Bosses::ShowBossWindow(const Ref<BossInstance>& instance, BossWindowState tab) {
  if (instance) {
    const auto args = Make<BossWindowArgs>();
    args->BossInstance = instance;
    args->Tab = tab;
    IApp::Instance().PopupController().Show<BossWindow>(args);
  }
}
void Bosses::ShowBossWindow(int64_t instanceId, BossWindowState tab) {
  ShowBossWindow(Model()->GetBoss(instanceId), tab);
}

void Bosses::ShowBossRewardingWindow(const Ref<BossInstance>&, const std::vector<uint64_t>&, int32_t) {
  NotBuilt(__func__);
}
void Bosses::ShowBossRewardingWindow(int64_t instanceId, const std::vector<uint64_t>& teamIds,
                                     int32_t selectedIndex) {
  ShowBossRewardingWindow(Model()->GetBoss(instanceId), teamIds, selectedIndex);
}

void Bosses::ShowBossMinionWindow(const Ref<ICombat>&, const Ref<MonsterData>&, const Ref<BackTime>&) {
  NotBuilt(__func__);
}

// Fights

Ref<ICombat> Bosses::Run(const std::function<Ref<ICombat>()>& make) {
  if (const auto present = Game()->Get<CombatManager>()->ShownCombat()) {
    present->Leave();
  }
  const Ref<ICombat> combat = make();
  return RunOrLeave(combat) ? combat : Ref<ICombat>();
}

Ref<ICombat> Bosses::TryRunBossCombat(Ref<BossInstanceModel> instance, Ref<BackTime> await) {
  return Run([&] { return Ref<ICombat>(Make<BossCombat>(Game(), instance, Model()->User(), await)); });
}

Ref<ICombat> Bosses::TryRunBossMinionCombat(Ref<BackTime> await) {
  return Run([&] { return Ref<ICombat>(Make<BossMinionCombat>(Game(), Model()->User(), await)); });
}

}  // namespace boss
