#pragma once

#include <string>

#include "engine/Event.h"

/// One step of the application's or of a game's start, made and started by the queue that owns it.
class IBaseManager {
 public:
  /// May report its end inside the call or later, but once.
  virtual void Init() = 0;
  /// Releases what `Init` built.
  virtual void Deinit() = 0;
  /// As log lines and loading events call it.
  virtual std::string Name() const = 0;

  Event<IBaseManager&> InitCompleteEvent;
  Event<IBaseManager&> DeinitCompleteEvent;

 protected:
  ~IBaseManager() = default;
};
