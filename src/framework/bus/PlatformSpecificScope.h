#pragma once

#include "framework/bus/AbstractEventBusScope.h"

/// What the platform and its services report.
class PlatformSpecificScope final : public AbstractEventBusScope {
 public:
  /// Either what the service delivered or why it failed.
  struct AppsFlyerEventArgs : BaseEventBusEventArgs {
    EventProperties AfProperties;
    std::string ErrorText;
    EventProperties GetEventProperties() const override;
  };

  BusEvent<BaseEventBusEventArgs> GDPRAgreedEvent{this};
  BusEvent<AppsFlyerEventArgs> OnAppsFlyerConversionDataSuccessEvent{this};
  BusEvent<AppsFlyerEventArgs> OnAppsFlyerConversionDataFailEvent{this};
  BusEvent<AppsFlyerEventArgs> OnAppsFlyerAppOpenAttributionEvent{this};
};
