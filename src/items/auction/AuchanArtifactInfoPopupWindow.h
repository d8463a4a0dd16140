#pragma once

#include "items/auction/AuchanView.h"
#include "items/windows/ArtifactInfoPopupWindow.h"
#include "ui/states/ComponentWithStates.h"

class BacktimeViewUi;
class ButtonWithCost;

enum class AuchanActionInfoDisplayState {
  UNKNOWN_STATE,
  /// Only for those with a trade account.
  MARKET_ITEM,
};

/// What an item on offer costs, usually and now, how many are left and until when. Its button buys one.
class AuchanActionInfoDisplay final : public ComponentWithStates<AuchanActionInfoDisplayState> {
 public:
  /// Follows the offer: a newer price is seen at once. `payer` pays, unless the card has a purse of its own.
  void Init(const IArtifactView& item, Ref<Payer> payer);

  void Awake() override;
  void OnDestroy() override;

 private:
  void ShowOffer();
  void ShowQuantity();
  void HandleBuy();

  Authored<OfferSeal> _marker{"_marker"};
  Authored<Text> _quantityLabel{"_quantityLabel"};
  Authored<SceneObject> _time{"_time"};
  Authored<SceneObject> _indefiniteText{"_indefiniteText"};
  Authored<BacktimeViewUi> _countdown{"_countdown"};
  Authored<Text> _oldPriceLabel{"_oldPriceLabel"};
  Authored<Price> _oldPrice{"_oldPrice"};
  /// Through it, in a sale.
  Authored<SceneObject> _oldPriceLine{"_oldPriceLine"};
  Authored<SceneObject> _newPriceGroup{"_newPriceGroup"};
  Authored<Price> _newPrice{"_newPrice"};
  Authored<ButtonWithCost> _buyButton{"_buyButton"};
  Ref<ArtifactData> _artifact;
  Ref<IActionInfo> _info;
  Ref<BackTime> _backtime;
  Ref<Payer> _payer;
  /// In the points of an event; none if the item tells its price itself.
  std::optional<Money> _points;
};

/// All there is to know about an item on offer.
class AuchanArtifactInfoPopupWindow final : public ArtifactInfoPopupWindow {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Auchan/AuchanArtifactInfoPopupWindow";

  void OnShow(ArtifactInfoPopupWindowArgs& args) override;

 private:
  Authored<AuchanActionInfoDisplay> _actionInfoDisplay{"_actionInfoDisplay"};
};
