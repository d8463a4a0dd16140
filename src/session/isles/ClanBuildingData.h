/*
 * Gives a clan's building its texts, looks, upgrade time and requirements through the interface
 * that BaseBuildingData sets. The cult id is needed beside the record because the look depends on
 * the cult. Rows of the static data are kept as members, some for the present state and some for
 * the next level, and ValidateLevelDependentProperties is the hook for those that change with the
 * level.
 */
#pragma once

#include "session/isles/BaseBuildingData.h"

namespace protocol::consts {
enum ClanBuildingTypes : int;
}
namespace protocol::dic {
class ClanBuildingLevelDic;
class ClanBuildingTypeDic;
class ClanBuildingViewDic;
}  // namespace protocol::dic

namespace world {

/// A building of a clan's isle, in the look of the clan's cult.
class ClanBuildingData final : public BaseBuildingData {
 public:
  /// The record is held and changed in place.
  static Ref<ClanBuildingData> Create(Shared<protocol::BuildingInfo> info, uint32_t cultId,
                                      const Dicts& dicts);
  ClanBuildingData(Shared<protocol::BuildingInfo> info, uint32_t cultId, const Dicts& dicts);
  ~ClanBuildingData() override;

  protocol::consts::ClanBuildingTypes Type() const;

  std::string Title() const override;
  std::string Description() const override;
  std::string UpgradeText() const override;
  std::string IsleViewAssetId() const override;
  std::string IsleViewUiAssetId() const override { return IsleViewAssetId(); }
  std::string MiniatureAssetId() const override;
  uint64_t UpgradeTime() const override;
  // Judged by the next view, where UserBuildingData goes by its next level row: an empty
  // `_nextViewDic` means no further upgrade.
  bool IsMaxLevel() const override { return !_nextViewDic; }
  Row<protocol::dic::RequirementDic> UpgradeRequirements() const override;

 private:
  void OnMade() override;
  void ValidateLevelDependentProperties() override;
  const protocol::ResourceSet* BasePrice() const override;
  /// The clan's treasury.
  Ref<IBalanceSource> Purse(const Ref<UserData>& owner) const override;

  uint32_t _cultId;
  Row<protocol::dic::ClanBuildingTypeDic> _typeDic;
  Row<protocol::dic::ClanBuildingViewDic> _viewDic;
  Row<protocol::dic::ClanBuildingViewDic> _nextViewDic;
  // Empty rows are a normal state here, so test one before reading it.
  Row<protocol::dic::ClanBuildingLevelDic> _nextLevelDic;
};

}  // namespace world
