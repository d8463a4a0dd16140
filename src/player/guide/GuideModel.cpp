/*
 * Groups the static data's step rows into tutorials and keeps track of the one being followed.
 * FindTutorial picks a first step that has one of the given targets, StartTutorial makes its
 * tutorial current, and MoveToNextStep then hands out the steps behind it. PendingStep takes
 * precedence over the step index, so a step that lost its target comes back before the index moves
 * on. Pointers into the list stay good between calls: nothing is added after the constructor, and
 * PostponeTutorial lets go of the current tutorial before it reorders the list.
 */
#include "player/guide/GuideModel.h"

#include <algorithm>

#include "data/player/UserData.h"
#include "data/player/UserSettings.h"
#include "framework/TriggersAccumulator.h"
#include "protocol/Dic.pb.h"
#include "ui/guide/GuideTargets.h"

namespace guide {

namespace {

std::vector<int64_t> ParamsOf(const GuideConfig& config) {
  const auto& params = config.StepDic->elem_params();
  return {params.begin(), params.end()};
}

}  // namespace

GuideModel::GuideModel(Ref<UserData> user, const Dicts& dicts, bool systemEnabled,
                       Ref<IUserSettings> userSettings)
    : AbstractModel(std::move(user)), _userSettings(std::move(userSettings)), _systemEnabled(systemEnabled) {
  for (const auto& row : dicts->tutorial_steps()) {
    Tutorial* tutorial = Find(row.tutorial_id());
    // A tutorial comes into being with its row for step 1; rows of it that stand before that one
    // are dropped. So no tutorial is without steps, which FindTutorial and PostponeTutorial rely
    // on when they take the first and the last.
    if (!tutorial && row.step_id() == 1) {
      _tutorials.push_back({row.tutorial_id(), row.restrictions().empty(), {}});
      tutorial = &_tutorials.back();
    }
    if (tutorial) {
      tutorial->steps.push_back(Make<GuideConfig>(PartOf(dicts, row)));
    }
  }
}

void GuideModel::Dispose() {
  Current = {};
  PendingStep = nullptr;
  // From here on Enabled, and with it IsWanted, is false.
  _userSettings = nullptr;
  AbstractModel::Dispose();
}

bool GuideModel::Enabled() const {
  const auto settings = _userSettings ? _userSettings->Settings() : nullptr;
  return _systemEnabled && settings && settings->GuideEnabled();
}

GuideModel::Tutorial* GuideModel::Find(uint32_t tutorialId) {
  const auto found = std::ranges::find(_tutorials, tutorialId, &Tutorial::id);
  return found == _tutorials.end() ? nullptr : &*found;
}

bool GuideModel::IsWanted(const std::string& targetId, const std::vector<int64_t>& values) const {
  if (!Enabled()) {
    return false;
  }
  // Once somebody has asked for a hint on this target, others don't count.
  bool isAskedFor = false;
  bool isWanted = false;
  // On-demand tutorials have to go first, since isAskedFor must be settled before the others are
  // judged. If one that was asked for names this element but its parameters don't match,
  // isAskedFor is set while isWanted stays false, and a self-starting tutorial that would match is
  // passed over.
  for (const bool isOnDemand : {true, false}) {
    for (const Tutorial& tutorial : _tutorials) {
      const bool counts = isOnDemand ? tutorial.isAsked || &tutorial == _current : !isAskedFor;
      if (tutorial.isOnDemand != isOnDemand || !counts) {
        continue;
      }
      for (const auto& step : tutorial.steps) {
        if (step->StepDic->elem_id() == targetId) {
          isAskedFor = isAskedFor || isOnDemand;
          isWanted = isWanted || GuideTargets::Matches(ParamsOf(*step), values);
        }
      }
    }
  }
  return isWanted;
}

Ref<IGuideTarget> GuideModel::FindTarget(const Targets& targets, const GuideConfig& config) {
  const auto found = std::ranges::find_if(targets, [&](const Ref<IGuideTarget>& target) {
    return target->Id() == config.StepDic->elem_id() && target->Matches(ParamsOf(config));
  });
  return found == targets.end() ? nullptr : *found;
}

// An unknown id or a self-starting tutorial gives false as well. StartTutorial lowers the flag, so
// the same hint can be asked for again afterwards.
bool GuideModel::AddToWhiteList(uint32_t tutorialId) {
  Tutorial* tutorial = Find(tutorialId);
  return tutorial && tutorial->isOnDemand && !std::exchange(tutorial->isAsked, true);
}

GuideModel::Hint GuideModel::FindTutorial(const Targets& targets,
                                          const std::function<bool(const GuideConfig&)>& isAllowed) const {
  for (const bool isOnDemand : {true, false}) {
    for (const Tutorial& tutorial : _tutorials) {
      // A hint that was asked for is offered even if it was completed before, and `isAllowed` has
      // no say in it.
      if (tutorial.isOnDemand != isOnDemand || (isOnDemand ? !tutorial.isAsked : tutorial.isCompleted)) {
        continue;
      }
      const auto& first = tutorial.steps.front();
      const auto target = FindTarget(targets, *first);
      if (target && (isOnDemand || isAllowed(*first))) {
        return {target, first};
      }
    }
  }
  return {};
}

// The id must be a known one, as the result of Find is used unchecked. FindTutorial has already
// handed out the first step, so the index starts there and MoveToNextStep goes on with the second.
void GuideModel::StartTutorial(uint32_t tutorialId) {
  _current = Find(tutorialId);
  _current->isAsked = false;
  _stepIndex = 0;
  _isInterrupted = false;
}

void GuideModel::FinishTutorial() {
  if (Tutorial* tutorial = std::exchange(_current, nullptr)) {
    tutorial->isCompleted = true;
  }
  PendingStep = nullptr;
}

void GuideModel::InterruptStep() {
  // The index stays where it is; MoveToNextStep gives this same step back first.
  PendingStep = std::exchange(Current, {}).Config;
  _isInterrupted = true;
}

void GuideModel::SkipInterruptedStep(const Targets& targets) {
  const size_t next = _stepIndex + 1;
  // Dropping the pending step lets MoveToNextStep advance the index. Both conditions on targets
  // are needed: while neither step has one, the interrupted step stays due.
  if (_isInterrupted && PendingStep && !FindTarget(targets, *PendingStep) && next < _current->steps.size() &&
      FindTarget(targets, *_current->steps[next])) {
    PendingStep = nullptr;
  }
}

void GuideModel::PostponeTutorial() {
  Tutorial* postponed = _current;
  // This marks the tutorial completed and clears _current, which would point at another tutorial
  // after the rotation below. The mark is then set anew: an uninterrupted tutorial stays open the
  // first time and is completed the second.
  FinishTutorial();
  if (!postponed) {
    return;
  }
  const auto end = static_cast<int32_t>(postponed->steps.back()->StepDic->trigger_id());
  const bool isFollowed = User()->Triggers()->TryGetValue(end)->value() != 0;
  // Whoever was called away could have followed it.
  postponed->isCompleted = isFollowed || (!_isInterrupted && std::exchange(postponed->isPostponed, true));
  // Moves the tutorial to the end and keeps the order of the rest: with B postponed, A B C D
  // becomes A C D B.
  const auto place = _tutorials.begin() + (postponed - _tutorials.data());
  std::rotate(place, place + 1, _tutorials.end());
}

Ref<GuideConfig> GuideModel::MoveToNextStep() {
  if (PendingStep) {
    return std::exchange(PendingStep, {});
  }
  _isInterrupted = false;
  // With three steps the index goes from 0 to 1 and 2, and the call after that gives null.
  return _current && ++_stepIndex < _current->steps.size() ? _current->steps[_stepIndex] : nullptr;
}

}  // namespace guide
