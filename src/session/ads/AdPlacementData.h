#pragma once

#include <string>

#include "engine/Event.h"
#include "framework/time/DelayedCall.h"

namespace protocol::services {
class AdPlacementInfo;
}

namespace ads {

/// What the server allows at one of the places where films are offered.
class AdPlacementData final : public Object {
 public:
  explicit AdPlacementData(uint32_t placementId);
  ~AdPlacementData() override;
  void Dispose() override;

  /// A `protocol::services::AdPlacement`.
  const uint32_t AdPlacementId;
  /// As the service that shows films knows it; "" before the server has told.
  std::string Name() const;
  bool IsAvailableByAppServer() const;
  void SetInfo(const protocol::services::AdPlacementInfo& info);

  /// The server may allow something else by now.
  Event<AdPlacementData&> BacktimerCompleteEvent;

  std::string ToString() const;

 private:
  void HandleOver() { BacktimerCompleteEvent(*this); }

  std::unique_ptr<protocol::services::AdPlacementInfo> _info;
  Ref<BackTime> _backTime;
  Ref<BackTime::DelayedCall> _countdown;
};

}  // namespace ads
