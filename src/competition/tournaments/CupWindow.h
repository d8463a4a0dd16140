#pragma once

#include "competition/tournaments/TournamentListElementBase.h"
#include "ui/windows/ClosableBaseWindow.h"

/// A window of a cup: it lets nobody go who is bound to it.
template <class TArgs>
class CupWindow : public ClosableBaseWindow<TArgs> {
 public:
  void SetAllowClose(bool isAllowed) {
    _allowClose = isAllowed;
    this->CloseButton().SetInteractable(isAllowed);
    this->BackButton().SetInteractable(isAllowed);
  }
  bool CheckForClose() override { return _allowClose; }

 private:
  bool _allowClose = true;
};

/// The same with a list of the kinds that there are, a row `E` for each.
template <class TArgs, class E>
class CupListWindow : public CupWindow<TArgs> {
 public:
  using Elements = std::vector<Ref<E>>;

  /// In place of those before.
  template <class T>
  const Elements& Init(const std::vector<Ref<T>>& tournaments,
                       const TournamentListElementBase::Clicked& onClick) {
    for (const auto& element : std::exchange(_listElements, {})) {
      element->GetObject().Destroy();
    }
    for (const auto& tournament : tournaments) {
      const auto element = _listElementTemplate.Make(_scrollContentParent.Get());
      _listElements.push_back(element);
      element->Init(static_cast<int32_t>(_listElements.size()), tournament, onClick);
    }
    return _listElements;
  }
  const Elements& ListElements() const { return _listElements; }

 private:
  Template<E> _listElementTemplate{"_listElementTemplate"};
  Authored<SceneObject> _scrollContentParent{"_scrollContentParent"};
  Elements _listElements;
};
