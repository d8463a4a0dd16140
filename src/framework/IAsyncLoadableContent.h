#pragma once

#include "engine/Event.h"

/// Content that arrives later, or never.
class IAsyncLoadableContent {
 public:
  virtual bool IsReady() const = 0;
  /// Whether it may still arrive: not what has failed, nor what has nothing to show.
  virtual bool IsLoading() const { return !IsReady(); }

  Event<IAsyncLoadableContent&> ReadyEvent;
  Event<IAsyncLoadableContent&> FailedEvent;

 protected:
  ~IAsyncLoadableContent() = default;
};
