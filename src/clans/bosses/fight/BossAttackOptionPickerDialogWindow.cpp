/*
 * Lets the player pick one variant of an attack on a wheel and hands the choice to whoever listens
 * to SelectedEvent. Show packs the option and the starting variant into the arguments, and
 * HandleContent fills the wheel from them. Each turn of the wheel runs through Select, which keeps
 * the variant and redraws price and bonuses. Confirm announces the one kept last and closes.
 */
#include "clans/bosses/fight/BossAttackOptionPickerDialogWindow.h"

#include "framework/app/IApp.h"
#include "framework/locale/GameLocalization.h"
#include "ui/windows/DialogWindow.h"
#include "ui/windows/PopupController.h"

COMPONENT(boss::BossAttackOptionValuePicker);
COMPONENT(boss::BossAttackOptionPickerDialogWindow);

namespace boss {

BossAttackOptionPickerDialogWindowArgs::BossAttackOptionPickerDialogWindowArgs(
    Ref<boss::BossAttackOption> option, Ref<BossAttackOptionVariant> initialVariant)
    : BossAttackOption(std::move(option)), InitialVariant(std::move(initialVariant)) {
  Title = GameLocalization::GetValue("BOSS/ATTACK_OPTION_VALUE_PICKER_TITLE");
  Description = "";
  Buttons = {{.Label = DialogWindow::CANCEL_LABEL()}};
}

Ref<BossAttackOptionPickerDialogWindow> BossAttackOptionPickerDialogWindow::Show(
    const Ref<BossAttackOption>& option, const Ref<BossAttackOptionVariant>& initialVariant) {
  return IApp::Instance().PopupController().Show<BossAttackOptionPickerDialogWindow>(
      Make<BossAttackOptionPickerDialogWindowArgs>(option, initialVariant));
}

void BossAttackOptionPickerDialogWindow::OnShow(BossAttackOptionPickerDialogWindowArgs& args) {
  BaseDialogWindow::OnShow(args);
  _valuePicker->SelectionChangedEvent += {this, &BossAttackOptionPickerDialogWindow::Select};
  _buttonWithCost->ClickedEvent += {this, &BossAttackOptionPickerDialogWindow::Confirm};
}

void BossAttackOptionPickerDialogWindow::HandleContent() {
  BaseDialogWindow::HandleContent();
  const auto& args = *WindowArgs();
  _valuePicker->Init(args.BossAttackOption->Variants(),
                     [](const auto& variant) { return variant->ValuePickerStringPresentation(); });
  _valuePicker->ScrollTo(args.InitialVariant);
  // Called directly, so that price, bonuses and _selectedVariant are set whether or not ScrollTo
  // raises the selection event.
  Select(args.InitialVariant);
}

void BossAttackOptionPickerDialogWindow::Select(Ref<BossAttackOptionVariant> variant) {
  _selectedVariant = variant;
  ShowPrice(*_buttonWithCost, *variant);
  _skillBonusView->SetSkills(variant->BonusSkills());
}

void BossAttackOptionPickerDialogWindow::Confirm() {
  // Holds the window through the call, since a listener may drop the last other reference to it
  // before Close runs.
  const Ref<Object> alive(this);
  SelectedEvent(_selectedVariant);
  Close(WindowCloseReason::button);
}

}  // namespace boss
