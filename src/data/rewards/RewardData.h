#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/Shared.h"

namespace protocol {
class ArtifactInfo;
class RewardInfo;
namespace main {
enum DropTypes : int;
}
}  // namespace protocol

/// One entry of a reward. What the parameters mean depends on its kind, a `RewardTypes`.
struct RewardInfoDecorator {
  explicit RewardInfoDecorator(uint32_t rewardId) : RewardId(rewardId) {}
  explicit RewardInfoDecorator(const protocol::RewardInfo& info);

  uint32_t RewardId = 0;
  uint32_t SortIndex = 0;
  std::vector<int64_t> Params;
};

/// Makes an artifacts reward a drop, from which the player takes or sells the items.
struct RewardDropParams {
  protocol::main::DropTypes DropType;
  std::vector<Shared<const protocol::ArtifactInfo>> Artifacts;
};

/// A reward as it is shown: one entry, or several kinds that are shown as one.
class RewardData {
 public:
  RewardData() = default;
  explicit RewardData(RewardInfoDecorator info) : RewardInfoList{std::move(info)} {}
  explicit RewardData(std::vector<RewardInfoDecorator> infos) : RewardInfoList(std::move(infos)) {}
  static RewardData Create(uint32_t rewardId) { return RewardData(RewardInfoDecorator(rewardId)); }

  /// The first entry, or null.
  const RewardInfoDecorator* RewardInfo() const {
    return RewardInfoList.empty() ? nullptr : &RewardInfoList.front();
  }
  // Those of the first entry, which has to be there.
  uint32_t RewardId() const { return RewardInfoList.at(0).RewardId; }
  uint32_t SortIndex() const { return RewardInfoList.at(0).SortIndex; }

  std::vector<RewardInfoDecorator> RewardInfoList;
  std::optional<RewardDropParams> CustomParams;
};
