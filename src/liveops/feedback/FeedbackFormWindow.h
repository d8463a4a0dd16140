#pragma once

#include "framework/AbstractViewMediator.h"
#include "liveops/feedback/FeedbackFormController.h"
#include "ui/windows/ClosableBaseWindow.h"

class DialogWindow;
class DropDown;
class Text;
class TextField;

/// A row of the form, which some sources do without.
class FeedbackFormField final : public Component {
 public:
  FormFields Field() const { return static_cast<FormFields>(_formField.Get()); }

 private:
  Authored<uint32_t> _formField{"_formField", 0};
};

/// The form, in its own window or in the menu.
class FeedbackFormView final : public Component {
 public:
  TextField& UserNameField() const { return *_userNameField; }
  TextField& EmailField() const { return *_emailField; }
  TextField& MessageField() const { return *_messageField; }
  Text& MessagePrompt() const { return *_messagePrompt; }
  Button& SubmitButton() const { return *_submitButton; }
  DropDown& ThemeDropdown() const { return *_themeDropdown; }

 private:
  Authored<TextField> _userNameField{"_userNameField"};
  Authored<TextField> _emailField{"_emailField"};
  Authored<TextField> _messageField{"_messageField"};
  Authored<Text> _messagePrompt{"_messagePrompt"};
  Authored<Button> _submitButton{"_submitButton"};
  Authored<DropDown> _themeDropdown{"_themeDropdown"};
};

class FeedbackFormViewMediator final
    : public AbstractCozyViewMediator<FeedbackFormModel, FeedbackFormEvents, FeedbackFormController,
                                      FeedbackFormView> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

  /// Calls back once the player doesn't mind that his letter gets lost; at once if there is none.
  void AskToClose(Callback<void()> close);

 private:
  void SetupView(const Ref<FeedbackFormView>& view) override;
  void ResetView(const Ref<FeedbackFormView>& view) override;
  void HandleThemeChanged(int index);
  void HandleSubmit();
  void ShowProgress();
  void CloseProgress();
  void ClearMessage();

  Ref<DialogWindow> _progress;
};

class FeedbackFormWindowArgs final : public BaseWindowArgs {
 public:
  FeedbackFormWindowArgs(Ref<FeedbackFormSource> source, Ref<UserData> user, Themes theme);
  ~FeedbackFormWindowArgs() override;

  const Ref<FeedbackFormSource> Source;
  const Ref<UserData> User;
  const Themes Theme;
};

/// A letter to the support.
class FeedbackFormWindow final : public ClosableBaseWindow<FeedbackFormWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/FeedbackForm/FeedbackFormWindow";

  /// Says so if nobody can be written to. The player may be none.
  static void Open(const Ref<FeedbackFormSource>& source, Ref<UserData> user = {},
                   Themes theme = UNKNOWN_THEME);

 private:
  void OnShow(FeedbackFormWindowArgs& args) override;
  void HandleCloseButton() override;
  void HandleBackButton() override;
  void CloseAll() { ClosableBaseWindow::HandleCloseButton(); }
  void CloseThis() { ClosableBaseWindow::HandleBackButton(); }

  Authored<FeedbackFormView> _view{"_view"};
  Ref<FeedbackFormViewMediator> _mediator;
};
