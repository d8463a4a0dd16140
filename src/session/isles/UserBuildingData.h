/*
 * Declares a player's building, which pairs the held server record with rows of the static data. A
 * change goes in a fixed order: SetBuildingViewId first, then SetLevel, so that the rows are
 * looked up for both. The getters then answer from the stored rows without a new search.
 */
#pragma once

#include "session/isles/BaseBuildingData.h"

namespace protocol {
class UserBuildingInfo;
}
namespace protocol::consts {
// The underlying type must stay the same as in the full definition, or the two declarations
// conflict.
enum UserBuildingTypes : int;
}
namespace protocol::dic {
class UserBuildingLevelDic;
class UserBuildingTypeDic;
class UserBuildingViewsDic;
}  // namespace protocol::dic

namespace world {

/// A building of a player's isle.
class UserBuildingData final : public BaseBuildingData {
 public:
  /// The record is held and changed in place.
  static Ref<UserBuildingData> Create(const Shared<protocol::UserBuildingInfo>& info, const Dicts& dicts);
  UserBuildingData(const Shared<protocol::UserBuildingInfo>& info, const Dicts& dicts);
  ~UserBuildingData() override;

  protocol::consts::UserBuildingTypes Type() const;
  /// How it looks: a row of the static data.
  uint32_t BuildingViewId() const { return _buildingViewId; }
  /// Shown once the level is set.
  void SetBuildingViewId(uint32_t value) { _buildingViewId = value; }

  std::string Title() const override;
  std::string Description() const override;
  std::string UpgradeText() const override;
  std::string IsleViewAssetId() const override;
  std::string IsleViewUiAssetId() const override;
  std::string MiniatureAssetId() const override;
  uint64_t UpgradeTime() const override;
  // The row of the next level is the only measure, so the top level follows from the static data
  // and not from a number here.
  bool IsMaxLevel() const override { return !_nextLevelDic; }
  Row<protocol::dic::RequirementDic> UpgradeRequirements() const override { return _requirements; }
  std::map<std::string, std::string> GetReplacementsForLevel(uint32_t level,
                                                             const Dicts& dicts) const override;

 private:
  void OnMade() override;
  void ValidateLevelDependentProperties() override;
  const protocol::ResourceSet* BasePrice() const override;
  double BuildPriceCoeff() const override;

  // A copy from the record; whoever changes the record's view id must set this one too.
  uint32_t _buildingViewId;
  Row<protocol::dic::UserBuildingTypeDic> _typeDic;
  Row<protocol::dic::UserBuildingViewsDic> _viewDic;
  Row<protocol::dic::UserBuildingLevelDic> _nextLevelDic;
  // Those for reaching the next level, empty at the top one.
  Row<protocol::dic::RequirementDic> _requirements;
};

}  // namespace world
