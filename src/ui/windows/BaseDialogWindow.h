#pragma once

#include "engine/scene/AuthoredRecords.h"
#include "ui/windows/ClosableBaseWindow.h"

class ButtonWithCost;
class IBalanceSource;
class Money;
class Text;

/// The template of a dialog's buttons, one for each colour.
class DialogButtonsConfig final : public Component {
 public:
  enum class ButtonColors { BLUE = 1, RED = 2, GREEN = 3 };

  struct ButtonTemplateCfg {
    Authored<ButtonColors> Color{"color", ButtonColors::BLUE};
    Template<Button> ButtonTemplate{"button"};
    Template<ButtonWithCost> ButtonWhitCostTemplate{"buttonWithCost", Field::MAY_MISS};
  };

  const ButtonTemplateCfg& TemplateFor(ButtonColors color) const;

 private:
  AuthoredRecords<ButtonTemplateCfg> _buttonTemplates{"_buttonTemplates"};
};

/// A price on a dialog's button, and whose balance it is set against.
struct PriceHolder {
  std::shared_ptr<const Money> Price;
  Ref<IBalanceSource> Balance;
};

struct DialogWindowButton {
  std::optional<std::string> Label;
  DialogButtonsConfig::ButtonColors ColorOfButton = DialogButtonsConfig::ButtonColors::BLUE;
  std::optional<PriceHolder> Price;
  /// Called before the dialog closes; a bound value tells it more: `{this, &Shop::HandleBuy, item}`.
  Callback<void(BaseWindow<>&)> ButtonCallback;
  /// Lets the hint guide point at the button.
  std::string GuideTargetId;
};

class BaseDialogWindowArgs : public BaseWindowArgs {
 public:
  std::string Title = "Default Title";
  std::string Description = "Default Description";
  /// The dialog shows copies of these.
  std::vector<Ref<SceneObject>> Content;
  std::vector<DialogWindowButton> Buttons;
  /// Also whether a press beside the dialog closes it.
  bool ShowCloseButton = true;
};

/// The part of a dialog that doesn't depend on its arguments' class.
class DialogContent {
 public:
  void Awake(Component& dialog, Button& closeButton, Callback<void()> closeHandler);
  void Show(BaseWindow<>& dialog, const BaseDialogWindowArgs& args, Button& closeButton);

  Authored<Text> TitleField{"_titleField"};
  Authored<Text> DescriptionField{"_descriptionField"};
  Authored<SceneObject> Content{"_content"};

 private:
  void AddButton(BaseWindow<>& dialog, const DialogWindowButton& entry);

  Authored<SceneObject> _buttonContent{"_buttonContent"};
  Authored<Button> _bgClickArea{"_bgClickArea"};
  Authored<DialogButtonsConfig> _buttonsConfig{"_buttonsConfig"};
};

/// A small window with a title, a description, further content and a row of buttons, each of which closes it.
template <class TArgs>
class BaseDialogWindow : public WindowWhitCloseButton<TArgs> {
  using Base = WindowWhitCloseButton<TArgs>;

 public:
  bool IsFullscreenWindow() const override { return false; }

  void Awake() override {
    _dialog.Awake(*this, this->CloseButton(), {this, &BaseDialogWindow::HandleCloseButton});
  }

 protected:
  using Base::OnShow;

  SceneObject& Content() const { return *_dialog.Content; }
  Text& DescriptionField() const { return *_dialog.DescriptionField; }

  void HandleCloseButton() override { Base::HandleCloseButton(); }
  void OnShow(TArgs& args) override {
    Base::OnShow(args);
    _dialog.Show(*this, args, this->CloseButton());
  }

 private:
  DialogContent _dialog;
};
