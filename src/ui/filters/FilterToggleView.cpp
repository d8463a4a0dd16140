/*
 * Supplies what the two kinds of filter toggle differ in: the picture for a state and the content
 * of the tooltip. The base class asks for the picture in `Init`, right after storing the data, and
 * again at each change.
 */
#include "ui/filters/FilterToggleView.h"

#include "ui/filters/FilterRows.h"
#include "ui/tooltips/TitleWhitListToolTipView.h"

std::string FilterToggleView::IconAssetId(bool isOn) const { return FilterRows::IconAssetId(Data(), isOn); }

Ref<BaseToolTipData> FilterToggleView::GetData() {
  return Make<ToolTipData<std::string>>(BaseToolTipData::DEFAULT_ID, FilterRows::Title(Data()));
}

std::string MetaFilterToggleView::IconAssetId(bool isOn) const {
  return FilterRows::IconAssetId(Data().Filter, isOn);
}

Ref<BaseToolTipData> MetaFilterToggleView::GetData() {
  // The rows keep the order of `SubFilters`; a group without any gets a title alone.
  TitleWhitListToolTipData data{FilterRows::Title(Data().Filter), {}};
  for (const ItemFilter& filter : Data().SubFilters) {
    data.Rows.push_back(FilterRows::Title(filter));
  }
  return Make<ToolTipData<TitleWhitListToolTipData>>(TitleWhitListToolTipView::TOOL_TIP_ID, std::move(data));
}

COMPONENT(FilterToggleView);
COMPONENT(MetaFilterToggleView);
