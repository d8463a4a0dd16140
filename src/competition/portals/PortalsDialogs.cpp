/*
 * Gathers the texts and the icon of two portal dialogs from the portal's row when their arguments
 * are built, so that the windows themselves need no model. The windows then only copy these
 * arguments into their fields.
 */
#include "competition/portals/PortalsDialogs.h"

#include "competition/portals/PortalsModel.h"
#include "data/rows/DicLiveEventsExt.h"
#include "protocol/DicLiveEvents.pb.h"

using PortalDicExt::GetMessage;

NotEnoughPortalsScoreWindowArgs::NotEnoughPortalsScoreWindowArgs(const PortalsModel& model) {
  // Both argument classes read the row without a check, so the model must have one before they are
  // made.
  const auto& row = *model.CurrentPortalDic();
  Title = GetMessage(row, row.NOT_ENOUGH_SCORE_TITLE);
  Description = GetMessage(row, row.NOT_ENOUGH_SCORE_DESCRIPTION);
}

void NotEnoughPortalsScoreWindow::Awake() {
  BaseDialogWindow::Awake();
  _okButton->ClickedEvent += {this, &NotEnoughPortalsScoreWindow::HandleOk};
}

PortalsInfoWindowArgs::PortalsInfoWindowArgs(const PortalsModel& model, std::string description,
                                             std::string counterTitle, std::string counterValue)
    : CounterTitle(std::move(counterTitle)), CounterValue(std::move(counterValue)) {
  const auto& row = *model.CurrentPortalDic();
  Title = GetMessage(row, row.TITLE);
  // Only title and icon come from the row; description and counter are the caller's.
  Description = std::move(description);
  DecorIconAsset = PortalDicExt::GetPopupDecor(row);
}

void PortalsInfoWindow::HandleContent() {
  BaseDialogWindow::HandleContent();
  _decorIcon->SetAssetId(WindowArgs()->DecorIconAsset);
  _counterTitle->SetText(WindowArgs()->CounterTitle);
  _counterValue->SetText(WindowArgs()->CounterValue);
}

COMPONENT(NotEnoughPortalsScoreWindow);
COMPONENT(PortalsInfoWindow);
