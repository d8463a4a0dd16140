#pragma once

#include <optional>

#include "engine/motion/Tween.h"
#include "framework/AbstractController.h"
#include "player/guide/GuideModel.h"

class TutorialService;

namespace guide {

class GuideEvents final : public AbstractMVCEvents {
 public:
  /// Another step is shown, or none.
  Event<> CurrentStepChangedEvent;
  Event<> DevEditorToolEnabledChangedEvent;
};

/// Tells statistics of steps; several in a row may count as one.
class TutorialGuideObserver {
 public:
  void StartStep(const GuideConfig& config);
  void FinishStep();

 private:
  struct StepMeta {
    std::string stage;
    uint32_t step;
    bool operator==(const StepMeta&) const = default;
  };
  std::optional<StepMeta> _currentStepMeta;
};

/// Decides which hint is followed, by what is on the screen and by the player's counters.
class GuideController final : public AbstractController<GuideModel, GuideEvents> {
 public:
  GuideController(Ref<GuideModel> model, Ref<GuideEvents> events);

  /// Ends the present hint for one that was asked for; it starts as soon as its first target is there.
  void RunTutorial(uint32_t tutorialId);
  /// The view is there, and may show something.
  void NotifyAboutViewReady() {
    CompleteInit();
    DefineNextLater();
  }
  /// The player has done what the step asked for.
  void Resolve(const Ref<GuideConfig>& config);

  /// Shows the step editor.
  void DevEditorToolEnable(bool value);
  bool DevEditorToolEnabled() const { return _devEditorToolEnabled; }

 private:
  void HandleRun() override;
  void HandleStop() override;
  void HandleTargetsChanged();
  void DefineNextLater();
  Task<> DefineNextOnNextFrame();
  void DefineNext();
  void TryStartNextTutorial();
  void SetNextStep();
  void GiveUpPendingStep();
  void EndTutorial();
  /// There is one on the screen, and the player's counters still allow it.
  bool IsStepDue() const;
  bool CheckRestrictions(const GuideConfig& config) const;
  void SetCurrent(const GuideModel::Hint& hint);

  Ref<TutorialService> _service;
  TutorialGuideObserver _observer;
  Ref<Routine> _defining;
  Tween _waiting;
  bool _devEditorToolEnabled = false;
};

}  // namespace guide
