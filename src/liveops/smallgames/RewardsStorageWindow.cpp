/*
 * Lists what is stored from the slot machines and lets the player take or sell all of it. The
 * buttons go straight to the controller, while the sort toggle and both storage events lead to
 * RenderItems, which builds the whole list anew from the model.
 */
#include "liveops/smallgames/RewardsStorageWindow.h"

#include <algorithm>

#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "engine/ui/Button.h"
#include "framework/app/IGame.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "views/items/RewardStorageView.h"

namespace {

constexpr int64_t DAY_MILLIS = 24 * 60 * 60 * 1000;

}  // namespace

void RewardsStorageWindow::OnShow(SmallGamesWindowArgs& args) {
  WindowWhitCloseButton::OnShow(args);
  const auto& controller = args.Controller;
  const auto storage = Get<RewardStorageView>();
  storage->TakeAllButton().ClickedEvent += {controller, &SmallGamesController::TakeAllDrop};
  storage->SellAllButton().ClickedEvent += {controller, &SmallGamesController::SellAllDrop};
  storage->SortToggle().ChangedEvent += {this, &RewardsStorageWindow::RenderItems};
  Listen(controller->Events(), &SmallGamesEvents::LastDropRequestedEvent,
         {this, &RewardsStorageWindow::RenderItems});
  Listen(controller->Events(), &SmallGamesEvents::StorageChangedEvent,
         {this, &RewardsStorageWindow::RenderItems});
  // The interval is in milliseconds, and the division drops any part of a day: 259,200,000 is
  // shown as 3, and less than a day as 0.
  const int64_t interval = DictExt::GetLongParameter(controller->Model()->Game()->Get<IDictProvider>()->D(),
                                                     "slot_machine_drop_live_interval");
  _bottomAnnotation->SetText(
      StringExt::Replacer(GameLocalization::GetTranslation("SMALL_GAMES/GET_DROP_ANNOTATION"),
                          {{"live_interval", std::to_string(interval / DAY_MILLIS)}}));
  RenderItems();
}

void RewardsStorageWindow::RenderItems() {
  const auto storage = Get<RewardStorageView>();
  // This is a copy, so sorting leaves the model's own order alone, and switching the toggle off
  // brings that order back.
  auto stored = WindowArgs()->Controller->Model()->ArtifactsWithSortOrders;
  if (storage->SortToggle().IsOn()) {
    // Stable, so things with equal sort orders stay in the order in which they are stored.
    std::ranges::stable_sort(stored, {}, &SmallGamesModel::StoredArtifact::SortOrder);
  }
  RewardStorageScrollView::Items items;
  std::ranges::transform(stored, std::back_inserter(items), &SmallGamesModel::StoredArtifact::Artifact);
  storage->SetItems(std::move(items));
}

COMPONENT(RewardsStorageWindow);
