/*
 * Chooses the window for an isle's monster and runs the one for a single monster. The registered
 * opener picks between the two windows; here the mediator fills the panel from the isle's model
 * and fills it again when the monster or the account changes. Attack and kick go to WorldManager,
 * which acts on the current isle, so the window closes once that is another one. The horde's
 * window shares the helpers for kicking, for the message and for closing.
 */
#include "world/monsters/IsleMonsterInfoWindow2.h"

#include <fmt/format.h>

#include "data/cost/Money.h"
#include "data/cost/Payer.h"
#include "data/monsters/MonsterData.h"
#include "data/rows/DicPlayerExt.h"
#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "framework/app/IGame.h"
#include "framework/locale/GameLocalization.h"
#include "protocol/DicAssets.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "session/accounts/AccountsModel.h"
#include "session/audio/IGameAudio.h"
#include "session/isles/IsleOpeners.h"
#include "session/isles/WorldControllerEvents.h"
#include "session/isles/WorldModel.h"
#include "session/managers/AccountsManager.h"
#include "session/managers/AudioManager.h"
#include "session/managers/WorldManager.h"
#include "session/user/UserManager.h"
#include "ui/windows/DialogWindow.h"
#include "ui/windows/PopupController.h"
#include "world/monsters/IsleMonsterInfoWindow.h"

using GameLocalization::GetValue;

COMPONENT(world::MonsterInfoView2);
COMPONENT(world::IsleMonsterInfoWindow2);

namespace world {

namespace {

// The constant exists for its initializer, which registers the opener before any isle is pressed.
// A horde without a monster in place gets the plain window, because the horde's window reads the
// monster's id as soon as it is set up.
const bool IS_KNOWN = IsleOpeners::Add(ISLE_MONSTER, [](const Ref<UserIsle>& isle) {
  auto& popups = IApp::Instance().PopupController();
  const auto args = Make<AttackMonsterWindowArgs>(isle);
  const auto monster = isle->Model()->Monster();
  if (isle->Model()->IsHorde() && monster && monster->HasMonster()) {
    popups.Show<IsleMonsterInfoWindow>(args);
  } else {
    popups.Show<IsleMonsterInfoWindow2>(args);
  }
});

// Without a price the button keeps the one it had.
void InitPrice(const ButtonWithCost& button, const Ref<Payer>& payer, const BattleAccount::Price& price) {
  if (price) {
    button.Price().Init(payer, Money::FromResourceSet(*price));
  }
}

}  // namespace

void KickMonster(const IGame& game) {
  game.Get<WorldManager>()->KickMonsterFromCurrentIsle();
  // The kick has been sent by now, so without game audio it is merely silent.
  if (const auto audio = game.Get<AudioManager>()->GameAudio()) {
    audio->PlaySound(Sounds::MONSTER_KICK);
  }
}

void TellThatMonsterFlewAway() {
  const auto args = Make<DialogWindowArgs>();
  args->Title = GetValue("MONSTER_WINDOW/FLEW_AWAY_TITLE");
  args->Description = GetValue("MONSTER_WINDOW/FLEW_AWAY_DESCRIPTION");
  args->Buttons = {{.Label = DialogWindow::OK_LABEL()}};
  DialogWindow::Show(args);
}

void CloseIfLeft(BaseWindow<>& window, const Ref<UserIsle>& isle) {
  // Compares the isle objects themselves, not their ids: the window stays only while the very isle
  // it was opened for is current.
  if (Game::Instance()->Get<WorldManager>()->Model()->CurrentUserIsle() != isle) {
    window.Close(WindowCloseReason::outside);
  }
}

void MonsterInfoView2::SetDifficultyAndLevel(uint32_t level, const std::string& difficultyLocaleKey) {
  // With level 12 and locale texts `Level` and `Hard` this reads `Level: 12, Hard`.
  _difficultyAndLevel->SetText(
      fmt::format("{0}: {1}, {2}", GetValue("ARTIFACT/LEVEL"), level, GetValue(difficultyLocaleKey)));
}

void IsleMonsterInfoWindow2::OnShow(AttackMonsterWindowArgs& args) {
  WindowWhitCloseButton::OnShow(args);
  _closeArea->ClickedEvent += {this, &IsleMonsterInfoWindow2::HandleCloseArea};
  const auto& isle = args.Isle;
  Own(Make<IsleMonsterInfoWindowMediator2>(Ref<IsleMonsterInfoWindow2>(this), isle->Model(), isle->Events(),
                                           isle->Controller()));
  Listen(Game::Instance()->Get<WorldManager>()->Events(), &WorldControllerEvents::CurrentIsleChangedEvent,
         [this](uint64_t) { CloseIfLeft(*this, WindowArgs()->Isle); });
}

void IsleMonsterInfoWindowMediator2::SetupView(const Ref<IsleMonsterInfoWindow2>& view) {
  Listen(Events(), &UserIsleEvents::MonsterChangedEvent,
         {this, &IsleMonsterInfoWindowMediator2::HandleMonsterChanged});
  // Both prices come from the battle account, so a change there redraws the panel although the
  // monster is the same.
  Listen(Model()->Game()->Get<AccountsManager>()->Events(), &AccountsEvents::AccountChangedEvent,
         {this, &IsleMonsterInfoWindowMediator2::ShowMonster});
  Ref<MonsterInfoView2> panel(&view->MonsterInfoView());
  Listen(Ref<Button>(&panel->AttackButton()), &Button::ClickedEvent,
         {this, &IsleMonsterInfoWindowMediator2::HandleAttack});
  Listen(Ref<Button>(&panel->KickButton()), &Button::ClickedEvent,
         {this, &IsleMonsterInfoWindowMediator2::HandleKick});
  ShowMonster();
}

// Folds three cases into null: a disposed model, no monster data, and data for a place that is
// empty. Callers need a single test, and a disposed model is not asked for its monster.
Ref<MonsterData> IsleMonsterInfoWindowMediator2::Monster() const {
  const auto monster = Model()->IsDisposed() ? Ref<MonsterData>() : Model()->Monster();
  return monster && monster->HasMonster() ? monster : Ref<MonsterData>();
}

void IsleMonsterInfoWindowMediator2::ShowMonster() {
  const auto monster = Monster();
  // An account change can arrive while the place is empty; the panel then keeps the last monster.
  if (!monster) {
    return;
  }
  const Ref<IGame> game = Model()->Game();
  const auto& row = monster->MonsterDic();
  View()->Wiki().SetData(row->monster_id());
  const auto& account = game->Get<AccountsManager>()->Model()->BattleAccount;
  const auto payer = game->Get<UserManager>()->Payer();
  MonsterInfoView2& panel = View()->MonsterInfoView();
  InitPrice(panel.AttackButton(), payer, account->GetMonsterAttackCost(row));
  InitPrice(panel.KickButton(), payer, account->GetMonsterKickCost(row));
  panel.SetMonsterImageAssetId(AprDicExt::GetAttackAssetId(*monster->Apr()->Data()));
  panel.SetMonsterTitle(monster->Title());
  const auto& user = *Model()->LoggedUser();
  // Difficulty and rewards are worked out for the logged-in user, while the level belongs to the
  // monster alone.
  panel.SetDifficultyAndLevel(monster->Level(), monster->GetDifficultyLocaleKey(user));
  panel.SetRewards(monster->GetRewards(user, Model()->Dictionaries()));
}

void IsleMonsterInfoWindowMediator2::HandleAttack() {
  // The window closes only if the attack was accepted; otherwise it stays open for another try.
  if (Monster() && Model()->Game()->Get<WorldManager>()->TryAttackMonsterFromCurrentIsle()) {
    View()->Close(WindowCloseReason::button);
  }
}

// Leaves the window open: what becomes of it is decided in HandleMonsterChanged, once the isle
// reports the change.
void IsleMonsterInfoWindowMediator2::HandleKick() {
  if (Monster()) {
    KickMonster(*Model()->Game());
  }
}

void IsleMonsterInfoWindowMediator2::HandleMonsterChanged(MonsterChangeReason reason) {
  const Ref<IsleMonsterInfoWindow2> view = View();
  if (Monster()) {
    if (Model()->IsHorde()) {
      // This panel has no row for a horde, so the isle is asked to show its monster window anew
      // and this one makes way.
      view->WindowArgs()->Isle->ShowMonsterWindow();
      view->Close(WindowCloseReason::unknown);
    } else {
      ShowMonster();
    }
  } else if (reason == MonsterChangeReason::FLEW_AWAY && view->CheckForClose()) {
    TellThatMonsterFlewAway();
    view->Close(WindowCloseReason::unknown);
  }
}

}  // namespace world
