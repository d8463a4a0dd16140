/*
 * Counts the contents of a group that no longer load, failed ones included, and raises ReadyEvent
 * once when their share passes the threshold.
 */
#include "framework/AsyncLoadableContentTracker.h"

#include <algorithm>

void AsyncLoadableContentTracker::Init(Loaders loaders) {
  _subscriptions.Clear();
  _loaders = std::move(loaders);
  for (const auto& loader : _loaders) {
    _subscriptions.Listen(loader, &IAsyncLoadableContent::ReadyEvent,
                          {this, &AsyncLoadableContentTracker::HandleReady});
    _subscriptions.Listen(loader, &IAsyncLoadableContent::FailedEvent,
                          {this, &AsyncLoadableContentTracker::HandleReady});
  }
  _isTracking = true;
}

void AsyncLoadableContentTracker::StartTracking() {
  _isTracking = true;
  HandleReady(*this);
}

bool AsyncLoadableContentTracker::IsReady() const {
  const auto ready = std::ranges::count_if(_loaders, [](const auto& loader) { return !loader->IsLoading(); });
  // The share has to be larger, not equal: of four contents at 0.5, two are too few and three are
  // enough. An empty group would fail as 0 > 0, so it is let through first.
  return _loaders.empty() || static_cast<float>(ready) > _threshold * static_cast<float>(_loaders.size());
}

void AsyncLoadableContentTracker::HandleReady(IAsyncLoadableContent&) {
  if (_isTracking && IsReady()) {
    // Cleared before the raise: a handler that calls Init sets it again, and that must not be
    // undone afterwards.
    _isTracking = false;
    ReadyEvent(*this);
  }
}

void AsyncLoadableContentTracker::Dispose() {
  _subscriptions.Clear();
  _loaders.clear();
  _isTracking = false;
  ReadyEvent.Clear();
}
