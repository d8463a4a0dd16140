/*
 * Opens text dialogs by filling in arguments and handing them to the PopupController. The short
 * forms end in the Show that takes arguments, and an alert is a DialogWindow with preset arguments
 * rather than a window class of its own.
 */
#include "ui/windows/DialogWindow.h"

#include "framework/app/IApp.h"
#include "framework/locale/GameLocalization.h"
#include "ui/windows/PopupController.h"

Ref<DialogWindow> DialogWindow::Show(Ref<DialogWindowArgs> args) {
  return IApp::Instance().PopupController().Show<DialogWindow>(std::move(args));
}

Ref<DialogWindow> DialogWindow::Show(std::string title, std::string description,
                                     std::optional<std::string> label) {
  auto args = Make<DialogWindowArgs>();
  args->Title = std::move(title);
  args->Description = std::move(description);
  // An empty label counts as given; only a missing one becomes "OK".
  args->Buttons.push_back({.Label = label ? std::move(label) : OK_LABEL()});
  return Show(args);
}

std::string DialogWindow::YES_LABEL() { return GameLocalization::GetValue("YES"); }
std::string DialogWindow::NO_LABEL() { return GameLocalization::GetValue("NO"); }
std::string DialogWindow::OK_LABEL() { return GameLocalization::GetValue("OK"); }
std::string DialogWindow::CANCEL_LABEL() { return GameLocalization::GetValue("CANCEL"); }

// These are only starting values: a caller can still change the title or the buttons before
// passing the arguments to Alert::Show.
AlertArgs::AlertArgs() {
  Title = GameLocalization::GetValue("INFORMATION");
  ShowCloseButton = false;
  IsResourceBarInteractive = false;
  Buttons.push_back({.Label = DialogWindow::OK_LABEL()});
}

Ref<DialogWindow> Alert::Show(Ref<AlertArgs> args) {
  auto window = DialogWindow::Show(std::move(args));
  // Renamed after the window is shown, so its OnShow and the listeners of the opened event still
  // see the old name.
  window->GetObject().SetName("Alert " + window->GetObject().Name());
  return window;
}

COMPONENT(DialogWindow);
