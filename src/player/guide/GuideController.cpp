/*
 * Chooses the step to show and moves through a tutorial. Changes of targets or triggers lead to
 * DefineNextLater, which waits a frame; DefineNext then goes on with the current tutorial or looks
 * for a new one. A step whose target is absent becomes pending, with a time limit. The model holds
 * the current hint, SetCurrent announces its changes, and the observer reports starts and
 * finishes. Nothing is chosen until the view has reported ready.
 */
#include "player/guide/GuideController.h"

#include "app/SceneAppManager.h"
#include "data/player/UserData.h"
#include "framework/bus/GuideScope.h"
#include "framework/bus/Tutorial2Scope.h"
#include "framework/Debug.h"
#include "framework/EventBus.h"
#include "framework/TriggersAccumulator.h"
#include "net/services/ServiceFactory.h"
#include "net/services/TutorialService.h"
#include "protocol/Common.pb.h"
#include "protocol/DicInterface.pb.h"
#include "session/requirements/RequirementsManager.h"
#include "ui/guide/GuideTargets.h"

namespace guide {

namespace {

/// A step that waits longer for its target would keep all other hints from starting.
constexpr float LONGEST_WAIT = 10;

}  // namespace

void TutorialGuideObserver::StartStep(const GuideConfig& config) {
  const StepMeta meta{config.StepDic->meta_stage_id(), config.StepDic->meta_step_id()};
  // A step without metadata can't be reported, but it still closes the one reported before it.
  if (meta.stage.empty() || meta.step == 0) {
    Debug::LogWarning("Tutorial step hasn't metadata.");
    // Steps with equal metadata share one report: two in a row with stage "a" and step 2 give one
    // start and, later, one finish. A different one finishes the old before it starts.
    FinishStep();
  } else if (_currentStepMeta != meta) {
    FinishStep();
    _currentStepMeta = meta;
    EventBus::Instance().Tutorial2Scope->TutorialStepStartEvent.Publish([&](auto& args) {
      args.Stage = meta.stage;
      args.Step = static_cast<int32_t>(meta.step);
    });
  }
}

void TutorialGuideObserver::FinishStep() {
  // Emptied before publishing, so a second call in a row reports nothing.
  if (const auto meta = std::exchange(_currentStepMeta, {})) {
    EventBus::Instance().Tutorial2Scope->TutorialStepFinishEvent.Publish([&](auto& args) {
      args.Stage = meta->stage;
      args.Step = static_cast<int32_t>(meta->step);
    });
  }
}

GuideController::GuideController(Ref<GuideModel> model, Ref<GuideEvents> events)
    : AbstractController(std::move(model), std::move(events)),
      _service(ServiceFactory::GetService<TutorialService>()) {}

void GuideController::HandleRun() {
  if (!Model()->Enabled() || !Model()->HasSteps()) {
    return;
  }
  GuideTargets::Get().ChangedEvent += {this, &GuideController::HandleTargetsChanged};
  // A fight that was won may be counted after its player is back on the isle, and a hint as followed once it
  // is on the screen.
  Listen(Model()->User()->Triggers(), &TriggersAccumulator::UpdateEvent,
         {this, &GuideController::DefineNextLater});
  // The guide's view reports back through NotifyAboutViewReady; until then IsInit is false and
  // DefineNextLater does nothing.
  SceneAppManager::Instance().LoadScene(Scenes::GuideScene);
}

void GuideController::HandleStop() {
  GuideTargets::Get().ChangedEvent -= {this, &GuideController::HandleTargetsChanged};
  // A choice still waiting for its frame must not bring up a hint after the stop.
  if (const auto defining = std::exchange(_defining, {})) {
    defining->Stop();
  }
  _waiting.Kill();
  SetCurrent({});
  SetIsInit(false);
  // The same test as in HandleRun, so the scene is unloaded only where it would have been loaded.
  if (Model()->Enabled() && Model()->HasSteps()) {
    SceneAppManager::Instance().UnloadScene(Scenes::GuideScene);
  }
}

void GuideController::HandleTargetsChanged() {
  const GuideModel::Targets targets = GuideTargets::Get().All();
  if (Model()->Current && std::ranges::find(targets, Model()->Current.Target) == targets.end()) {
    // What is drawn anew is back in a moment.
    Model()->InterruptStep();
    Events()->CurrentStepChangedEvent();
    _observer.FinishStep();
  }
  DefineNextLater();
}

void GuideController::DefineNextLater() {
  // Several changes within one frame share a single routine, and a step that is still due isn't
  // replaced.
  if (IsInit() && !IsStepDue() && (!_defining || _defining->IsEnded())) {
    _defining = Routine::Start(DefineNextOnNextFrame());
  }
}

Task<> GuideController::DefineNextOnNextFrame() {
  co_await NextFrame();
  // Asked again, as a step may have become due during the wait.
  if (!IsStepDue()) {
    DefineNext();
  }
}

void GuideController::DefineNext() { Model()->CurrentTutorialId() ? SetNextStep() : TryStartNextTutorial(); }

void GuideController::TryStartNextTutorial() {
  const auto hint = Model()->FindTutorial(
      GuideTargets::Get().All(), [this](const GuideConfig& config) { return CheckRestrictions(config); });
  // If no hint fits, nothing is set; the next change of targets or triggers leads to another try.
  if (hint) {
    Model()->StartTutorial(hint.Config->Id.TutorialId);
    _observer.StartStep(*hint.Config);
    SetCurrent(hint);
  }
}

void GuideController::SetNextStep() {
  Model()->SkipInterruptedStep(GuideTargets::Get().All());
  auto config = Model()->MoveToNextStep();
  // Steps the player's counters don't allow are passed over: if step 2 of three is barred, step 3
  // follows step 1. When none is left the tutorial ends, and another is looked for a frame later.
  while (config && !CheckRestrictions(*config)) {
    config = Model()->MoveToNextStep();
  }
  if (!config) {
    EndTutorial();
    DefineNextLater();
    return;
  }
  if (const auto target = GuideModel::FindTarget(GuideTargets::Get().All(), *config)) {
    _waiting.Kill();
    _observer.StartStep(*config);
    SetCurrent({target, config});
    return;
  }
  Model()->PendingStep = config;
  SetCurrent({});
  _observer.FinishStep();
  // A running timer isn't started again, so repeated tries can't put off the limit: a wait begun
  // at 0 still ends at 10, even after tries at 4 and 8.
  if (!_waiting.IsRunning()) {
    _waiting = DelayedCall(LONGEST_WAIT, {this, &GuideController::GiveUpPendingStep});
  }
}

void GuideController::GiveUpPendingStep() {
  // Comes before EndTutorial, while the model still has the tutorial to postpone.
  Model()->PostponeTutorial();
  EndTutorial();
  DefineNextLater();
}

void GuideController::EndTutorial() {
  _waiting.Kill();
  Model()->FinishTutorial();
  SetCurrent({});
  _observer.FinishStep();
}

bool GuideController::IsStepDue() const {
  // The hint is tested first, as its config can only be read when there is one.
  return Model()->Current && CheckRestrictions(*Model()->Current.Config);
}

bool GuideController::CheckRestrictions(const GuideConfig& config) const {
  return RequirementsManager::CheckRestrictions(config.StepDic->restrictions(), Model()->User());
}

void GuideController::SetCurrent(const GuideModel::Hint& hint) {
  // The new hint is already in the model when listeners are told, and setting an equal one tells
  // them nothing.
  if (std::exchange(Model()->Current, hint) != hint) {
    Events()->CurrentStepChangedEvent();
  }
}

void GuideController::RunTutorial(uint32_t tutorialId) {
  // Ends the present tutorial even if the model then turns the requested one down.
  EndTutorial();
  if (Model()->AddToWhiteList(tutorialId)) {
    DefineNextLater();
  }
}

void GuideController::Resolve(const Ref<GuideConfig>& config) {
  const auto triggers = Model()->User()->Triggers();
  // Raises a copy and passes it through Update, rather than changing the stored counter directly;
  // a count of 4 goes in as 5. This comes before DefineNext, whose restrictions are checked
  // against the player's triggers.
  const auto trigger = std::make_shared<protocol::TriggerValue>(
      *triggers->TryGetValue(static_cast<int32_t>(config->StepDic->trigger_id())));
  trigger->set_value(trigger->value() + 1);
  triggers->Update({trigger});
  AddRequestToken(_service->LogTutorialStep(config->Id.TutorialId, config->Id.StepId, ""));
  EventBus::Instance().GuideScope->GuideStepCompleteEvent.Publish([&](auto& args) { args.Config = config; });
  GuideTargets::Get().TargetAchievedStartEvent();
  // Moves on at once, without the check in DefineNextLater that would keep a step that is still
  // due.
  DefineNext();
}

void GuideController::DevEditorToolEnable(bool value) {
  // Listeners hear only of a real change, not of the same value set again.
  if (std::exchange(_devEditorToolEnabled, value) != value) {
    Events()->DevEditorToolEnabledChangedEvent();
  }
}

}  // namespace guide
