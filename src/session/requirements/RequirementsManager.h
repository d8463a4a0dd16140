#pragma once

#include <google/protobuf/repeated_field.h>

#include "data/tables/Row.h"
#include "framework/app/GameManager.h"

class UserData;
namespace protocol {
class ResourceSet;
class RestrictionInfo;
class RewardInfo;
namespace dic {
class RequirementDic;
}
}  // namespace protocol

/// What somebody must have, be or give before an action. Prices and items are only known of who plays, so for
/// others they count as met; and so does a requirement that the static data lacks: the server decides.
class RequirementsManager final : public GameManager {
 public:
  using Restrictions = google::protobuf::RepeatedPtrField<protocol::RestrictionInfo>;
  using Materials = google::protobuf::RepeatedPtrField<protocol::RewardInfo>;

  using GameManager::GameManager;

  /// Empty if there is none.
  Row<protocol::dic::RequirementDic> GetRequirementDic(uint32_t requirementId) const;

  bool Check(uint32_t requirementId, const Ref<UserData>& user) const;
  bool CheckRestrictions(uint32_t requirementId, const Ref<UserData>& user) const;
  bool CheckPrice(uint32_t requirementId, const Ref<UserData>& user) const;
  bool CheckMaterials(uint32_t requirementId, const Ref<UserData>& user) const;

  static bool CheckRestrictions(const Restrictions& restrictions, const Ref<UserData>& user);
  /// Whether one of the user's counters is within the bounds. A bound of 0 is open, unless both are.
  static bool CheckRestriction(const protocol::RestrictionInfo& restriction, int64_t triggerValue);
  bool CheckPrice(const protocol::ResourceSet& price, const Ref<UserData>& user) const;
  bool CheckMaterials(const Materials& materials, const Ref<UserData>& user) const;

  /// How many times in a row who plays can fulfil it; 0 for all others.
  uint32_t GetMaxQuotient(uint32_t requirementId, const Ref<UserData>& user) const;

 private:
  bool IsLoggedUser(const Ref<UserData>& user) const;
  uint32_t GetMaterialsQuotient(const Materials& materials, const Ref<UserData>& user) const;
};
