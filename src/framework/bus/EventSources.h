#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "engine/Shared.h"
#include "framework/bus/FeatureTypes.h"

/// What events ask of objects whose classes the folders above define. Each of those fills in its lines when
/// the application starts.
struct EventSources {
  /// The running application, and the game if there is one.
  std::function<Ref<IApp>()> App = [] { return Ref<IApp>(); };
  std::function<Ref<IGame>()> Game = [] { return Ref<IGame>(); };

  std::function<uint64_t(const IAuthDataProvider&)> UserId;
  std::function<bool(const IAuthDataProvider&)> IsTester;
  std::function<Shared<protocol::ClanInfo>(const world::ClanData&)> ClanInfo;

  std::function<std::string(const liveevents::GdEventData&)> EventTitle;
  std::function<uint32_t(const liveevents::GdEventData&)> EventId;
  std::function<std::string(const liveevents::MilestoneData&)> MilestoneTitle;
  std::function<std::string(const liveevents::GameActivityData&)> ActivityText;
  std::function<std::string(const liveevents::GameActivityData&)> ActivityUri;

  static EventSources& Get();
};
