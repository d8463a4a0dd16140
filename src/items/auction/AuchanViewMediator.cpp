/*
 * Keeps the auction view in step with the model. The arrival of items or a change of comparer
 * sorts the model's categories in place and then redraws, while a change of the filters only
 * redraws. Redrawing hands the view filtered copies, so the model's own lists stay whole.
 */
#include "items/auction/AuchanViewMediator.h"

#include <algorithm>

#include "items/auction/ArtifactViewEvents.h"
#include "ui/filters/FiltersView.h"

void AuchanViewMediator::SetupView(const Ref<AuchanView>& view) {
  using Mediator = AuchanViewMediator;
  Listen(Events(), &AuchanEvents::OnAuchanItemsInfoRequestedEvent, {this, &Mediator::HandleItemsInfo});
  Listen(Events(), &AuchanEvents::OnAuchanItemBought, {this, &Mediator::HandleItemBought});
  Listen(view->FiltersView(), &FiltersView::ChangedEvent, {this, &Mediator::Redraw});
  Listen(view->SortingFilter(), &AuchanSortingFilter::ComparerChangedEvent,
         {this, &Mediator::HandleComparerChanged});
  ArtifactViewEvents::RequestBuyAuchanItemEvent += {Controller(), &AuchanController::BuyAuchanItem};
  _filters.Follow(view->FiltersView());
}

void AuchanViewMediator::ResetView(const Ref<AuchanView>&) {
  // This event belongs to no instance and is joined without Listen, so it has to be left by hand,
  // with the same pair of controller and method.
  ArtifactViewEvents::RequestBuyAuchanItemEvent -= {Controller(), &AuchanController::BuyAuchanItem};
}

void AuchanViewMediator::HandleItemsInfo() {
  View()->Awaiting().SetActive(false);
  SortAndRedraw();
}

void AuchanViewMediator::SortAndRedraw() {
  for (auto& category : Model()->Categories()) {
    SortGameData(category.Items, *View()->SortingFilter().SelectedFilter(),
                 [](const auto& item) -> const AuchanArtifactData& { return *item; });
  }
  Redraw();
}

void AuchanViewMediator::Redraw() {
  std::vector<AuchanArtifactCategoryData> shown;
  for (const auto& category : Model()->Categories()) {
    AuchanArtifactCategoryData kept{category.Name, {}};
    std::ranges::copy_if(category.Items, std::back_inserter(kept.Items),
                         [this](const auto& item) { return _filters.Keep(*item->Artifact()); });
    // A category with nothing left is dropped: of three categories, one of them filtered empty,
    // the view gets two.
    if (!kept.Items.empty()) {
      shown.push_back(std::move(kept));
    }
  }
  View()->SetData(std::move(shown));
}

void AuchanViewMediator::HandleItemBought() { ArtifactViewEvents::ArtifactSuccessfullyBoughtEvent(); }
