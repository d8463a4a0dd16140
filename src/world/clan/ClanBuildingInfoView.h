#pragma once

#include "world/buildings/BaseBuildingWindow.h"
#include "world/clan/ClanIsle.h"

namespace world {

/// Opens a window about a building of a clan's isle.
class BaseClanBuildingWindowArgs : public BaseIsleBuildingWindowArgs<ClanIsle> {
 public:
  using BaseIsleBuildingWindowArgs::BaseIsleBuildingWindowArgs;
};

/// The panel that raises a building of a clan's isle. The clan's head builds, the treasury pays. A window is
/// a `BaseBuildingWindow<TowerWindowArgs, ClanBuildingInfoView>`, and has in its template, below this view,
/// `<BuildingPanel discounts="CLAN_ISLE_BUILDINGS"/>`.
class ClanBuildingInfoView final : public BaseBuildingInfoView {
 public:
  void Init(const Ref<ClanIsle>& isle, uint32_t buildingTypeId);
};

}  // namespace world
