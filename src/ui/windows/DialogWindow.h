#pragma once

#include "ui/windows/BaseDialogWindow.h"

class DialogWindowArgs : public BaseDialogWindowArgs {};

/// The dialog for everything: `DialogWindow::Show(title, description)`, or with arguments that list its
/// buttons.
class DialogWindow final : public BaseDialogWindow<DialogWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/DialogWindow";

  static Ref<DialogWindow> Show(Ref<DialogWindowArgs> args);
  /// With one blue button, "OK" if no label is given.
  static Ref<DialogWindow> Show(std::string title, std::string description,
                                std::optional<std::string> label = {});

  // In the player's language.
  static std::string YES_LABEL();
  static std::string NO_LABEL();
  static std::string OK_LABEL();
  static std::string CANCEL_LABEL();
};

class AlertArgs final : public DialogWindowArgs {
 public:
  /// Titled "Information", with an OK button and no other way out.
  AlertArgs();
};

/// A message that the player has to confirm.
namespace Alert {
Ref<DialogWindow> Show(Ref<AlertArgs> args);
}
