/*
 * Keeps reward lists in two separate maps, one by event and one by event and milestone, and lends
 * them out by pointer.
 */
#include "liveops/events/RewardProvider.h"

#include "protocol/Common.pb.h"

namespace liveevents {

namespace {

// The pointer leads into the map and lasts until that entry is replaced or cleared; adding other
// keys doesn't move it. A stored list that is empty still gives a pointer, not null.
template <class Map, class Key>
const IRewardProvider::Rewards* Find(const Map& rewards, const Key& key) {
  const auto found = rewards.find(key);
  return found == rewards.end() ? nullptr : &found->second;
}

}  // namespace

RewardProvider::~RewardProvider() = default;

const IRewardProvider::Rewards* RewardProvider::TryGetReward(uint32_t eventId) const {
  return Find(_eventRewards, eventId);
}
const IRewardProvider::Rewards* RewardProvider::TryGetReward(uint32_t eventId,
                                                             uint32_t milestoneNumber) const {
  return Find(_milestoneRewards, std::pair(eventId, milestoneNumber));
}

void RewardProvider::SetReward(uint32_t eventId, Rewards rewards) {
  _eventRewards[eventId] = std::move(rewards);
}
void RewardProvider::SetReward(uint32_t eventId, uint32_t milestoneNumber, Rewards rewards) {
  _milestoneRewards[{eventId, milestoneNumber}] = std::move(rewards);
}

void RewardProvider::Clear() {
  _eventRewards.clear();
  _milestoneRewards.clear();
}

}  // namespace liveevents
