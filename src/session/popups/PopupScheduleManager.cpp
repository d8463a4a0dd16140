/*
 * Opens scheduled windows one at a time while the player is idle. A finished move or a closed
 * window restarts a short timer, and when it fires the list is walked in the order of scheduling.
 * The first entry whose rights, countdown and checks all agree is opened, then has its countdown
 * restarted or is dropped. The list may change during that walk, since checks and actions are
 * outside code, so entries are looked up again before use.
 */
#include "session/popups/PopupScheduleManager.h"

#include <algorithm>

#include "app/SceneAppManager.h"
#include "framework/app/GameManagers.h"
#include "framework/app/IApp.h"
#include "framework/time/BackTime.h"
#include "session/combat/CombatManager.h"
#include "session/isles/WorldEngineEvents.h"
#include "session/managers/GuideManager.h"
#include "session/managers/WorldManager.h"
#include "ui/windows/PopupController.h"

namespace {

const bool IS_KNOWN = GameManagers::Add<PopupScheduleManager>("PopupScheduleManager");

/// Seconds: what comes together, like the end of a flight and a closed window, leads to one window.
constexpr float DELAY_OPEN = 0.3f;

}  // namespace

void PopupScheduleManager::Start() {
  const auto worldManager = Game()->Get<WorldManager>();
  // Without a world manager or its events the movement trigger is left out, while closed windows
  // still lead to a pass.
  if (const auto events = worldManager ? worldManager->WorldEngineEvents() : nullptr) {
    Listen(events, &world::WorldEngineEvents::MoveCompleteEvent,
           {this, &PopupScheduleManager::HandleMoveComplete});
  }
  Listen(Game()->Application().PopupController(), &PopupController::OnWindowClosedEvent,
         {this, &PopupScheduleManager::HandleWindowClosed});
  ReportReady();
}

// The pending call is bound to this object, so it must not fire after the end.
void PopupScheduleManager::End() { _delayed.Kill(); }

void PopupScheduleManager::ScheduleOpenWindow(Ref<Args> args, std::vector<ExtraCheck> extraChecks) {
  const auto entry = Make<ScheduleInfo>();
  entry->Args = std::move(args);
  entry->ExtraChecks = std::move(extraChecks);
  _scheduledWindows.push_back(entry);
  // The first opening is paid for here: with RepeatTimes 1 the count drops to 0, the window opens
  // once, and the next call removes the entry. With the default 0 the entry is removed at once.
  ScheduleNext(entry);
}

void PopupScheduleManager::UnScheduleOpenWindow(const Ref<Args>& args) {
  // Only the first entry with these args goes; args scheduled twice need two calls.
  const auto found =
      std::ranges::find(_scheduledWindows, args, [](const auto& entry) { return entry->Args; });
  if (found != _scheduledWindows.end()) {
    _scheduledWindows.erase(found);
  }
}

void PopupScheduleManager::ScheduleNext(const Ref<ScheduleInfo>& entry) {
  if (entry->Args->RepeatTimes < 1) {
    std::erase(_scheduledWindows, entry);
    return;
  }
  // The count is spent in the Args that the owner shares, so using the same Args again after they
  // ran out needs a new RepeatTimes.
  --entry->Args->RepeatTimes;
  entry->BackTime = Make<::BackTime>(entry->Args->DelaySeconds);
}

bool PopupScheduleManager::IsPlayerIdle() const {
  if (!IApp::IsThere() || IApp::Instance().PopupController().OpenedWindowsCount() > 0) {
    return false;
  }
  const auto guide = Game()->Get<GuideManager>();
  const auto combats = Game()->Get<CombatManager>();
  const auto& scenes = SceneAppManager::Instance().CurrentScenes();
  // A missing guide or combat manager counts as busy, so nothing opens until both are there.
  return guide && !guide->HasTarget() && combats && !combats->CurrentCombat() &&
         std::ranges::count(scenes, Scenes::WorldScene) > 0;
}

bool PopupScheduleManager::IsScheduled(const Ref<ScheduleInfo>& entry) const {
  return std::ranges::count(_scheduledWindows, entry) > 0;
}

void PopupScheduleManager::OpenNextAvaliableWindow(uint32_t rights) {
  if (!IsPlayerIdle()) {
    return;
  }
  // A check may end schedules, its own too.
  for (const auto& entry : std::vector(_scheduledWindows)) {
    // Rights 6 answer to trigger 2 or 4, but rights 2 do not answer to 4. The walk goes over a
    // copy, which may still hold entries that an earlier check has removed.
    const bool isEligible = (entry->Args->Rights & rights) == rights && IsScheduled(entry);
    if (isEligible && TryOpenWindow(entry)) {
      ScheduleNext(entry);
      return;
    }
  }
}

bool PopupScheduleManager::TryOpenWindow(const Ref<ScheduleInfo>& entry) const {
  // The countdown comes first, so the checks do not run during the delay. The list is asked again
  // last, because a check may have ended this very schedule.
  if (entry->BackTime->Backtime() > 0 ||
      !std::ranges::all_of(entry->ExtraChecks, [](const ExtraCheck& check) { return check(); }) ||
      !IsScheduled(entry)) {
    return false;
  }
  // An entry without an action still counts as opened: it uses up a repeat and ends the pass.
  if (const auto open = entry->Args->OpenAction) {
    open();
  }
  return true;
}

void PopupScheduleManager::HandleMoveComplete(world::WorldMovementTypes type) {
  if (type == world::WorldMovementTypes::TO_ISLE_AFTER_LEVEL_CHANGES) {
    OpenNextAvaliableWindowDelayed(WORLD_MOVEMENT);
  }
}

void PopupScheduleManager::HandleWindowClosed() {
  if (Game()->IsInit()) {
    OpenNextAvaliableWindowDelayed(POPUP_COUNT_CHANGED);
  }
}

void PopupScheduleManager::OpenNextAvaliableWindowDelayed(uint32_t rights) {
  // Each trigger starts the wait anew, and the last one's rights are used: a move at 0 s and a
  // closed window at 0.2 s give one pass at 0.5 s, for the closed window.
  _delayed.Kill();
  _delayed =
      DelayedCall(DELAY_OPEN, {this, &PopupScheduleManager::OpenNextAvaliableWindow, rights}).RealTime();
}
