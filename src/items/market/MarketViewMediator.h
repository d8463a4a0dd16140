#pragma once

#include "framework/AbstractViewMediator.h"
#include "items/market/MarketController.h"
#include "items/market/MarketFilters.h"
#include "items/market/MarketWindow.h"

class MarketViewMediator final
    : public AbstractCozyViewMediator<MarketModel, MarketEvents, MarketController, MarketWindow> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

  void Dispose() override;

 private:
  using DataType = MarketLotData::DataType;

  void SetupView(const Ref<MarketWindow>& view) override;
  DataType CurrentTab() const;

  // What the feature tells

  void HandleMarket();
  void HandleOptionsChanged();
  void HandleLotsChanged();
  void ShowExtraLots();

  // What the player does

  void HandleFiltersChanged();
  void HandleLotClicked(MarketLot lot);
  void HandleExtraLotClicked(MarketLot lot);
  void Buy();

  /// `hasNewLots`: only lots have come or gone, so that what is in sight stays there.
  void DrawCurrentTab(bool hasNewLots);
  void DrawAnew() { DrawCurrentTab(false); }

  // The chosen lot

  bool IsOnSale(const MarketLot& lot) const;
  /// Whether his filters let it through: nobody buys what he doesn't see.
  bool IsWanted(const MarketLot& lot) const;
  void InitialSelect();
  void SelectFirstLot();
  /// None, if nothing is left.
  void Select(const MarketLot& lot);
  /// The same without the player having asked for it.
  void SelectInstead(const MarketLot& lot);
  /// It has been told again, perhaps with another price.
  void ShowSelectedAnew();
  /// In the list, on the tab that it belongs to.
  void ScrollToSelected();
  void UpdateExtraArtifacts();
  /// Any few of the guild: they would be others each time.
  bool ShowsRandomLots() const;

  MarketFilters _filters;
  /// What the list shows.
  MarketLotList _filteredArgs;
  MarketLotList _filteredOptions;
  MarketLot _selectedArgs;
  /// As its details show it.
  Ref<MarketLotData> _shownLot;
  /// What is shown beside it, and for which lot and tab.
  MarketLotList _extraArtifacts;
  std::pair<MarketLot, int> _extraReason;
};
