/*
 * Decides what a chest window shows, and redraws it when the inventory, the chosen tab or the
 * filter panel changes. An inventory change brings the tabs up to date first, then draws the
 * selected one, then the slot numbers, because drawing reads the bar's selection. Items pass two
 * sieves: the window's CustomFilter, which also decides which type tabs exist, and the player's
 * filter panel, which narrows only the contents of a tab and of the bag. Buying and pricing slots
 * is left to derived classes.
 */
#include "items/chest/InventoryBaseViewMediator.h"

#include <algorithm>
#include <set>

#include "data/items/ArtifactData.h"
#include "data/rows/DicItemsExt.h"
#include "engine/Log.h"
#include "framework/locale/GameLocalization.h"
#include "protocol/DicItems.pb.h"

using GameLocalization::GetValue;
using TabType = InventoryTabData::InventoryTabType;

void InventoryBaseViewMediator::SetupView(const Ref<InventoryChestWindow>& view) {
  using Self = InventoryBaseViewMediator;
  Listen(view->ChestSlotsInfoView().BuyButton(), &Button::ClickedEvent, {this, &Self::BuySlotClickHandler});
  Listen(view->TabBarView(), &TabBar::ChangeEvent, {this, &Self::RedrawCurrentTab});
  Listen(view->FiltersView(), &FiltersView::ChangedEvent, {this, &Self::RedrawCurrentTab});
  Listen(view, &InventoryChestWindow::ChestClosedEvent, {this, &Self::HandleChestClosed});
  Listen(Events(), &InventoryBaseEvents::InventoryChangedEvent, {this, &Self::HandleInventoryChanged});
  Listen(Events(), &InventoryBaseEvents::SlotsNumChangedEvent, {this, &Self::RenderSlotsPrice});

  // These have to be in place before the first drawing below, since the grid copies them into a
  // card when it shows an item.
  const ArtifactViewArgs args{.CustomActions = view->WindowArgs()->Options.CustomActions};
  view->UserBag().SetArtifactViewArgs(args);
  view->InventoryGridView().Grid().ArtifactViewArgs = args;
  _filters.Follow(view->FiltersView());
  HandleInventoryChanged();
  // Without a price in the static data the chest opens all the same.
  Guarded([this] { RenderSlotsPrice(); });
}

// Tabs

std::vector<Ref<InventoryMetaFilterData>> InventoryBaseViewMediator::GetCurrentAvailableArtikulMetaFilters()
    const {
  // Collects the types with at least one item that CustomFilter lets through. The filter panel
  // isn't asked, so narrowing by it takes no tab away.
  std::set<uint32_t> present;
  for (const auto& [typeId, items] : Model()->ChestArtifactsByArtikulType()) {
    if (std::ranges::any_of(items, [this](const auto& item) { return IsOffered(*item); })) {
      present.insert(typeId);
    }
  }
  auto filters = Model()->GetAllArtikulTypeFilters();
  // One present type is enough to keep a filter: with types 3 and 5, and only 5 in the chest, its
  // tab stays.
  std::erase_if(filters, [&](const auto& filter) {
    return std::ranges::none_of(filter->AllArtikulTypes, [&](uint32_t id) { return present.contains(id); });
  });
  return filters;
}

InventoryBaseViewMediator::Tabs InventoryBaseViewMediator::GetCurrentTabs() const {
  Tabs tabs;
  const auto add = [&](std::string_view title, InventoryTabData data, uint32_t id = 0) {
    tabs.push_back(Make<TabBarItemData<InventoryTabData>>(title, std::move(data), id));
  };
  // Added first and without a condition, so ValidateTabs can fall back on index 0.
  add(GetValue("INVENTORY/CHEST_TABS/ALL"), {TabType::All});
  if (!Model()->Fresh().empty()) {
    add(GetValue("INVENTORY/CHEST_TABS/NEW"), {TabType::Fresh});
  }
  if (!Model()->Favorites().empty()) {
    add(GetValue("INVENTORY/CHEST_TABS/FAVORITES"), {TabType::Favorite});
  }
  for (const auto& filter : GetCurrentAvailableArtikulMetaFilters()) {
    add(filter->Title(), {TabType::ArtikulTypeFilter, filter}, filter->FilterId());
  }
  return tabs;
}

void InventoryBaseViewMediator::ValidateTabs() {
  TabBar& bar = View()->TabBarView();
  const Tabs tabs = GetCurrentTabs();
  const auto valueOf = [](const auto& tab) { return As<TabBarItemData<InventoryTabData>>(tab)->Data; };
  // Only the tabs' data is compared, in order, so the bar is left alone while the same tabs apply.
  if (!std::ranges::equal(bar.Data(), tabs, {}, valueOf, valueOf)) {
    // Read before Init replaces the items, then found again by value. If Favorites stood at index
    // 2 and the New tab goes, it is selected at index 1; a tab that is gone itself gives way to
    // index 0.
    const auto selected = bar.SelectedValue<InventoryTabData>();
    bar.Init(tabs);
    const auto same = std::ranges::find(tabs, selected, valueOf);
    bar.SelectByIndex(same == tabs.end() ? 0 : static_cast<int>(same - tabs.begin()), true);
  }
  // Needed even if the bar wasn't rebuilt, because a count can change while its tab stays.
  ValidateCounters();
}

void InventoryBaseViewMediator::ValidateCounters() {
  const TabBar& bar = View()->TabBarView();
  if (const auto fresh = bar.GetItem(InventoryTabData{TabType::Fresh})) {
    fresh->SetCount(static_cast<int>(Model()->Fresh().size()));
  }
  if (const auto favorites = bar.GetItem(InventoryTabData{TabType::Favorite})) {
    favorites->SetCount(static_cast<int>(Model()->Favorites().size()));
  }
}

// Items

bool InventoryBaseViewMediator::IsOffered(const ArtifactData& artifact) const {
  const auto& isWanted = View()->WindowArgs()->Options.CustomFilter;
  return !isWanted || isWanted(artifact);
}

InventoryBaseModel::Items InventoryBaseViewMediator::FilterArtifacts(const Items& items) const {
  Items kept;
  // The null test comes first because the other two dereference the item. The order of the source
  // is kept.
  std::ranges::copy_if(items, std::back_inserter(kept),
                       [this](const auto& item) { return item && IsOffered(*item) && _filters.Keep(*item); });
  return kept;
}

std::vector<ArtifactCategoryData> InventoryBaseViewMediator::GetArtikulTypeGroupedData(
    const InventoryMetaFilterData& metaFilter) const {
  std::vector<ArtifactCategoryData> categories;
  const auto& byType = Model()->ChestArtifactsByArtikulType();
  for (const auto& filter : metaFilter.ArtikulTypeFilters) {
    ArtifactCategoryData category;
    category.Name = ArtikulTypeFilterDicExt::GetTitle(*filter);
    for (const uint32_t typeId : filter->artikul_types()) {
      if (const auto found = byType.find(typeId); found != byType.end()) {
        // This moves out of the temporary list that FilterArtifacts returns, so the model's own
        // lists keep their items.
        std::ranges::move(FilterArtifacts(found->second), std::back_inserter(category.Items));
      }
    }
    // A heading with nothing under it is dropped, so the result may have no categories, unlike the
    // other tabs, which give one even if it is empty.
    if (!category.Items.empty()) {
      categories.push_back(std::move(category));
    }
  }
  return categories;
}

std::vector<ArtifactCategoryData> InventoryBaseViewMediator::GetCategories(
    const TabBarItemData<InventoryTabData>& tab) const {
  switch (tab.Data.Type) {
    case TabType::ArtikulTypeFilter:
      return GetArtikulTypeGroupedData(*tab.Data.MetaFilterData);
    case TabType::Favorite:
      return {
          {{tab.Title, FilterArtifacts(Model()->Favorites())}, ArtifactViewOptions::EnableIsEquippedIcon}};
    case TabType::Fresh:
      return {{{tab.Title, FilterArtifacts(Model()->Fresh())}}};
    case TabType::All:
      break;
  }
  return {{{tab.Title, FilterArtifacts(Model()->ChestArtifacts())}}};
}

void InventoryBaseViewMediator::RedrawCurrentTab() {
  const auto tab = As<TabBarItemData<InventoryTabData>>(View()->TabBarView().SelectedItem());
  if (!tab) {
    return;
  }
  auto categories = GetCategories(*tab);
  for (auto& category : categories) {
    // Highest quality comes first, and equals keep their order: 1, 3, 2, 3 becomes 3, 3, 2, 1 with
    // the two threes as they stood.
    std::ranges::stable_sort(category.Items, std::greater(),
                             [](const auto& item) { return item->ArtikulDic()->quality_id(); });
  }
  Items bag;
  for (const auto& [slotId, artifact] : Model()->BagArtifacts()) {
    bag.push_back(artifact);
  }
  // Tests against the window's filter alone. A panel filter that hides everything therefore
  // doesn't bring up the notice while the chest still holds something offered.
  const auto isOffered = [this](const auto& item) { return item && IsOffered(*item); };
  // Whoever has come to choose something may find it in the bag.
  const bool isInBag = View()->WindowArgs()->Options.CustomFilter && std::ranges::any_of(bag, isOffered);
  // What is new may lie in the bag, too.
  View()->ShowEmptyNotice(!isInBag && std::ranges::none_of(Model()->ChestArtifacts(), isOffered) &&
                          std::ranges::all_of(categories, &Items::empty, &ArtifactCategoryData::Items));
  // The categories are moved away here, so the notice has to read them before.
  View()->InventoryGridView().SetData(std::move(categories));

  // With a filter on, slots without a match are hidden instead of being drawn empty.
  View()->UserBag().SetData(FilterArtifacts(bag), _filters.IsAnyEnabled());
}

void InventoryBaseViewMediator::RenderSlotsNumInfo() {
  View()->ChestSlotsInfoView().SetSlotsCount(Model()->EmptySlotsNum(InvetoryScope::CHEST),
                                             Model()->ChestTotalSlotsNum());
}

void InventoryBaseViewMediator::HandleInventoryChanged() {
  ValidateTabs();
  RedrawCurrentTab();
  RenderSlotsNumInfo();
}

// Fresh items are cleared on closing, not on opening, so that their tab can stay while the player
// looks around.
void InventoryBaseViewMediator::HandleChestClosed() { Controller()->ClearFresh(); }
