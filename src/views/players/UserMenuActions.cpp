/*
 * Offers three actions in a player's menu: to open his window, to visit his isle and to send him a
 * gift. Each class names its row of static data, tells in Validate whether it applies to the
 * player, and does its work in Handle through a manager. The classes are reached only through
 * UserMenu, which the array at the end adds them to.
 */
#include "data/player/UserData.h"
#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "protocol/DicInterface.pb.h"
#include "session/isles/WorldModel.h"
#include "session/managers/GameFeatureRouterManager.h"
#include "session/managers/WorldManager.h"
#include "session/user/UserManager.h"
#include "ui/windows/PopupController.h"
#include "views/players/UserMenu.h"

using protocol::dic::UserMenuActionDic;

namespace {

// Managers are looked up at each use, since the actions are registered during static
// initialisation and have nothing to keep them in.
template <class Manager>
Ref<Manager> Get() {
  return Game::Instance()->Get<Manager>();
}

class ProfileUserContextMenuElement final : public AbstractUserContextMenuElement {
  UserMenuActionDic::Actions ActionId() const override { return UserMenuActionDic::INFO; }
  bool Validate(const UserMenuContext& context) const override { return bool(context.User); }
  void Handle(const UserMenuContext& context) override {
    Get<GameFeatureRouterManager>()->ShowUserWindow(context.User);
  }
};

class VisitIsleUserContextMenuElement final : public AbstractUserContextMenuElement {
  UserMenuActionDic::Actions ActionId() const override { return UserMenuActionDic::VISIT_TO; }
  bool Validate(const UserMenuContext& context) const override {
    const auto world = Get<WorldManager>()->Model();
    const auto isle = world ? world->CurrentUserIsle() : Ref<world::UserIsle>();
    // Without a current isle the visit is offered for anybody. With one, it is offered for a
    // player other than whoever plays, and not for the owner of the isle shown, whose user id is
    // the isle's id: on isle 7 player 7 is left out and player 8 is offered.
    return !isle || (context.User != Get<UserManager>()->User() && isle->Id() != context.User->UserId());
  }
  void Handle(const UserMenuContext& context) override {
    Get<WorldManager>()->GoToUserIsleById(context.User->UserId());
    // The visit starts from a menu that may stand over open windows, so they are closed as well.
    IApp::Instance().PopupController().CloseAllForce();
  }
};

class SendGiftContextMenuElement final : public AbstractUserContextMenuElement {
  UserMenuActionDic::Actions ActionId() const override { return UserMenuActionDic::SENT_GIFT; }
  bool Validate(const UserMenuContext& context) const override {
    // Compared by id, so whoever plays is left out even if the context holds another object with
    // his data.
    return context.User->UserId() != Get<UserManager>()->User()->UserId();
  }
  void Handle(const UserMenuContext& context) override {
    Get<GameFeatureRouterManager>()->ShowGifts(context.User);
  }
};

// Initialising the array is what registers the actions. An entry is false if its place was already
// taken.
const bool ARE_KNOWN[] = {
    UserMenu::Add<ProfileUserContextMenuElement>(UserMenuPlace::Profile),
    UserMenu::Add<VisitIsleUserContextMenuElement>(UserMenuPlace::VisitIsle),
    UserMenu::Add<SendGiftContextMenuElement>(UserMenuPlace::SendGift),
};

}  // namespace
