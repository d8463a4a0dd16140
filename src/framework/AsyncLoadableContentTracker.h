#pragma once

#include <vector>

#include "engine/Subscriptions.h"
#include "framework/IAsyncLoadableContent.h"

/// Tells once when enough of a group of contents has arrived; each `StartTracking` begins anew. Nobody waits
/// for what is missing: it counts like the rest. Being content itself, it can stand in another group.
class AsyncLoadableContentTracker final : public Object, public IAsyncLoadableContent {
 public:
  using Loaders = std::vector<Ref<IAsyncLoadableContent>>;

  /// More than this share of the group has to be there.
  explicit AsyncLoadableContentTracker(float threshold = 0.5f) : _threshold(threshold) {}

  /// Takes another group and tracks it, but tells nothing before the next content arrives.
  void Init(Loaders loaders);
  /// Tells at once if enough is there, also for an empty group.
  void StartTracking();
  void StopTracking() { _isTracking = false; }
  bool IsReady() const override;
  /// Leaves the group and drops its own listeners.
  void Dispose() override;

 private:
  void HandleReady(IAsyncLoadableContent&);

  float _threshold;
  Loaders _loaders;
  Subscriptions _subscriptions;
  bool _isTracking = false;
};
