/*
 * Connects the comparer window with its model and controller. Changes of the target or the powers
 * redraw everything; filters redraw only the list, and a click in the list only the comparison.
 * The list is made of the inventory's items that could replace the target, grouped by type with
 * the strongest first. An inventory change first checks that both items are still held, then
 * redraws or closes.
 */
#include "items/comparer/ArtifactComparerWindowMediator.h"

#include <algorithm>
#include <unordered_map>

#include "data/items/InventorySlots.h"
#include "framework/app/IApp.h"
#include "framework/locale/GameLocalization.h"
#include "session/inventory/InventoryBaseModel.h"
#include "ui/toasts/ToastController.h"

void ArtifactComparerWindowMediator::SetupView(const Ref<ArtifactComparerWindow>& view) {
  using Self = ArtifactComparerWindowMediator;
  Listen(Events(), &ArtifactComparerEvents::TargetArtifactChangedEvent, {this, &Self::Render});
  Listen(Events(), &ArtifactComparerEvents::PowersChangedEvent, {this, &Self::Render});
  Listen(Events(), &ArtifactComparerEvents::InventoryChangedEvent, {this, &Self::HandleInventoryChanged});
  Listen(view->FiltersView(), &FiltersView::ChangedEvent, {this, &Self::RenderPossibleArtifacts});
  Listen(view->PossibleArtifacts(), &PossibleArtifactsList::onClick, {this, &Self::HandleArtifactClicked});
  Listen(view->SkillSelectorButton(), &ToggleButton::ClickEvent, {this, &Self::HandleSkillSelectorClicked});
  Listen(view->SkillSelectorView(), &SkillSelectorView::SelectEvent, {this, &Self::HandleSkillSelected});
  view->SkillSelectorView().GetObject().SetActive(false);
  _filters.Follow(view->FiltersView());
  // Comes last, when the listeners and the filters are ready for the events that a new target
  // brings.
  Controller()->SetTargetArtifact(view->WindowArgs()->ArtifactData);
}

void ArtifactComparerWindowMediator::Render() {
  View()->LeftComparerView().SetData(Model()->TargetArtifact);
  RenderPossibleArtifacts();
  RenderCurrentComparison();
}

std::vector<Ref<ArtifactData>> ArtifactComparerWindowMediator::GetPossibleArtifacts() const {
  const auto& target = Model()->TargetArtifact;
  const bool isSameTypeOnly = View()->WindowArgs()->SameArticulTypeOnly;
  // A copy, so erasing leaves the inventory's own list alone.
  auto items = Model()->InventoryModel()->Artifacts();
  std::erase_if(items, [&](const auto& item) {
    return item == target || !item->IsEquipment() || item->IsUserItem() != target->IsUserItem() ||
           (isSameTypeOnly && item->TypeId() != target->TypeId()) ||
           !ArtifactDataUtils::IsComparableWith(item, target);
  });
  return items;
}

void ArtifactComparerWindowMediator::RenderPossibleArtifacts() {
  auto items = GetPossibleArtifacts();
  // Counted before the filters, so the counter can tell how many of all are left.
  const size_t total = items.size();
  std::erase_if(items, [this](const auto& item) { return !_filters.Keep(*item); });
  std::ranges::stable_sort(items, std::greater(),
                           [](const auto& item) { return item->PowerNormalizedTotal; });
  // Those of a type stand together, in the order of the strongest of each.
  std::unordered_map<uint32_t, size_t> places;
  // Strongest first, a type gets its place when it first turns up. Powers A 90, B 70, A 50 put A
  // at 0 and B at 1; the stable sort below then gives A 90, A 50, B 70.
  for (const auto& item : items) {
    places.try_emplace(item->TypeId(), places.size());
  }
  std::ranges::stable_sort(items, {}, [&](const auto& item) { return places.at(item->TypeId()); });

  View()->PossibleArtifacts().SetArtifacts(items);
  // Filters don't touch the choice: a candidate they hide stays compared, though no entry is
  // marked.
  View()->PossibleArtifacts().Mark(Model()->ComparableArtifact);
  View()->FiltersView().SetCounter(static_cast<int>(items.size()), static_cast<int>(total));
}

void ArtifactComparerWindowMediator::RenderCurrentComparison() {
  const auto& candidate = Model()->ComparableArtifact;
  View()->RightComparerView().SetData(candidate);
  View()->Table().Show(*Controller());
  View()->PowerBars().SetData(Model()->TargetArtifact, candidate, Model()->DebugMode);
  View()->PossibleArtifacts().Mark(candidate);
}

void ArtifactComparerWindowMediator::HandleInventoryChanged() {
  const InventoryBaseModel& inventory = *Model()->InventoryModel();
  // The target is checked first, since the window is about it and closes without it; a lost
  // candidate only empties the right side.
  if (!inventory.Holds(*Model()->TargetArtifact)) {
    View()->Close(WindowCloseReason::unknown);
    return;
  }
  if (Model()->ComparableArtifact && !inventory.Holds(*Model()->ComparableArtifact)) {
    Model()->ComparableArtifact = nullptr;
  }
  Render();
}

void ArtifactComparerWindowMediator::HandleArtifactClicked(Ref<PossibleArtifact> possible) {
  auto& candidate = Model()->ComparableArtifact;
  // A second click on the chosen item takes the choice back.
  candidate = candidate == possible->Artifact ? nullptr : possible->Artifact;
  RenderCurrentComparison();
}

void ArtifactComparerWindowMediator::HandleSkillSelectorClicked() {
  SkillSelectorView& selector = View()->SkillSelectorView();
  // Filled on first use; the ticks are set anew each time, from the model.
  if (!selector.IsInitialized()) {
    selector.Init(Model()->AllSkillIds());
  }
  selector.SetSelected(Model()->EnabledSkillIds);
  const bool isShown = !selector.GetObject().IsActive();
  isShown ? selector.Show() : selector.Hide();
  View()->SkillSelectorButton().SetSelected(isShown);
}

void ArtifactComparerWindowMediator::HandleSkillSelected(SkillSelectorItemView& item) {
  // The item has already switched when this runs. If it was the last one enabled, it is switched
  // back and the controller isn't told, so the set doesn't get empty here.
  if (Model()->EnabledSkillIds.size() == 1 && !item.Selected()) {
    item.SetSelected(true);
    IApp::Instance().ToastController().Show(
        ToastTheme::Info, GameLocalization::GetValue("ARTIFACT_COMPARER/MIN_ONE_ENABLED_SKILL_TOAST"));
  } else {
    Controller()->SetSkillEnable(item.SkillId(), item.Selected());
  }
}
