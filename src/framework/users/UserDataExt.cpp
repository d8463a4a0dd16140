/*
 * Finds out whether a player is legendary from the static rows of the player's `apr`, medals and
 * isles. `IsLegendaryUser` stops at the first sign it finds; the two searches it uses also tell
 * which row it was. Ids without a row are passed over. The pointers returned are those that `rows`
 * gave, so callers don't own them, and null means that nothing fits.
 */
#include "framework/users/UserDataExt.h"

#include <algorithm>

#include "framework/Collections.h"
#include "protocol/Common.pb.h"
#include "protocol/ConstsRewards.pb.h"
#include "protocol/DicIsles.pb.h"
#include "protocol/DicPlayer.pb.h"

using protocol::UserInfo;
using protocol::dic::IsleInfoDic;
using protocol::dic::MedalDic;

bool UserDataExt::IsLegendaryUser(const UserInfo& user, std::span<const uint32_t> medalIds,
                                  const IUserRows& rows) {
  const auto* apr = rows.FindApr(user.apr_id());
  // `hides_skills` is enough for whoever wears it, while an owner has to be this very player. An
  // `owner_id` of 0 is ruled out first, as it would match a user id of 0.
  return (apr && (apr->hides_skills() || (apr->owner_id() != 0 && apr->owner_id() == user.user_id()))) ||
         TryGetIndividualMedal(medalIds, rows) || TryGetIsleForHideUserContent(user, medalIds, rows);
}

const IsleInfoDic* UserDataExt::TryGetIsleForHideUserContent(const UserInfo& user,
                                                             std::span<const uint32_t> medalIds,
                                                             const IUserRows& rows) {
  // Rows of isles that are no one's have the owner 0.
  if (const auto* isle = user.user_id() ? rows.FindIsleOfUser(user.user_id()) : nullptr) {
    // Returned without a look at `hides_skills`, which the isles further down must have set.
    return isle;
  }
  if (const auto* isle = rows.FindIsle(user.isle_id()); isle && isle->hides_skills()) {
    return isle;
  }
  for (const uint32_t medalId : medalIds) {
    const MedalDic* medal = rows.FindMedal(medalId);
    if (!medal) {
      continue;
    }
    // Only the first isle reward of a medal is looked at, and its first parameter is the isle's
    // id.
    const auto reward = std::ranges::find(medal->rewards(), uint32_t{protocol::consts::ISLE_REWARD},
                                          [](const protocol::RewardInfo& info) { return info.reward_id(); });
    const auto* isle =
        reward == medal->rewards().end() ? nullptr : rows.FindIsle(ValueAt(reward->params(), 0));
    // An isle that hides nothing doesn't end the search: the next medal may bring one that does.
    if (isle && isle->hides_skills()) {
      return isle;
    }
  }
  return nullptr;
}

const MedalDic* UserDataExt::TryGetIndividualMedal(std::span<const uint32_t> medalIds,
                                                   const IUserRows& rows) {
  const double category = rows.IndividualMedalsCategoryId();
  for (const uint32_t medalId : medalIds) {
    const MedalDic* medal = rows.FindMedal(medalId);
    // Medals are tried in the order of `medalIds`, so the caller's order decides between several
    // that fit.
    if (medal && medal->category_id() == category) {
      return medal;
    }
  }
  return nullptr;
}
