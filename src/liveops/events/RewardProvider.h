#pragma once

#include <google/protobuf/repeated_field.h>

#include <map>

#include "engine/Object.h"

namespace protocol {
class RewardInfo;
}

namespace liveevents {

/// What the server pays for whole events and for their milestones, as far as it has been asked. Null: it
/// hasn't.
class IRewardProvider {
 public:
  using Rewards = google::protobuf::RepeatedPtrField<protocol::RewardInfo>;

  virtual const Rewards* TryGetReward(uint32_t eventId) const = 0;
  virtual const Rewards* TryGetReward(uint32_t eventId, uint32_t milestoneNumber) const = 0;

 protected:
  ~IRewardProvider() = default;
};

class RewardProvider final : public Object, public IRewardProvider {
 public:
  ~RewardProvider() override;

  const Rewards* TryGetReward(uint32_t eventId) const override;
  const Rewards* TryGetReward(uint32_t eventId, uint32_t milestoneNumber) const override;

  // A later answer takes the place of an earlier one.

  void SetReward(uint32_t eventId, Rewards rewards);
  void SetReward(uint32_t eventId, uint32_t milestoneNumber, Rewards rewards);
  void Clear();

 private:
  std::map<uint32_t, Rewards> _eventRewards;
  std::map<std::pair<uint32_t, uint32_t>, Rewards> _milestoneRewards;
};

}  // namespace liveevents
