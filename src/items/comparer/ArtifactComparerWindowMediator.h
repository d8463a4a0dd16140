/*
 * Declares the link between the comparer window and its model, events and controller: it listens
 * to both sides, and redraws either all of the window, its list, or the comparison.
 */
#pragma once

#include "framework/AbstractViewMediator.h"
#include "items/comparer/ArtifactComparerWindow.h"
#include "views/items/ArtifactFilters.h"

class ArtifactComparerWindowMediator final
    : public AbstractCozyViewMediator<ArtifactComparerModel, ArtifactComparerEvents,
                                      ArtifactComparerController, ArtifactComparerWindow> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

 private:
  void SetupView(const Ref<ArtifactComparerWindow>& view) override;

  // Does both of the next two, after setting the target's view.
  void Render();
  void RenderPossibleArtifacts();
  void RenderCurrentComparison();
  /// What could take the target's place.
  std::vector<Ref<ArtifactData>> GetPossibleArtifacts() const;

  void HandleInventoryChanged();
  void HandleArtifactClicked(Ref<PossibleArtifact> possible);
  void HandleSkillSelectorClicked();
  void HandleSkillSelected(SkillSelectorItemView& item);

  // Bound to the window's filter view in SetupView, then asked about each possible item.
  ArtifactFilters _filters{FilterInfo::FilterType::Skill, FilterInfo::FilterType::Achieved,
                           FilterInfo::FilterType::Title};
};
