/*
 * Connects the main screen's buttons to the windows and journeys they open, and keeps the screen
 * in step with the controller's events. `SetupView` does all the wiring and then sets the first
 * state by hand. After that, clicks go to popups or session managers, while events decide which
 * elements and travel buttons are visible and when the window for a new level opens.
 */
#include "player/screen/UserInterfaceViewMediator.h"

#include "app/signin/PlatformSigninManager.h"
#include "data/clans/ClanData.h"
#include "data/player/UserData.h"
#include "framework/app/IApp.h"
#include "framework/Debug.h"
#include "items/shop/TradeAndCraftWindows.h"
#include "player/level/UserGotNewLevelWindow.h"
#include "player/menu/MenuWindow.h"
#include "protocol/ConstsRecords.pb.h"
#include "session/isles/WorldModel.h"
#include "session/managers/ClansManager.h"
#include "session/managers/DiscountsManager.h"
#include "session/managers/InventoryManager.h"
#include "session/managers/SmallGamesManager.h"
#include "session/managers/WorldManager.h"
#include "ui/windows/PopupController.h"

void UserInterfaceViewMediator::SetupView(const Ref<UserInterfaceView>& view) {
  using Mediator = UserInterfaceViewMediator;
  const auto& buttons = view->UserInterfaceButtonsView();
  Listen(buttons.MenuButton(), &IndexButtonBasic::ClickEvent, {this, &Mediator::ShowMenu});
  Listen(buttons.ClanButton(), &IndexButtonBasic::ClickEvent, {this, &Mediator::ShowClan});
  Listen(buttons.ChestButton(), &IndexButtonBasic::ClickEvent, {this, &Mediator::ShowChest});
  Listen(buttons.TradeButton(), &IndexButtonBasic::ClickEvent, {this, &Mediator::ShowTrade});
  Listen(buttons.CraftButton(), &IndexButtonBasic::ClickEvent, {this, &Mediator::ShowCraft});
  Listen(buttons.BonusesButton(), &IndexButtonBasic::ClickEvent, {this, &Mediator::ShowBonuses});
  const auto& ways = view->WorldIndexButtonsView();
  Listen(ways.HomeButton(), &Button::ClickedEvent, {this, &Mediator::GoHome});
  Listen(ways.ZigguratButton(), &Button::ClickedEvent, {this, &Mediator::GoToZiggurat});

  Listen(Events(), &UserInterfaceEvents::SetActiveEvent, {this, &Mediator::SetActive});
  Listen(Events(), &UserInterfaceEvents::UserTriggerChangedEvent, {this, &Mediator::ValidateElements});
  Listen(Events(), &UserInterfaceEvents::WorldMovementChangedEvent,
         {this, &Mediator::ValidateMovementButtons});
  Listen(Events(), &UserInterfaceEvents::NotifyUserGotNewLevelEvent,
         {this, &Mediator::ShowUserGotNewLevelWindow});

  const auto& game = Model()->Game();
  game->Get<DiscountsManager>()->Handle(Ref<IDiscountTarget>(&buttons.ChestButton()));
  // The events report only changes, so the present state is read once here and in the two calls
  // below. The screen is active when no window fills it, the same rule the controller applies
  // later.
  SetActive(game->Application().PopupController().GetVisibleFullscreenWindowsCount() == 0);
  ValidateElements();
  ValidateMovementButtons();
}

void UserInterfaceViewMediator::ShowMenu() {
  const auto& app = Model()->Game()->Application();
  // Decides only which tab is open first: the settings if the target sign-in is in use, otherwise
  // the one for saving progress.
  const bool isSafe = app.Get<PlatformSigninManager>()->IsTargetSignin();
  app.PopupController().Show<MenuWindow>(
      Make<MenuWindowArgs>(isSafe ? SelectedTab::menu_settings : SelectedTab::save_progress));
}
void UserInterfaceViewMediator::ShowClan() { Model()->Game()->Get<ClansManager>()->ShowClanOfficeWindow(); }
void UserInterfaceViewMediator::ShowChest() { Model()->Game()->Get<InventoryManager>()->ShowChestWindow(); }
void UserInterfaceViewMediator::ShowTrade() {
  Model()->Game()->Application().PopupController().Show<TradeOptionsWindow>(Make<BaseWindowArgs>());
}
void UserInterfaceViewMediator::ShowCraft() {
  Model()->Game()->Application().PopupController().Show<CraftOptionsWindow>(Make<BaseWindowArgs>());
}
void UserInterfaceViewMediator::ShowBonuses() {
  Model()->Game()->Get<SmallGamesManager>()->ShowDailyRewardsWindow();
}

void UserInterfaceViewMediator::GoHome() { Model()->Game()->Get<WorldManager>()->GoHome(); }

void UserInterfaceViewMediator::GoToZiggurat() {
  const auto user = Model()->User();
  // The clan may be gone although the button was still showing, because the buttons are only
  // refreshed by `ValidateMovementButtons`; the id is therefore read only after this test.
  if (user->ClanData) {
    Model()->Game()->Get<WorldManager>()->GoToClanIsleById(user->ClanData->ClanId());
  } else {
    Debug::Log("User {0} not Clan", user->UserId());
  }
}

// Decides anew which ways are open from the world's present state, so it can be called at any time
// and in any order. During a flight on the world level both buttons are hidden.
void UserInterfaceViewMediator::ValidateMovementButtons() {
  using namespace protocol::consts;
  const auto& world = *Model()->Game()->Get<WorldManager>()->Model();
  const auto& ways = View()->WorldIndexButtonsView();
  const auto clan = Model()->User()->ClanData;
  const auto location = world.CurrentLocationType();
  // On a clan isle the way to the own clan is offered only if the isle belongs to another one: for
  // a member of clan 7 it shows at location 9 but not at 7. `CurrentIsle()` is tested before the
  // location's id is compared. On the colossus isle no such comparison is needed, and on other
  // kinds of isle the result is false.
  const bool isAway = location == COLOSSUS_ISLE || (location == CLAN_ISLE && clan && world.CurrentIsle() &&
                                                    world.GetCurrentLocationId() != clan->ClanId());
  ways.HomeButton().GetObject().SetActive(!world.IsAtHome() && !world.IsMovingOnWorldLevel);
  // The clan is tested again because the colossus isle counts as away even for a player without
  // one.
  ways.ZigguratButton().GetObject().SetActive(clan && isAway && !world.IsMovingOnWorldLevel);
}

void UserInterfaceViewMediator::ShowUserGotNewLevelWindow() {
  // The window is handed the controller, since that is where `GetUserLevelReward` can be called.
  const auto args = Make<UserGotNewLevelWindowArgs>(Controller());
  Model()->Game()->Application().PopupController().Show<UserGotNewLevelWindow>(args);
}
