/*
 * Decides whether a user meets a requirement and how often it can be met. The checks by id fetch
 * the static row and hand its part to the overload that works on the message itself. Materials are
 * judged through a quotient, the number of times they suffice, which serves both the yes-or-no
 * check and the maximum. Price and items are weighed only for the logged user, while counters and
 * medals are read from whichever user is passed in.
 */
#include "session/requirements/RequirementsManager.h"

#include <algorithm>
#include <limits>

#include "data/cost/ResourceSetExt.h"
#include "data/player/UserData.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "framework/app/GameManagers.h"
#include "framework/TriggersAccumulator.h"
#include "protocol/ConstsRewards.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/ModMain.pb.h"
#include "session/managers/InventoryManager.h"
#include "session/user/UserManager.h"

using protocol::dic::RequirementDic;

namespace {

const bool IS_KNOWN = GameManagers::Add<RequirementsManager>("RequirementsManager");

// The largest signed value in an unsigned type, so it also survives a conversion to int32_t.
constexpr uint32_t UNLIMITED = std::numeric_limits<int32_t>::max();

// A user without money data counts as having nothing. The default instance lives as long as the
// program, so the returned reference stays valid.
const protocol::ResourceSet& BalanceOf(const UserData& user) {
  return user.Money() ? *user.Money() : protocol::ResourceSet::default_instance();
}

bool HasMedal(const UserData& user, uint32_t medalId) {
  return std::ranges::any_of(user.Medals, [&](const auto& medal) { return medal->medal_id() == medalId; });
}

}  // namespace

// False for a null user and also while there is no user manager; callers rely on this before they
// dereference the user.
bool RequirementsManager::IsLoggedUser(const Ref<UserData>& user) const {
  const auto userManager = Game()->Get<UserManager>();
  return user && userManager && userManager->User() == user;
}

Row<RequirementDic> RequirementsManager::GetRequirementDic(uint32_t requirementId) const {
  return DictExt::GetRequirementDic(Game()->Get<IDictProvider>()->D(), requirementId);
}

bool RequirementsManager::Check(uint32_t requirementId, const Ref<UserData>& user) const {
  return CheckMaterials(requirementId, user) && CheckPrice(requirementId, user) &&
         CheckRestrictions(requirementId, user);
}

bool RequirementsManager::CheckRestrictions(uint32_t requirementId, const Ref<UserData>& user) const {
  const auto row = GetRequirementDic(requirementId);
  return !row || CheckRestrictions(row->restrictions(), user);
}

bool RequirementsManager::CheckPrice(uint32_t requirementId, const Ref<UserData>& user) const {
  const auto row = GetRequirementDic(requirementId);
  return !row || CheckPrice(row->price(), user);
}

bool RequirementsManager::CheckMaterials(uint32_t requirementId, const Ref<UserData>& user) const {
  const auto row = GetRequirementDic(requirementId);
  return !row || CheckMaterials(row->materials(), user);
}

// An empty list passes without touching the user; otherwise the user must not be null.
bool RequirementsManager::CheckRestrictions(const Restrictions& restrictions, const Ref<UserData>& user) {
  return std::ranges::all_of(restrictions, [&](const protocol::RestrictionInfo& restriction) {
    return CheckRestriction(restriction, user->Triggers()->TryGetValue(restriction.trigger_id())->value());
  });
}

bool RequirementsManager::CheckRestriction(const protocol::RestrictionInfo& restriction,
                                           int64_t triggerValue) {
  const int64_t lower = restriction.lower_bound();
  const int64_t upper = restriction.upper_bound();
  // Bounds 0 and 0 accept only a counter of 0; 5 and 0 accept 5 or more; 0 and 3 accept up to 3; 5
  // and 8 accept 5 to 8, both ends included.
  return lower == 0 && upper == 0
             ? triggerValue == 0
             : (lower == 0 || triggerValue >= lower) && (upper == 0 || triggerValue <= upper);
}

bool RequirementsManager::CheckPrice(const protocol::ResourceSet& price, const Ref<UserData>& user) const {
  // The order matters: the first test also lets a null user out before the balance is read.
  return !IsLoggedUser(user) || ResourceSetExt::IsZero(price) ||
         ResourceSetExt::GreaterOrEqual(BalanceOf(*user), price);
}

bool RequirementsManager::CheckMaterials(const Materials& materials, const Ref<UserData>& user) const {
  // No materials leave the quotient unlimited, so an empty list passes.
  return GetMaterialsQuotient(materials, user) > 0;
}

uint32_t RequirementsManager::GetMaxQuotient(uint32_t requirementId, const Ref<UserData>& user) const {
  // This also stops a null user, whom the restriction check below would dereference.
  if (!IsLoggedUser(user)) {
    return 0;
  }
  const auto row = GetRequirementDic(requirementId);
  if (!row) {
    return UNLIMITED;
  }
  // Restrictions are not used up by fulfilling the requirement, so they either forbid it or set no
  // limit.
  if (!CheckRestrictions(row->restrictions(), user)) {
    return 0;
  }
  // The scarcer side decides: a price that can be paid 3 times and materials for 5 give 3.
  return std::min(ResourceSetExt::GetQuotient(BalanceOf(*user), row->price()),
                  GetMaterialsQuotient(row->materials(), user));
}

uint32_t RequirementsManager::GetMaterialsQuotient(const Materials& materials,
                                                   const Ref<UserData>& user) const {
  const bool isLoggedUser = IsLoggedUser(user);
  // Starts at the top and is only ever lowered, so the tightest material decides.
  uint32_t quotient = UNLIMITED;
  for (const protocol::RewardInfo& material : materials) {
    const auto& params = material.params();
    if (material.reward_id() == protocol::consts::REMOVE_MATERIAL && isLoggedUser) {
      for (int i = 0; i + 1 < params.size(); i += 2) {
        const uint32_t needed = params[i + 1];
        // An amount of 0 sets no limit, and skipping it avoids a division by zero.
        if (needed > 0) {
          // Whole division: 7 held with 3 needed is enough for 2 times.
          quotient = std::min(quotient, Game()->Get<InventoryManager>()->GetArtikulCount(params[i]) / needed);
        }
      }
    } else if (material.reward_id() == protocol::consts::RESET_MEDALS_REWARD) {
      // One missing medal makes the whole quotient 0. An empty medal list counts as complete and
      // still caps the quotient at 1.
      const bool hasAll =
          std::ranges::all_of(params, [&](uint32_t medalId) { return HasMedal(*user, medalId); });
      // A medal is given away only once.
      quotient = std::min(quotient, hasAll ? 1u : 0u);
    }
  }
  return quotient;
}
