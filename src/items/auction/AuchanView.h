#pragma once

#include "engine/ui/Picture.h"
#include "items/auction/AuchanArtifactComparers.h"
#include "views/items/ArtifactView.h"

class FiltersView;
class Payer;
class Price;

/// The seal on an offer that is new, cheaper than usual, about to end or much sought.
class OfferSeal final : public Picture {
 public:
  /// False if there is none for the offer's state.
  bool Show(const Ref<IActionInfo>& offer);
};

/// The card of an item on offer. Its menu and its window know what the offer is.
class AuchanArtifactView final : public ArtifactView {
 public:
  void SetArtifactData(const Ref<AuchanArtifactData>& data, const Ref<Payer>& payer);

  const char* InfoWindowId() const override {
    return "Prefabs/UI/Windows/Auchan/AuchanArtifactInfoPopupWindow";
  }
  Ref<IActionInfo> Info() const override { return _offer ? _offer->Info() : Ref<IActionInfo>(); }
  Ref<::BackTime> Backtime() const override { return _offer ? _offer->Backtime() : Ref<::BackTime>(); }
  bool OnlyMarketAccount() const override { return Info() && Info()->MarketAccount(); }

 private:
  Authored<Price> _price{"_price"};
  Authored<OfferSeal> _marker{"_marker"};
  Authored<SceneObject> _marketAccountIcon{"_marketAccountIcon"};
  Ref<AuchanArtifactData> _offer;
};

class AuchanGridScrollView final : public CategoryGrid<AuchanArtifactCategoryData, AuchanArtifactView> {
 public:
  /// Against whose purse the prices are shown.
  void SetPayer(Ref<::Payer> payer) { _payer = std::move(payer); }

 private:
  void ShowItem(AuchanArtifactView& card, const Ref<AuchanArtifactData>& item) override;

  Ref<::Payer> _payer;
};

/// All that is on offer, with a tab for each category, and what narrows and sorts it.
class AuchanView final : public CategoryGridView<AuchanGridScrollView> {
 public:
  ::FiltersView& FiltersView() const { return *_filtersView; }
  AuchanSortingFilter& SortingFilter() const { return *_sortingFilter; }
  /// Until the offer is known.
  SceneObject& Awaiting() const { return *_awaiting; }

 private:
  Authored<::FiltersView> _filtersView{"_filtersView"};
  Authored<AuchanSortingFilter> _sortingFilter{"_sortingFilter"};
  Authored<SceneObject> _awaiting{"_awaiting"};
};
