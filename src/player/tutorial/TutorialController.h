#pragma once

#include "engine/Task.h"
#include "framework/AbstractController.h"
#include "player/tutorial/TutorialModel.h"

class TutorialCombat;
class TutorialService;
class TutorialStepsConveyor;
namespace protocol::tutorial {
class ProtoStartTutorialAns;
}

/// Opens a session without an account, and leads through its script. The registration at its end is left to
/// the view that shows it.
class TutorialController final : public AbstractController<TutorialModel, TutorialEvents> {
 public:
  TutorialController(Ref<TutorialModel> model, Ref<TutorialEvents> events, Ref<TutorialService> service);
  ~TutorialController() override;

  const Ref<TutorialStepsConveyor>& Conveyor() const { return _conveyor; }
  /// From the script's fourth step on.
  const Ref<TutorialCombat>& Combat() const { return _combat; }

  /// Begins the script.
  void NotifyViewReady() { GotoNextState(); }
  void GotoNextState();
  /// It has a line of its own.
  void NotifyRegistration() { _isRegistering = true; }
  bool NeedsServer() const { return !_isRegistering && !(_isFieldThere && _isFieldOpen); }

 protected:
  void OnMade() override;
  void HandleRun() override;
  void HandleStop() override;

 private:
  void HandleStarted(AnswerToken<protocol::tutorial::ProtoStartTutorialAns>& token);
  void HandleUser(AnswerToken<protocol::tutorial::ProtoGetTutorialUserInfoAns>& token);
  void HandleIsle(AnswerToken<protocol::world::ProtoGetUserIsleInfoAns>& token);

  void StartCombat();
  void HandleCombatView();
  void HandleFightResumed();
  void HandleFightInit();
  void HandleCombatComplete() { Events()->CombatCompleteEvent(); }
  /// Else the player stands before two figures, and nothing can be pressed.
  Task<> AwaitField();

  const Ref<TutorialService> _tutorialService;
  Ref<TutorialStepsConveyor> _conveyor;
  Ref<TutorialCombat> _combat;
  Ref<Routine> _awaiting;
  bool _isFieldThere = false;
  bool _isFieldOpen = false;
  bool _isRegistering = false;
};
