#pragma once

#include "session/ads/IAdProvider.h"

namespace ads {

/// The library of a service that shows films, as a phone has it.
class IRewardedVideos : public Object {
 public:
  virtual void Start(const std::string& appKey, const std::string& userId,
                     const std::map<std::string, std::string>& metaData) = 0;

  virtual bool IsAvailable() const = 0;
  /// The player has seen enough films at this place.
  virtual bool IsCapped(const std::string& placement) const = 0;
  /// `parameters`: what the service tells the game's server once the film has been seen.
  virtual void Show(const std::string& placement, const IAdProvider::Payload& parameters) = 0;

  Event<> OpenedEvent;
  Event<> StartedEvent;
  Event<> EndedEvent;
  Event<> ClosedEvent;
  // These tell the placement.

  Event<const std::string&> ClickedEvent;
  Event<const std::string&> RewardedEvent;
  /// A code, and what it means.
  Event<int32_t, const std::string&> ShowFailedEvent;
  Event<bool> AvailabilityChangedEvent;
};

}  // namespace ads
