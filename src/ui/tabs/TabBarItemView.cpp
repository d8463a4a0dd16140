/*
 * Binds a tab to its record: label, badge and look are set at once, and the badge follows later
 * changes of the count.
 */
#include "ui/tabs/TabBarItemView.h"

#include "engine/ui/Text.h"
#include "ui/elements/CounterAutoHide.h"

void TabBarItemView::SetSelected(bool selected) {
  _selected = selected;
  _label->SetColor(selected ? _fontColorSelected : _fontColorDefault);
}

void TabBarItemView::SetData(const Ref<TabBarItemData<>>& data) {
  // Comes before _data changes, so that the old record no longer reaches this view.
  ForgetData();
  _data = data;
  if (!_data) {
    return;
  }
  ListenToData(_data, &TabBarItemData<>::OnCountChangedEvent,
               {this, &TabBarItemView::HandleOnCountChangedEvent});
  EnableGuideTarget(GetObject(), *_data);
  _label->SetText(_data->Title);
  // The event tells of changes alone, so the present count is shown here.
  DisplayCount(_data->Count());
  SetCurrentState(_data->TabBarState);
}

void TabBarItemView::DisplayCount(int count) {
  if (_counter) {
    _counter->SetValue(count);
  }
}

COMPONENT(TabBarItemView);
