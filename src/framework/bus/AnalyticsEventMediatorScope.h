/*
 * Two events share one form, a theme with a set of properties.
 */
#pragma once

#include "framework/bus/AbstractEventBusScope.h"

/// Events that analytics derives from several others.
class AnalyticsEventMediatorScope final : public AbstractEventBusScope {
 public:
  // It lacks the common base, so no application or game is filled in.
  struct AnalyticsEventMediatorArgs {
    std::string EventTheme;
    EventProperties Properties;
  };

  BusEvent<AnalyticsEventMediatorArgs> GameLoadingEvent{this};
  BusEvent<AnalyticsEventMediatorArgs> TutorialStepEvent{this};
};
