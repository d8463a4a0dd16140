#pragma once

#include <map>

#include "engine/motion/Tween.h"
#include "engine/scene/Authored.h"
#include "engine/ui/PointerHandlers.h"
#include "ui/assets/GameAssetView.h"
#include "ui/tooltips/ToolTip.h"

class Collider;

namespace world {

class BaseBuildingData;

/// What belongs to a building though its picture doesn't show it, such as the trunk of the tree.
class IsleBuildingFoot final : public Component, public IPointerClickHandler {
 public:
  Event<> ClickedEvent;

  void OnPointerClick(PointerData&) override { ClickedEvent(); }
};

/// A building on an isle, and the work on it. What isn't built yet can't be seen or pressed.
class BaseIsleBuildingView : public Component {
 public:
  virtual uint32_t Type() const = 0;

  const Ref<BaseBuildingData>& BuildingData() const { return _buildingData; }
  /// Also for one that has changed.
  void SetBuildingData(Ref<BaseBuildingData> value);
  bool Interactable() const { return _assetView->Interactable(); }
  void SetInteractable(bool interactable);
  GameAssetViewSpriteRenderer& AssetView() const { return *_assetView; }

  /// With its type.
  Event<uint32_t> ClickedEvent;

  void Awake() override;
  void OnDestroy() override { _covering.Kill(); }

 private:
  void HandleClicked() { ClickedEvent(Type()); }
  void HandleReady();
  void ForgetBefore();
  void ShowUpgrade();

  Authored<GameAssetViewSpriteRenderer> _assetView{"_assetView"};
  /// How it looked until now: that stands until the new picture is there and covers it.
  Authored<GameAssetViewSpriteRenderer> _before{"_before"};
  Tween _covering;
  Authored<GameAssetViewSpriteRenderer> _upgradeAnimation{"_upgradeAnimation"};
  Authored<IsleBuildingFoot> _foot{"_foot", Field::MAY_MISS};
  /// What adorns it from a level on, such as the petals of a tree in bloom.
  Authored<SceneObject> _ornament{"_ornament", Field::MAY_MISS};
  Authored<int> _ornamentLevel{"_ornamentLevel", 1};
  Authored<std::string> _upgradeAnimationAssetId{"_upgradeAnimationAssetId"};
  Ref<BaseBuildingData> _buildingData;
};

/// The ground of an isle with its buildings, and a press on any of it while the player is elsewhere.
class BaseIsleView : public Component, public IPointerClickHandler {
 public:
  /// By their types.
  std::map<uint32_t, Ref<BaseIsleBuildingView>> BuildingViews() const;
  GameSpriteRendererLoader& BgSprite() const { return *_bgSprite; }
  /// The whole isle takes presses, whatever is pressed.
  void SetInteractable(bool interactable);
  void SetToolTipEnabled(bool isEnabled) { Get<ToolTip>()->SetEnabled(isEnabled); }

  Event<> OnClickEvent;

  void OnPointerClick(PointerData&) override { OnClickEvent(); }

 private:
  AuthoredList<BaseIsleBuildingView> _buildings{"_buildings"};
  Authored<GameSpriteRendererLoader> _bgSprite{"_bgSprite"};
};

}  // namespace world
