/*
 * Gives account linking its messages and its window. The tracker turns sign-in events into a
 * waiting message and a toast on the outcome, while the linker opens the window for choosing a
 * user and closes it when one was set. Both remember what they have put up, so hiding or closing
 * twice does nothing. Dispose takes down the tracker and the window before the base class.
 */
#include "player/linking/AccountLinker.h"

#include "data/player/UserData.h"
#include "framework/app/IApp.h"
#include "framework/locale/GameLocalization.h"
#include "player/linking/SelectUserWindow.h"
#include "ui/canvas/ConfirmationMessage.h"
#include "ui/toasts/ToastController.h"
#include "ui/windows/PopupController.h"

namespace {

void Toast(ToastTheme theme, const char* key) {
  IApp::Instance().ToastController().Show(theme, GameLocalization::GetValue(key));
}

}  // namespace

/// Tells the player that he is being signed in, and how it went.
class SigninTracker final : public Object {
 public:
  explicit SigninTracker(const Ref<AccountLinkerEvents>& events) {
    using Events = AccountLinkerEvents;
    _subscriptions.Listen(events, &Events::SigninTargetProviderStartedEvent, {this, &SigninTracker::Show});
    _subscriptions.Listen(events, &Events::SigninTargetProviderFailedEvent,
                          {this, &SigninTracker::ShowFailed});
    _subscriptions.Listen(events, &Events::SigninTargetProviderSuccessEvent,
                          {this, &SigninTracker::ShowSuccess});
  }
  void Dispose() override {
    // Listeners go first, so no event can bring the message up again after Hide.
    _subscriptions.Clear();
    Hide();
  }

 private:
  static constexpr float DURATION = 5;

  void Show() {
    _isShown = true;
    IApp::Instance().ConfirmationMessageController().Show(GameLocalization::GetValue("AUTH/WAIT_FOR_SIGN_IN"),
                                                          DURATION);
  }
  void ShowFailed() {
    Hide();
    Toast(ToastTheme::Error, "ACCOUNT_LINKER/SIGN_IN_FAILED");
  }
  void ShowSuccess() {
    Hide();
    Toast(ToastTheme::Info, "ACCOUNT_LINKER/SIGN_IN_TO_TARGET_PROVIDER_SUCCESS");
  }
  void Hide() {
    // The message controller belongs to the whole app, so it is told to hide only what was shown
    // from here. A failure or success without a start before it gives just the toast.
    if (std::exchange(_isShown, false)) {
      IApp::Instance().ConfirmationMessageController().Hide();
    }
  }

  Subscriptions _subscriptions;
  bool _isShown = false;
};

void AccountLinker::OnMade() {
  AccountLinkerController::OnMade();
  _signinTracker = Make<SigninTracker>(Events());
}

void AccountLinker::HandleRun() {
  AccountLinkerController::HandleRun();
  Listen(Events(), &AccountLinkerEvents::StartResolveAdditionalUsersEvent,
         {this, &AccountLinker::ShowSelectUserWindow});
  Listen(Events(), &AccountLinkerEvents::SetUserSuccessEvent, {this, &AccountLinker::CloseSelectUserWindow});
}

void AccountLinker::ShowSelectUserWindow() {
  // Closes an earlier window even if the new list turns out too short, since its choice is out of
  // date.
  CloseSelectUserWindow();
  // With no user or a single one there is nothing to choose, and a toast says so.
  if (Model()->CurrentAdditionalUsers.size() < 2) {
    Toast(ToastTheme::Info, "ACCOUNT_LINKER/NO_USER_TO_SELECT");
    return;
  }
  const auto args = Make<SelectUserWindowArgs>();
  args->Controller = this;
  _selectUserWindow = IApp::Instance().PopupController().Show<SelectUserWindow>(args);
}

void AccountLinker::CloseSelectUserWindow() {
  // Emptied before Close, so a call that comes back here during closing finds nothing left to
  // close.
  if (const auto window = std::exchange(_selectUserWindow, {})) {
    window->Close(WindowCloseReason::button);
  }
}

void AccountLinker::Dispose() {
  if (const auto tracker = std::exchange(_signinTracker, {})) {
    tracker->Dispose();
  }
  // The window was given this linker as its controller, so it is closed while the base class is
  // still intact.
  CloseSelectUserWindow();
  AccountLinkerController::Dispose();
}
