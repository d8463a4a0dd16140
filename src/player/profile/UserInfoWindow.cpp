/*
 * Builds the model, events, controller and mediator of one profile, where later ones take the
 * earlier ones, and closes the edit window when the profile closes.
 */
#include "player/profile/UserInfoWindow.h"

#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "player/profile/UserInfoEditWindow.h"
#include "player/profile/UserInfoViewMediator.h"
#include "session/user/UserManager.h"
#include "ui/windows/PopupController.h"

COMPONENT(UserInfoWindow);

UserInfoWindow::UserInfoWindow() = default;
UserInfoWindow::~UserInfoWindow() = default;

void UserInfoWindow::OnShow(UserInfoWindowArgs& args) {
  ClosableBaseWindow::OnShow(args);
  const auto game = Game::Instance();
  const auto model = Make<UserInfoModel>(args.User, game->Get<UserManager>()->Model(), game);
  const auto events = Make<UserInfoEvents>();
  _controller = Own(Make<UserInfoController>(model, events));
  Own(Make<UserInfoViewMediator>(_userInfoView, model, events, _controller));
  onClose += {this, &UserInfoWindow::CloseEditing};
  // Runs after the mediator is made, which would otherwise miss any events raised by it.
  _controller->Run();
  if (args.IsForEditing) {
    Edit();
  }
}

void UserInfoWindow::Edit() {
  if (!_controller->Model()->IsGuest()) {
    // Raises the button's own event, so this takes the same path as a press, through the
    // mediator's HandleEdit.
    _userInfoView->EditButton().ClickedEvent();
  }
}

void UserInfoWindow::CloseEditing() {
  IApp::Instance().PopupController().Close<UserInfoEditWindow>(WindowCloseReason::outside);
}
