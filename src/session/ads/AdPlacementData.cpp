/*
 * Holds the server's latest info on one place and counts down to the moment when it may be
 * outdated. Each `SetInfo` replaces both, and when the countdown ends, `HandleOver` raises
 * `BacktimerCompleteEvent`.
 */
#include "session/ads/AdPlacementData.h"

#include "engine/text/Format.h"
#include "framework/text/TimeUtils.h"
#include "protocol/ModServices.pb.h"

namespace ads {

AdPlacementData::AdPlacementData(uint32_t placementId) : AdPlacementId(placementId) {}
AdPlacementData::~AdPlacementData() = default;

void AdPlacementData::Dispose() {
  if (const auto countdown = std::exchange(_countdown, {})) {
    countdown->Dispose();
  }
  BacktimerCompleteEvent.Clear();
}

std::string AdPlacementData::Name() const { return _info ? _info->name() : std::string(); }

// False until the first `SetInfo`, and again whenever the count is 0.
bool AdPlacementData::IsAvailableByAppServer() const { return _info && _info->avail_count() != 0; }

void AdPlacementData::SetInfo(const protocol::services::AdPlacementInfo& info) {
  _info = std::make_unique<protocol::services::AdPlacementInfo>(info);
  if (!_countdown) {
    _countdown = Make<BackTime::DelayedCall>(this, &AdPlacementData::HandleOver);
  }
  // An info with a `backtimer` of 0 sets no new delay, so nothing else here would stop the former
  // one. With 90000 ms the new delay is 90 s.
  _countdown->Cancel();
  _backTime = info.backtimer() ? Make<BackTime>(TimeUtils::MsToSec(info.backtimer())) : Ref<BackTime>();
  if (_backTime) {
    _countdown->SetDelay(_backTime);
  }
}

std::string AdPlacementData::ToString() const {
  return Compose("[AdPlacementData, id: {0}, info: {1}, backtimer value: {2}]",
                 {AdPlacementId, _info ? _info->ShortDebugString() : std::string(),
                  _backTime ? _backTime->Backtime() : 0.0f});
}

}  // namespace ads
