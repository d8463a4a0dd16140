#pragma once

#include <deque>
#include <functional>
#include <memory>
#include <vector>

#include "engine/Object.h"

/// What a step of the first session does, to which stage it belongs and its number there, in one code.
struct StepActionType {
  enum Action : int32_t {
    Dialogue = 1,
    Pointer = 2,
    StartCombat = 4,
    ChangeLayout = 8,
    CombatOverlap = 16,
    Scale = 32
  };
  /// Their names are what statistics know.
  enum Stage : int32_t {
    start_game = 0x1000,
    first_battle = 0x2000,
    first_battle_win = 0x4000,
    user_profile_basic = 0x8000
  };
  static constexpr int32_t StageMask = 0xFFF000;
  static constexpr int32_t StepMask = 0x7F000000;

  /// `Step(first_battle, 2, Dialogue | Pointer)`
  static constexpr int32_t Step(Stage stage, int32_t number, int32_t actions) {
    return number << 24 | stage | actions;
  }
};

/// Plays a script of steps. What a step may show is prepared beforehand, in a queue for each kind of action:
///
///     steps->Append<MessageBubbleViewArgs>(StepActionType::Dialogue, bubbles, ShowBubble, HideBubble);
class TutorialStepsConveyor final : public Object {
 public:
  explicit TutorialStepsConveyor(const std::vector<int32_t>& steps) : _steps(steps.begin(), steps.end()) {}

  /// Each step whose code has a bit of `mask` shows the next item, if one is left, and hides when it is over.
  /// All queues do so in the order in which they were appended.
  template <class Item>
  void Append(int32_t mask, std::vector<Item> items, std::function<void(const Item&)> show,
              std::function<void()> hide = {}) {
    auto next = [items = std::deque<Item>(items.begin(), items.end()), show = std::move(show)]() mutable {
      if (!items.empty()) {
        const Item item = std::move(items.front());
        items.pop_front();
        show(item);
      }
    };
    _queues.push_back({mask, std::make_shared<std::function<void()>>(std::move(next)), std::move(hide)});
  }

  /// Ends the present step and begins the next one. Called from inside a step, it waits until that is shown.
  void Continue();
  /// Forgets steps and queues.
  void Dispose() override;

 private:
  struct Queue {
    int32_t mask;
    /// Shared with the call under way, which may dispose the conveyor.
    std::shared_ptr<std::function<void()>> showNext;
    std::function<void()> hide;
  };

  void EndStep();
  void BeginStep();

  std::deque<int32_t> _steps;
  std::vector<Queue> _queues;
  /// Those that have shown something in the present step.
  std::vector<std::function<void()>> _shown;
  int32_t _step = 0;
  /// How many steps are still to be begun, the one under way included.
  int _due = 0;
};
