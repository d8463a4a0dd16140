#pragma once

#include <vector>

#include "combat/core/CombatDependencies.h"
#include "combat/core/IManageCombat.h"
#include "session/combat/ICombat.h"

class AbstractCombatViewMediator;
class BackTime;
class CombatController;
class CombatModel;
enum class Scenes : int32_t;

/// What a mode is told apart by.
struct CombatMode {
  std::vector<Scenes> TargetScenes;
  /// What the fight takes the place of, loaded again when it is left. Without a value: the world.
  std::vector<Scenes> ScenesForUnload = World();

 private:
  static std::vector<Scenes> World();
};

/// A fight, for as long as there is one. A mode says what it consists of:
///
///     void BossCombat::InitMVC() {
///       MakeParts<CombatModel, ::CombatEvents, BossCombatController, OneOnOneCombatViewMediator>(
///           {{Scenes::BossCombatScene}}, MakeDependencies(), ServiceFactory::GetService<CombatService>());
///     }
///
/// with "combat/core/MakeParts.h". Start it by `RunOrLeave`, end it by `Leave`, whoever you are: that may
/// happen inside each of its events. Its objects stay whole for those who still hold them.
class AbstractCombat : public Object, public ICombat, public IManageCombat {
 public:
  /// `user`: whose fight it is, if not that of who plays on this device. `await`: what is left of the wait
  /// for the server; none for a new fight.
  AbstractCombat(Ref<IGame> game, Ref<UserData> loggedUser, Ref<UserData> user, Ref<BackTime> await);
  ~AbstractCombat() override;

  bool IsRun() const override { return _isRun; }
  CombatStates GetState() const override;
  bool IsCurrent() const override;
  bool IsOnScreen() const override;

  bool TryRun() override;
  bool TryRun(const protocol::ResourceSet& price) override;
  void Stop() override;
  void Dispose() override;
  void Leave() final;

  void SetView(Ref<AbstractCombatView> view) override;

 protected:
  void OnMade() override;

  /// The mode's own condition. It tells the player what is missing.
  virtual bool CheckRunRestrictions() { return true; }
  virtual void InitMVC() = 0;

  /// Without factories, for a mode with ordinary fighters and spells.
  Ref<CombatDependencies> MakeDependencies(Ref<ICombatPlayerFactory> players = {},
                                           Ref<ICombatSpellDataFactory> spells = {});
  /// Model, events, controller and mediator. The services go on to the controller.
  template <class M, class E, class C, class V, class... Services>
  Ref<M> MakeParts(const CombatMode& mode, Ref<CombatDependencies> dependencies, Services&&... services);

  const Ref<IGame>& Game() const { return _game; }
  const Ref<UserData>& LoggedUser() const { return _loggedUser; }
  const Ref<UserData>& User() const { return _user; }
  // None before the start and after the end.
  const Ref<CombatModel>& Model() const { return _model; }
  const Ref<CombatController>& Controller() const { return _controller; }
  const Ref<AbstractCombatViewMediator>& Mediator() const { return _mediator; }

 private:
  void SetParts(const CombatMode& mode, Ref<CombatModel> model, Ref<CombatController> controller,
                Ref<AbstractCombatViewMediator> mediator);

  Ref<IGame> _game;
  Ref<UserData> _loggedUser;
  Ref<UserData> _user;
  Ref<BackTime> _await;
  Ref<CombatModel> _model;
  Ref<CombatController> _controller;
  Ref<AbstractCombatViewMediator> _mediator;
  bool _isRun = false;
  bool _isDisposed = false;
};
