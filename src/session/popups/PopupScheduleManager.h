#pragma once

#include <functional>
#include <limits>
#include <vector>

#include "engine/motion/Tween.h"
#include "framework/app/GameManager.h"

class BackTime;
namespace world {
enum class WorldMovementTypes;
}

/// Opens the windows that come by themselves, one at a time, while the player does nothing else: no window is
/// open, no fight runs, the guide points at nothing.
///
///     _args = Make<PopupScheduleManager::Args>(PopupScheduleManager::WORLD_MOVEMENT);
///     _args->RepeatTimes = PopupScheduleManager::ALWAYS;
///     _args->OpenAction = [] { ... };
///     popups->ScheduleOpenWindow(_args, [this] { return _model->HasNews(); });
class PopupScheduleManager final : public GameManager {
 public:
  /// What may open a window; bits.
  enum TriggeredRights : uint32_t { NONE = 0, FORCE_RUN = 1, WORLD_MOVEMENT = 2, POPUP_COUNT_CHANGED = 4 };
  static constexpr int32_t ALWAYS = std::numeric_limits<int32_t>::max();

  /// How one window is opened. Its owner keeps it, and ends the schedule with it.
  struct Args final : Object {
    explicit Args(uint32_t rights) : Rights(rights) {}

    uint32_t Rights;
    /// How many times it may still be opened.
    int32_t RepeatTimes = 0;
    /// The least time before it opens, and before it opens again.
    float DelaySeconds = 0;
    std::function<void()> OpenAction;
  };
  /// Whether there is something to show right now.
  using ExtraCheck = std::function<bool()>;

  using GameManager::GameManager;

  /// Earlier schedules come first.
  void ScheduleOpenWindow(Ref<Args> args, std::vector<ExtraCheck> extraChecks);
  void UnScheduleOpenWindow(const Ref<Args>& args);
  /// Now, if the player is idle. A window needs all of these rights.
  void OpenNextAvaliableWindow(uint32_t rights);
  bool IsPlayerIdle() const;

 private:
  struct ScheduleInfo final : Object {
    Ref<PopupScheduleManager::Args> Args;
    std::vector<ExtraCheck> ExtraChecks;
    Ref<::BackTime> BackTime;
  };

  void Start() override;
  void End() override;
  void HandleMoveComplete(world::WorldMovementTypes type);
  void HandleWindowClosed();
  void OpenNextAvaliableWindowDelayed(uint32_t rights);
  bool IsScheduled(const Ref<ScheduleInfo>& entry) const;
  bool TryOpenWindow(const Ref<ScheduleInfo>& entry) const;
  void ScheduleNext(const Ref<ScheduleInfo>& entry);

  std::vector<Ref<ScheduleInfo>> _scheduledWindows;
  Tween _delayed;
};
