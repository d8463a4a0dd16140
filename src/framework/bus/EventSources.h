#pragma once

#include <cstdint>
#include <string>

#include "engine/Shared.h"
#include "framework/bus/FeatureTypes.h"
#include "framework/UpperCall.h"

/// What events ask of objects whose classes the folders above define. Each of those fills in its lines when
/// the application starts.
struct EventSources {
  UpperCall<uint64_t(const IAuthDataProvider&)> UserId{"EventSources::UserId"};
  UpperCall<bool(const IAuthDataProvider&)> IsTester{"EventSources::IsTester"};
  UpperCall<Shared<protocol::ClanInfo>(const world::ClanData&)> ClanInfo{"EventSources::ClanInfo"};

  UpperCall<std::string(const liveevents::GdEventData&)> EventTitle{"EventSources::EventTitle"};
  UpperCall<uint32_t(const liveevents::GdEventData&)> EventId{"EventSources::EventId"};
  UpperCall<std::string(const liveevents::MilestoneData&)> MilestoneTitle{"EventSources::MilestoneTitle"};
  UpperCall<std::string(const liveevents::GameActivityData&)> ActivityText{"EventSources::ActivityText"};
  UpperCall<std::string(const liveevents::GameActivityData&)> ActivityUri{"EventSources::ActivityUri"};

  static EventSources& Get();
};
