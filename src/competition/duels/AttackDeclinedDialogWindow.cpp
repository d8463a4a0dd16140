/*
 * Turns a set of state bits into readable reasons, opens a dialog with them as its arguments, and
 * adds one text row for each when the dialog fills its content.
 */
#include "competition/duels/AttackDeclinedDialogWindow.h"

#include "data/rows/DicContestsExt.h"
#include "framework/app/IApp.h"
#include "framework/locale/GameLocalization.h"
#include "protocol/Dic.pb.h"
#include "ui/windows/PopupController.h"

COMPONENT(AttackDeclinedDialogWindow);

using GameLocalization::GetValue;

void AttackDeclinedDialogWindow::ShowReasons(const Dicts& dicts, int32_t stateFlags) {
  const auto args = Make<AttackDeclinedDialogWindowArgs>();
  for (const auto& reason : dicts->duel_user_states()) {
    // One shared bit is enough: a set of 5 takes the rows flagged 1 and 4. Bits that no row knows
    // are dropped, and the order is the table's.
    if (static_cast<int32_t>(reason.flag()) & stateFlags) {
      args->Reasons.push_back(DuelUserStateFlagsExt::GetDescription(reason));
    }
  }
  if (!args->Reasons.empty()) {
    args->Title = GetValue("DUEL/ATTACK_IMPOSSIBLE");
    args->Description = "";
    args->Buttons = {{.Label = GetValue("UNDERSTANDABLY")}};
    IApp::Instance().PopupController().Show<AttackDeclinedDialogWindow>(args);
  }
}

void AttackDeclinedDialogWindow::HandleContent() {
  BaseDialogWindow::HandleContent();
  for (const std::string& reason : WindowArgs()->Reasons) {
    _rowTemplate.Make(&Content())->SetText(reason);
  }
}
