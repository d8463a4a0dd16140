#pragma once

#include "framework/AbstractViewMediator.h"
#include "items/auction/AuchanController.h"
#include "items/auction/AuchanView.h"
#include "views/items/ArtifactFilters.h"

/// Shows the offer as the player narrows and sorts it, and has bought what he asks for.
class AuchanViewMediator final
    : public AbstractCozyViewMediator<AuchanModel, AuchanEvents, AuchanController, AuchanView> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

 private:
  void SetupView(const Ref<AuchanView>& view) override;
  void ResetView(const Ref<AuchanView>& view) override;
  void HandleComparerChanged(AuchanArtifactComparers::Comparer&) { SortAndRedraw(); }
  void HandleItemsInfo();
  void SortAndRedraw();
  void Redraw();
  void HandleItemBought();

  ArtifactFilters _filters{FilterInfo::FilterType::Achieved, FilterInfo::FilterType::Title};
};
