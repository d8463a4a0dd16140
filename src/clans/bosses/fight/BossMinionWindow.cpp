/*
 * Holds the player before a boss's minion until he fights, pays or the encounter ends in another
 * way. OnShow gives the window a mediator, which draws the monster with its prices and passes both
 * buttons on to the controller. A press closes nothing by itself: the windows go when an event
 * reports the outcome.
 */
#include "clans/bosses/fight/BossMinionWindow.h"

#include <algorithm>

#include "app/SceneAppManager.h"
#include "clans/bosses/Bosses.h"
#include "clans/bosses/fight/BossCombat.h"
#include "combat/core/CombatEvents.h"
#include "data/cost/Payer.h"
#include "data/monsters/MonsterData.h"
#include "data/player/UserData.h"
#include "data/tables/IDictProvider.h"
#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "framework/locale/GameLocalization.h"
#include "protocol/DicPlayer.pb.h"
#include "session/accounts/AccountsModel.h"
#include "session/combat/CombatManager.h"
#include "session/managers/AccountsManager.h"
#include "session/managers/WorldManager.h"
#include "session/user/UserManager.h"
#include "ui/toasts/ToastController.h"
#include "ui/windows/PopupController.h"

COMPONENT(boss::BossMinionWindow);

namespace boss {

void BossMinionWindow::OnShow(BossMinionWindowArgs& args) {
  ClosableBaseWindow::OnShow(args);
  const auto& bosses = *args.Bosses;
  Own(Make<BossMinionWindowMediator>(Ref<BossMinionWindow>(this), bosses.Model(), bosses.Events(),
                                     bosses.Controller()));
}

// Refuses as long as the current combat is one with a minion. With another combat, with none, or
// with no game left, the window may close.
bool BossMinionWindow::CheckForClose() {
  const auto game = Game::Instance();
  return !game || !As<BossMinionCombat>(game->Get<CombatManager>()->CurrentCombat());
}

void BossMinionWindowMediator::SetupView(const Ref<BossMinionWindow>& view) {
  using Self = BossMinionWindowMediator;
  const auto& args = *view->WindowArgs();
  const auto& minion = *args.MonsterData;
  const auto game = Model()->Game();
  auto& panel = view->MonsterInfoView();
  // The outcomes differ in what they close: a payment and a fight clear all windows, while a
  // cancellation takes away just this one.
  Listen(Events(), &BossEvents::MinionSuccessPayoffEvent, {this, &Self::HandlePaidOff});
  Listen(Events(), &BossEvents::MinionSuccessAttackEvent, {this, &Self::CloseAll});
  Listen(Events(), &BossEvents::MinionCanceledEvent, {this, &Self::Close});
  // Perhaps he has left meanwhile. If not, he comes anew.
  Listen(Events(), &BossEvents::LoggedInAgainEvent, {this, &Self::Close});
  // The end of the wait starts the fight without a press. The combat must have its controller by
  // now, or there are no events to listen to.
  Listen(args.Combat->Events(), &CombatEvents::FinishAwaitCombat, {this, &Self::CloseAll});
  Listen(panel.AttackButton(), &Button::ClickedEvent, {this, &Self::Attack});
  Listen(panel.KickButton(), &Button::ClickedEvent, {this, &Self::PayOff});
  // The prices are drawn against the battle account and the payer. ShowPrices reads both afresh,
  // so a changed balance shows while the window is open.
  Listen(game->Get<AccountsManager>()->Events(), &AccountsEvents::AccountChangedEvent,
         {this, &Self::ShowPrices});
  panel.SetMonster(minion, *Model()->User(), game->Get<IDictProvider>()->D());
  ShowPrices();
  view->BacktimeView().SetBackTime(args.BackTime);
  view->Wiki().SetData(minion.MonsterDic()->monster_id());
}

void BossMinionWindowMediator::ShowPrices() {
  const auto game = Model()->Game();
  View()->MonsterInfoView().SetPrices(*View()->WindowArgs()->MonsterData,
                                      *game->Get<AccountsManager>()->Model()->BattleAccount,
                                      game->Get<UserManager>()->Payer());
}

void BossMinionWindowMediator::Attack() { Controller()->AttackMinion(View()->WindowArgs()->Combat); }
void BossMinionWindowMediator::PayOff() { Controller()->PayoffMinion(View()->WindowArgs()->Combat); }

// Unlike Close, this takes down the other windows too, so that none stays open over the fight.
void BossMinionWindowMediator::CloseAll() { IApp::Instance().PopupController().CloseAllForce(); }

void BossMinionWindowMediator::HandlePaidOff() {
  const auto game = Model()->Game();
  IApp::Instance().ToastController().Show(ToastTheme::Boss,
                                          GameLocalization::GetValue("BOSS/MINION/ATTACK/PAYOFF_SUCCESS"));
  CloseAll();
  auto& scenes = SceneAppManager::Instance();
  // In the world scene the player is sent home on the spot; from any other scene the world is
  // loaded instead.
  if (std::ranges::count(scenes.CurrentScenes(), Scenes::WorldScene)) {
    game->Get<WorldManager>()->GoHome();
  } else {
    scenes.LoadScene(Scenes::WorldScene);
  }
}

void BossMinionWindowMediator::Close() { View()->Close(WindowCloseReason::unknown); }

}  // namespace boss
