#pragma once

#include "framework/pools/SceneObjectPool.h"
#include "ui/lists/GenericList.h"

/// A list that keeps the rows it no longer needs and uses them again: for one that is filled often.
template <class TArgs, class TElement, class TElementArgs = typename TElement::ElementArgs>
class PooledGenericList : public GenericList<TArgs, TElement, TElementArgs> {
  using Base = GenericList<TArgs, TElement, TElementArgs>;

 public:
  using Base::Remove;

  void Init(const TArgs& args) override {
    if (!_pool) {
      _pool = Make<SceneObjectPool<TElement>>(this->_elementTemplate, this->Container());
    }
    Base::Init(args);
  }
  void Remove(TElement& element) override {
    const Ref<TElement> alive(&element);
    if (std::erase(this->_elements, alive) > 0) {
      Release(element);
    }
  }
  void Clear() override {
    for (const Ref<TElement>& element : std::exchange(this->_elements, {})) {
      Release(*element);
    }
  }

 protected:
  Ref<TElement> InstantiateElement() override {
    Ref<TElement> element = _pool->Get();
    // Rows come back in any order, and are shown in that of the items.
    element->GetObject().SetAsLastSibling();
    return element;
  }

 private:
  void Release(TElement& element) {
    element.onClick.Clear();
    _pool->Release(&element);
    element.GetObject().SetActive(!_hideFreeElements);
  }

  Authored<bool> _hideFreeElements{"hideFreeElements", true};
  Ref<SceneObjectPool<TElement>> _pool;
};
