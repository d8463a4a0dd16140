/*
 * Watches for a quick series of taps and announces it, leaving the reaction to whoever listens to
 * the event. It also switches the menu window on and off, for other code and for two actions that
 * it puts into the console while it lives.
 */
#include "ui/dev/DevMenuUnlocker.h"

#include "engine/Time.h"
#include "ui/dev/DevMenuWindow.h"
#include "ui/dev/GameConsole.h"

COMPONENT(DevMenuUnlocker);

namespace {

constexpr const char* SHOW_ACTION = "Show dev menu";
constexpr const char* HIDE_ACTION = "Hide dev menu";

}  // namespace

void DevMenuUnlocker::Awake() {
  _console->AddAction(SHOW_ACTION, {this, &DevMenuUnlocker::HandleConsoleShow});
  _console->AddAction(HIDE_ACTION, {this, &DevMenuUnlocker::HandleConsoleHide});
}

// The actions call back into this object, so they have to go before it does.
void DevMenuUnlocker::OnDestroy() {
  _console->RemoveAction(SHOW_ACTION);
  _console->RemoveAction(HIDE_ACTION);
}

// Activating the window also runs its OnEnable, which brings the buttons up to date.
void DevMenuUnlocker::Show() { _devMenuWindow->GetObject().SetActive(true); }
void DevMenuUnlocker::Hide() { _devMenuWindow->GetObject().SetActive(false); }

void DevMenuUnlocker::HandleConsoleShow() {
  Show();
  _console->Hide();
}

void DevMenuUnlocker::HandleConsoleHide() {
  Hide();
  _console->Hide();
}

void DevMenuUnlocker::OnPointerClick(PointerData&) {
  _tapTimes.push_back(Time::Game());
  ClickedEvent();
  // Only the last seven taps stay, so the front is the oldest that counts. Taps 0.4 seconds apart
  // span 2.4 seconds and unlock; at 0.5 they span exactly 3 and don't.
  if (_tapTimes.size() > NUM_CLICK_TO_UNLOCK) {
    _tapTimes.pop_front();
  }
  if (_tapTimes.size() == NUM_CLICK_TO_UNLOCK && _tapTimes.back() - _tapTimes.front() < TIME_TO_UNLOCK) {
    DevMenuUnlockedEvent();
    // The next unlocking needs seven new taps; otherwise an eighth quick one would fire again.
    _tapTimes.clear();
  }
}
