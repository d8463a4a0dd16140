#pragma once

#include "ui/progress/ProgressBar.h"
#include "ui/states/ButtonWithCost.h"

class BackTime;

/// Work that has begun and takes its time: how far it is, a button that finishes it now for diamonds, and one
/// that gives it up. It stands in a template as `<WorkUnderWay field="_work"/>`:
///
///     _work->Show(building->UpgradeTime(), *building->UpgradeBacktime());
///     _work->AccelerateButton().Price().Init(payer, price);
///     _work->AccelerateButton().ClickedEvent += ...      // asks by a `ConfirmAccelerateWindow`
///
/// It ends only when its owner shows something else: the server tells when work is done.
class WorkView final : public Component {
 public:
  void Show(uint64_t durationMs, const BackTime& left);

  void Awake() override { _accelerateButton->Price().TakesPart = true; }

  /// It takes presses also while the price can't be paid: fewer diamonds save a part of the time.
  ButtonWithCost& AccelerateButton() const { return *_accelerateButton; }
  Button& CancelButton() const { return *_cancelButton; }

 private:
  Authored<ProgressBarWithTimer> _upgradeProgress{"_upgradeProgress"};
  Authored<ButtonWithCost> _accelerateButton{"_accelerateButton"};
  Authored<Button> _cancelButton{"_cancelButton"};
};
