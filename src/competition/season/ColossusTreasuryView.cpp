/*
 * Shows the treasury tab: the options for sale, the golem's chest by category, the clan's balance,
 * and whether the player has a clan and a golem at all. The mediator listens to a separate source
 * for each of these and redraws just the part concerned. Options are asked for at setup and drawn
 * when they come, while the rest is drawn at once from what is already known. The selected option
 * is kept in the mediator and handed to the controller to be bought.
 */
#include "competition/season/ColossusTreasuryView.h"

#include <algorithm>

#include "data/cost/Payer.h"
#include "data/items/ArtifactData.h"
#include "data/player/UserData.h"
#include "data/rows/DicItemsExt.h"
#include "engine/ui/Text.h"
#include "framework/app/Game.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "protocol/Common.pb.h"
#include "protocol/DicInterface.pb.h"
#include "protocol/DicItems.pb.h"
#include "session/clans/ClansModel.h"
#include "session/inventory/InventoryBaseController.h"
#include "session/inventory/InventoryMetaFilterData.h"
#include "session/managers/ClansManager.h"
#include "session/managers/GolemInventoryManager.h"
#include "views/price/Price.h"

COMPONENT(TreasuryOptionListElement);
COMPONENT(TreasuryOptionsScrollView);
COMPONENT(ColossusTreasuryView);

namespace {

Ref<ClansManager> Clans() { return Game::Instance()->Get<ClansManager>(); }

/// All that can be done with these things here.
ArtifactViewArgs InfoOnly() {
  ArtifactViewArgs args;
  args.CustomActions = {protocol::dic::ArtikulMenuActionDic::INFO_ACTION};
  return args;
}

/// That of the chest's filters which lists this type; empty if none does.
Row<protocol::dic::ArtikulTypeFilters> FindFilter(InventoryBaseModel& inventory, uint32_t typeId) {
  // The first match wins, so a type listed by several filters falls into one category and its
  // items aren't shown twice.
  for (const auto& meta : inventory.GetAllArtikulTypeFilters()) {
    for (const auto& filter : meta->ArtikulTypeFilters) {
      if (std::ranges::count(filter->artikul_types(), typeId)) {
        return filter;
      }
    }
  }
  return {};
}

// Joins types that share a filter: if types 1 and 2 belong to one filter and 3 to another, the
// result is two categories, in the order in which their first types are met.
std::vector<ArtifactCategoryData> GroupChest(InventoryBaseModel& inventory) {
  std::vector<ArtifactCategoryData> categories;
  std::vector<Row<protocol::dic::ArtikulTypeFilters>> filters;
  for (const auto& [typeId, items] : inventory.ChestArtifactsByArtikulType()) {
    const auto filter = FindFilter(inventory, typeId);
    if (!filter) {
      // Items of a type that no filter lists are left out of the grid.
      continue;
    }
    const auto known = std::ranges::find(filters, filter);
    // filters and categories grow together, so one index serves both. It is taken before
    // push_back, which may invalidate the iterator; for a new filter it equals the old size, the
    // very place the new category gets.
    const auto index = static_cast<size_t>(known - filters.begin());
    if (known == filters.end()) {
      filters.push_back(filter);
      categories.emplace_back().Name = ArtikulTypeFilterDicExt::GetTitle(*filter);
    }
    std::ranges::copy(items, std::back_inserter(categories[index].Items));
  }
  return categories;
}

}  // namespace

void TreasuryOptionListElement::ApplyArgs() {
  const auto& args = *Args();
  _artifactView->SetArgs(InfoOnly());
  _artifactView->SetData(args.ArtifactData);
  _title->SetText(args.ArtifactData->Title());
  _price->Init(Clans()->Payer(), args.Price);
  _avaliableText->SetText(StringExt::Replacer(GameLocalization::GetValue("WORLD_AXIS/INFO/AVALIABLE"),
                                              {{"count", std::to_string(args.Count())}}));
}

void ColossusTreasuryView::ShowChest(std::vector<ArtifactCategoryData> categories) {
  // Also shown when the chest has items but none of their types is listed by a filter.
  _emptyChest->SetActive(categories.empty());
  _inventoryGridView->SetData(std::move(categories));
}

void ColossusTreasuryViewMediator::SetupView(const Ref<ColossusTreasuryView>& view) {
  using Mediator = ColossusTreasuryViewMediator;
  const auto clans = Clans();
  Listen(Events(), &ColossusTreasuryEvents::TreasuryOptionsRequestedEvent, {this, &Mediator::ShowOptions});
  // The chest belongs to the golem's inventory, so it is redrawn on that inventory's event and not
  // on the answer to a purchase.
  Listen(Game::Instance()->Get<GolemInventoryManager>()->Events(),
         &GolemInventoryEvents::InventoryChangedEvent, {this, &Mediator::ShowChest});
  Listen(clans->Payer(), &Payer::ChangedEvent, {this, &Mediator::ShowBalance});
  Listen(clans->Events(), &ClansEvents::UserClanStatusChangedEvent, {this, &Mediator::ShowState});
  Listen(view->Options(), &TreasuryOptionsScrollView::onClick, {this, &Mediator::Select});
  Listen(view->BuyButton(), &Button::ClickedEvent, {this, &Mediator::Buy});
  Listen(view->CreateClanButton(), &Button::ClickedEvent, {clans, &ClansManager::ShowClanOfficeWindow});
  Listen(view->ToTreasuryButton(), &Button::ClickedEvent, {this, &Mediator::OpenTreasury});
  // Set before ShowChest fills the grid below, so its items get the restricted menu from the
  // start.
  view->InventoryGridView().Grid().ArtifactViewArgs = InfoOnly();
  // Asked for after the listeners are in place, so the answer can't be missed.
  Controller()->GetTreasuryOptions();
  ShowBalance();
  ShowChest();
  ShowState();
}

void ColossusTreasuryViewMediator::ShowOptions() {
  const auto& options = Model()->GetOptions();
  View()->Options().SetItems(options);
  // A new list means new objects, so the old choice can't be kept: the first option is selected,
  // or none if the list is empty.
  Select(options.empty() ? Ref<TreasuryOptionListElementArgs>() : options.front());
}

void ColossusTreasuryViewMediator::ShowBalance() {
  // Without a treasury the balance is left as it was.
  if (const auto treasury = Clans()->Treasury()) {
    View()->TreasuryBalance().Init({}, Money::FromResourceSet(*treasury->Money()));
  }
}

void ColossusTreasuryViewMediator::ShowChest() {
  // Without a golem there is no inventory controller, and the grid stays untouched; ShowState
  // tells the player why.
  if (const auto golem = Game::Instance()->Get<GolemInventoryManager>()->InventoryController()) {
    View()->ShowChest(GroupChest(*golem->Model()));
  }
}

void ColossusTreasuryViewMediator::ShowState() {
  const auto& clans = Clans()->Model();
  // The clan is asked about first, so the golem is looked up just for a player who has one.
  View()->SetCurrentState(!Model()->User()->ClanData ? ColossusTreasuryState::NO_CLAN
                          : !clans->GolemUserData()  ? ColossusTreasuryState::NO_GOLEM
                                                     : ColossusTreasuryState::ALL_OK);
}

void ColossusTreasuryViewMediator::Select(const Ref<TreasuryOptionListElementArgs>& option) {
  // The old option is released before the new one is marked. In the other order, a second click on
  // the same option would leave it unmarked.
  if (_selected) {
    _selected->SetSelected(false);
  }
  _selected = option;
  if (option) {
    option->SetSelected(true);
  }
}

void ColossusTreasuryViewMediator::Buy() {
  // Nothing is selected before the options have come or when there are none. All other checks are
  // up to the controller.
  if (_selected) {
    Controller()->BuyTreasuryOption(_selected);
  }
}

void ColossusTreasuryViewMediator::OpenTreasury() {
  // Opens the clan window at its treasury, which is the clan's and not that of the colossus.
  Clans()->ShowClanInfoWindow(Model()->User()->ClanId(), ClansManager::Tab::TREASURY);
}
