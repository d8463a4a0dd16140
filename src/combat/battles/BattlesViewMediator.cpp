/*
 * Fills the battles window and turns presses on its buttons into calls of the controller.
 * SetupView subscribes to the theme duel, the boss counter, the player's level and the account,
 * then runs the same handlers once for the first picture. The handlers go over the window's
 * buttons and pick those they concern by Type, so the template decides which ways to fight are
 * offered. Prices and locks are read anew from the managers and the model, and no copy is kept
 * here.
 */
#include "combat/battles/BattlesViewMediator.h"

#include <stdexcept>

#include "data/cost/Money.h"
#include "data/cost/Payer.h"
#include "data/player/UserData.h"
#include "data/rows/DicLiveEventsExt.h"
#include "framework/app/IApp.h"
#include "framework/app/IGame.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "protocol/DicLiveEvents.pb.h"
#include "session/accounts/AccountsModel.h"
#include "session/managers/AccountsManager.h"
#include "session/managers/BossManager.h"
#include "session/managers/ThemeDuelStateManager.h"
#include "session/user/UserManager.h"
#include "ui/toasts/ToastController.h"
#include "ui/windows/PopupController.h"

void BattlesViewMediator::SetupView(const Ref<BattlesWindow>& view) {
  using Mediator = BattlesViewMediator;
  const auto game = Model()->Game();
  Listen(game->Get<ThemeDuelStateManager>(), &ThemeDuelStateManager::CurrentThemeDuelChanged,
         {this, &Mediator::HandleThemeDuelChanged});
  Listen(game->Get<BossManager>(), &BossManager::NotificationCountChangedEvent,
         {this, &Mediator::HandleBossNotifications});
  Listen(Model()->User(), &UserData::OnUserLevelChangedEvent, {this, &Mediator::ValidateLocks});
  Listen(game->Get<AccountsManager>()->Events(), &AccountsEvents::AccountChangedEvent,
         {this, &Mediator::ShowPrices});
  for (const auto& button : view->Buttons()) {
    // One handler serves all the buttons, because each passes itself along with the event.
    Listen(button, &BattlesWndButton::OnClick, {this, &Mediator::BtnEventClickHandler});
  }
  // The subscriptions report changes only, so the present state is drawn by these four calls.
  ShowPrices();
  HandleThemeDuelChanged();
  HandleBossNotifications();
  ValidateLocks();
}

void BattlesViewMediator::ShowPrices() {
  for (const auto& button : View()->Buttons()) {
    ShowPrice(*button);
  }
}

// Asks the account for the cost that belongs to the button's kind. Kinds other than the two arena
// fights and the theme duel return early, and their plate stays as it was.
void BattlesViewMediator::ShowPrice(BattlesWndButton& button) {
  const auto game = Model()->Game();
  const auto account = game->Get<AccountsManager>()->Model()->BattleAccount;
  BattleAccount::Price price;
  switch (button.Type()) {
    case ItemButtonTypes::ArenaLevel:
      price = account->GetArenaLevelCost(*Model()->User());
      break;
    case ItemButtonTypes::ArenaPower:
      price = account->GetArenaEqualCost(*Model()->User());
      break;
    case ItemButtonTypes::ThemeDuel:
      price = account->GetThemeDuelCombatPrice(*game->Get<ThemeDuelStateManager>());
      break;
    default:
      return;
  }
  button.SetShowPrice(bool(price));
  // Price() is touched only when there is a price, since a template may lack that part.
  if (price) {
    button.Price().Init(Model()->Game()->Get<UserManager>()->Payer(), Money::FromResourceSet(*price));
  }
}

void BattlesViewMediator::HandleThemeDuelChanged() {
  const auto duel = Model()->Game()->Get<ThemeDuelStateManager>()->CurrentThemeDuel();
  for (const auto& button : View()->Buttons()) {
    // One stands in the other's place.
    if (button->Type() == ItemButtonTypes::Marshal) {
      button->GetObject().SetActive(!duel);
    } else if (button->Type() == ItemButtonTypes::ThemeDuel) {
      button->GetObject().SetActive(bool(duel));
      const auto themed = As<ThemeDuelBattlesWndButton>(button);
      // Title and image exist only on the derived button, so a ThemeDuel button of the plain class
      // is just switched on or off.
      if (duel && themed) {
        // The cost is worked out from the duel's state manager, so it is renewed together with the
        // image and the title.
        ShowPrice(*button);
        themed->ImageLoader().SetAssetId(ThemeDuelDicExt::GetBtnImgBattleListAssetId(*duel));
        themed->Title().SetText(ThemeDuelDicExt::GetTitle(*duel));
      }
    }
  }
}

void BattlesViewMediator::HandleBossNotifications() {
  for (const auto& button : View()->Buttons()) {
    if (button->Type() == ItemButtonTypes::Boss) {
      button->Counter().SetValue(Model()->Game()->Get<BossManager>()->NotificationCount());
    }
  }
}

void BattlesViewMediator::ValidateLocks() {
  for (const auto& button : View()->Buttons()) {
    // Starts at 0 for each button and stays 0 for an open one, whose level text is hidden anyway.
    uint32_t level = 0;
    const bool isLocked = Model()->IsLickedByRestrictions(button->UIElementId(), &level);
    button->SetLockEnabled(isLocked, level);
  }
}

void BattlesViewMediator::BtnEventClickHandler(BattlesWndButton& button) {
  // The lock is worked out again at the press instead of being read from the button's look, and
  // the same call gives the level for the toast.
  if (uint32_t level = 0; Model()->IsLickedByRestrictions(button.UIElementId(), &level)) {
    IApp::Instance().ToastController().Show(
        ToastTheme::Info, StringExt::Replacer(GameLocalization::GetValue("ACTIVITY_AVAIL_ON_LEVEL"),
                                              {{"level", std::to_string(level)}}));
    button.Refuse();
    return;
  }
  const auto controller = Controller();
  switch (button.Type()) {
    case ItemButtonTypes::ArenaLevel:
      HandleFightAsked(controller->TryRunArenaEqualLevel());
      break;
    case ItemButtonTypes::ArenaPower:
      HandleFightAsked(controller->TryRunArenaEqualPower());
      break;
    case ItemButtonTypes::TnmAdepts:
      controller->ShowArenaTournamentAdepts();
      break;
    case ItemButtonTypes::TnmGladiators:
      controller->ShowArenaTournamentGladiators();
      break;
    case ItemButtonTypes::Boss:
      controller->ShowBosses();
      break;
    case ItemButtonTypes::WorldAxis:
      controller->ShowWorldAxis();
      break;
    case ItemButtonTypes::Vortex:
      controller->ShowVortex();
      break;
    case ItemButtonTypes::Marshal:
      controller->ShowMarshals();
      break;
    case ItemButtonTypes::ThemeDuel:
      // It may have ended under the finger.
      if (Model()->Game()->Get<ThemeDuelStateManager>()->CurrentThemeDuel()) {
        controller->ShowThemeDuel();
      } else {
        controller->ShowMarshals();
      }
      break;
    default:
      // Unknown ends here, so a template without a kind shows itself at the first press that gets
      // past the lock.
      throw std::logic_error("A button of the battles window without a kind of fight");
  }
}

// The windows close only once a fight has started. After a refusal they stay, so the player can
// choose something else.
void BattlesViewMediator::HandleFightAsked(bool isStarted) {
  if (isStarted) {
    IApp::Instance().PopupController().CloseAll(WindowCloseReason::button);
  }
}
