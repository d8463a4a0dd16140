#pragma once

#include <algorithm>

#include "engine/ui/ListStore.h"
#include "ui/lists/GenericListElement.h"

/// The row of a recycling list that shows one item after another.
class AbstractItemViewsHolder : public ListHolder {
 public:
  virtual void SetData(const Ref<GenericListElementArgs>& args) = 0;
};

/// One whose row template has a `Y`.
template <class Y>
class ItemViewsHolder : public AbstractItemViewsHolder {
 protected:
  void CollectViews() override { _listElement = this->Root().template Get<Y>(); }

  Ref<Y> _listElement;
};

/// The usual one, for a `SelectableListElement`.
template <class TRow, class TElementArgs = typename TRow::ElementArgs>
class RowViewsHolder : public ItemViewsHolder<TRow> {
 public:
  using ElementArgs = TElementArgs;

  void SetData(const Ref<GenericListElementArgs>& args) override {
    this->_listElement->SetData(As<TElementArgs>(args));
  }
};

/// A list of any length, with rows only for the items in sight. `T` holds a row, `Y` is what an item carries.
///
///     class RatingList final : public ScrollGenericBase<RowViewsHolder<RatingRow>> {};
///
///     <RatingList field="_list" grow="1" height="0" spacing="7"><Template
///     field="_row"><RatingRow/></Template></RatingList>
template <class T, class Y = typename T::ElementArgs>
class ScrollGenericBase : public ScrollList {
 public:
  /// A row was clicked.
  Event<Ref<Y>> onClick;

  const ListStore<Ref<Y>>& Data() const { return _data; }

  /// Replaces all items and goes back to the start.
  virtual void SetItems(const std::vector<Ref<Y>>& items) {
    _data.ResetItems(items);
    SetNormalizedPosition(1);
  }
  /// At the start, the first row that is seen stays the first.
  virtual void AddItems(const std::vector<Ref<Y>>& items, bool atEnd) {
    if (atEnd) {
      _data.InsertItemsAtEnd(items);
      return;
    }
    if (!items.empty()) {
      const int first = FirstVisibleIndex();
      _data.InsertItemsAtStart(items);
      ScrollTo(first + static_cast<int>(items.size()));
    }
  }
  void AddItemsAt(int index, const std::vector<Ref<Y>>& items,
                  ScrollList::Anchor anchor = ScrollList::Anchor::START) {
    _data.InsertItems(index, items, anchor);
  }
  void RemoveItemsFrom(int index, int count, ScrollList::Anchor anchor = ScrollList::Anchor::START) {
    _data.RemoveItems(index, count, anchor);
  }
  void RemoveItems(int count, bool atEnd) {
    atEnd ? _data.RemoveItemsFromEnd(count) : _data.RemoveItemsFromStart(count);
  }
  /// The first item for which `pattern` is true, if there is one.
  template <class F>
  void RemoveSingle(F pattern) {
    const auto found = std::find_if(_data.begin(), _data.end(), pattern);
    if (found != _data.end()) {
      _data.RemoveOne(static_cast<int>(found - _data.begin()));
    }
  }

  /// Who overrides it calls it too.
  void OnDestroy() override {
    ScrollList::OnDestroy();
    // Items may call the window that they stand in: they would keep each other.
    _data.ResetItems({});
  }

 protected:
  /// Without a row yet.
  virtual Ref<T> CreateViewsHolder() { return Make<T>(); }

 private:
  void HandleClicked(Ref<Y> item) { onClick(item); }
  Ref<ListHolder> CreateViewsHolder(int index) final {
    const Ref<T> holder = CreateViewsHolder();
    holder->Init(RowTemplate(), Content(), index);
    if (const auto row = holder->Root().template Get<GenericListElement<Y>>()) {
      row->onClick += {this, &ScrollGenericBase::HandleClicked};
    }
    return holder;
  }
  void UpdateViewsHolder(ListHolder& holder) final {
    static_cast<T&>(holder).SetData(_data[holder.ItemIndex()]);
  }

  ListStore<Ref<Y>> _data{*this};
};
