/*
 * Joins the minion's window, its arguments and the mediator between it and the bosses' model,
 * events and controller. The window only exposes its parts and decides whether it may close; the
 * mediator reads the arguments from it and reacts to buttons and events.
 */
#pragma once

#include "clans/bosses/BossController.h"
#include "framework/AbstractViewMediator.h"
#include "ui/elements/Links.h"
#include "ui/progress/BacktimeView.h"
#include "ui/windows/ClosableBaseWindow.h"
#include "world/monsters/MonsterInfoView.h"

namespace boss {

class BossMinionCombat;
class Bosses;

// Combat, Bosses and MonsterData must be set before the window is shown, since OnShow and
// SetupView dereference them.
struct BossMinionWindowArgs : BaseWindowArgs {
  /// It waits behind the window.
  Ref<BossMinionCombat> Combat;
  // Members here share their types' names, so the types are written with their scope.
  Ref<boss::Bosses> Bosses;
  Ref<::MonsterData> MonsterData;
  /// Then he attacks.
  Ref<::BackTime> BackTime;
};

/// A boss's minion bars the way. There is none back, only to fight him or to pay.
class BossMinionWindow final : public ClosableBaseWindow<BossMinionWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Boss/BossMinionWindow";

  world::MonsterInfoView& MonsterInfoView() const { return *_monsterInfoView; }
  AbstractBacktimeView& BacktimeView() const { return *_backtimeView; }
  WikiUriRouter& Wiki() const { return *_wiki; }

  bool CheckForClose() override;

 private:
  void OnShow(BossMinionWindowArgs& args) override;

  Authored<world::MonsterInfoView> _monsterInfoView{"_monsterInfoView"};
  Authored<AbstractBacktimeView> _backtimeView{"_backtimeView"};
  Authored<WikiUriRouter> _wiki{"_wiki"};
};

class BossMinionWindowMediator final
    : public AbstractCozyViewMediator<BossModel, BossEvents, BossController, BossMinionWindow> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

 private:
  void SetupView(const Ref<BossMinionWindow>& view) override;
  void ShowPrices();
  void Attack();
  void PayOff();
  /// The fight begins.
  void CloseAll();
  void HandlePaidOff();
  // For a minion called off or a new login: other windows stay open.
  void Close();
};

}  // namespace boss
