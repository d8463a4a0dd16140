/*
 * Holds the last answer about the great ones, the users built from it, and the prizes of their
 * rating, which are picked and sorted once in the constructor. PopulateGreatTop stores an answer
 * and rebuilds the users; PopulateUsers alone replaces the users but still reads the votes from
 * the stored answer, so a top must be there first. No events are raised here, that is the
 * controller's part.
 */
#include "competition/vortex/VortexRatingModel.h"

#include <algorithm>

#include "data/player/UserData.h"
#include "data/rewards/RewardInfoExt.h"
#include "data/SharedRecords.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "framework/app/Game.h"
#include "protocol/Common.pb.h"
#include "protocol/Dic.pb.h"
#include "protocol/DicCollections.pb.h"
#include "protocol/DicContests.pb.h"
#include "protocol/ModRating.pb.h"
#include "session/accounts/AccountsModel.h"
#include "session/managers/AccountsManager.h"

using protocol::rating::GreatUserTopInfo;

uint64_t GreatUserData::UserId() const { return UserTopInfo->user_info().user_id(); }

VortexRatingModel::VortexRatingModel(Ref<UserData> user)
    : AbstractModel(std::move(user)), _dict(Game::Instance()->Get<IDictProvider>()->D()) {
  for (const auto& prize : _dict->user_rating_prizes()) {
    if (prize.kind_id() == protocol::rating::GREAT) {
      _prizes.push_back(PartOf(_dict, prize));
    }
  }
  // Stable, so prizes that begin at the same place keep the order of the static data.
  std::ranges::stable_sort(_prizes, {}, [](const auto& prize) { return prize->place_lower_bound(); });
}

VortexRatingModel::~VortexRatingModel() = default;

Ref<GreatUserData> VortexRatingModel::TryGetGreatUser(uint64_t userId) const {
  const auto found = std::ranges::find(_greatUsers, userId, [](const auto& user) { return user->UserId(); });
  return found == _greatUsers.end() ? Ref<GreatUserData>() : *found;
}

Shared<const protocol::ResourceSet> VortexRatingModel::GetPartyCombatCost() const {
  return Game::Instance()->Get<AccountsManager>()->Model()->BattleAccount->GetPartyCombatCost(*User());
}

uint32_t VortexRatingModel::MaxVotes() const {
  // A negative parameter would become a huge unsigned number; this way it means no votes.
  return static_cast<uint32_t>(std::max(0, DictExt::GetIntParameter(_dict, "great_max_votes")));
}
uint32_t VortexRatingModel::VotesLeft() const {
  const auto used = static_cast<uint32_t>(_greatTop ? _greatTop->voted_user_ids_size() : 0);
  // The subtraction is unsigned and mustn't pass zero: with 5 allowed and 2 used it gives 3, with
  // 6 used it gives 0.
  return MaxVotes() - std::min(MaxVotes(), used);
}

void VortexRatingModel::PopulateGreatTop(Shared<Top> top) {
  _greatTop = std::move(top);
  // Reads _greatTop, since top has been moved from.
  PopulateUsers(ShareRecords(_greatTop, *_greatTop->mutable_users()));
}

void VortexRatingModel::PopulateUsers(const std::vector<Shared<GreatUserTopInfo>>& users) {
  _greatUsers.clear();
  for (const auto& info : users) {
    // Searches the list being built, so it finds only repeated ids. From 7, 9, 7 come two users: 7
    // in first place with the last record, then 9.
    const auto known = TryGetGreatUser(info->user_info().user_id());
    const auto user = known ? known : Make<GreatUserData>();
    user->UserTopInfo = info;
    user->Rewards = RewardsOf(info->great_set_id());
    // UserId reads UserTopInfo, which therefore has to be set before.
    user->Voted = std::ranges::count(_greatTop->voted_user_ids(), user->UserId()) != 0;
    if (!known) {
      _greatUsers.push_back(user);
    }
  }
}

void VortexRatingModel::AddVote(uint64_t userId) {
  _greatTop->add_voted_user_ids(userId);
  // He may have lost his place meanwhile.
  if (const auto user = TryGetGreatUser(userId)) {
    // Counted here at once, without waiting for a new top.
    user->UserTopInfo->set_rating_value(user->UserTopInfo->rating_value() + 1);
    user->Voted = true;
  }
}

void VortexRatingModel::ChangeSet(GreatUserData& user, uint32_t greatSetId) const {
  user.UserTopInfo->set_great_set_id(greatSetId);
  user.Rewards = RewardsOf(greatSetId);
}

std::vector<RewardData> VortexRatingModel::RewardsOf(uint32_t greatSetId) const {
  const auto set = DictExt::GetGreatRewardSet(_dict, greatSetId);
  // An id without a row simply has no rewards.
  return set ? RewardInfoExt::ToRewardDataArray(set->rewards()) : std::vector<RewardData>();
}
