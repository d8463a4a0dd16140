#pragma once

#include <list>

#include "framework/AbstractViewMediator.h"
#include "items/endless/EndlessPaymentOptionsListController.h"
#include "items/endless/EndlessPaymentOptionView.h"
#include "ui/states/ComponentWithStates.h"
#include "ui/windows/ClosableBaseWindow.h"

class ComponentPointerClickHandler;
struct PointerData;

enum class EndlessPaymentOptionListTitleState { None, Default, Discount };

/// What decorates the title, by whether this is the last chance.
class EndlessPaymentOptionListTitleLayoutView final
    : public ComponentWithStates<EndlessPaymentOptionListTitleState> {
 public:
  using States = EndlessPaymentOptionListTitleState;
};

class EndlessPaymentOptionsListWindowArgs final : public BaseWindowArgs {
 public:
  EndlessPaymentOptionsListWindowArgs(Ref<EndlessPaymentOptionListData> listData,
                                      Ref<EndlessPaymentOptionsListController> controller,
                                      WindowOpenReasonSource source);

  const Ref<EndlessPaymentOptionListData> ListData;
  const Ref<EndlessPaymentOptionsListController> Controller;
};

/// The next cards of the endless list in a row. A press takes the first one; then the row moves on.
class EndlessPaymentOptionsListWindow final : public ClosableBaseWindow<EndlessPaymentOptionsListWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID =
      "Prefabs/UI/Windows/EndlessPaymentOptionsList/EndlessPaymentOptionsListWindow";
  using Cards = EndlessPaymentOptionsListModel::Cards;

  bool IsFullscreenWindow() const override { return false; }

  ComponentPointerClickHandler& OptionClickHandler() const;
  EndlessPaymentOptionListTitleLayoutView& TitleLayout() const { return *_titleLayout; }
  Button& ShowDiscountBtn_DBG() const { return *_showDiscountBtn; }
  void SetTitle(const std::string& title);
  /// A new row; `left` are all cards that are still to be had.
  void CreateItems(const Cards& toShow, const Cards& left);
  /// The row stays as it is.
  void PlayBuy(const Ref<CardData>& bought);
  /// The bought card makes room for another one.
  void PlayBuyAndShift(const Ref<CardData>& bought, const Ref<CardData>& toAdd);

 private:
  void OnShow(EndlessPaymentOptionsListWindowArgs& args) override;

  void CreateItem(const Ref<CardData>& card, Vector2 offset);
  Ref<EndlessPaymentOptionView> FindItem(const CardData* card) const;
  /// Ends with the window, not when another one covers it.
  void Play(Task<> task);
  void StopPlaying();
  Task<> RunBuy(Ref<CardData> bought);
  Task<> RunBuyAndShift(Ref<CardData> bought, Ref<CardData> toAdd);
  Task<> Shift(Vector2 offset);
  Vector2 PlaceOf(size_t index, Vector2 offset) const;

  AuthoredList<Text> _title{"_title"};
  Template<EndlessPaymentOptionView> _listItemsTemplate{"_listItemsTemplate"};
  Authored<SceneObject> _itemsOwner{"_itemsOwner"};
  /// The places of the row.
  AuthoredList<SceneObject> _anchors{"_anchors"};
  /// Where the row stands while more cards wait behind it.
  Authored<Vector2> _itemsOffsetOver4{"_itemsOffsetOver4"};
  Authored<EndlessPaymentOptionListTitleLayoutView> _titleLayout{"_titleLayout"};
  Authored<Button> _showDiscountBtn{"_showDiscountBtn"};
  std::list<Ref<EndlessPaymentOptionView>> _items;
  std::vector<Ref<Routine>> _routines;
};

class EndlessPaymentOptionsListWindowMediator final
    : public AbstractCozyViewMediator<EndlessPaymentOptionsListModel, EndlessPaymentOptionsListEvents,
                                      EndlessPaymentOptionsListController, EndlessPaymentOptionsListWindow> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

 private:
  void SetupView(const Ref<EndlessPaymentOptionsListWindow>& view) override;
  void DisplayItems();
  void HandleClicked(PointerData& data);
  void HandleBought(const Ref<CardData>& bought, const Ref<CardData>& toAdd);
  void HandleOptionsChanged();
  void HandleClosed();
  void ShowDiscountsForDBG();

  /// The cards that were to be had when the window was last in step with the model.
  EndlessPaymentOptionsListModel::Cards _left;
};
