#pragma once

#include "engine/scene/AuthoredRecords.h"
#include "engine/ui/Text.h"
#include "ui/windows/ClosableBaseWindow.h"

class ButtonWithCost;
class Money;
class Payer;
struct DialogWindowButton;

/// Makes a dialog's buttons, from one template for each colour.
class DialogButtonsConfig final : public Component {
 public:
  enum class ButtonColors { BLUE = 1, RED = 2, GREEN = 3 };
  using enum ButtonColors;

  /// As the last one below `parent`. It closes the dialog once its own callback has run.
  void MakeButton(const DialogWindowButton& entry, BaseWindow<>& dialog, SceneObject& parent) const;

 private:
  struct ButtonTemplateCfg {
    Authored<ButtonColors> Color{"color", ButtonColors::BLUE};
    Template<Button> ButtonTemplate{"button"};
    Template<ButtonWithCost> ButtonWhitCostTemplate{"buttonWithCost", Field::MAY_MISS};
  };

  AuthoredRecords<ButtonTemplateCfg> _buttonTemplates{"_buttonTemplates"};
};

/// A price on a dialog's button, and who pays it.
struct PriceHolder {
  std::shared_ptr<const Money> Price;
  Ref<Payer> By;
};

struct DialogWindowButton {
  std::optional<std::string> Label;
  DialogButtonsConfig::ButtonColors ColorOfButton = DialogButtonsConfig::BLUE;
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

/// A small window with a title, a description, further content and a row of buttons, each of which closes it.
/// Its template is a `Dialog`; what stands in that is its content.
///
/// Derived classes fill their own content in `HandleContent`.
template <class TArgs>
class BaseDialogWindow : public WindowWhitCloseButton<TArgs> {
  using Base = WindowWhitCloseButton<TArgs>;

 public:
  bool IsFullscreenWindow() const override { return false; }
  /// One that gives the player no way out is the last word until code closes it.
  bool CheckForClose() override {
    const TArgs& args = *this->WindowArgs();
    return args.ShowCloseButton || !args.Buttons.empty();
  }

  void Awake() override {
    ShowWayOut(false);
    _bgClickArea->ClickedEvent += {this, &BaseDialogWindow::HandleCloseButton};
  }

 protected:
  using Base::OnShow;

  SceneObject& Content() const { return *_content; }
  Text& DescriptionField() const { return *_descriptionField; }

  // Called in this order when the dialog opens; later they show what has changed in its arguments. Who
  // overrides them calls them too.

  virtual void HandleTitle() { _titleField->SetText(this->WindowArgs()->Title); }
  virtual void HandleDescription() {
    const std::string& description = this->WindowArgs()->Description;
    _descriptionField->SetText(description);
    _descriptionField->GetObject().SetActive(!description.empty());
  }
  virtual void HandleContent() {
    for (const auto& content : this->WindowArgs()->Content) {
      content->Copy(_content.Get())->SetActive(true);
    }
  }

  void OnShow(TArgs& args) override {
    Base::OnShow(args);
    ShowWayOut(args.ShowCloseButton);
    HandleTitle();
    HandleDescription();
    HandleContent();
    for (const DialogWindowButton& button : args.Buttons) {
      _buttonsConfig->MakeButton(button, *this, *_buttonContent);
    }
  }

 private:
  void ShowWayOut(bool isShown) {
    this->CloseButton().GetObject().SetActive(isShown);
    _bgClickArea->GetObject().SetActive(isShown);
  }

  Authored<Text> _titleField{"_titleField"};
  Authored<Text> _descriptionField{"_descriptionField"};
  Authored<SceneObject> _content{"_content"};
  Authored<SceneObject> _buttonContent{"_buttonContent"};
  Authored<Button> _bgClickArea{"_bgClickArea"};
  Authored<DialogButtonsConfig> _buttonsConfig{"_buttonsConfig"};
};
