/*
 * Lists a player's collections in a scrolling grid, narrowed by tabs, by the filter panel and by a
 * filter from the caller. The window chooses a controller and gives it to the mediator, which
 * listens for its events. On a redraw the mediator takes elements from the model, drops the
 * unwanted ones and passes the rest to the grid, which binds them to cells by index. A click goes
 * the other way, through a handler that the mediator stored in the element's arguments, and opens
 * the info window.
 */
#include "items/collections/CollectionsWindow.h"

#include <algorithm>
#include <cmath>

#include "data/medals/MedalDicGroup.h"
#include "data/player/UserData.h"
#include "engine/text/CultureInfo.h"
#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "framework/locale/GameLocalization.h"
#include "items/collections/CollectionInfoWindow.h"
#include "protocol/DicCollections.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "session/managers/CollectionsManager.h"
#include "session/requirements/RequirementsManager.h"
#include "ui/IGuideTarget.h"
#include "ui/tooltips/ToolTipData.h"
#include "ui/windows/PopupController.h"
#include "views/tooltips/MedalToolTipViews.h"

using GameLocalization::GetValue;

namespace {

class ElementHolder final : public CellHolder {
 public:
  Ref<CollectionListElement> Element;

 private:
  void CollectViews() override { Element = Root().Get<CollectionListElement>(); }
};

/// The rank that a list shows: the one that the owner has, or the first.
uint32_t ShownRank(const CollectionData& collection) { return std::max(collection.CurrentRank(), 1u); }

/// Whether a collection passes what the player has set in the panel.
bool Passes(const FilterInfo& filter, const CollectionData& collection, const Ref<UserData>& user) {
  switch (filter.Type) {
    case FilterInfo::FilterType::Skill: {
      const auto medal = collection.NextMedalDic();
      // Judged by the medal of the next rank, so a collection without one doesn't pass.
      return medal &&
             MedalUtils::IsMedalHasRewardsWithSkills(*medal, std::get<std::vector<int>>(filter.Data));
    }
    case FilterInfo::FilterType::Title: {
      // Both sides are in lower case, so "Dra" finds "Dragon". The text may stand anywhere in the
      // title.
      const auto wanted = CultureInfo::Current().ToLower(std::get<std::string>(filter.Data));
      return collection.TitleToLower().find(wanted) != std::string::npos;
    }
    case FilterInfo::FilterType::Achieved: {
      // A finished collection passes without any check of materials. Otherwise there must be a
      // rank entry whose requirement the user meets.
      const auto rank = collection.CurrentCollectionRanksDic();
      return collection.IsMaxLevel() || (rank && Game::Instance()->Get<RequirementsManager>()->CheckMaterials(
                                                     rank->requirement_id(), user));
    }
    default:
      return true;
  }
}

}  // namespace

void CollectionListElement::Awake() {
  GenericListElement::Awake();
  // The upgrade button shares the handler of the element, so both lead to the same window.
  _upgradeButton->ClickedEvent += {this, &CollectionListElement::HandleClicked};
}

void CollectionListElement::OnInit(const Ref<CollectionListElementArgs>& args) {
  // The event redraws the element when its data changes while it is shown; the direct call below
  // does the first drawing.
  ListenToData(args, &CollectionListElementArgs::DataChangedEvent, {this, &CollectionListElement::ApplyArgs});
  ApplyArgs();
}

void CollectionListElement::HandleClicked() {
  GenericListElement::HandleClicked();
  // The handler is set by the mediator and may be empty, in which case the click ends here.
  if (const auto args = Args(); args && args->ClickEventHandler) {
    args->ClickEventHandler(args);
  }
}

void CollectionListElement::ApplyArgs() {
  const auto& collection = Args()->CollectionData;
  _view->SetInfo(collection, Args()->Owner, ShownRank(*collection));
  _maxLevelText->SetActive(collection->IsMaxLevel());
  _upgradeButton->GetObject().SetActive(!collection->IsMaxLevel() && Args()->SameUser);
  UpdateProgress();
  if (const auto target = Get<IGuideTarget>()) {
    // Set each time, on or off, because the same view can come to show another collection.
    target->GetComponent().SetEnabled(collection->IsGuideTarget(*target));
  }
}

void CollectionListElement::UpdateProgress() {
  // Only what is complete reads 100 %.
  const float exact = Args()->Progress * 100;
  // Rounds up below 99 and down from there: 42.3 reads 43 and 98.2 reads 99, but 99.7 stays at 99.
  // Any small start thus shows at least 1.
  const int percent = static_cast<int>(exact < 99 ? std::ceil(exact) : std::floor(exact));
  if (percent >= 100) {
    // At rank 0 there is nothing to upgrade yet, so the label offers to receive the collection.
    const bool hasRank = Args()->CollectionData->CurrentRank() > 0;
    _upgradeLabel->SetText(GetValue(hasRank ? "BUILDINGS/UPGRADE_BUTTON" : "COLLECTIONS/RECEIVE"));
  } else {
    _upgradeLabel->SetText(GetValue("COLLECTIONS/PROGRESS") + " " + std::to_string(percent) + "%");
  }
  // The bar takes the exact fraction, not the rounded percentage.
  _progressBar->SetValue(Args()->Progress);
}

Ref<BaseToolTipData> CollectionListElement::GetData() {
  const auto& collection = Args()->CollectionData;
  return Make<ToolTipData<CollectionToolTipVO>>(
      CollectionToolTipView::TOOL_TIP_ID,
      CollectionToolTipVO{collection, Args()->Owner, ShownRank(*collection)});
}

void CollectionsScrollView::SetItems(CollectionsModel::Elements items) {
  _items = std::move(items);
  // The items must be stored first, because `UpdateCellHolder` reads them by index.
  ResetCells(static_cast<int>(_items.size()), true);
}

Ref<CellHolder> CollectionsScrollView::CreateCellHolder() { return Make<ElementHolder>(); }

void CollectionsScrollView::UpdateCellHolder(CellHolder& cell) {
  // The cast holds because `CreateCellHolder` makes no other kind of holder.
  static_cast<ElementHolder&>(cell).Element->Init(_items[static_cast<size_t>(cell.ItemIndex())]);
}

void CollectionsWindow::OnShow(CollectionsWindowArgs& args) {
  ClosableBaseWindow::OnShow(args);
  const auto game = Game::Instance();
  Ref<CollectionsController> controller = game->Get<CollectionsManager>()->Controller();
  if (args.Owner != args.LoggedUser) {
    // The manager's controller serves only the logged-in user. For anyone else the window makes a
    // controller with a model of that owner.
    controller = Own(Make<CollectionsController>(Make<CollectionsModel>(game, args.Owner, args.LoggedUser),
                                                 Make<CollectionsEvents>()));
  }
  Own(Make<CollectionsViewMediator>(this, controller->Model(), controller->Events(), controller));
  // Comes last, when the mediator that waits for `InitEvent` exists.
  controller->Run();
}

void CollectionsViewMediator::SetupView(const Ref<CollectionsWindow>& view) {
  using Self = CollectionsViewMediator;
  Listen(Events(), &CollectionsEvents::InitEvent, {this, &Self::ShowFirstTab});
  // An improvement redraws in place, whereas a change of tab or filter also resets the scroll
  // position.
  Listen(Events(), &CollectionsEvents::UserCollectionImprovedEvent, {this, &Self::RedrawCurrentTab});
  Listen(view->TabBarView(), &TabBar::ChangeEvent, {this, &Self::ShowCurrentTab});
  Listen(view->FiltersView(), &FiltersView::ChangedEvent, {this, &Self::ShowCurrentTab});
  view->FiltersView().AchievedToggle().SetActive(Model()->IsOwn());
  view->TabBarView().Init(Model()->GetTabBarData());
  // A controller that was ready earlier has already raised its `InitEvent`, so the first tab is
  // shown directly.
  if (Controller()->IsInit()) {
    ShowFirstTab();
  }
}

// The elements belong to the model, which can outlive this window when it is the manager's. Their
// click handlers point to this mediator and must not stay behind.
void CollectionsViewMediator::ResetView(const Ref<CollectionsWindow>&) { Model()->ClearCallbacks(); }

void CollectionsViewMediator::ShowFirstTab() {
  // Covers the elements of all tabs at once, so switching tabs needs no further setup.
  for (const auto& element : Model()->GetAllCollections()) {
    element->ClickEventHandler = {this, &CollectionsViewMediator::ShowNextRank};
  }
  View()->TabBarView().SelectByIndex(0);
}

bool CollectionsViewMediator::IsWanted(const CollectionData& collection) const {
  const auto& isWanted = View()->WindowArgs()->CustomFilter;
  // Every enabled filter has to pass, and disabled ones count as passed. The caller's filter comes
  // on top, if there is one.
  return std::ranges::all_of(View()->FiltersView().FiltersInfo(),
                             [&](const auto& filter) {
                               return !filter->Enabled || Passes(*filter, collection, Model()->User());
                             }) &&
         (!isWanted || isWanted(collection));
}

void CollectionsViewMediator::ShowCurrentTab() {
  RedrawCurrentTab();
  View()->ScrollView().SetNormalizedPosition(1);
}

void CollectionsViewMediator::RedrawCurrentTab() {
  // Another player's collections may still be on their way.
  const auto tab = View()->TabBarView().SelectedItem();
  if (!tab || !Controller()->IsInit()) {
    return;
  }
  // Id 0 stands for all collections. The list is a copy, so the erasing below leaves the model
  // untouched.
  CollectionsModel::Elements shown =
      tab->Id ? Model()->GetCollections(tab->Id) : Model()->GetAllCollections();
  std::erase_if(shown, [&](const auto& element) { return !IsWanted(*element->CollectionData); });
  // Counts only what passed the filters, and has to come before the list is moved into the grid.
  View()->FiltersView().SetCounter(CollectionsModel::GetAcquiredCollectionsWhitMaxLevelCount(shown),
                                   static_cast<int>(shown.size()));
  View()->Notice().SetActive(shown.empty());
  View()->ScrollView().SetItems(std::move(shown));
}

void CollectionsViewMediator::ShowNextRank(const Ref<CollectionListElementArgs>& element) {
  // Passes on this window's own controller, so the info window also works for another player's
  // collections.
  CollectionInfoWindow::Show(Controller(), element->CollectionData->CollectionId(),
                             element->CollectionData->NextRank());
}

COMPONENT(CollectionListElement);
COMPONENT(CollectionsScrollView);
COMPONENT(CollectionsWindow);
