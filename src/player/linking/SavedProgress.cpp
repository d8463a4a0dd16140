#include "player/linking/SavedProgress.h"

#include "data/player/UserData.h"
#include "engine/Engine.h"
#include "engine/scene/Templates.h"
#include "engine/ui/Button.h"
#include "framework/app/Game.h"
#include "framework/app/GameManagers.h"
#include "framework/app/IApp.h"
#include "framework/locale/GameLocalization.h"
#include "net/errors/FeatureCalls.h"
#include "player/linking/AccountNews.h"
#include "player/linking/SelectUserWindow.h"
#include "player/menu/MenuWindow.h"
#include "player/screen/UserInterfaceView.h"
#include "session/isles/WorldEngineEvents.h"
#include "session/managers/WorldManager.h"
#include "session/user/UserManager.h"
#include "ui/toasts/ToastController.h"
#include "ui/windows/DialogWindow.h"
#include "ui/windows/PopupController.h"

using GameLocalization::GetValue;

namespace {

const bool ARE_DONE[] = {
    GameManagers::Add<ProgressSaverManager, SavedProgress>("ProgressSaverManager"),
    bool(FeatureCalls::Get().ShowAccountLinkDialog =
             [] {
               if (const auto manager = ::Game::Find<ProgressSaverManager>()) {
                 manager->ShowAccountLinkDialogWindow();
               }
             }),
};

/// From the arrival to the welcome.
constexpr float NEWS_DELAY = 1;

}  // namespace

AccountNews& AccountNews::Get() { return Engine::Get().Single<AccountNews>(); }
void AccountNews::Expect(Kind what, uint64_t userId) {
  What = what;
  UserId = userId;
}

void SavedProgress::Start() {
  const auto user = Game()->Get<UserManager>()->User();
  _accountLinker = Make<AccountLinker>(Make<AccountLinkerModel>(Game(), user), Make<AccountLinkerEvents>());
  _controller = Make<ProgressSaverController>(Make<ProgressSaverModel>(Game(), user),
                                              Make<ProgressSaverEvents>(), _accountLinker);
  Listen(_controller->Events(), &ProgressSaverEvents::ProgressSavedSuccessEvent,
         {this, &SavedProgress::ValidateButton});
  _accountLinker->Run();
  _controller->Run();
  TellNews();
  ReportReady();
}

void SavedProgress::End() {
  _newsDelay.Kill();
  if (const auto popups = Game()->Get<PopupScheduleManager>(); popups && _news) {
    popups->UnScheduleOpenWindow(_news);
  }
  if (const auto controller = std::exchange(_controller, {})) {
    controller->End();
  }
  if (const auto linker = std::exchange(_accountLinker, {})) {
    linker->End();
  }
  _button = nullptr;
}

// The main screen

void SavedProgress::SetView(const Ref<UserInterfaceView>& view) {
  _button = nullptr;
  if (view && _controller) {
    _button = view->UserInterfaceButtonsView().GetOrCreateSaveProgressButton(
        *Templates::Get().FindObject(ASSET_RESOURCE_PATH));
    _button->ClickedEvent -= &SavedProgress::ShowProgressSaverWindow;
    _button->ClickedEvent += &SavedProgress::ShowProgressSaverWindow;
    ValidateButton();
  }
}

void SavedProgress::ValidateButton() {
  if (_button) {
    _button->GetObject().SetActive(!Game()->Get<UserManager>()->User()->IsSigninConfirmed());
  }
}

void SavedProgress::ShowProgressSaverWindow() {
  IApp::Instance().PopupController().Show<MenuWindow>(Make<MenuWindowArgs>(SelectedTab::save_progress));
}

void SavedProgress::ShowAccountLinkDialogWindow() {
  const auto args = Make<DialogWindowArgs>();
  args->Title = GetValue("INFORMATION");
  args->Description = GetValue("BANK/BILLING_NA_SIGNIN_NO_CONFIRMED");
  // The first letter of this key is a Cyrillic one.
  args->Buttons = {
      {.Label = GetValue("СONFIRM"), .ButtonCallback = [](BaseWindow<>&) { ShowProgressSaverWindow(); }},
      {.Label = DialogWindow::CANCEL_LABEL()}};
  DialogWindow::Show(args);
}

// What the game before has left to tell

void SavedProgress::TellNews() {
  if (AccountNews::Get().What == AccountNews::Kind::NONE) {
    return;
  }
  _news = Make<PopupScheduleManager::Args>(PopupScheduleManager::FORCE_RUN |
                                           PopupScheduleManager::WORLD_MOVEMENT |
                                           PopupScheduleManager::POPUP_COUNT_CHANGED);
  _news->RepeatTimes = 1;
  _news->OpenAction = [this] { ShowNews(); };
  Game()->Get<PopupScheduleManager>()->ScheduleOpenWindow(_news, {});
  Listen(Game()->Get<WorldManager>()->WorldEngineEvents(), &world::WorldEngineEvents::MoveCompleteEvent,
         {this, &SavedProgress::HandleArrived});
}

void SavedProgress::HandleArrived() {
  if (AccountNews::Get().What != AccountNews::Kind::NONE) {
    _newsDelay.Kill();
    _newsDelay = DelayedCall(NEWS_DELAY, {this, &SavedProgress::OpenNews}).RealTime();
  }
}

void SavedProgress::OpenNews() {
  if (Game()->IsInit()) {
    Game()->Get<PopupScheduleManager>()->OpenNextAvaliableWindow(PopupScheduleManager::FORCE_RUN);
  } else {
    // It would lie over the loading screen.
    HandleArrived();
  }
}

void SavedProgress::ShowNews() const {
  const auto news = std::exchange(AccountNews::Get().What, AccountNews::Kind::NONE);
  const auto user = Game()->Get<UserManager>()->User();
  if (AccountNews::Get().UserId != user->UserId()) {
    return;
  }
  if (news == AccountNews::Kind::MOVED) {
    SelectUserProcessSuccessWindow::Show(user);
  } else if (news == AccountNews::Kind::SIGNED_IN) {
    IApp::Instance().ToastController().Show(ToastTheme::Info,
                                            GetValue("ACCOUNT_LINKER/SIGN_IN_TO_TARGET_PROVIDER_SUCCESS"));
  }
}
