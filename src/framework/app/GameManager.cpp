/*
 * Takes a manager from start to end, with flags that let each of its two reports out at most once.
 */
#include "framework/app/GameManager.h"

#include "engine/Log.h"
#include "framework/Debug.h"

void GameManager::Init() {
  const Ref<Object> alive(this);
  Start();
}

void GameManager::Deinit() {
  const Ref<Object> alive(this);
  // From here on a late ReportReady stays silent, so that nothing is started during the end.
  _isReady = true;
  _subscriptions.Clear();
  Guarded([this] { End(); });
  // End may have subscribed anew.
  _subscriptions.Clear();
  if (!_endsLater) {
    ReportEnded();
  }
}

void GameManager::ReportReady() {
  if (!std::exchange(_isReady, true)) {
    InitCompleteEvent(*this);
  }
}

void GameManager::ReportEnded() {
  if (!std::exchange(_isOver, true)) {
    DeinitCompleteEvent(*this);
  }
}

void GameManager::Rebuild() {
  if (_isOver) {
    return;
  }
  const Ref<Object> alive(this);
  _subscriptions.Clear();
  End();
  // If the manager was ready before, the flag is still set and this start reports nothing.
  Start();
}

void GameManager::NotBuilt(const char* call) const { Debug::Log("{0}::{1} isn't built yet", _name, call); }
