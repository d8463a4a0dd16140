#pragma once

#include "combat/core/AbstractCombat.h"
#include "combat/core/AbstractCombatViewMediator.h"

class DuelService;

/// The fight of a duel, which the server begins when its countdown is over. Without a countdown it runs
/// already.
class DuelCombat final : public AbstractCombat {
 public:
  DuelCombat(Ref<IGame> game, Ref<UserData> loggedUser, Ref<UserData> user, Ref<BackTime> await,
             bool isDefender);
  ~DuelCombat() override;

  /// Its countdown runs.
  bool IsWaiting() const;

 private:
  void InitMVC() override;

  const Ref<BackTime> _countdown;
  const bool _isDefender;
};

class DuelCombatController final : public CombatController {
 public:
  DuelCombatController(Ref<CombatModel> model, Ref<CombatEvents> events, Ref<ICombatService> service,
                       Ref<DuelService> duelService, bool showCombatWait);
  ~DuelCombatController() override;

 private:
  void HandleRun() override;
  void RequestFight() override { PrepareView(); }
  void HandleAwait(const Ref<BackTime>& timeout) override;
  void HandleJoinToCombatInfoChanged() override;

  Ref<DuelService> _duelService;
  /// Who is attacked has a window of his own meanwhile.
  const bool _showCombatWait;
};

class DuelCombatViewMediator final : public OneOnOneCombatViewMediator {
 public:
  using OneOnOneCombatViewMediator::OneOnOneCombatViewMediator;

 private:
  Ref<CombatWaitingWindowComponent> ShowAwaitCombatWindow(const Ref<BackTime>& backTime) override;
};
