/*
 * Gathers the skills that can count from the dictionary's user_skills table, and drops its
 * references to the inventory and both items on disposal.
 */
#include "items/comparer/ArtifactComparerModel.h"

#include "data/items/ArtifactData.h"
#include "data/player/UserData.h"
#include "protocol/Dic.pb.h"
#include "session/inventory/InventoryBaseModel.h"

ArtifactComparerModel::ArtifactComparerModel(Ref<UserData> user, Ref<InventoryBaseModel> inventory)
    : AbstractModel(std::move(user)), _inventory(std::move(inventory)) {
  for (const auto& skill : _inventory->Dictionaries()->D()->user_skills()) {
    if (skill.item_cmp_coeff() > 0) {
      _allSkillIds.push_back(static_cast<int32_t>(skill.skill_id()));
    }
  }
  // Everything gathered counts at first; a skill with a coefficient of 0 or less gets into neither
  // collection.
  EnabledSkillIds.insert(_allSkillIds.begin(), _allSkillIds.end());
}
ArtifactComparerModel::~ArtifactComparerModel() = default;

void ArtifactComparerModel::Dispose() {
  _inventory = nullptr;
  TargetArtifact = nullptr;
  ComparableArtifact = nullptr;
  AbstractModel::Dispose();
}
