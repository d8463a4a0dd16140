#pragma once

#include "ui/windows/BaseDialogWindow.h"

class IntegerValuePicker;
class IntegerValuePickerWindow;

class IntegerValuePickerWindowArgs final : public BaseDialogWindowArgs {
 public:
  /// With one blue button, "Select" if no label is given.
  explicit IntegerValuePickerWindowArgs(std::optional<std::string> selectButtonLabel = {});

  std::vector<int> Values;
  /// At first what the wheel turns to, then what the player has turned it to.
  int SelectedValue = 0;
  /// The button was pressed.
  Callback<void(IntegerValuePickerWindow&, int selectedValue)> SelectCallback;
};

/// Lets the player pick a whole number from a wheel.
class IntegerValuePickerWindow final : public BaseDialogWindow<IntegerValuePickerWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/IntegerValuePickerWindow";

  static Ref<IntegerValuePickerWindow> Show(Ref<IntegerValuePickerWindowArgs> args);

 protected:
  void OnShow(IntegerValuePickerWindowArgs& args) override;
  void OnClose() override;
  void HandleContent() override;

 private:
  void HandleSelectionChanged(int value) { WindowArgs()->SelectedValue = value; }

  Authored<IntegerValuePicker> _picker{"_picker"};
};
