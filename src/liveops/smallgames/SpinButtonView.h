#pragma once

#include "data/tables/Row.h"
#include "engine/ui/Text.h"
#include "ui/controls/ValuePicker.h"
#include "ui/states/ButtonWithCost.h"
#include "ui/windows/BaseDialogWindow.h"

namespace protocol::dic {
class SlotMachineDic;
}

class SpinValuePicker final : public ValuePicker<uint32_t> {};

class SpinPickerDialogWindowArgs final : public BaseDialogWindowArgs {
 public:
  Row<protocol::dic::SlotMachineDic> SlotMachineDic;
  uint32_t InitialAttemptsCount = 1;
};

/// How many spins to buy at once.
class SpinPickerDialogWindow final : public BaseDialogWindow<SpinPickerDialogWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/SmallGames/SpinPickerDialogWindow";

  static Ref<SpinPickerDialogWindow> Show(Row<protocol::dic::SlotMachineDic> slotMachine,
                                          uint32_t initialAttemptsCount);

  /// The player has chosen so many.
  Event<uint32_t> SelectedEvent;

 private:
  void OnShow(SpinPickerDialogWindowArgs& args) override;
  void HandleContent() override;
  void HandleSelectionChanged(uint32_t count);
  void HandleConfirmed();

  Authored<SpinValuePicker> _spinValuePicker{"_spinValuePicker"};
  Authored<ButtonWithCost> _buttonWithCost{"_buttonWithCost"};
  uint32_t _selectedAttemptsNum = 1;
};

/// The button that turns the wheels and stops them, and how many spins one press buys. Whoever presses plus
/// or minus a third time is shown all numbers to choose from.
class SpinButtonView final : public Component {
 public:
  ButtonWithCost& SpinButton() const { return *_spinButton; }

  /// The player has chosen another number, or it was set.
  Event<uint32_t> AttemptsCountChangedEvent;

  void Init(Row<protocol::dic::SlotMachineDic> slotMachine);
  uint32_t AttemptsCount() const { return _attemptsCount; }
  /// As near as the machine allows.
  void SetAttemptsCount(uint32_t value);

  enum class Press { SPIN, FREE_SPIN, STOP };
  /// What a press on the button does. Only a paid spin has a price, and a number to choose.
  void Show(Press press);

  void Awake() override;

 private:
  uint32_t GetStep(uint32_t count) const;
  void IncreaseCount();
  void DecreaseCount();
  /// Whether the player would better choose from all numbers.
  bool CountPress();
  void ShowValuePicker();

  Authored<ButtonWithCost> _spinButton{"_spinButton"};
  Authored<Text> _spinText{"_spinText"};
  Authored<Button> _incrementButton{"_incrementButton"};
  Authored<Button> _decrementButton{"_decrementButton"};
  Authored<Text> _scrollCountText{"_scrollCountText"};

  Row<protocol::dic::SlotMachineDic> _slotMachine;
  uint32_t _attemptsCount = 0;
  uint32_t _min = 1;
  uint32_t _max = 100;
  int _changeButtonClickNum = 0;
  Weak<SpinPickerDialogWindow> _pickerWindow;
};
