#pragma once

#include "world/buildings/BaseBuildingWindow.h"
#include "world/clan/ClanIsle.h"

namespace world {

/// Opens a window about a building of a clan's isle.
class BaseClanBuildingWindowArgs : public BaseIsleBuildingWindowArgs<ClanIsle> {
 public:
  using BaseIsleBuildingWindowArgs::BaseIsleBuildingWindowArgs;
};

/// Asks whether the work on a building is to be finished now for the treasury's diamonds, and has it done.
void AskToAccelerateClanBuild(const Ref<ClanIsleController>& controller, const BaseBuildingData& building);

/// The panel that raises a building of a clan's isle. The clan's head builds, the treasury pays. A window is
/// a `BaseBuildingWindow<TowerWindowArgs, ClanBuildingInfoView>`, and has in its template, below this view,
/// `<BuildingPanel discounts="CLAN_ISLE_BUILDINGS"/>`.
class ClanBuildingInfoView final : public BaseBuildingInfoView {
 public:
  void Init(const Ref<ClanIsle>& isle, uint32_t buildingTypeId);
};

}  // namespace world
