/*
 * Shows one building with its picture, level, upgrade progress and discount mark, and finds such a
 * view by building type. SetData fills the view and ends with HandleActionButton, which derived
 * classes supply.
 */
#include "world/buildings/BaseBuildingItemView.h"

#include <algorithm>

#include "framework/time/BackTime.h"

COMPONENT_INTERFACE(world::BaseBuildingItemView);

namespace world {

void BaseBuildingItemView::Awake() {
  Listen(_openBuildingButton, &Button::ClickedEvent, {this, &BaseBuildingItemView::HandleOpenClicked});
}

void BaseBuildingItemView::SetData(const Ref<BaseBuildingData>& building, const Ref<UserData>& owner,
                                   const Ref<UserData>& user) {
  // The click events pass this Ref on, and until SetData has run it is empty.
  _buildingData = building;
  if (_title) {
    _title->SetText(building->Title());
  }
  _levelCounter->SetLevel(building->Level());
  _miniature->SetAssetId(building->MiniatureAssetId());
  // Level 0 is a building that doesn't stand yet, so its picture is grey.
  _miniature->SetGrayscale(building->Level() ? 0.0f : 1.0f);
  if (_upgradeProgress) {
    _upgradeProgress->GetObject().SetActive(building->IsUpgrading());
    if (building->IsUpgrading()) {
      _upgradeProgress->Init(building->UpgradeTime(),
                             static_cast<uint64_t>(building->UpgradeBacktime()->Backtime()));
    }
  }
  HandleActionButton(*building, owner, user);
}

void BaseBuildingItemView::Setup(const std::vector<Ref<IDiscountArgs>>& discounts) {
  _discountWidget->SetActive(!discounts.empty());
}

Ref<BaseBuildingItemView> MainBuildingView::GetBuildingView(uint32_t buildingTypeId) const {
  const auto items = BuildingItems();
  // The first match wins, so each item needs its BuildingTypeId beforehand; until then it is 0.
  const auto found = std::ranges::find(items, buildingTypeId, &BaseBuildingItemView::BuildingTypeId);
  return found == items.end() ? Ref<BaseBuildingItemView>() : *found;
}

}  // namespace world
