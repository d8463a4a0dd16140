#pragma once

#include "combat/core/AbstractCombat.h"

class EmulateCombatForTutorialGameService;
class TutorialCombatEvents;
class TutorialCombatModel;
class TutorialStepsConveyor;

/// The first fight of somebody who has never seen one: it goes as it was written, inside the scene of the
/// first session. Its result has no window; `TutorialCombatEvents::CombatComplete` tells that it was seen.
class TutorialCombat final : public AbstractCombat {
 public:
  TutorialCombat(Ref<TutorialStepsConveyor> steps, Ref<IGame> game, Ref<UserData> user);
  ~TutorialCombat() override;
  void Dispose() override;

  // From the start to the end.
  Ref<TutorialCombatEvents> Events() const { return _events; }
  Ref<TutorialCombatModel> Model() const;

 protected:
  void InitMVC() override;

 private:
  const Ref<TutorialStepsConveyor> _guideStepsConveyor;
  Ref<TutorialCombatEvents> _events;
  Ref<EmulateCombatForTutorialGameService> _service;
};
