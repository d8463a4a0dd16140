/*
 * Runs the spin button with its plus and minus buttons, and the dialog in which the number of
 * spins is picked from a wheel. Init takes the limits from the machine's step ranges. A press on
 * plus or minus goes through CountPress first, which either lets it change the count or opens the
 * dialog instead. The number confirmed there comes back through SelectedEvent into
 * SetAttemptsCount and is clamped like one from the buttons. SetAttemptsCount raises its event but
 * draws nothing, so Show has to be called again before the new count and price appear.
 */
#include "liveops/smallgames/SpinButtonView.h"

#include <algorithm>

#include "data/cost/Payer.h"
#include "engine/text/Format.h"
#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "framework/locale/GameLocalization.h"
#include "protocol/DicSmallGames.pb.h"
#include "session/user/UserManager.h"
#include "ui/windows/DialogWindow.h"
#include "ui/windows/PopupController.h"

using GameLocalization::GetValue;

namespace {

constexpr int CLICKS_TO_OPEN_VALUE_PICKER = 3;
/// No wheel of numbers needs more.
constexpr size_t MOST_NUMBERS = 1000;

// Walks each range from its lower bound: 10 to 45 in steps of 10 gives 10, 20, 30 and 40. A step
// of 0 gives the lower bound alone, since the body runs once before the condition is checked.
std::vector<uint32_t> NumbersOf(const protocol::dic::SlotMachineDic& slotMachine) {
  std::vector<uint32_t> numbers;
  for (const auto& range : slotMachine.step_ranges()) {
    // In 32 bits the sum could wrap round near the largest number and pass for one below the upper
    // bound.
    uint64_t number = range.lower_bound();
    do {
      numbers.push_back(static_cast<uint32_t>(number));
      number += range.step();
    } while (range.step() > 0 && number <= range.upper_bound() && numbers.size() < MOST_NUMBERS);
  }
  return numbers;
}

}  // namespace

// The dialog

Ref<SpinPickerDialogWindow> SpinPickerDialogWindow::Show(Row<protocol::dic::SlotMachineDic> slotMachine,
                                                         uint32_t initialAttemptsCount) {
  const auto args = Make<SpinPickerDialogWindowArgs>();
  args->SlotMachineDic = std::move(slotMachine);
  args->InitialAttemptsCount = initialAttemptsCount;
  args->Title = GetValue("SMALL_GAMES/SPIN_VALUE_PICKER_TITLE");
  args->Description = GetValue("SMALL_GAMES/SPIN_VALUE_PICKER_DESCRIPTION");
  args->Buttons = {{.Label = DialogWindow::CANCEL_LABEL()}};
  return IApp::Instance().PopupController().Show<SpinPickerDialogWindow>(args);
}

void SpinPickerDialogWindow::OnShow(SpinPickerDialogWindowArgs& args) {
  BaseDialogWindow::OnShow(args);
  _buttonWithCost->ClickedEvent += {this, &SpinPickerDialogWindow::HandleConfirmed};
}

void SpinPickerDialogWindow::HandleContent() {
  BaseDialogWindow::HandleContent();
  const auto args = WindowArgs();
  _spinValuePicker->SelectionChangedEvent += {this, &SpinPickerDialogWindow::HandleSelectionChanged};
  _spinValuePicker->Init(NumbersOf(*args->SlotMachineDic), [](uint32_t count) { return ToText(count); });
  _spinValuePicker->ScrollTo(args->InitialAttemptsCount);
  // Sets the count and the price for the starting number directly, so that neither depends on
  // ScrollTo raising the event.
  HandleSelectionChanged(args->InitialAttemptsCount);
}

void SpinPickerDialogWindow::HandleSelectionChanged(uint32_t count) {
  _selectedAttemptsNum = count;
  _buttonWithCost->Price().Init(
      Game::Instance()->Get<UserManager>()->Payer(),
      Money::FromResourceSet(WindowArgs()->SlotMachineDic->pay_for_try()) * static_cast<double>(count));
}

void SpinPickerDialogWindow::HandleConfirmed() {
  SelectedEvent(_selectedAttemptsNum);
  Close(WindowCloseReason::button);
}

// The button

void SpinButtonView::Awake() {
  Listen(_incrementButton, &Button::ClickedEvent, {this, &SpinButtonView::IncreaseCount});
  Listen(_decrementButton, &Button::ClickedEvent, {this, &SpinButtonView::DecreaseCount});
}

void SpinButtonView::Init(Row<protocol::dic::SlotMachineDic> slotMachine) {
  _slotMachine = std::move(slotMachine);
  if (_slotMachine && !_slotMachine->step_ranges().empty()) {
    // Takes the ranges to be in ascending order. The maximum is kept from falling below the
    // minimum, as std::clamp requires. Without a machine or ranges the earlier limits stay, 1 and
    // 100 at first.
    _min = _slotMachine->step_ranges().begin()->lower_bound();
    _max = std::max(_min, _slotMachine->step_ranges().rbegin()->upper_bound());
  }
}

void SpinButtonView::SetAttemptsCount(uint32_t value) {
  if (value != _attemptsCount) {
    _attemptsCount = std::clamp(value, _min, _max);
    AttemptsCountChangedEvent(_attemptsCount);
  }
}

void SpinButtonView::Show(Press press) {
  const bool isPaid = press == Press::SPIN;
  _spinText->SetText(GetValue(press == Press::STOP ? "SMALL_GAMES/STOP" : "SMALL_GAMES/SPIN"));
  const auto payer = Game::Instance()->Get<UserManager>()->Payer();
  // A free spin or a stop gets no payer and an empty price.
  _spinButton->Price().Init(isPaid ? payer : nullptr,
                            isPaid && _slotMachine ? Money::FromResourceSet(_slotMachine->pay_for_try()) *
                                                         static_cast<double>(_attemptsCount)
                                                   : Money());
  _incrementButton->GetObject().SetActive(isPaid);
  _decrementButton->GetObject().SetActive(isPaid);
  if (press != Press::STOP) {
    _scrollCountText->SetText(
        Compose("{0}: {1}",
                {GetValue(isPaid ? "SMALL_GAMES/ATTEMPTS" : "SMALL_GAMES/FREE_ATTEMPTS"), _attemptsCount}));
  }
}

// The first range that holds the count decides. In a gap between ranges the step is 0, so the
// count stays as it is. Needs a machine, which both callers make sure of by asking CountPress
// first.
uint32_t SpinButtonView::GetStep(uint32_t count) const {
  for (const auto& range : _slotMachine->step_ranges()) {
    if (range.lower_bound() <= count && count <= range.upper_bound()) {
      return range.step();
    }
  }
  return 0;
}

void SpinButtonView::IncreaseCount() {
  if (!CountPress()) {
    SetAttemptsCount(_attemptsCount + GetStep(_attemptsCount));
  }
}
void SpinButtonView::DecreaseCount() {
  if (!CountPress()) {
    // Looks up the step below the count, so that minus undoes plus where two ranges meet. With 1
    // to 9 by 1 and 10 to 100 by 10, going down from 10 uses the step of 9 and gives 9, not 0.
    const uint32_t step = GetStep(_attemptsCount - 1);
    // The count is unsigned, so a step larger than it would wrap round to a huge number.
    SetAttemptsCount(step > _attemptsCount ? _min : _attemptsCount - step);
  }
}

// True means that the press is used up and must not change the count. Plus and minus share one
// counter: the first two presses return false, and from the third on each one asks for the dialog,
// since the counter is not set back.
bool SpinButtonView::CountPress() {
  if (!_slotMachine) {
    return true;
  }
  if (++_changeButtonClickNum < CLICKS_TO_OPEN_VALUE_PICKER) {
    return false;
  }
  ShowValuePicker();
  return true;
}

void SpinButtonView::ShowValuePicker() {
  // A second dialog is not opened over one that is still alive.
  if (const Ref<SpinPickerDialogWindow> open = _pickerWindow; open && open->IsAlive()) {
    return;
  }
  const auto window = SpinPickerDialogWindow::Show(_slotMachine, _attemptsCount);
  window->SelectedEvent += {this, &SpinButtonView::SetAttemptsCount};
  _pickerWindow = window;
}

COMPONENT(SpinValuePicker);
COMPONENT(SpinPickerDialogWindow);
COMPONENT(SpinButtonView);
