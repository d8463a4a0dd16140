/*
 * Gives the clan view its data before the base handles content.
 */
#include "clans/info/ClanInfoDialogWindow.h"

COMPONENT(ClanInfoDialogWindow);

void ClanInfoDialogWindow::HandleContent() {
  _clan->SetData(WindowArgs()->ClanData);
  BaseDialogWindow::HandleContent();
}
