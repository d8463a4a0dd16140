/*
 * The mediator fills the tabs and makes one item for each letter of the chosen category; the view
 * keeps these items in step with the scroll list, and each row draws itself from its item. A tick
 * goes from the row to its item and on to CountTicked, which switches between reading and editing.
 * A click only tells the controller, whose event then comes back to open or close the reading
 * window. Letters that come or go meanwhile are put in or taken out one by one, so the list keeps
 * its place.
 */
#include "liveops/inbox/GameEventsListWindow.h"

#include <algorithm>

#include "data/player/UserData.h"
#include "data/rows/DicEventsExt.h"
#include "framework/app/IApp.h"
#include "framework/Debug.h"
#include "framework/locale/GameLocalization.h"
#include "liveops/inbox/GameEventReadViewWindow.h"
#include "protocol/DicEvents.pb.h"
#include "protocol/ModEvents.pb.h"
#include "ui/windows/DialogWindow.h"
#include "ui/windows/PopupController.h"

using protocol::dic::EventCategoriesDic;
using enum GameEventsListViewStates;

// A row

void GameEventItemRenderer::Awake() {
  SelectableListElement::Awake();
  _checkbox->ChangedEvent += {this, &GameEventItemRenderer::Tick};
  Get<LongTap>()->LongTapEvent += {this, &GameEventItemRenderer::HandleLongTap};
}

// Fills the row from its item. Being shown in the list is enough for a letter to count as viewed,
// so this also lowers the number on its tab.
void GameEventItemRenderer::ApplyArgs() {
  const Ref<GameEventData> letter = Data()->Letter;
  Data()->Controller->NotifyEventHasBeenViewed(*letter);
  _title->SetText(letter->Title());
  _timestampField->SetText(letter->DateString());
  // A letter that has been read shows no gift, even if it came with rewards.
  _gift->SetActive(!letter->Info().rewards().empty() && !letter->IsRead());
  GetRect().SetLook(Data()->IsOpen ? *_openLook : *_closedLook);
  const auto& banner = letter->EventBackground();
  // Asset ids win over paths. The path is used only when there are no ids, and with neither the
  // asset id is passed as it stands and a warning is logged.
  if (banner.HasAssetIds() || !banner.HasPaths()) {
    _backgroundLoader->SetAssetId(banner.EventListBannerAssetId);
  } else {
    _backgroundLoader->SetDirectUrl(banner.EventListBannerPath);
  }
  if (!banner.HasAssetIds() && !banner.HasPaths()) {
    Debug::LogWarning("GameEvents: EventType: {0}, EventId: {1} Background Not Found",
                      letter->Info().type_id(), letter->Id());
  }
}

void GameEventItemRenderer::Select(bool isSelected) {
  _selecetedBorder->SetActive(isSelected);
  // Silently, or the checkbox would call Tick as if the player had touched it.
  _checkbox->SetIsOnSilently(isSelected);
}

void GameEventItemRenderer::Tick(bool isTicked) {
  const auto item = Data();
  // Selected first: CountTicked runs on the event and counts what is selected by then.
  item->SetSelected(isTicked);
  item->TickedEvent();
}

// The list

void GameEventsListView::SetEvents(Items items) {
  // _items and the adapter must hold the same rows in the same order, since an index found in one
  // is used in the other.
  _items = std::move(items);
  _listAdapter->SetItems(_items);
  ShowWhetherEmpty();
}

void GameEventsListView::InsertEvent(size_t index, const Ref<GameEventsListItem>& item) {
  // An index equal to the size appends; a greater one isn't allowed.
  _items.insert(_items.begin() + static_cast<ptrdiff_t>(index), item);
  // Who reads further down isn't disturbed.
  _listAdapter->AddItemsAt(
      static_cast<int>(index), {item},
      _listAdapter->FirstVisibleIndex() == 0 ? ScrollList::Anchor::START : ScrollList::Anchor::VIEW);
  ShowWhetherEmpty();
}

void GameEventsListView::RemoveEvent(const GameEventData& letter) {
  // Found by address, not by id. A letter that isn't in this list is passed over, so callers
  // needn't know which category is shown.
  const auto found = std::ranges::find(_items, &letter, [](const auto& item) { return item->Letter.Get(); });
  if (found != _items.end()) {
    // The index is taken before the erase, which makes the iterator invalid.
    _listAdapter->RemoveItemsFrom(static_cast<int>(found - _items.begin()), 1);
    _items.erase(found);
    ShowWhetherEmpty();
  }
}

// Empty when the letter has no row here, which HandleAdded takes as a sign to make one.
Ref<GameEventsListItem> GameEventsListView::TryGetItem(const GameEventData* letter) const {
  const auto found = std::ranges::find(_items, letter, [](const auto& item) { return item->Letter.Get(); });
  return found == _items.end() ? Ref<GameEventsListItem>() : *found;
}

void GameEventsListView::ShowWhetherEmpty() {
  for (const auto& object : _listIsEmptyItems.All()) {
    object->SetActive(_items.empty());
  }
  for (const auto& object : _listIsNotEmptyItems.All()) {
    object->SetActive(!_items.empty());
  }
}

// What is in it

void GameEventsListViewMediator::SetupView(const Ref<GameEventsListView>& view) {
  std::vector<Ref<TabBarItemData<Category>>> tabs;
  for (const auto& category : Model()->AvaliableCategories()) {
    // Read moves finished letters to this category, so it gets no tab.
    if (category->category_id() != EventCategoriesDic::UNKNOWN_CATEGORY) {
      tabs.push_back(Make<TabBarItemData<Category>>(EventCategoriesDicExt::GetTitle(*category),
                                                    category->category_id(), category->category_id()));
      tabs.back()->SetCount(Model()->GetNotViewedEventCount(category->category_id()));
    }
  }
  view->TabBar().Init(tabs);
  // Chosen before listening begins, so the list is built once and not a second time by
  // HandleTabChanged.
  ShowDefaultCategory();

  using Self = GameEventsListViewMediator;
  Listen(view->TabBar(), &TabBar::ChangeEvent, {this, &Self::HandleTabChanged});
  Listen(view->List(), &GameEventsListAdapter::onClick, {this, &Self::HandleClicked});
  Listen(view->SelectAll(), &Toggle::ChangedEvent, {this, &Self::TickAll});
  Listen(view->DeleteButton(), &Button::ClickedEvent, {this, &Self::AskToDelete});
  Listen(view->CancelEditMode(), &Button::ClickedEvent, {this, &Self::CancelEditMode});
  Listen(Events(), &GameEventsEvents::CurrentReadEventChangedEvent,
         {this, &Self::HandleCurrentReadEventChanged});
  Listen(Events(), &GameEventsEvents::NotViewedEventInCategoryCountChangedEvent,
         {this, &Self::HandleCountChanged});
  Listen(Events(), &GameEventsEvents::EventProcessCompleteEvent, {this, &Self::HandleProcessed});
  Listen(Events(), &GameEventsEvents::EventsHasBeenAddedEvent, {this, &Self::HandleAdded});
  Listen(Events(), &GameEventsEvents::EventsHasBeenDeletedEvent, {this, &Self::HandleDeleted});
}

void GameEventsListViewMediator::Dispose() {
  // The field is emptied before closing, so nothing that runs during the close finds the window
  // there.
  if (const Ref<GameEventReadViewWindow> window = std::exchange(_readWindow, {})) {
    window->Close(WindowCloseReason::unknown);
  }
  AbstractCozyViewMediator::Dispose();
}

// Shows the category that was asked for with RequestOpenListView. If none was, one is found and
// kept in the model.
void GameEventsListViewMediator::ShowDefaultCategory() {
  if (!Model()->DefaultCategory) {
    Model()->DefaultCategory = FindCategoryToOpen();
  }
  _category = *Model()->DefaultCategory;
  auto& tabs = View()->TabBar();
  const auto& data = tabs.Data();
  const auto tab = std::ranges::find(data, tabs.GetItem<Category>(_category));
  // A category without a tab selects none, but its letters are still listed.
  if (tab != data.end()) {
    tabs.SelectByIndex(static_cast<int>(tab - data.begin()), true);
  }
  DisplayList();
}

// Prefers the first category with artifacts to take, then the first with any letter, then the
// first at all. With A empty, B holding plain letters and C holding artifacts it gives C; without
// those artifacts B; with all of them empty A.
GameEventsListViewMediator::Category GameEventsListViewMediator::FindCategoryToOpen() const {
  std::optional<Category> first;
  std::optional<Category> firstFilled;
  for (const auto& row : Model()->AvaliableCategories()) {
    const Category category = row->category_id();
    if (category == EventCategoriesDic::UNKNOWN_CATEGORY) {
      continue;
    }
    const auto letters = Model()->GetEvents(category);
    if (std::ranges::any_of(letters, &GameEventData::ContainsArtifactRewards)) {
      return category;
    }
    first = first ? first : category;
    // Reads as (firstFilled || letters.empty()) ? firstFilled : category, so the first one found
    // is kept.
    firstFilled = firstFilled || letters.empty() ? firstFilled : category;
  }
  return firstFilled.value_or(first.value_or(EventCategoriesDic::UNKNOWN_CATEGORY));
}

void GameEventsListViewMediator::HandleTabChanged() {
  // The model's DefaultCategory stays as it was, so ShowDefaultCategory leads back to it.
  _category = View()->TabBar().SelectedValue<Category>();
  DisplayList();
}

void GameEventsListViewMediator::DisplayList() {
  // Done while the old items are still in the view, as leaving EDIT unticks them. The new ones
  // start unticked.
  SetViewState(DEFAULT);
  GameEventsListView::Items items;
  for (const auto& letter : Model()->GetEvents(_category)) {
    items.push_back(MakeItem(letter));
  }
  View()->SetEvents(std::move(items));
}

Ref<GameEventsListItem> GameEventsListViewMediator::MakeItem(const Ref<GameEventData>& letter) {
  const auto item = Make<GameEventsListItem>(letter, Controller());
  // Asked of the model, since the letter may have been opened before this item was made.
  item->IsOpen = letter == Model()->CurrentReadEvent;
  item->TickedEvent += {this, &GameEventsListViewMediator::CountTicked};
  return item;
}

// What comes and goes meanwhile

void GameEventsListViewMediator::HandleAdded(const EventList& added) {
  // Walks the category in the model's order and fills the gaps. With rows A and C and letters A,
  // B, C, B goes in at 1, and C is then found at its place.
  const auto letters = Model()->GetEvents(_category);
  for (size_t i = 0; i < letters.size(); ++i) {
    if (const auto item = View()->TryGetItem(letters[i].Get())) {
      // A letter that has a row already is only drawn again.
      if (std::ranges::count(added, letters[i])) {
        item->CallDataChangedEvent();
      }
    } else {
      View()->InsertEvent(std::min(i, View()->Events().size()), MakeItem(letters[i]));
    }
  }
  // A new row isn't ticked: with 3 of 3 ticked before, it is now 3 of 4, and "select all" must go
  // off.
  CountTicked();
}
void GameEventsListViewMediator::HandleProcessed(const Ref<GameEventData>& letter) {
  HandleDeleted({letter});
}
void GameEventsListViewMediator::HandleDeleted(const EventList& letters) {
  for (const auto& letter : letters) {
    View()->RemoveEvent(*letter);
  }
  CountTicked();
}

void GameEventsListViewMediator::HandleCountChanged(Category category, int32_t count) {
  // Counts also change for categories that have no tab.
  if (const auto tab = View()->TabBar().GetItem(category)) {
    tab->SetCount(count);
  }
}

// Reading

void GameEventsListViewMediator::HandleClicked(const Ref<GameEventsListItem>& item) {
  // While letters are being ticked a click opens nothing.
  if (View()->CurrentState() != EDIT) {
    Controller()->SetCurrentReadEvent(item->Letter);
  }
}

void GameEventsListViewMediator::HandleCurrentReadEventChanged(const Ref<GameEventData>& letter) {
  for (const auto& item : View()->Events()) {
    if (std::exchange(item->IsOpen, item->Letter == letter) != item->IsOpen) {
      item->CallDataChangedEvent();
    }
  }
  // A window that has gone by itself counts as none, and the next letter opens a new one.
  const Ref<GameEventReadViewWindow> window = _readWindow;
  // Only the first letter opens the window and only an empty one closes it. From one letter to the
  // next it stays as it is.
  if (letter && !window) {
    const auto args = Make<GameEventReadViewWindowArgs>();
    args->Model = Model();
    args->Controller = Controller();
    _readWindow = IApp::Instance().PopupController().Show<GameEventReadViewWindow>(args);
  } else if (!letter && window) {
    _readWindow = {};
    window->Close(WindowCloseReason::unknown);
  }
}

// Deleting

void GameEventsListViewMediator::CountTicked() {
  const auto& items = View()->Events();
  const auto ticked = static_cast<size_t>(std::ranges::count_if(items, &GameEventsListItem::Selected));
  // Of 3 letters, none ticked gives DEFAULT, 2 give EDIT, and 3 give EDIT with "select all" on.
  SetViewState(ticked == 0 ? DEFAULT : EDIT);
  // An empty list has 0 of 0 ticked, which mustn't pass for all. Set silently, or TickAll would
  // run in turn.
  View()->SelectAll().SetIsOnSilently(ticked > 0 && ticked == items.size());
}

void GameEventsListViewMediator::SetViewState(GameEventsListViewStates state) {
  // Acts only on a change. TickAll raises no TickedEvent, so going back to DEFAULT doesn't lead
  // into CountTicked again.
  if (View()->CurrentState() != state) {
    View()->SetCurrentState(state);
    if (state == DEFAULT) {
      TickAll(false);
      View()->SelectAll().SetIsOnSilently(false);
    }
  }
}

// Leaves the state alone: unticking everything with the toggle stays in EDIT.
void GameEventsListViewMediator::TickAll(bool isTicked) {
  for (const auto& item : View()->Events()) {
    item->SetSelected(isTicked);
  }
}

void GameEventsListViewMediator::AskToDelete() {
  // EDIT doesn't mean that something is ticked, so it is checked before the player is asked.
  if (std::ranges::none_of(View()->Events(), &GameEventsListItem::Selected)) {
    return;
  }
  const auto args = Make<DialogWindowArgs>();
  args->Title = GameLocalization::GetValue("GAME_EVENTS/CONFIRM_DELETE_DIALOG/TITLE");
  args->Description = GameLocalization::GetValue("GAME_EVENTS/CONFIRM_DELETE_DIALOG/DESCRIPTION");
  args->Buttons = {{.Label = DialogWindow::YES_LABEL(),
                    .ButtonCallback = {this, &GameEventsListViewMediator::DeleteTicked}}};
  DialogWindow::Show(args);
}

void GameEventsListViewMediator::DeleteTicked() {
  // The list may have been closed while the dialog was waiting.
  if (!View()) {
    return;
  }
  EventList letters;
  for (const auto& item : View()->Events()) {
    // Ticks are read when the player has answered, so a letter that expired in the meantime is no
    // longer among them.
    if (item->Selected()) {
      letters.push_back(item->Letter);
    }
  }
  // Controller's Delete raises no deleted event, so the rows are taken out here. The letters were
  // gathered first, because this changes the list they came from.
  HandleDeleted(letters);
  Controller()->Delete(letters);
}

// The window

void GameEventsListWindow::OnShow(GameEventsListWindowArgs& args) {
  ClosableBaseWindow::OnShow(args);
  // From now on the controller waits for the senders' names before it adds new letters.
  args.Model->IsListEventsViewShown = true;
  _mediator = Own(Make<GameEventsListViewMediator>(_eventsListView, args.Model, args.Controller->Events(),
                                                   args.Controller));
}

void GameEventsListWindow::OnClose() {
  ClosableBaseWindow::OnClose();
  WindowArgs()->Model->IsListEventsViewShown = false;
}

COMPONENT(GameEventItemRenderer);
COMPONENT(GameEventsListAdapter);
COMPONENT(GameEventsListView);
COMPONENT(GameEventsListWindow);
