/*
 * Shows a player's markers as icons with tooltips: each element keeps its own dictionary row and
 * reads both icon and tooltip from it.
 */
#include "player/profile/MarkersView.h"

#include "data/rows/DicProfileExt.h"
#include "protocol/DicProfile.pb.h"
#include "views/tooltips/ToolTipValues.h"

COMPONENT(MarkerListElement);
COMPONENT(MarkersView);

void MarkerListElement::Init(uint32_t markerId, const Dicts& dicts) {
  _dict = dicts;
  _markerDic = DictExt::GetAprMarker(dicts, markerId);
  _icon->SetAssetId(_markerDic ? AprMarkerDicExt::GetIconAssetId(*_markerDic) : "");
}

Ref<BaseToolTipData> MarkerListElement::GetData() {
  // An unknown marker id leaves no row, so the icon is blank and there is no tooltip.
  if (!_markerDic) {
    return {};
  }
  return Make<ToolTipData<AprMarkerToolTipVO>>(
      "Prefabs/UI/ToolTip/MarkerTooltipView",
      AprMarkerToolTipVO{.Medal = DictExt::GetMedalDic(_dict, _markerDic->medal_id()),
                         .Title = AprMarkerDicExt::GetTitle(*_markerDic)});
}

void MarkersView::Clear() {
  for (const auto& child : _content->Children()) {
    child->Destroy();
  }
}
