#include "engine/scene/World.h"
#include "framework/app/IApp.h"
#include "net/PlayerNotices.h"
#include "ui/toasts/ToastController.h"
#include "ui/windows/DialogWindow.h"

// How the folders below speak to the player: by the toasts and dialogs of the application canvas.

namespace {

/// Closes the dialog, also after it was closed by the player.
class DialogEnd final : public Object {
 public:
  explicit DialogEnd(Ref<DialogWindow> dialog) : _dialog(std::move(dialog)) {}
  void Close() { _dialog->Close(WindowCloseReason::unknown); }

 private:
  const Ref<DialogWindow> _dialog;
};

Callback<void()> ShowDialog(const DialogNotice& notice) {
  auto args = Make<DialogWindowArgs>();
  args->Title = notice.Title;
  args->Description = notice.Description;
  args->ShowCloseButton = notice.ShowCloseButton;
  args->Layer = notice.IsSystem ? LayerId::System : LayerId::Default;
  for (const NoticeButton& button : notice.Buttons) {
    args->Buttons.push_back(
        {.Label = button.Label, .ButtonCallback = [action = button.Action](BaseWindow<>&) { action(); }});
  }
  auto dialog = DialogWindow::Show(std::move(args));
  dialog->onClose += notice.Closed;
  return {Make<DialogEnd>(std::move(dialog)), &DialogEnd::Close};
}

const bool IS_SPEAKING = [] {
  PlayerNotices& notices = PlayerNotices::Get();
  notices.ShowToast = [](ToastTheme theme, const std::string& text) {
    IApp::Instance().ToastController().Show(theme, text);
  };
  notices.ShowDialog = ShowDialog;
  return true;
}();

}  // namespace
