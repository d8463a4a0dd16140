/*
 * Lets the player pick a quantity and hands it to the caller when the green button is pressed.
 * Show packs the limits into the args, HandleContent builds the choices from them, and each change
 * of selection is stored in _selectedAttemptsNum and switches between the two hints.
 */
#include "items/craft/CraftSpinPickerDialogWindow.h"

#include <numeric>

#include "framework/app/IApp.h"
#include "framework/locale/GameLocalization.h"
#include "ui/controls/ValuePicker.h"
#include "ui/windows/DialogWindow.h"
#include "ui/windows/PopupController.h"

using GameLocalization::GetValue;

Ref<CraftSpinPickerDialogWindow> CraftSpinPickerDialogWindow::Show(uint32_t maxQuantity,
                                                                   uint32_t maxEnoughQuantity,
                                                                   Callback<void(uint32_t)> selected) {
  const auto args = Make<CraftSpinPickerDialogWindowArgs>();
  args->MaxQuantity = static_cast<int>(maxQuantity);
  args->MaxEnoughQuantity = static_cast<int>(maxEnoughQuantity);
  args->Title = GetValue("CRAFT/PRODUCTION");
  args->Description = GetValue("CRAFT/MULTIPLE_RECIPES_MANUFACTURE_ANNOTATION");
  args->Buttons = {{.Label = DialogWindow::CANCEL_LABEL()},
                   {.Label = GetValue("CRAFT/CRAFT"),
                    .ColorOfButton = DialogButtonsConfig::GREEN,
                    .ButtonCallback = [selected](BaseWindow<>& window) {
                      // Read at the time of the press, since the choice is not known while Show
                      // runs. The window passed in is the one opened with these args, which is
                      // what the cast relies on.
                      selected(static_cast<uint32_t>(
                          static_cast<CraftSpinPickerDialogWindow&>(window)._selectedAttemptsNum));
                    }}};
  return IApp::Instance().PopupController().Show<CraftSpinPickerDialogWindow>(args);
}

void CraftSpinPickerDialogWindow::HandleContent() {
  BaseDialogWindow::HandleContent();
  std::vector<int> quantities(static_cast<size_t>(WindowArgs()->MaxQuantity));
  // A MaxQuantity of 4 gives 1, 2, 3, 4.
  std::iota(quantities.begin(), quantities.end(), 1);
  _picker->SelectionChangedEvent += {this, &CraftSpinPickerDialogWindow::HandleSelectionChanged};
  _picker->Init(std::move(quantities), [](int quantity) { return std::to_string(quantity); });
  _picker->ScrollTo(_selectedAttemptsNum);
  // Called by hand, so that the hints fit the first quantity even if the scrolling reports no
  // change. A repeated call just sets the same state again.
  HandleSelectionChanged(_selectedAttemptsNum);
}

void CraftSpinPickerDialogWindow::HandleSelectionChanged(int quantity) {
  _selectedAttemptsNum = quantity;
  // With enough for 3, a choice of 3 shows _enough and 4 shows _short. The hint does not limit the
  // choice.
  const bool isEnough = quantity <= WindowArgs()->MaxEnoughQuantity;
  _enough->SetActive(isEnough);
  _short->SetActive(!isEnough);
}

COMPONENT(CraftSpinPickerDialogWindow);
