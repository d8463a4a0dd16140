/*
 * Shows an isle's buildings and changes their art without leaving a hole while the new art loads.
 * SetBuildingData starts a change: the old art moves to _before, and the new goes to _assetView.
 * The renderer's ready event then has the old art dropped after a short delay, and ready or failed
 * settles whether the scaffolding shows. Awake connects these events, so it has to run before the
 * first change.
 */
#include "world/isles/BaseIsleView.h"

#include "engine/ui/Collider.h"
#include "session/isles/BaseBuildingData.h"
#include "ui/assets/AssetTable.h"

COMPONENT_INTERFACE(world::BaseIsleBuildingView);
COMPONENT(world::IsleBuildingFoot);

namespace world {

void BaseIsleBuildingView::Awake() {
  Listen(_assetView, &GameAssetViewSpriteRenderer::ClickedEvent,
         {this, &BaseIsleBuildingView::HandleClicked});
  Listen(_assetView, &GameAssetViewSpriteRenderer::ReadyEvent, {this, &BaseIsleBuildingView::HandleReady});
  Listen(_assetView, &GameAssetViewSpriteRenderer::FailedEvent, {this, &BaseIsleBuildingView::ShowUpgrade});
  // The old art takes presses too, so the building answers while its new art loads.
  Listen(_before, &GameAssetViewSpriteRenderer::ClickedEvent, {this, &BaseIsleBuildingView::HandleClicked});
  // Whoever presses the scaffolding means what stands behind it.
  _upgradeAnimation->SetInteractable(false);
  if (_foot) {
    Listen(_foot, &IsleBuildingFoot::ClickedEvent, {this, &BaseIsleBuildingView::HandleClicked});
  }
}

void BaseIsleBuildingView::SetInteractable(bool interactable) {
  _assetView->SetInteractable(interactable);
  _before->SetInteractable(interactable);
  if (_foot) {
    _foot->Get<Collider>()->SetEnabled(interactable);
  }
}

void BaseIsleBuildingView::SetBuildingData(Ref<BaseBuildingData> value) {
  _buildingData = std::move(value);
  const bool isBuilt = _buildingData && _buildingData->Level() > 0;
  const std::string assetId = _buildingData ? _buildingData->IsleViewAssetId() : "";
  if (!isBuilt || assetId.empty()) {
    // The old art is kept only if it was visible and loaded. When another change comes during
    // loading, whatever _before already shows stays.
    ForgetBefore();
  } else if (assetId != _assetView->AssetId() && _assetView->GetObject().IsActiveSelf() &&
             _assetView->IsReady()) {
    // The timer of an earlier change would otherwise remove this cover too soon.
    _covering.Kill();
    _before->GetObject().SetActive(true);
    _before->SetAssetId(_assetView->AssetId());
  }
  // Only now, since the checks above need the old id and the old active state.
  _assetView->GetObject().SetActive(isBuilt);
  _assetView->SetAssetId(assetId);
  if (_ornament) {
    _ornament->SetActive(_buildingData && static_cast<int>(_buildingData->Level()) >= _ornamentLevel);
  }
  // While the art loads this returns at once; the ready or failed event calls it again.
  ShowUpgrade();
}

void BaseIsleBuildingView::HandleReady() {
  constexpr float FADE_IN = 0.2f;
  ShowUpgrade();
  _covering = DelayedCall(FADE_IN, {this, &BaseIsleBuildingView::ForgetBefore});
}

void BaseIsleBuildingView::ForgetBefore() {
  // SetBuildingData also calls this directly, when a timer may still be pending.
  _covering.Kill();
  _before->SetAssetId("");
  _before->GetObject().SetActive(false);
}

void BaseIsleBuildingView::ShowUpgrade() {
  if (_assetView->IsLoading()) {
    // The scaffolding stays with what stands in it.
    return;
  }
  // If the art has failed to load, IsReady is false and the scaffolding is hidden even during an
  // upgrade.
  const bool isShown = _buildingData && _buildingData->IsUpgrading() && _assetView->IsReady();
  _upgradeAnimation->GetObject().SetActive(isShown);
  if (!isShown) {
    _upgradeAnimation->SetAssetId("");
    return;
  }
  _upgradeAnimation->SetAssetId(_upgradeAnimationAssetId->empty()
                                    ? AssetTable::Get().GetUIResourceAssetId("BUILDING_PROCESS")
                                    : *_upgradeAnimationAssetId);
  // The scaffolding goes to the middle of the box around the first collider that has points. For
  // (0, 0), (4, 0) and (4, 2) that is (2, 1), however the points are spread. Without such a
  // collider it stays where it was.
  for (const auto& collider : _assetView->GetObject().AllBelow<PolygonCollider>(true)) {
    if (const auto points = collider->Points(); !points.empty()) {
      Vector2 min = points[0];
      Vector2 max = min;
      for (const Vector2 point : points) {
        min = {std::min(min.x, point.x), std::min(min.y, point.y)};
        max = {std::max(max.x, point.x), std::max(max.y, point.y)};
      }
      const Vector2 middle = (min + max) / 2;
      _upgradeAnimation->GetObject().SetLocalPosition({middle.x, middle.y, 0});
      return;
    }
  }
}

// Built anew at each call; if two views share a type, the later one stays.
std::map<uint32_t, Ref<BaseIsleBuildingView>> BaseIsleView::BuildingViews() const {
  std::map<uint32_t, Ref<BaseIsleBuildingView>> views;
  for (const auto& view : _buildings.All()) {
    views[view->Type()] = view;
  }
  return views;
}

void BaseIsleView::SetInteractable(bool interactable) { Get<Collider>()->SetEnabled(interactable); }

}  // namespace world
