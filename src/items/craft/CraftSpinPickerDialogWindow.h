#pragma once

#include "ui/windows/BaseDialogWindow.h"

class IntegerValuePicker;

class CraftSpinPickerDialogWindowArgs final : public BaseDialogWindowArgs {
 public:
  int MaxQuantity = 0;
  int MaxEnoughQuantity = 0;
};

/// Asks how many shall be made at once, and tells whether there are ingredients for so many.
class CraftSpinPickerDialogWindow final : public BaseDialogWindow<CraftSpinPickerDialogWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Craft/SpinPickerDialogWindow";

  /// From 1 to `maxQuantity`; the player has enough for `maxEnoughQuantity`. He may choose more, which the
  /// server then refuses.
  static Ref<CraftSpinPickerDialogWindow> Show(uint32_t maxQuantity, uint32_t maxEnoughQuantity,
                                               Callback<void(uint32_t)> selected);

 protected:
  void HandleContent() override;

 private:
  void HandleSelectionChanged(int quantity);

  Authored<IntegerValuePicker> _picker{"_picker"};
  Authored<SceneObject> _enough{"_enough"};
  Authored<SceneObject> _short{"_short"};
  int _selectedAttemptsNum = 1;
};
