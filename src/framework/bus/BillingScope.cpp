/*
 * Builds the analytics properties of billing events; the payment variant starts from the base set
 * and adds the purchase count.
 */
#include "framework/bus/BillingScope.h"

#include "engine/device/Device.h"
#include "protocol/ModServices.pb.h"

EventProperties BillingScope::BaseBillingEventArgs::GetEventProperties() const {
  const std::string provider(EnumName(ProviderId));
  // Reachability is read when the properties are built.
  return {{"BillingProviderId", provider},
          {"internet_reachability", EnumProperty::Of(Device::Get().InternetReachability())},
          {"provider", provider}};
}

EventProperties BillingScope::RefPayInfoEventArgs::GetEventProperties() const {
  EventProperties properties = BaseBillingEventArgs::GetEventProperties();
  // UserPayments must be set before the properties are asked for.
  properties.Set("purchase_count", UserPayments->count());
  return properties;
}
