#include "ui/windows/BaseDialogWindow.h"

#include "engine/Log.h"
#include "ui/guide/GuideTargetCard.h"
#include "ui/guide/GuideTargetView.h"
#include "ui/states/ButtonWithCost.h"

namespace {

/// What a press on a dialog's button does: first what the button is for, then it closes that very dialog.
/// Once.
class PressHandler final : public Object {
 public:
  PressHandler(BaseWindow<>& dialog, Callback<void(BaseWindow<>&)> callback)
      : _dialog(&dialog), _callback(std::move(callback)) {}

  void HandlePressed() {
    const Ref<BaseWindow<>> dialog = std::exchange(_dialog, {}).Lock();
    if (dialog) {
      Guarded([&] { _callback(*dialog); });
      dialog->Close(WindowCloseReason::button);
    }
  }

 private:
  Weak<BaseWindow<>> _dialog;
  Callback<void(BaseWindow<>&)> _callback;
};

}  // namespace

void DialogButtonsConfig::MakeButton(const DialogWindowButton& entry, BaseWindow<>& dialog,
                                     SceneObject& parent) const {
  const auto* config =
      _buttonTemplates.Find([&](const auto& each) { return each.Color == entry.ColorOfButton; });
  if (!config) {
    throw std::out_of_range("the dialog has no button in this colour");
  }
  Ref<Button> button;
  // A dialog that can't show prices still lets the player choose.
  if (entry.Price && entry.Price->Price && config->ButtonWhitCostTemplate) {
    const auto buttonWithCost = config->ButtonWhitCostTemplate.Make(&parent);
    buttonWithCost->Price().Init(entry.Price->By, *entry.Price->Price);
    button = buttonWithCost;
  } else {
    button = config->ButtonTemplate.Make(&parent);
  }
  if (!entry.GuideTargetId.empty()) {
    // Who is asked has to read the question.
    button->GetObject().Add<GuideTargetCard>()->SetCard(*parent.Parent());
    button->GetObject().Add<GuideTargetView>()->SetId(entry.GuideTargetId);
  }
  button->GetBelow<Text>()->SetText(entry.Label.value_or("Label Not Set"));
  button->ClickedEvent += {Make<PressHandler>(dialog, entry.ButtonCallback), &PressHandler::HandlePressed};
}

COMPONENT(DialogButtonsConfig);
