#pragma once

#include "combat/core/AbstractCombat.h"
#include "combat/core/AbstractCombatViewMediator.h"

class DuelService;

/// The fight of a duel, which the server begins when its countdown is over. Without a countdown it runs
/// already.
class DuelCombat final : public AbstractCombat {
 public:
  /// The rival is shown while it counts down, if he is known.
  DuelCombat(Ref<IGame> game, Ref<UserData> loggedUser, Ref<UserData> user, Ref<BackTime> await,
             bool isDefender, Ref<UserData> rival = {});
  ~DuelCombat() override;

  /// Its countdown runs.
  bool IsWaiting() const;

 private:
  void InitMVC() override;

  const Ref<BackTime> _countdown;
  const bool _isDefender;
  const Ref<UserData> _rival;
};

class DuelCombatController final : public CombatController {
 public:
  DuelCombatController(Ref<CombatModel> model, Ref<CombatEvents> events, Ref<ICombatService> service,
                       Ref<DuelService> duelService, bool showCombatWait, Ref<UserData> rival);
  ~DuelCombatController() override;

  const Ref<UserData>& Rival() const { return _rival; }

 private:
  void HandleRun() override;
  void RequestFight() override { PrepareView(); }
  void HandleAwait(const Ref<BackTime>& timeout) override;
  void HandleJoinToCombatInfoChanged() override;

  Ref<DuelService> _duelService;
  /// Who is attacked has a window of his own meanwhile.
  const bool _showCombatWait;
  const Ref<UserData> _rival;
};

class DuelCombatViewMediator final : public OneOnOneCombatViewMediator {
 public:
  using OneOnOneCombatViewMediator::OneOnOneCombatViewMediator;

 private:
  Ref<CombatWaitingWindowComponent> ShowAwaitCombatWindow(const Ref<BackTime>& backTime) override;
};
