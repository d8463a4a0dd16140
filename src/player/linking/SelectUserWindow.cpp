#include "player/linking/SelectUserWindow.h"

#include "data/player/UserData.h"
#include "framework/app/IApp.h"
#include "framework/locale/GameLocalization.h"
#include "ui/windows/DialogWindow.h"
#include "ui/windows/PopupController.h"

using GameLocalization::GetValue;

COMPONENT(SelectUserWindow);
COMPONENT(ConfirmSelectedUserWindow);
COMPONENT(SelectUserProcessSuccessWindow);

void SelectUserWindow::OnShow(SelectUserWindowArgs& args) {
  ShowUsers(args.Controller->Model()->CurrentAdditionalUsers);
}

void SelectUserWindow::ShowUsers(const std::vector<Ref<UserData>>& users) {
  for (const auto& user : users) {
    const auto view = _accountLinkerUserViewTemplate.Make(_owner.Get());
    view->SetUser(user);
    view->OnSelectEvent += {this, &SelectUserWindow::HandleSelected};
  }
}

void SelectUserWindow::HandleSelected(const Ref<UserData>& user) {
  const auto controller = WindowArgs()->Controller;
  controller->Model()->CurrentSelectedUser = user;
  const auto args = Make<SelectUserWindowArgs>();
  args->Controller = controller;
  IApp::Instance().PopupController().Show<ConfirmSelectedUserWindow>(args);
}

void SelectUserWindow::OnClose() {
  IApp::Instance().PopupController().Close<ConfirmSelectedUserWindow>(WindowCloseReason::button);
}

void ConfirmSelectedUserWindow::OnShow(SelectUserWindowArgs& args) {
  WindowWhitCloseButton::OnShow(args);
  _userView->SetUser(args.Controller->Model()->CurrentSelectedUser);
  _userView->OnSelectEvent += {this, &ConfirmSelectedUserWindow::HandleSelected};
  const auto events = args.Controller->Events();
  Listen(events, &AccountLinkerEvents::StartRequestEvent, {this, &ConfirmSelectedUserWindow::SetBusy, true});
  Listen(events, &AccountLinkerEvents::StopRequestEvent, {this, &ConfirmSelectedUserWindow::SetBusy, false});
}

void ConfirmSelectedUserWindow::HandleSelected(const Ref<UserData>& user) {
  WindowArgs()->Controller->RequestSetResolvedUserId(user);
}

SelectUserProcessSuccessArgs::SelectUserProcessSuccessArgs(Ref<UserData> user) : User(std::move(user)) {
  Title = GetValue("ACCOUNT_LINKER/SELECT_USER_PROCESS_SUCCESS/WND_TITLE");
  Description = GetValue("ACCOUNT_LINKER/SELECT_USER_PROCESS_SUCCESS/WND_DESCRIPTION");
  Buttons = {{.Label = DialogWindow::OK_LABEL(), .ColorOfButton = DialogButtonsConfig::GREEN}};
}
SelectUserProcessSuccessArgs::~SelectUserProcessSuccessArgs() = default;

Ref<SelectUserProcessSuccessWindow> SelectUserProcessSuccessWindow::Show(const Ref<UserData>& user) {
  return IApp::Instance().PopupController().Show<SelectUserProcessSuccessWindow>(
      Make<SelectUserProcessSuccessArgs>(user));
}

void SelectUserProcessSuccessWindow::HandleContent() {
  BaseDialogWindow::HandleContent();
  _widget->SetUser(WindowArgs()->User);
}
