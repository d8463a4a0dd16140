#pragma once

#include "engine/Event.h"

/// Content that arrives later.
class IAsyncLoadableContent {
 public:
  virtual bool IsReady() const = 0;

  Event<IAsyncLoadableContent&> ReadyEvent;

 protected:
  ~IAsyncLoadableContent() = default;
};
