/*
 * Declares the window with the player's letters and the parts it is made of. The window owns a
 * mediator, which ties the model's events and the controller to the view; the view holds the items
 * and the scroll list, and a renderer draws each item. What must be kept about a row, such as
 * being ticked or open, lies in its item and not in the renderer. OnShow makes the mediator, so
 * nothing may be asked of it earlier.
 */
#pragma once

#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "framework/AbstractViewMediator.h"
#include "framework/components/LongTap.h"
#include "liveops/inbox/GameEventsController.h"
#include "ui/assets/GameImage.h"
#include "ui/lists/ScrollGenericBase.h"
#include "ui/lists/SelectableListElement.h"
#include "ui/states/ComponentWithStates.h"
#include "ui/tabs/TabBar.h"
#include "ui/windows/ClosableBaseWindow.h"

class GameEventReadViewWindow;

/// A letter in the list; selected is one that the player has ticked.
class GameEventsListItem final : public SelectableListElementArgs<> {
 public:
  GameEventsListItem(Ref<GameEventData> letter, Ref<GameEventsController> controller)
      : Letter(std::move(letter)), Controller(std::move(controller)) {}

  // Never changes for an item: the view finds rows by the address of this letter.
  const Ref<GameEventData> Letter;
  // Lets the row report its letter as viewed without knowing the mediator.
  const Ref<GameEventsController> Controller;
  /// The letter is open beside the list.
  bool IsOpen = false;

  /// By the player.
  Event<> TickedEvent;
};

class GameEventItemRenderer final : public SelectableListElement<GameEventsListItem> {
 public:
  void Awake() override;

 private:
  void ApplyArgs() override;
  void Select(bool isSelected) override;
  // For the player's own ticks only, as it raises TickedEvent; ticks set by the program go to the
  // item's SetSelected.
  void Tick(bool isTicked);
  // Does the same as touching the checkbox, so a long tap on the first letter also starts editing.
  void HandleLongTap() { Tick(!_checkbox->IsOn()); }

  Authored<Text> _title{"_title"};
  Authored<Text> _timestampField{"_timestampField"};
  Authored<Toggle> _checkbox{"_checkbox"};
  /// Around a row that is ticked.
  Authored<SceneObject> _selecetedBorder{"_selecetedBorder"};
  Authored<GameImage> _backgroundLoader{"_backgroundLoader"};
  /// There is something to take.
  Authored<SceneObject> _gift{"_gift"};
  Authored<std::string> _openLook{"_openLook"};
  Authored<std::string> _closedLook{"_closedLook"};
};

class GameEventsListAdapter final : public ScrollGenericBase<RowViewsHolder<GameEventItemRenderer>> {};

enum class GameEventsListViewStates {
  // The mediator asks only for the two below.
  UNKNOWN,
  // A click opens a letter. Coming back here from EDIT clears all ticks.
  DEFAULT,
  /// Letters are ticked.
  EDIT,
};

class GameEventsListView final : public ComponentWithStates<GameEventsListViewStates> {
 public:
  using Items = std::vector<Ref<GameEventsListItem>>;

  ::TabBar& TabBar() const { return *_tabBar; }
  GameEventsListAdapter& List() const { return *_listAdapter; }
  Toggle& SelectAll() const { return *_selectAll; }
  Button& DeleteButton() const { return *_deleteButton; }
  Button& CancelEditMode() const { return *_cancelEditMode; }

  const Items& Events() const { return _items; }
  void SetEvents(Items items);
  // The index may be at most the number of items.
  void InsertEvent(size_t index, const Ref<GameEventsListItem>& item);
  void RemoveEvent(const GameEventData& letter);
  Ref<GameEventsListItem> TryGetItem(const GameEventData* letter) const;

 private:
  void ShowWhetherEmpty();

  Authored<::TabBar> _tabBar{"_tabBar"};
  Authored<GameEventsListAdapter> _listAdapter{"_listAdapter"};
  Authored<Toggle> _selectAll{"_selectAll"};
  Authored<Button> _deleteButton{"_deleteButton"};
  Authored<Button> _cancelEditMode{"_cancelEditMode"};
  AuthoredList<SceneObject> _listIsEmptyItems{"_listIsEmptyItems"};
  AuthoredList<SceneObject> _listIsNotEmptyItems{"_listIsNotEmptyItems"};
  // Row for row the same as in _listAdapter, so it must be changed only together with it.
  Items _items;
};

class GameEventsListViewMediator final
    : public AbstractCozyViewMediator<GameEventsModel, GameEventsEvents, GameEventsController,
                                      GameEventsListView> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;
  // Closes the reading window as well, which would otherwise stay without its list.
  void Dispose() override;

  void ShowDefaultCategory();

 private:
  using Category = GameEventsModel::Category;
  using EventList = GameEventsModel::EventList;

  void SetupView(const Ref<GameEventsListView>& view) override;

  Category FindCategoryToOpen() const;
  void HandleTabChanged();
  void DisplayList();
  Ref<GameEventsListItem> MakeItem(const Ref<GameEventData>& letter);

  void HandleClicked(const Ref<GameEventsListItem>& item);
  void CountTicked();
  void SetViewState(GameEventsListViewStates state);
  void TickAll(bool isTicked);
  // Leaving EDIT is what unticks the letters; nothing is deleted.
  void CancelEditMode() { SetViewState(GameEventsListViewStates::DEFAULT); }
  void AskToDelete();
  void DeleteTicked();

  void HandleAdded(const EventList& letters);
  // Comes a frame after the letter was read, and takes its row away as if it had been deleted.
  void HandleProcessed(const Ref<GameEventData>& letter);
  void HandleDeleted(const EventList& letters);
  void HandleCountChanged(Category category, int32_t count);
  void HandleCurrentReadEventChanged(const Ref<GameEventData>& letter);

  // The category on show. It leaves the model's DefaultCategory behind once the player changes
  // tabs.
  Category _category{};
  /// Shows one letter after the other.
  Weak<GameEventReadViewWindow> _readWindow;
};

class GameEventsListWindowArgs final : public BaseWindowArgs {
 public:
  // Both must be set before the window is shown; OnShow uses them unchecked.
  Ref<GameEventsModel> Model;
  Ref<GameEventsController> Controller;
};

/// The player's letters. What is pressed opens beside the list.
class GameEventsListWindow final : public ClosableBaseWindow<GameEventsListWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/GameEvents/GameEventsListWindow";

  // For a window that is already open, after the model has been given another DefaultCategory.
  // Before OnShow there is no mediator to call.
  void ShowDefaultCategory() { _mediator->ShowDefaultCategory(); }

 private:
  void OnShow(GameEventsListWindowArgs& args) override;
  void OnClose() override;

  Authored<GameEventsListView> _eventsListView{"_eventsListView"};
  Ref<GameEventsListViewMediator> _mediator;
};
