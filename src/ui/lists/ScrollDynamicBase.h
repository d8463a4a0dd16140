#pragma once

#include "ui/lists/ScrollGenericBase.h"

/// A recycling list that is loaded page by page. Near an end at which the server has more it asks its owner,
/// once, who answers by `AddItems`.
template <class T, class Y = typename T::ElementArgs>
class ScrollDynamicBase : public ScrollGenericBase<T, Y> {
  using Base = ScrollGenericBase<T, Y>;

 public:
  static constexpr int MIN_ELEMENTS_LEFT_TO_UPDATE = 50;

  Event<> MoreItemsAfterNeededEvent;
  Event<> MoreItemsBeforeNeededEvent;

  /// At which ends the server has more: behind the last item, before the first one.
  void ActivateRequestBounds(bool activateUpperBound, bool activateLowerBound) {
    _upperBoundActive = activateUpperBound;
    _lowerBoundActive = activateLowerBound;
  }

  void AddItems(const std::vector<Ref<Y>>& items, bool atEnd) override {
    Base::AddItems(items, atEnd);
    _addAfterRequestSent = false;
    _addBeforeRequestSent = false;
  }
  /// The list then stands at its start, and asks for what lies before it only after the next `AddItems`.
  void SetItems(const std::vector<Ref<Y>>& items) override {
    Base::SetItems(items);
    _addAfterRequestSent = false;
  }

  void LateUpdate() override {
    const int first = this->FirstVisibleIndex();
    if (!_addAfterRequestSent && _upperBoundActive && this->ItemCount() - first < MinElementsToUpdate()) {
      _addAfterRequestSent = true;
      MoreItemsAfterNeededEvent();
    }
    if (!_addBeforeRequestSent && _lowerBoundActive && first < MinElementsToUpdate()) {
      _addBeforeRequestSent = true;
      MoreItemsBeforeNeededEvent();
    }
  }

 protected:
  /// It asks when fewer items than this are left towards an end.
  virtual int MinElementsToUpdate() const { return MIN_ELEMENTS_LEFT_TO_UPDATE; }

 private:
  bool _upperBoundActive = false;
  bool _lowerBoundActive = false;
  /// Nothing is asked for before the list is filled.
  bool _addAfterRequestSent = true;
  bool _addBeforeRequestSent = true;
};
