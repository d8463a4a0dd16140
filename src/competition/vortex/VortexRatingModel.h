#pragma once

#include <vector>

#include "data/rewards/RewardData.h"
#include "data/tables/Row.h"
#include "framework/AbstractModel.h"
#include "framework/AbstractMVCEvents.h"

namespace protocol {
class ResourceSet;
}
namespace protocol::dic {
class RatingPrizeDic;
}
namespace protocol::rating {
class GreatUserTopInfo;
class ProtoGetGreatTopAns;
}  // namespace protocol::rating

/// One of the best in the vortex. Whoever votes for him gets his gift.
class GreatUserData final : public Object {
 public:
  uint64_t UserId() const;

  Shared<protocol::rating::GreatUserTopInfo> UserTopInfo;
  std::vector<RewardData> Rewards;
  /// The player has voted for him today.
  bool Voted = false;
};

class VortexRatingEvents final : public AbstractMVCEvents {
 public:
  /// The great ones are known, perhaps anew.
  Event<> GreatTopRequestedEvent;
  Event<uint64_t> VotedEvent;
  Event<> UsersTopChangedEvent;
  /// He has chosen another gift.
  Event<uint64_t> GreatUserSetChangedEvent;
  /// The player has.
  Event<uint32_t> GreatSetAssignedEvent;
};

/// The great ones of the vortex, and how the player stands beside them.
class VortexRatingModel final : public AbstractModel {
 public:
  using Top = protocol::rating::ProtoGetGreatTopAns;

  explicit VortexRatingModel(Ref<UserData> user);
  ~VortexRatingModel() override;

  const Dicts& Dict() const { return _dict; }
  /// None before the first answer.
  const Shared<Top>& GreatTop() const { return _greatTop; }
  /// In the order of the answer, each once.
  const std::vector<Ref<GreatUserData>>& GreatUsers() const { return _greatUsers; }
  /// None if he isn't one of them.
  Ref<GreatUserData> TryGetGreatUser(uint64_t userId) const;
  /// From the first place on.
  const std::vector<Row<protocol::dic::RatingPrizeDic>>& Prizes() const { return _prizes; }
  /// None if the static data has no price for his level.
  Shared<const protocol::ResourceSet> GetPartyCombatCost() const;
  uint32_t MaxVotes() const;
  uint32_t VotesLeft() const;

  void PopulateGreatTop(Shared<Top> top);
  void PopulateUsers(const std::vector<Shared<protocol::rating::GreatUserTopInfo>>& users);
  /// The player has voted for him.
  void AddVote(uint64_t userId);
  void ChangeSet(GreatUserData& user, uint32_t greatSetId) const;

 private:
  std::vector<RewardData> RewardsOf(uint32_t greatSetId) const;

  Dicts _dict;
  Shared<Top> _greatTop;
  std::vector<Ref<GreatUserData>> _greatUsers;
  std::vector<Row<protocol::dic::RatingPrizeDic>> _prizes;
};
