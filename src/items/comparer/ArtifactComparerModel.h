#pragma once

#include <set>
#include <vector>

#include "framework/AbstractModel.h"
#include "framework/AbstractMVCEvents.h"

class ArtifactData;
class InventoryBaseModel;

/// What one hero's items are measured by, and which two of them are compared.
class ArtifactComparerModel final : public AbstractModel {
 public:
  /// `user` wears them.
  ArtifactComparerModel(Ref<UserData> user, Ref<InventoryBaseModel> inventory);
  ~ArtifactComparerModel() override;
  void Dispose() override;

  const Ref<InventoryBaseModel>& InventoryModel() const { return _inventory; }
  /// Skills that can count, in their table's order.
  const std::vector<int32_t>& AllSkillIds() const { return _allSkillIds; }

  /// Of these, the ones that the player lets count.
  std::set<int32_t> EnabledSkillIds;
  /// The item that the window was opened for; it may be somebody else's.
  Ref<ArtifactData> TargetArtifact;
  /// What the player has picked to compare it with, if anything.
  Ref<ArtifactData> ComparableArtifact;
  /// Shows the numbers behind the comparison.
  bool DebugMode = false;

 private:
  Ref<InventoryBaseModel> _inventory;
  std::vector<int32_t> _allSkillIds;
};

class ArtifactComparerEvents final : public AbstractMVCEvents {
 public:
  Event<> TargetArtifactChangedEvent;
  Event<> InventoryChangedEvent;
  Event<> SelectedSkillsChangedEvent;
  /// All items have been weighed anew.
  Event<> PowersChangedEvent;
};
