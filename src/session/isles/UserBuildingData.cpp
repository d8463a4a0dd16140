/*
 * Turns the server's record of a player's building into texts, asset ids, prices and upgrade data
 * by looking up rows of the static data. The type row is found once on construction, while the
 * view, next level and requirement rows are found in ValidateLevelDependentProperties, first
 * called from OnMade. The getters read these rows and fall back to an empty text, 0 or null when a
 * row is missing. A new view id therefore shows only after the rows have been looked up again.
 */
#include "session/isles/UserBuildingData.h"

#include "data/rows/DicAssetsExt.h"
#include "data/rows/DicIslesExt.h"
#include "data/tables/DictExt.h"
#include "engine/text/Format.h"
#include "framework/text/StringUtils.h"
#include "protocol/Common.pb.h"
#include "protocol/Consts.pb.h"
#include "protocol/DicAssets.pb.h"
#include "protocol/DicIsles.pb.h"
#include "protocol/DicPlayer.pb.h"

using namespace protocol::consts;

namespace world {

Ref<UserBuildingData> UserBuildingData::Create(const Shared<protocol::UserBuildingInfo>& info,
                                               const Dicts& dicts) {
  return Make<UserBuildingData>(info, dicts);
}

// The base gets a pointer to the inner building record that shares ownership of the whole `info`,
// so the outer record lives as long as the building does. The view id is copied, so later changes
// to it in the record don't reach this object. Type() can be used for `_typeDic` because the base
// is complete by then.
UserBuildingData::UserBuildingData(const Shared<protocol::UserBuildingInfo>& info, const Dicts& dicts)
    : BaseBuildingData(Shared<protocol::BuildingInfo>(info, info->mutable_building_info()), dicts),
      _buildingViewId(info->building_view_id()),
      _typeDic(DictExt::GetUserBuildingTypeDic(dicts, Type())) {}

UserBuildingData::~UserBuildingData() = default;

void UserBuildingData::OnMade() { ValidateLevelDependentProperties(); }

UserBuildingTypes UserBuildingData::Type() const { return static_cast<UserBuildingTypes>(TypeUint()); }

void UserBuildingData::ValidateLevelDependentProperties() {
  _viewDic = DictExt::GetUserBuildingViewsDic(Dictionaries(), _buildingViewId);
  // At level 3 this asks for the row of level 4. No such row means the top level: IsMaxLevel turns
  // true, UpgradeTime gives 0, and the requirements are emptied so that none are left from the
  // level before.
  _nextLevelDic = DictExt::GetUserBuildingLevelDic(Dictionaries(), Type(), Level() + 1);
  _requirements = _nextLevelDic ? DictExt::GetRequirementDic(Dictionaries(), _nextLevelDic->requirement_id())
                                : Row<protocol::dic::RequirementDic>();
}

std::string UserBuildingData::Title() const {
  return _typeDic ? UserBuildingTypeDicExt::GetTitle(*_typeDic) : "";
}

std::string UserBuildingData::Description() const {
  return _typeDic ? UserBuildingTypeDicExt::GetDescription(*_typeDic) : "";
}

std::string UserBuildingData::UpgradeText() const {
  return _typeDic ? UserBuildingTypeDicExt::GetUpgradeText(*_typeDic) : "";
}

std::string UserBuildingData::IsleViewAssetId() const {
  return _viewDic ? UserBuildingViewsDicExt::GetIsleViewAssetId(*_viewDic) : "";
}

std::string UserBuildingData::IsleViewUiAssetId() const {
  return _viewDic ? UserBuildingViewsDicExt::GetIsleViewUiAssetId(*_viewDic) : "";
}

std::string UserBuildingData::MiniatureAssetId() const {
  return _viewDic ? UserBuildingViewsDicExt::GetMiniatureAssetId(*_viewDic) : "";
}

uint64_t UserBuildingData::UpgradeTime() const { return _nextLevelDic ? _nextLevelDic->upgrade_time() : 0; }

const protocol::ResourceSet* UserBuildingData::BasePrice() const {
  // Points into the row that `_requirements` holds, so it is good only until the rows are looked
  // up again. Null means that the upgrade has no price of its own.
  return _requirements && _requirements->has_price() ? &_requirements->price() : nullptr;
}

double UserBuildingData::BuildPriceCoeff() const {
  return DictExt::GetDoubleParameter(Dictionaries(), "user_buildings_build_price_coef");
}

std::map<std::string, std::string> UserBuildingData::GetReplacementsForLevel(uint32_t level,
                                                                             const Dicts& dicts) const {
  // The common replacements come first, and the type adds its own or overwrites those of the same
  // key. The level is a parameter, so texts can also be made for a level the building hasn't
  // reached.
  auto replacements = BaseBuildingData::GetReplacementsForLevel(level, dicts);
  switch (Type()) {
    case BUILDING_TREE: {
      const auto row = DictExt::GetTreeLevelDic(dicts, level);
      replacements["energy_regen_limit"] =
          StringUtils::GetNumberStringWithSpaces(row ? row->max_energy() : 0);
      break;
    }
    case BUILDING_ARENA: {
      const auto row = DictExt::GetArenaLevelDic(dicts, level);
      // The coefficient is a fraction: 0.5 becomes 50 before the percent sign. A missing row
      // counts as 0.
      replacements["tournament_prize_coef"] =
          ToText(row ? row->tournament_prize_coef() * 100.0f : 0.0f) + "%";
      break;
    }
    case BUILDING_SHOP: {
      const auto row = DictExt::GetShopLevelDic(dicts, level);
      replacements["items_count"] = std::to_string(row ? row->items_count() : 0);
      replacements["shop_tax_rate"] = std::to_string(row ? row->shop_tax_rate() : 0);
      break;
    }
    default:
      break;
  }
  return replacements;
}

}  // namespace world
