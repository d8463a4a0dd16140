#pragma once

#include "engine/Task.h"
#include "items/market/MarketLots.h"
#include "ui/lists/ScrollGenericBase.h"
#include "ui/states/ButtonWithCost.h"

class ArtifactView;
class ArtikulView;
class GameImage;
class Payer;
class Price;
class Text;
class VipPointsView;

/// What a lot costs, in whichever money.
class MarketLotPriceView final : public Component {
 public:
  void UpdatePrice(const MarketLotData& lot, const Ref<Payer>& payer);

 private:
  Authored<Price> _price{"_price"};
  /// A price in real money.
  Authored<Text> _extPrice{"_extPrice"};
  /// What a lot of the guild brings besides.
  Authored<VipPointsView> _vipPointsView{"_vipPointsView", Field::MAY_MISS};
};

class MarketLotListElement final : public SelectableListElement<MarketLotListElementArgs> {
  void ApplyArgs() override;

  Authored<ArtikulView> _artikulView{"_artikulView"};
  Authored<Text> _title{"_title"};
  Authored<MarketLotPriceView> _priceView{"_priceView"};
  Authored<GameImage> _ribbonIcon{"_ribbonIcon"};
};

class MarketLotDataScrollView final : public ScrollGenericBase<RowViewsHolder<MarketLotListElement>> {
 public:
  /// Most lots are the same as before. What is in sight stays where it is, also while the list glides; only
  /// if its first row has gone, it takes a step back.
  void UpdateItems(const MarketLotList& items);
};

/// The chosen lot, large, and the button to buy it.
class MarketLotInfoView final : public Component {
 public:
  void Init();
  void UpdateView(const MarketLotData& lot, const Ref<Payer>& payer);
  /// While nothing is chosen.
  void Clear();
  /// The player may take it for another lot, since one has come by itself or a press on one has only closed a
  /// menu: for a moment it can't be bought.
  void HoldBuying();

  ButtonWithCost& BuyButton() const { return *_buyButton; }

  void OnEnable() override { _buyButton->SetInteractable(true); }

 private:
  Task<> AllowBuyingSoon();

  /// All of it that is about the lot.
  Authored<SceneObject> _content{"_content"};
  Authored<ArtifactView> _artifactView{"_artifactView"};
  Authored<ButtonWithCost> _buyButton{"_buyButton"};
  Authored<Text> _title{"_title"};
  Authored<MarketLotPriceView> _priceView{"_priceView"};
  Authored<GameImage> _ribbon{"_ribbon"};
  Authored<Text> _buttonText{"_buttonText"};
  /// Looks of the button: for real money, and for the game's own.
  Authored<std::string> _greenSprite{"_greenSprite", "green"};
  Authored<std::string> _blueSprite{"_blueSprite", "azure"};
};
