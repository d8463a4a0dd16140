#include "ui/windows/BaseDialogWindow.h"

#include "engine/Log.h"
#include "engine/ui/Text.h"
#include "ui/states/ButtonWithCost.h"
#include "ui/windows/GuideTargetView.h"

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

const DialogButtonsConfig::ButtonTemplateCfg& DialogButtonsConfig::TemplateFor(ButtonColors color) const {
  if (const auto* config = _buttonTemplates.Find([&](const auto& each) { return each.Color == color; })) {
    return *config;
  }
  throw std::out_of_range("the dialog has no button in this colour");
}

void DialogContent::Awake(Component&, Button& closeButton, Callback<void()> closeHandler) {
  closeButton.GetObject().SetActive(false);
  _bgClickArea->GetObject().SetActive(false);
  _bgClickArea->ClickedEvent += std::move(closeHandler);
}

void DialogContent::Show(BaseWindow<>& dialog, const BaseDialogWindowArgs& args, Button& closeButton) {
  closeButton.GetObject().SetActive(args.ShowCloseButton);
  _bgClickArea->GetObject().SetActive(args.ShowCloseButton);
  TitleField->SetText(args.Title);
  DescriptionField->SetText(args.Description);
  DescriptionField->GetObject().SetActive(!args.Description.empty());
  for (const auto& content : args.Content) {
    content->Copy(Content.Get())->SetActive(true);
  }
  for (const DialogWindowButton& button : args.Buttons) {
    AddButton(dialog, button);
  }
}

void DialogContent::AddButton(BaseWindow<>& dialog, const DialogWindowButton& entry) {
  const auto& config = _buttonsConfig->TemplateFor(entry.ColorOfButton);
  Ref<Button> button;
  if (entry.Price) {
    const auto buttonWithCost = config.ButtonWhitCostTemplate.Make(_buttonContent.Get());
    buttonWithCost->Price().Init(entry.Price->Balance, entry.Price->Price);
    button = buttonWithCost;
  } else {
    button = config.ButtonTemplate.Make(_buttonContent.Get());
  }
  if (!entry.GuideTargetId.empty()) {
    button->GetObject().Add<GuideTargetView>()->SetId(entry.GuideTargetId);
  }
  button->GetBelow<Text>()->SetText(entry.Label.value_or("Label Not Set"));
  button->ClickedEvent += {Make<PressHandler>(dialog, entry.ButtonCallback), &PressHandler::HandlePressed};
}

COMPONENT(DialogButtonsConfig);
