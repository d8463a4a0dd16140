#pragma once

#include <functional>
#include <vector>

#include "framework/AbstractModel.h"
#include "player/guide/GuideConfig.h"
#include "ui/IGuideTarget.h"

class IUserSettings;
class UserData;

namespace guide {

/// All hints, and which one is being followed. A hint is a tutorial of a few steps. It starts by itself when
/// the player's counters allow it, or only when somebody asks for it.
class GuideModel final : public AbstractModel {
 public:
  using Targets = std::vector<Ref<IGuideTarget>>;
  /// What a step points at, and the step.
  struct Hint {
    Ref<IGuideTarget> Target;
    Ref<GuideConfig> Config;
    explicit operator bool() const { return static_cast<bool>(Config); }
    bool operator==(const Hint&) const = default;
  };

  GuideModel(Ref<UserData> user, const Dicts& dicts, bool systemEnabled, Ref<IUserSettings> userSettings);
  void Dispose() override;

  /// The game has hints, and the player wants them.
  bool Enabled() const;
  bool HasSteps() const { return !_tutorials.empty(); }

  /// What is shown; empty if nothing is.
  Hint Current;
  /// Due as soon as its target is on the screen.
  Ref<GuideConfig> PendingStep;
  /// 0 if none runs.
  uint32_t CurrentTutorialId() const { return _current ? _current->id : 0; }

  /// Whether a step may point at such a target now.
  bool IsWanted(const std::string& targetId, const std::vector<int64_t>& values) const;
  static Ref<IGuideTarget> FindTarget(const Targets& targets, const GuideConfig& config);

  /// Asks for a hint that doesn't start by itself. False if it was asked for already.
  bool AddToWhiteList(uint32_t tutorialId);
  /// The hint to begin with: one that was asked for, else the first that `isAllowed` and wasn't followed yet.
  Hint FindTutorial(const Targets& targets, const std::function<bool(const GuideConfig&)>& isAllowed) const;
  void StartTutorial(uint32_t tutorialId);
  /// It won't start by itself again as long as this game runs.
  void FinishTutorial();
  /// It has come to no end: unless the player has followed it all the same, it is offered once more, behind
  /// all others, and again whenever he was called away.
  void PostponeTutorial();
  /// The pending step, or the one behind the last; empty at the end.
  Ref<GuideConfig> MoveToNextStep();
  /// What is shown has lost its target before the player did anything. It is due again as soon as there is
  /// one, unless by then he has found the way to the step behind it.
  void InterruptStep();
  void SkipInterruptedStep(const Targets& targets);

 private:
  struct Tutorial {
    uint32_t id;
    bool isOnDemand;
    std::vector<Ref<GuideConfig>> steps;
    bool isAsked = false;
    bool isCompleted = false;
    bool isPostponed = false;
  };

  Tutorial* Find(uint32_t tutorialId);

  Ref<IUserSettings> _userSettings;
  bool _systemEnabled;
  /// In the order of their first steps, postponed ones last.
  std::vector<Tutorial> _tutorials;
  Tutorial* _current = nullptr;
  size_t _stepIndex = 0;
  bool _isInterrupted = false;
};

}  // namespace guide
