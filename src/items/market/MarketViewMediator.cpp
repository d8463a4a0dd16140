/*
 * Drives the market window: turns the model's events and the player's clicks into a filtered list,
 * one chosen lot with its details, and a second list of lots beside it. A change goes through in a
 * fixed order: DrawCurrentTab fills _filteredArgs and _filteredOptions, then a lot is chosen, then
 * UpdateExtraArtifacts asks the controller for the lots beside it, which ShowExtraLots draws when
 * the event comes. Later steps read what the earlier ones left. Lots are compared by identity,
 * while _shownLot keeps the data that the details were drawn from, so that a newer record is
 * noticed.
 */
#include "items/market/MarketViewMediator.h"

#include <algorithm>

#include "data/cost/Payer.h"
#include "data/player/UserData.h"
#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "framework/locale/GameLocalization.h"
#include "session/bank/BankController.h"
#include "session/managers/BankManager.h"
#include "session/user/UserManager.h"
#include "ui/canvas/ContextMenu.h"
#include "ui/filters/FilterRows.h"
#include "ui/filters/FiltersView.h"
#include "ui/filters/MetaFiltersView.h"
#include "ui/filters/SubFiltersDropdown.h"
#include "ui/tabs/TabBar.h"

using GameLocalization::GetValue;

namespace {

enum class ExtraTab { SIMILAR, THIS_SELLER, MAGES_GUILD };

/// The place of a lot in a list, or -1.
int IndexOf(const MarketLotList& lots, const MarketLot& lot) {
  const auto found = std::ranges::find(lots, lot);
  return found == lots.end() ? -1 : static_cast<int>(found - lots.begin());
}

}  // namespace

void MarketViewMediator::SetupView(const Ref<MarketWindow>& view) {
  using Mediator = MarketViewMediator;
  Listen(Events(), &MarketEvents::MarketArtifactsRequestedEvent, {this, &Mediator::HandleMarket});
  Listen(Events(), &MarketEvents::ExtraArtifactsRequestedEvent, {this, &Mediator::ShowExtraLots});
  Listen(Events(), &MarketEvents::ArtifactsListChangedEvent, {this, &Mediator::HandleLotsChanged});
  Listen(Events(), &MarketEvents::MarketLotsChangedEvent, {this, &Mediator::HandleOptionsChanged});

  const auto filters = FilterRows::ById(MarketModel::FilterType);
  view->MetaFiltersView().Init(MarketModel::FilterType, filters);
  view->SubFiltersView().Init(filters);
  // SelectByIndex is given a DataType cast to int, so the tabs must stand in the order of the
  // enum: USER at 0, OPTION at 1.
  view->TabBar().Init<DataType>(
      {{GetValue("MARKET/MARKET"), DataType::USER}, {GetValue("MARKET/MAGES_GUILD_LOTS"), DataType::OPTION}});
  view->ExtraTabs().Init<ExtraTab>({{GetValue("MARKET/SIMILAR"), ExtraTab::SIMILAR},
                                    {GetValue("MARKET/THIS_SELLER"), ExtraTab::THIS_SELLER},
                                    {GetValue("MARKET/MAGES_GUILD"), ExtraTab::MAGES_GUILD}});

  Listen(view->TabBar(), &TabBar::ChangeEvent, {this, &Mediator::DrawAnew});
  Listen(view->ExtraTabs(), &TabBar::ChangeEvent, {this, &Mediator::UpdateExtraArtifacts});
  Listen(view->FiltersView(), &FiltersView::ChangedEvent, {this, &Mediator::HandleFiltersChanged});
  Listen(view->SubFiltersView(), &SubFiltersDropdown::ChangedEvent, {this, &Mediator::HandleFiltersChanged});
  Listen(view->ScrollView(), &MarketLotDataScrollView::onClick, {this, &Mediator::HandleLotClicked});
  Listen(view->ExtraScrollView(), &MarketLotDataScrollView::onClick,
         {this, &Mediator::HandleExtraLotClicked});
  Listen(view->InfoView().BuyButton(), &Button::ClickedEvent, {this, &Mediator::Buy});
  // Goes straight to the details: when a context menu closes, the buy button is held for a moment,
  // as it is for a lot that changed by itself.
  Listen(IApp::Instance().ContextMenuController(), &ContextMenuController::ContextMenuHideEvent,
         {&view->InfoView(), &MarketLotInfoView::HoldBuying});
}

void MarketViewMediator::Dispose() {
  AbstractCozyViewMediator::Dispose();
  _selectedArgs = nullptr;
  _shownLot = nullptr;
  _extraReason = {};
  _filteredArgs.clear();
  _filteredOptions.clear();
  _extraArtifacts.clear();
}

MarketLotData::DataType MarketViewMediator::CurrentTab() const {
  return View()->TabBar().SelectedValue<DataType>();
}

// What the feature tells

void MarketViewMediator::HandleMarket() {
  if (Controller()->IsInit()) {
    // Anew, after a lost line.
    DrawCurrentTab(true);
    // PopulateMarketArtifacts keeps the objects of known ids, so a lot still on sale is found by
    // identity. It is shown again because the data inside it has been replaced.
    IsOnSale(_selectedArgs) ? ShowSelectedAnew() : SelectFirstLot();
    UpdateExtraArtifacts();
    return;
  }
  View()->Init();
  View()->ExtraTabs().SelectByIndex(0, true);
  // The tab comes before the lot: InitialSelect may need _filteredArgs, which DrawAnew fills when
  // the tab changes.
  View()->TabBar().SelectByIndex(static_cast<int>(DataType::USER));
  InitialSelect();
  UpdateExtraArtifacts();
}

void MarketViewMediator::HandleOptionsChanged() {
  DrawCurrentTab(true);
  SelectFirstLot();
  UpdateExtraArtifacts();
}

void MarketViewMediator::HandleLotsChanged() {
  const bool isShown = CurrentTab() == DataType::USER;
  if (isShown) {
    DrawCurrentTab(true);
  }
  // TakeRecord puts new data into the same lot, so a Lot other than the shown one means that a
  // newer record has come.
  if (IsOnSale(_selectedArgs) && _selectedArgs->Lot != _shownLot) {
    ShowSelectedAnew();
  }
  if (!IsOnSale(_selectedArgs)) {
    if (isShown) {
      SelectFirstLot();
    } else {
      // Who looks at the guild's lots stays there.
      SelectInstead(_filteredOptions.empty() ? MarketLot() : _filteredOptions.front());
    }
    UpdateExtraArtifacts();
  } else if (isShown && !ShowsRandomLots()) {
    // The chosen lot was found on sale above, so it isn't null when ShowsRandomLots looks into it.
    UpdateExtraArtifacts();
  } else {
    // What stands beside it stays as it is, but for what has gone.
    std::erase_if(_extraArtifacts, [this](const MarketLot& lot) { return !IsOnSale(lot); });
    View()->ExtraScrollView().UpdateItems(_extraArtifacts);
    View()->HandleExtraLotsShown(true);
  }
}

void MarketViewMediator::ShowExtraLots() {
  const MarketLotList& lots = *Model()->ExtraArtifactsResult();
  // The same lot and tab as last time mean that the list was only renewed, and UpdateItems keeps
  // the player's place. Otherwise the list is set anew and scrolled to the chosen lot, or to the
  // top when IndexOf gives -1. If a new reason brings an equal list, the view is left as it is.
  const std::pair reason(_selectedArgs, View()->ExtraTabs().SelectedIndex());
  auto& list = View()->ExtraScrollView();
  if (std::exchange(_extraReason, reason) == reason) {
    list.UpdateItems(lots);
  } else if (lots != _extraArtifacts) {
    list.SetItems(lots);
    list.ScrollTo(std::max(IndexOf(lots, _selectedArgs), 0));
  }
  // A copy, because HandleLotsChanged erases from it, while the model's list may also be a
  // seller's cached one.
  _extraArtifacts = lots;
  View()->HandleExtraLotsShown(true);
}

// What the player does

void MarketViewMediator::HandleFiltersChanged() {
  // Comes first, since both the redrawing and IsWanted test lots with the prepared filters.
  _filters.Prepare(View()->FiltersView(), *View()->SubFiltersView().FilterInfo, Model()->User()->Level());
  DrawAnew();
  // A chosen lot that still passes stays chosen, even if it belongs to the other tab.
  if (!IsWanted(_selectedArgs)) {
    SelectInstead(_filteredArgs.empty() ? MarketLot() : _filteredArgs.front());
  }
  UpdateExtraArtifacts();
}

void MarketViewMediator::HandleLotClicked(MarketLot lot) {
  if (lot != _selectedArgs) {
    Select(lot);
    UpdateExtraArtifacts();
  }
}

// Asks for no new lots beside it. The reason is moved over to the new lot instead, so the next
// answer for the same tab counts as a renewal and doesn't scroll the list away.
void MarketViewMediator::HandleExtraLotClicked(MarketLot lot) {
  if (lot != _selectedArgs) {
    Select(lot);
    ScrollToSelected();
    // The list that was pressed stays as it is.
    _extraReason.first = lot;
  }
}

void MarketViewMediator::Buy() {
  if (!_selectedArgs) {
    return;
  }
  // The cast gives null for a player's lot, which is bought by its artifact id; a guild's lot is
  // bought as the bank's offer that it wraps.
  if (const auto option = As<MarketOptionData>(_selectedArgs->Lot)) {
    Game::Instance()->Get<BankManager>()->BankController()->BuyOption(option->BankOptionData);
  } else {
    Controller()->BuyMarketArtifact(_selectedArgs->ArtifactId());
  }
}

// The list

void MarketViewMediator::DrawCurrentTab(bool hasNewLots) {
  const bool isOfGuild = CurrentTab() == DataType::OPTION;
  const MarketLotList& all = isOfGuild ? Model()->MarketOptions() : Model()->UserLots();
  // Filtered even while the players' tab is open: the extra tabs and HandleLotsChanged choose from
  // it.
  _filteredOptions = _filters.FilterLots(Model()->MarketOptions());
  _filteredArgs = isOfGuild ? _filteredOptions : _filters.FilterLots(all);
  if (hasNewLots) {
    View()->ScrollView().UpdateItems(_filteredArgs);
  } else {
    View()->ScrollView().SetItems(_filteredArgs);
  }
  View()->ShowNothingFound(_filteredArgs.empty());
  // How many pass the filters, and how many the whole tab has, such as 12 and 340.
  View()->FiltersView().SetCounter(static_cast<int>(_filteredArgs.size()), static_cast<int>(all.size()));
}

// The chosen lot

bool MarketViewMediator::IsOnSale(const MarketLot& lot) const {
  // Finding the id isn't enough: a lot taken down and put up again has a new object under its old
  // id, and the old object counts as gone.
  return lot && (lot->Lot->Type() == DataType::USER ? Model()->FindUserLot(lot->ArtifactId()) == lot
                                                    : IndexOf(Model()->MarketOptions(), lot) >= 0);
}

// The kind that the window was opened for is looked for among the guild's lots alone. The filters
// aren't asked, so the lot may be chosen without standing in the list.
void MarketViewMediator::InitialSelect() {
  const auto& options = Model()->MarketOptions();
  const auto wanted = std::ranges::find(options, View()->WindowArgs()->ArtikulId,
                                        [](const MarketLot& lot) { return lot->Lot->Artifact->ArtikulId(); });
  if (wanted == options.end()) {
    SelectFirstLot();
  } else {
    Select(*wanted);
    ScrollToSelected();
  }
}

bool MarketViewMediator::IsWanted(const MarketLot& lot) const {
  // Runs the list's own filters over this one lot, so that both follow the same rules.
  return lot && !_filters.FilterLots({lot}).empty();
}

void MarketViewMediator::SelectFirstLot() {
  // Players' lots go before the guild's, whichever tab is open. When the filters hide the first
  // one, the first lot of the open tab's list takes its place.
  const MarketLotList& lots = Model()->UserLots().empty() ? Model()->MarketOptions() : Model()->UserLots();
  MarketLot first = lots.empty() ? MarketLot() : lots.front();
  if (!IsWanted(first)) {
    first = _filteredArgs.empty() ? MarketLot() : _filteredArgs.front();
  }
  // Without a lot it goes on even if none was chosen before, so that the details are cleared. The
  // same lot again is left alone, and its buy button isn't held.
  if (!first || first != _selectedArgs) {
    SelectInstead(first);
    ScrollToSelected();
  }
}

void MarketViewMediator::Select(const MarketLot& lot) {
  // The old mark goes off before the new one goes on: ShowSelectedAnew passes the lot that is
  // already chosen, and the other way round it would end up unmarked.
  if (_selectedArgs) {
    _selectedArgs->SetSelected(false);
  }
  _selectedArgs = lot;
  // Remembered apart from the lot, whose data may be replaced; ShowSelectedAnew compares the
  // prices of the two.
  _shownLot = lot ? lot->Lot : Ref<MarketLotData>();
  if (lot) {
    lot->SetSelected(true);
    View()->InfoView().UpdateView(*lot->Lot, Game::Instance()->Get<UserManager>()->Payer());
  } else {
    View()->InfoView().Clear();
  }
}

void MarketViewMediator::SelectInstead(const MarketLot& lot) {
  // Must be read before Select overwrites it. HoldBuying must come after Select, because
  // UpdateView stops the routines and enables the button. A lot chosen when there was none before
  // isn't held.
  const bool hadAnother = static_cast<bool>(_selectedArgs);
  Select(lot);
  if (hadAnother) {
    View()->InfoView().HoldBuying();
  }
}

void MarketViewMediator::ShowSelectedAnew() {
  // If the price went from 50 to 80, the button is held, so that a press meant for the old price
  // doesn't buy at the new one; at 50 as before, the details are just drawn again. Needs a chosen
  // lot, which the callers check with IsOnSale.
  _selectedArgs->Lot->Price() == _shownLot->Price() ? Select(_selectedArgs) : SelectInstead(_selectedArgs);
}

void MarketViewMediator::ScrollToSelected() {
  if (!_selectedArgs) {
    return;
  }
  // The tab is switched first, as its redrawing refills _filteredArgs, where the lot is looked for
  // next. A lot that the filters hide isn't scrolled to.
  if (_selectedArgs->Lot->Type() != CurrentTab()) {
    View()->TabBar().SelectByIndex(static_cast<int>(_selectedArgs->Lot->Type()));
  }
  if (const int index = IndexOf(_filteredArgs, _selectedArgs); index >= 0) {
    View()->ScrollView().ScrollTo(index);
  }
}

bool MarketViewMediator::ShowsRandomLots() const {
  // The caller must see to it that a lot is chosen.
  return _selectedArgs->Lot->Type() == DataType::OPTION &&
         View()->ExtraTabs().SelectedValue<ExtraTab>() == ExtraTab::THIS_SELLER;
}

void MarketViewMediator::UpdateExtraArtifacts() {
  if (!_selectedArgs) {
    // Reset, so that the next lot counts as a new reason in ShowExtraLots, even if it is the one
    // from before.
    _extraReason = {};
    _extraArtifacts.clear();
    View()->ExtraScrollView().SetItems({});
    View()->HandleExtraLotsShown(false);
    return;
  }
  const MarketLotData& lot = *_selectedArgs->Lot;
  switch (View()->ExtraTabs().SelectedValue<ExtraTab>()) {
    case ExtraTab::SIMILAR:
      // Looks among the lots of the open tab, while the guild's cases below use _filteredOptions
      // whichever tab is open.
      Controller()->GetSimilarArtifacts(lot, _filteredArgs);
      break;
    case ExtraTab::THIS_SELLER:
      if (lot.Type() == DataType::USER) {
        Controller()->GetUserOtherMarketArtifacts(_selectedArgs->ArtifactId());
      } else {
        Controller()->GetOtherOptionsArtifacts(_filteredOptions);
      }
      break;
    case ExtraTab::MAGES_GUILD:
      Controller()->GetOptionsLots(lot, _filteredOptions);
      break;
  }
}
