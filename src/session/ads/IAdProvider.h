#pragma once

#include <map>
#include <string>

#include "engine/Event.h"
#include "engine/Task.h"

namespace ads {

class AdPlacementData;

/// Why a film wasn't shown.
class AdErrorEventData final : public Object {
 public:
  AdErrorEventData(int32_t code, int32_t errorCode, std::string message)
      : Code(code), ErrorCode(errorCode), Message(std::move(message)) {}

  const int32_t Code;
  const int32_t ErrorCode;
  const std::string Message;
};

/// A service that shows films and tells whether the player has seen one to its end.
class IAdProvider : public Object {
 public:
  /// What the service wants to hear of the game's server, to report the film to it.
  using Payload = std::map<std::string, std::string>;

  /// A `protocol::services::AdSource`.
  virtual uint32_t ProviderId() const = 0;
  virtual void Init(const std::string& userId) = 0;
  virtual void ShowAd(const std::string& adName, const Payload& payload) = 0;
  virtual Task<bool> IsAdAvailable(Ref<AdPlacementData> placement) = 0;

  Event<> AdStartedEvent;
  Event<> AdEndedEvent;
  Event<> AdOpenedEvent;
  /// The player is back in the game, with a reward or without.
  Event<> AdClosedEvent;
  /// These two name the ad.
  Event<const std::string&> AdClickedEvent;
  Event<const std::string&> AdRewardedEvent;
  Event<bool> AdAvailabilityChangedEvent;
  Event<const Ref<AdErrorEventData>&> AdErrorEvent;
};

}  // namespace ads
