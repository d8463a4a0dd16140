/*
 * Shows a tab whose badge may change while it stands. SetData listens to the record's count and
 * picks the look through the inherited state. DisplayCount gets the first count and the later
 * ones, so an override sees both. A click only sends the record, and the bar answers with
 * SetSelected.
 */
#pragma once

#include "engine/ui/PointerHandlers.h"
#include "ui/states/ComponentWithStates.h"
#include "ui/tabs/ITabBarItemView.h"

class CounterAutoHide;
class Text;

/// A tab with a label and a badge.
class TabBarItemView : public ComponentWithStates<TabBarItemData<>::State>,
                       public ITabBarItemView,
                       public IPointerClickHandler {
 public:
  bool Selected() const override { return _selected; }
  void SetSelected(bool selected) override;
  const Ref<TabBarItemData<>>& Data() const override { return _data; }
  void SetData(const Ref<TabBarItemData<>>& data) override;
  SceneObject& GetSceneObject() const override { return GetObject(); }

  void OnPointerClick(PointerData&) override { SelectEvent(_data); }
  // A null record ends the listening, so a record that lives longer doesn't call a destroyed view.
  void OnDestroy() override { SetData(nullptr); }

 protected:
  virtual void DisplayCount(int count);

 private:
  void HandleOnCountChangedEvent(int count) { DisplayCount(count); }

  Authored<Text> _label{"_label"};
  Authored<Color> _fontColorSelected{"_fontColorSelected", WHITE};
  Authored<Color> _fontColorDefault{"_fontColorDefault", WHITE};
  Authored<CounterAutoHide> _counter{"_counter", Field::MAY_MISS};
  Ref<TabBarItemData<>> _data;
  bool _selected = false;
};
