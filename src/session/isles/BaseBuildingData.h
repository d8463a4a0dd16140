#pragma once

#include <map>
#include <string>

#include "data/tables/Row.h"

class BackTime;
class IBalanceSource;
class RequirementsInfoProvider;
class UserData;
namespace protocol {
class BuildingInfo;
class ResourceSet;
}  // namespace protocol
namespace protocol::dic {
class RequirementDic;
}

namespace world {

/// A building of an isle, also one that isn't built yet.
class BaseBuildingData : public Object {
 public:
  using Price = Shared<const protocol::ResourceSet>;

  ~BaseBuildingData() override;

  /// One of the `UserBuildingTypes` or `ClanBuildingTypes`.
  uint32_t TypeUint() const;
  uint32_t Level() const;
  void SetLevel(uint32_t level);

  /// The work that is under way, empty if there is none.
  const Ref<BackTime>& UpgradeBacktime() const { return _upgradeBacktime; }
  bool IsUpgrading() const;
  /// In milliseconds; 0 ends the work.
  void SetUpgradeTimer(uint64_t value);
  /// Newer ones, in which the next level may cost something else.
  void SetDictionaries(const Dicts& dicts);

  virtual std::string Title() const = 0;
  virtual std::string Description() const = 0;
  virtual std::string UpgradeText() const = 0;
  virtual std::string IsleViewAssetId() const = 0;
  virtual std::string IsleViewUiAssetId() const = 0;
  virtual std::string MiniatureAssetId() const = 0;

  /// The milliseconds that the next level takes; 0 on the highest.
  virtual uint64_t UpgradeTime() const = 0;
  virtual bool IsMaxLevel() const = 0;
  /// Empty if there are none.
  virtual Row<protocol::dic::RequirementDic> UpgradeRequirements() const = 0;
  /// Of the next level; empty if there is none. While the building grows, by the terms on which that was
  /// begun.
  Price BuildPrice() const;
  /// For the rest of the work, in diamonds; empty if there is none.
  Price AcceleratePrice() const;
  /// The price and whatever else the next level takes, beside what the player has of it.
  Ref<RequirementsInfoProvider> GetUpgradeRequirementsProvider(const Ref<UserData>& owner,
                                                               const Ref<UserData>& user) const;
  /// What a level's description tells, by the tags of its text.
  virtual std::map<std::string, std::string> GetReplacementsForLevel(uint32_t level,
                                                                     const Dicts& dicts) const;

 protected:
  /// The record is held and changed in place. `diamondsToTimeRate`: the parameter that says how long a
  /// diamond shortens the work.
  BaseBuildingData(Shared<protocol::BuildingInfo> info, const Dicts& dicts,
                   const char* diamondsToTimeRate = "money_real_to_time_rate");

  const Dicts& Dictionaries() const { return _dicts; }
  /// Finds the rows of this level and of the next.
  virtual void ValidateLevelDependentProperties() = 0;
  /// Of the next level, as the static data has it.
  virtual const protocol::ResourceSet* BasePrice() const = 0;
  /// The share of it that is to be paid now.
  virtual double BuildPriceCoeff() const { return 1; }
  /// The purse that pays: the owner's.
  virtual Ref<IBalanceSource> Purse(const Ref<UserData>& owner) const;

 private:
  Dicts _dicts;
  Shared<protocol::BuildingInfo> _info;
  const char* _diamondsToTimeRate;
  Ref<BackTime> _upgradeBacktime;
};

}  // namespace world
