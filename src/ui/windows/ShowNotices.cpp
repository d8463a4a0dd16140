/*
 * Lets PlayerNotices show toasts and dialogs without knowing the UI classes. At start-up it stores
 * two functions there; one forwards to the ToastController, the other turns a DialogNotice into
 * window arguments and returns a callback that closes the dialog.
 */
#include "framework/app/IApp.h"
#include "net/PlayerNotices.h"
#include "ui/toasts/ToastController.h"
#include "ui/windows/DialogWindow.h"

namespace {

void ShowToast(ToastTheme theme, const std::string& text) {
  IApp::Instance().ToastController().Show(theme, text);
}

Callback<void()> ShowDialog(const DialogNotice& notice) {
  const auto args = Make<DialogWindowArgs>();
  args->Title = notice.Title;
  args->Description = notice.Description;
  args->ShowCloseButton = notice.ShowCloseButton;
  // Nobody gets past it by way of the purse either.
  args->IsResourceBarInteractive = notice.ShowCloseButton;
  args->Layer = notice.IsSystem ? LayerId::System : LayerId::Default;
  for (const NoticeButton& button : notice.Buttons) {
    DialogWindowButton entry;
    entry.Label = button.Label;
    // Copies the action, since the button can be pressed after the notice passed by reference is
    // gone.
    entry.ButtonCallback = [action = button.Action](BaseWindow<>&) { action(); };
    if (button.Price) {
      entry.Price = *button.Price;
    }
    args->Buttons.push_back(std::move(entry));
  }
  const auto window = DialogWindow::Show(args);
  window->onClose += notice.Closed;
  // The callback holds a reference to the window, so the window object lives at least as long as
  // the caller keeps it.
  return [window] { window->Close(WindowCloseReason::unknown); };
}

/// The folders below have only this way to speak to the player.
const bool ARE_SHOWN = [] {
  // Runs while this file's globals are initialised, so nobody has to call it. In a static library
  // the linker must be made to keep this object file, as nothing refers to it by name.
  PlayerNotices::Get().ShowToast = ShowToast;
  PlayerNotices::Get().ShowDialog = ShowDialog;
  return true;
}();

}  // namespace
