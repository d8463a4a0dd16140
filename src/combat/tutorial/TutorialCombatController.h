#pragma once

#include "combat/core/CombatController.h"
#include "engine/Task.h"

class EmulateCombatForTutorialGameService;
class TutorialService;

class TutorialCombatEvents final : public CombatEvents {
 public:
  /// The fight is over, and the player has seen how.
  Event<> CombatComplete;
};

class TutorialCombatModel final : public CombatModel {
 public:
  using CombatModel::CombatModel;

  /// No move is taken until the server has opened the field.
  bool CombatOnPause = true;
};

class TutorialCombatController final
    : public ModeController<CombatController, TutorialCombatModel, TutorialCombatEvents> {
 public:
  TutorialCombatController(Ref<TutorialCombatModel> model, Ref<TutorialCombatEvents> events,
                           Ref<EmulateCombatForTutorialGameService> service, Ref<TutorialService> server);
  ~TutorialCombatController() override;
  void Dispose() override;

  /// The end is on the screen: tells of it when it has been seen.
  void RunComplete();
  EmulateCombatForTutorialGameService& Story() const { return *_story; }
  /// The story waits for the player, and nothing moves any more.
  bool IsPlayerAwaited() const;

 protected:
  void RequestFight() override;
  /// The player stands in the middle of a story: nothing but a new start leads on.
  bool TryHandleJoinError(int32_t errorCode) override;
  // Nothing was won that the server knows of.
  void HandleSetDrop(const GameOverData&) override {}
  void HandleRewardsGot() override {}

 private:
  Task<> CombatCompleteRoutine(float delay);

  const Ref<EmulateCombatForTutorialGameService> _story;
  const Ref<TutorialService> _server;
  Ref<Routine> _runCompleteRoutine;
};
