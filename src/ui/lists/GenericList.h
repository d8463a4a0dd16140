#pragma once

#include <algorithm>
#include <vector>

#include "engine/Log.h"
#include "framework/Debug.h"
#include "ui/FillCopy.h"
#include "ui/lists/GenericListElement.h"

/// What a list shows, in this order.
template <class TElementArgs>
class GenericListArgs {
 public:
  GenericListArgs() = default;
  GenericListArgs(std::vector<Ref<TElementArgs>> elements) : list(std::move(elements)) {}

  std::vector<Ref<TElementArgs>> list;
};

/// A list with a row for each of its items, for up to some fifty; longer ones derive from
/// `ScrollGenericBase`.
///
///     class GiftList final : public GenericList<GenericListArgs<GiftArgs>, GiftRow> {};
///
///     <GiftList field="_gifts" layout="column" spacing="7"><Template
///     field="_elementTemplate"><GiftRow/></Template></GiftList>
///
/// Rows stand below the object that the template binds to `_container`, else below the list's own.
template <class TArgs, class TElement, class TElementArgs = typename TElement::ElementArgs>
class GenericList : public Component {
 public:
  using Element = TElement;

  /// A row was clicked.
  Event<Ref<TElementArgs>> onClick;

  /// Shows exactly these rows.
  virtual void Init(const TArgs& args) {
    // Whoever hears of the old rows' end may change the arguments.
    const std::vector<Ref<TElementArgs>> list = args.list;
    Clear();
    for (size_t i = 0; i < list.size(); ++i) {
      // One bad record costs its own row, not the list.
      Guarded([&] { _elements.push_back(Instantiate(static_cast<int>(i), list[i])); });
    }
  }
  const std::vector<Ref<TElement>>& Elements() const { return _elements; }

  void Remove(int indexElement) {
    if (const Ref<TElement> element = ElementAt(indexElement)) {
      Remove(*element);
    }
  }
  virtual void Remove(TElement& element) {
    const Ref<TElement> alive(&element);
    element.onClick.Clear();
    std::erase(_elements, alive);
    element.GetObject().Destroy();
  }
  virtual void Clear() {
    for (const Ref<TElement>& element : std::vector<Ref<TElement>>(_elements)) {
      Remove(*element);
    }
    _elements.clear();
  }

  /// Shows other arguments in a row, which keeps its place.
  void UpdateElement(int index, const Ref<TElementArgs>& elementArgs) {
    if (const Ref<TElement> element = ElementAt(index)) {
      UpdateElement(*element, elementArgs);
    }
  }
  virtual void UpdateElement(TElement& element, const Ref<TElementArgs>& elementArgs) {
    elementArgs->index = element.Args()->index;
    element.Init(elementArgs);
  }

 protected:
  virtual Ref<TElement> Instantiate(int i, const Ref<TElementArgs>& elementArgs) {
    if (elementArgs->index == -1) {
      elementArgs->index = i;
    }
    Ref<TElement> element = InstantiateElement();
    FillCopy(element->GetObject(), [&] { OnInstantiateElement(*element, elementArgs); });
    return element;
  }
  /// A row without content, as the last one in the container.
  virtual Ref<TElement> InstantiateElement() { return _elementTemplate.Make(&Container()); }
  virtual void OnInstantiateElement(TElement& element, const Ref<TElementArgs>& elementArgs) {
    element.Init(elementArgs);
    element.onClick += {this, &GenericList::OnClickElement};
  }
  virtual void OnClickElement(Ref<TElementArgs> elementArgs) { onClick(elementArgs); }

  SceneObject& Container() const { return _container ? *_container : this->GetObject(); }

  Template<TElement> _elementTemplate{"_elementTemplate"};
  std::vector<Ref<TElement>> _elements;

 private:
  Ref<TElement> ElementAt(int index) const {
    if (index < 0 || index >= static_cast<int>(_elements.size())) {
      Debug::LogWarning("{0} has no row {1}", this->GetObject().Name(), index);
      return {};
    }
    return _elements[static_cast<size_t>(index)];
  }

  Authored<SceneObject> _container{"_container", Field::MAY_MISS};
};
