/*
 * Ties the bosses to the running game: it builds their model, events and controller, opens their
 * windows and starts their fights. Start has to come before the rest, since Model, Events and
 * Controller are all read from the feature built there. The window methods pack their arguments
 * and hand them to the popup controller, and both kinds of fight go through Run, which first ends
 * the one that is shown.
 */
#include "clans/bosses/Bosses.h"

#include "clans/bosses/BossListWindow.h"
#include "clans/bosses/fight/BossCombat.h"
#include "clans/bosses/fight/BossMinionWindow.h"
#include "clans/bosses/rewards/BossRewardingWindow.h"
#include "data/monsters/MonsterData.h"
#include "data/player/UserData.h"
#include "framework/app/GameManagers.h"
#include "framework/app/IApp.h"
#include "framework/time/BackTime.h"
#include "protocol/ModBoss.pb.h"
#include "protocol/ModMain.pb.h"
#include "session/combat/CombatManager.h"
#include "session/state/ClientStateHandlers.h"
#include "session/user/UserManager.h"
#include "ui/windows/PopupController.h"

namespace boss {
namespace {

// Nobody needs to read this constant or WAITS below; they exist for their initialisers, which
// register the manager and the handler during static initialisation.
const bool IS_KNOWN = GameManagers::Add<BossManager, Bosses>("BossManager");

/// A minion has come before the line was lost, or the program ended. What he carries follows behind his
/// number.
const bool WAITS = ClientStateHandlers::Add(
    protocol::main::WAITING_MINION_BATTLE, 2,
    [](const Ref<IGame>& game, const ClientStateHandlers::Params& params) {
      // Packs the saved numbers into an attack event for the controller. With the params 30000,
      // 12, 5, 8 the countdown is 30000 ms, the monster is 12, and he carries the artikuls 5 and
      // 8. The first two must be there; the loop adds nothing if no more follow.
      protocol::boss::MinionAttackEvt attack;
      attack.set_backtimer(params[0]);
      attack.mutable_monster_info()->set_monster_id(static_cast<uint32_t>(params[1]));
      for (size_t i = 2; i < params.size(); ++i) {
        attack.mutable_monster_info()->add_artikul_stack_sizes()->set_artikul_id(
            static_cast<uint32_t>(params[i]));
      }
      game->Get<Bosses>()->Controller()->HandleExternalMinionAttack(attack);
    });

}  // namespace

void Bosses::Start() {
  // The order matters: Events() and Controller() come from the feature, so it is built first, and
  // the listeners are in place before the controller runs, so that they miss nothing it raises
  // while starting.
  _feature.Build(Make<BossModel>(Game(), Game()->Get<UserManager>()->User()));
  Listen(Events(), &BossEvents::TotalNotificationNumChangedEvent,
         {this, &Bosses::HandleNotificationsChanged});
  ReadyAt(Events(), &BossEvents::InitEvent);
  Controller()->Run();
}

// Before Start there is no model, and the count is 0.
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
  // For an unknown id GetBoss gives none, and the other overload then opens nothing.
  ShowBossWindow(Model()->GetBoss(instanceId), tab);
}

void Bosses::ShowBossRewardingWindow(const Ref<BossInstance>& instance, const std::vector<uint64_t>& teamIds,
                                     int32_t selectedIndex) {
  if (instance) {
    const auto args = Make<BossRewardingWindowArgs>();
    args->BossInstance = instance;
    args->TeamIds = teamIds;
    args->SelectedIndex = selectedIndex;
    IApp::Instance().PopupController().Show<BossRewardingWindow>(args);
  }
}
void Bosses::ShowBossRewardingWindow(int64_t instanceId, const std::vector<uint64_t>& teamIds,
                                     int32_t selectedIndex) {
  ShowBossRewardingWindow(Model()->GetBoss(instanceId), teamIds, selectedIndex);
}

void Bosses::ShowBossMinionWindow(const Ref<ICombat>& combat, const Ref<MonsterData>& minion,
                                  const Ref<BackTime>& backTime) {
  const auto args = Make<BossMinionWindowArgs>();
  args->Combat = As<BossMinionCombat>(combat);
  args->Bosses = Ref<Bosses>(this);
  args->MonsterData = minion;
  args->BackTime = backTime;
  IApp::Instance().PopupController().Show<BossMinionWindow>(args);
}

// Fights

Ref<ICombat> Bosses::Run(const std::function<Ref<ICombat>()>& make) {
  if (const auto present = Game()->Get<CombatManager>()->ShownCombat()) {
    present->Leave();
  }
  // Made only now, after the shown fight was left. That is why the callers pass a function and not
  // a finished fight: its constructor would otherwise run while the old one still goes on.
  const Ref<ICombat> combat = make();
  // A fight that RunOrLeave turns down is given back as none, so callers must check the result.
  return RunOrLeave(combat) ? combat : Ref<ICombat>();
}

Ref<ICombat> Bosses::TryRunBossCombat(Ref<BossInstanceModel> instance, Ref<BackTime> await) {
  return Run([&] { return Ref<ICombat>(Make<BossCombat>(Game(), instance, Model()->User(), await)); });
}

Ref<ICombat> Bosses::TryRunBossMinionCombat(Ref<BackTime> await) {
  // He may have waited before the line was lost.
  IApp::Instance().PopupController().Close<BossMinionWindow>(WindowCloseReason::unknown);
  return Run([&] { return Ref<ICombat>(Make<BossMinionCombat>(Game(), Model()->User(), await)); });
}

}  // namespace boss
