#pragma once

#include <vector>

#include "engine/Object.h"

class SrvCommand;

/// Watches how long commands wait for their answers.
class ILowResponseAbilityMonitor {
 public:
  /// Called every 1.3 s while the line is open, on the main thread.
  virtual void Monitor(const std::vector<Ref<SrvCommand>>& awaitingAnswer) = 0;

 protected:
  ~ILowResponseAbilityMonitor() = default;
};
