/*
 * Plays steps one after another, each begun by a call to `Continue`. Ending a step hides what it
 * showed and publishes its finish; beginning one lets the matching queues show their next items
 * and then publishes its start.
 */
#include "ui/guide/TutorialStepsConveyor.h"

#include "framework/bus/Tutorial2Scope.h"
#include "framework/Debug.h"
#include "framework/EventBus.h"

namespace {

std::string StageName(int32_t step) {
  switch (step & StepActionType::StageMask) {
    case StepActionType::start_game:
      return "start_game";
    case StepActionType::first_battle:
      return "first_battle";
    case StepActionType::first_battle_win:
      return "first_battle_win";
    case StepActionType::user_profile_basic:
      return "user_profile_basic";
    default:
      return "None";
  }
}

template <class E>
void Publish(const E& event, int32_t step) {
  event.Publish([&](auto& args) {
    args.Stage = StageName(step);
    // `Step(first_battle, 2, Dialogue | Pointer)` is 0x02002003, which gives 2 here.
    args.Step = (step & StepActionType::StepMask) >> 24;
  });
}

}  // namespace

void TutorialStepsConveyor::Continue() {
  // A call from inside a step only raises the count, say from 1 to 2, and the outer loop goes
  // round once more.
  if (_due++ > 0) {
    return;
  }
  // A callback may let go of the last other reference.
  const Ref<TutorialStepsConveyor> alive(this);
  for (; _due > 0; --_due) {
    EndStep();
    BeginStep();
  }
}

void TutorialStepsConveyor::EndStep() {
  for (const auto& hide : std::exchange(_shown, {})) {
    if (hide) {
      hide();
    }
  }
  if (const int32_t step = std::exchange(_step, 0)) {
    Publish(EventBus::Instance().Tutorial2Scope->TutorialStepFinishEvent, step);
  }
}

void TutorialStepsConveyor::BeginStep() {
  if (_steps.empty()) {
    return;
  }
  _step = _steps.front();
  _steps.pop_front();
  // One that is appended meanwhile takes part from the next step on.
  const size_t count = _queues.size();
  for (size_t i = 0; i < count && i < _queues.size(); ++i) {
    if (_step & _queues[i].mask) {
      _shown.push_back(_queues[i].hide);
      // Copied, because the call may dispose the conveyor and clear `_queues`.
      const auto showNext = _queues[i].showNext;
      (*showNext)();
    }
  }
  // It is 0 if a callback has disposed the conveyor.
  if (_step) {
    Publish(EventBus::Instance().Tutorial2Scope->TutorialStepStartEvent, _step);
  }
}

void TutorialStepsConveyor::Dispose() {
  _steps.clear();
  _queues.clear();
  _shown.clear();
  _step = 0;
}
