/*
 * Returns the service's properties and adds the error text only when it isn't empty.
 */
#include "framework/bus/PlatformSpecificScope.h"

EventProperties PlatformSpecificScope::AppsFlyerEventArgs::GetEventProperties() const {
  EventProperties properties = AfProperties;
  if (!ErrorText.empty()) {
    properties.Set("error_text", ErrorText);
  }
  return properties;
}
