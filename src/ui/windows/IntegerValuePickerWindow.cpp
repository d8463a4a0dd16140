/*
 * Keeps the wheel and SelectedValue in the arguments in step. HandleContent turns the wheel to the
 * value, each turn by the player writes it back, and the button passes the current value to
 * SelectCallback.
 */
#include "ui/windows/IntegerValuePickerWindow.h"

#include <algorithm>

#include "framework/app/IApp.h"
#include "framework/locale/GameLocalization.h"
#include "ui/controls/ValuePicker.h"
#include "ui/windows/PopupController.h"

IntegerValuePickerWindowArgs::IntegerValuePickerWindowArgs(std::optional<std::string> selectButtonLabel) {
  DialogWindowButton button;
  button.Label = selectButtonLabel ? std::move(selectButtonLabel) : GameLocalization::GetValue("SELECT");
  // The arguments own the button: a reference back would keep both for ever.
  button.ButtonCallback = [this](BaseWindow<>& window) {
    // SelectCallback may close the window and so drop the last other reference to these arguments;
    // this one keeps them until the call returns.
    const Ref<IntegerValuePickerWindowArgs> alive(this);
    // The cast is unchecked and relies on these arguments being used with an
    // IntegerValuePickerWindow only.
    SelectCallback(static_cast<IntegerValuePickerWindow&>(window), SelectedValue);
  };
  Buttons.push_back(std::move(button));
}

Ref<IntegerValuePickerWindow> IntegerValuePickerWindow::Show(Ref<IntegerValuePickerWindowArgs> args) {
  return IApp::Instance().PopupController().Show<IntegerValuePickerWindow>(std::move(args));
}

void IntegerValuePickerWindow::HandleContent() {
  BaseDialogWindow::HandleContent();
  const std::vector<int>& values = WindowArgs()->Values;
  // A reference, so the correction below lands in the arguments, and pressing the button without
  // turning the wheel reports a value from the list. With Values {5, 10, 20} and SelectedValue 0,
  // it becomes 5. An empty list leaves it as it is.
  int& selected = WindowArgs()->SelectedValue;
  if (!values.empty() && std::ranges::find(values, selected) == values.end()) {
    selected = values.front();
  }
  _picker->Init(values, [](int value) { return std::to_string(value); });
  _picker->ScrollTo(selected);
}

void IntegerValuePickerWindow::OnShow(IntegerValuePickerWindowArgs& args) {
  BaseDialogWindow::OnShow(args);
  _picker->SelectionChangedEvent += {this, &IntegerValuePickerWindow::HandleSelectionChanged};
}

void IntegerValuePickerWindow::OnClose() {
  BaseDialogWindow::OnClose();
  _picker->SelectionChangedEvent -= {this, &IntegerValuePickerWindow::HandleSelectionChanged};
}

COMPONENT(IntegerValuePickerWindow);
