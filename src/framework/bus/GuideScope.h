/*
 * Declares one event for a completed guide step, carrying the configuration of the guide.
 */
#pragma once

#include "framework/bus/AbstractEventBusScope.h"

/// The hint guide.
class GuideScope final : public AbstractEventBusScope {
 public:
  struct GuideEventArgs : BaseEventBusEventArgs {
    Ref<guide::GuideConfig> Config;
  };

  BusEvent<GuideEventArgs> GuideStepCompleteEvent{this};
};
