#pragma once

#include "analytics/AnalyticsUserPropertyNames.h"
#include "framework/EventProperties.h"

/// What the player is called where he signs in: "ref_111" and his id there. An e-mail stays out.
template <class ProviderId>
EventProperties::Entry AccountProperty(ProviderId provider, const std::string& name) {
  return {std::string(AnalyticsUserPropertyNames::USER_PLATFORM_PREFIX) + std::to_string(provider),
          name.find('@') == name.npos ? name : "***"};
}
