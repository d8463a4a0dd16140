#pragma once

#include "framework/bus/AbstractEventBusScope.h"

/// Steps of the first session and of the hint guide.
class Tutorial2Scope final : public AbstractEventBusScope {
 public:
  struct Tutorial2StepEventArgs : BaseEventBusEventArgs {
    std::string Stage;
    int32_t Step = 0;
  };

  BusEvent<Tutorial2StepEventArgs> TutorialStepStartEvent{this};
  BusEvent<Tutorial2StepEventArgs> TutorialStepFinishEvent{this};
};
