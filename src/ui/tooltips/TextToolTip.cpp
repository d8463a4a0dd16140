/*
 * Builds the data of a text tooltip, from a provider if one is set, else from the component's own
 * text.
 */
#include "ui/tooltips/TextToolTip.h"

#include "engine/ui/Text.h"

void TextToolTipView::HandleDataChanged() { _text->SetText(Data()); }

Ref<BaseToolTipData> TextToolTip::GetData() {
  Ref<BaseToolTipData> data;
  if (_dataProvider) {
    data = _dataProvider->GetData();
  } else {
    data = Make<ToolTipData<std::string>>(BaseToolTipData::DEFAULT_ID, _text.Get());
  }
  // NaN keeps what the data already has, on each axis alone: a `_minSize` of (200, NaN) changes
  // only the width.
  const auto set = [](float& size, float own) { size = std::isnan(own) ? size : own; };
  set(data->MinSize.x, _minSize->x);
  set(data->MinSize.y, _minSize->y);
  set(data->MaxSize.x, _maxSize->x);
  set(data->MaxSize.y, _maxSize->y);
  return data;
}

COMPONENT(TextToolTipView);
COMPONENT(TextToolTip);
COMPONENT(ToolTipDelegate);
