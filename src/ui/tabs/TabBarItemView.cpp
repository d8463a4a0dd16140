#include "ui/tabs/TabBarItemView.h"

#include "engine/ui/Text.h"
#include "ui/elements/CounterAutoHide.h"

void TabBarItemView::SetSelected(bool selected) {
  _selected = selected;
  _label->SetColor(selected ? _fontColorSelected : _fontColorDefault);
}

void TabBarItemView::SetData(const Ref<TabBarItemData<>>& data) {
  const Ref<TabBarItemData<>> before = std::exchange(_data, data);
  if (before) {
    before->OnCountChangedEvent -= {this, &TabBarItemView::HandleOnCountChangedEvent};
  }
  if (!_data) {
    return;
  }
  _data->OnCountChangedEvent += {this, &TabBarItemView::HandleOnCountChangedEvent};
  EnableGuideTarget(GetObject(), *_data);
  _label->SetText(_data->Title);
  DisplayCount(_data->Count());
  SetCurrentState(_data->TabBarState);
}

void TabBarItemView::DisplayCount(int count) {
  if (_counter) {
    _counter->SetValue(count);
  }
}

COMPONENT(TabBarItemView);
