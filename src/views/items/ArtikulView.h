#pragma once

#include "data/items/ArtikulData.h"
#include "engine/ui/PointerHandlers.h"
#include "engine/ui/Text.h"
#include "ui/assets/GameImage.h"
#include "ui/renderers/AbstractDataRenderer.h"
#include "ui/tooltips/ToolTip.h"
#include "ui/windows/BaseWindowArgs.h"

/// The card of a kind of item: its picture on the colour of its quality, and how many they are. A press tells
/// more about it.
class ArtikulView : public AbstractDataRenderer<Ref<ArtikulData>>,
                    public IPointerClickHandler,
                    public IToolTipDataProvider {
 public:
  /// How many they are, whatever the data says; 0 for no number.
  void SetStackSizeExternal(std::optional<int32_t> count);
  const std::optional<int32_t>& StackSizeExternal() const { return _stackSizeExternal; }
  virtual void SetGrayscale(float value);
  /// For a card without data.
  void SetPictureAssetId(const std::string& assetId) { _icon->SetAssetId(assetId); }

  void OnPointerClick(PointerData& data) override;
  Ref<BaseToolTipData> GetData() override;

  /// Whether a press opens a window.
  bool Interactable = true;
  /// That window; it takes `ArtikulInfoPopupWindowArgs`.
  const char* InfoWindowId = "Prefabs/UI/Windows/Inventory/ArtikulInfoPopupWindow";

 protected:
  void HandleDataChanged() override;
  void OnDataInvalidated() override { _stackSizeChanged = true; }
  void CommitProperties() override;
  /// Rows are recycled: the previous item's picture must not be seen on the next one.
  bool ValidateDataImmediately() const override { return true; }

 private:
  void RenderStackSize();

  Authored<GameRawImage> _icon{"_icon"};
  /// A picture below the item's. Without one the card's own look shows the quality.
  Authored<GameRawImage> _qualityBg{"_qualityBg", Field::MAY_MISS};
  /// The looks of its qualities: "item-gold" in a grid, "art-gold" for a large picture.
  Authored<std::string> _ground{"_ground", "item"};
  Authored<Text> _stackLabel{"_stackLabel"};
  Authored<SceneObject> _stackOwner{"_stackOwner"};
  Authored<ToolTip> _toolTip{"_toolTip", Field::MAY_MISS};
  bool _stackSizeChanged = false;
  bool _hasShownData = false;
  std::optional<int32_t> _stackSizeExternal;
};

/// The look of a ground in the colour of the item's quality: "art" becomes "art-gold".
std::string LookOfQuality(const std::string& ground, const ArtikulData& artikul);

/// A press that isn't meant for the card itself goes to the row or button that it is a part of.
void PassOn(const Component& card, PointerData& data);

/// Opens "Prefabs/UI/Windows/Inventory/ArtikulInfoPopupWindow".
class ArtikulInfoPopupWindowArgs : public BaseWindowArgs {
 public:
  /// The card that was pressed.
  Ref<::ArtikulView> ArtikulView;
  /// Of an offer.
  uint32_t OptionId = 0;
};
