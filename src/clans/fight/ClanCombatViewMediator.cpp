/*
 * Keeps the scene of a clan fight in step with its model. Most changes lead to ShowClans, which
 * fills both clans' lists and then goes on through ShowFighters to the panels in front, the spells
 * and the turn's names. A change of turn by itself renews only the names and, for someone who
 * doesn't fight, the field's blackout. Whether the device has a player of its own, and isn't in
 * view mode, decides between spells and the watching sign. When the war is over, a request for the
 * next combat merely closes the result window.
 */
#include "clans/fight/ClanCombatViewMediator.h"

#include "clans/fight/ClanCombat.h"
#include "data/player/UserData.h"
#include "data/tables/IDictProvider.h"
#include "engine/ui/Button.h"
#include "framework/app/IGame.h"
#include "framework/locale/GameLocalization.h"
#include "protocol/Common.pb.h"
#include "protocol/ModClanWar.pb.h"
#include "protocol/ModCombat.pb.h"
#include "session/audio/IGameAudio.h"

using GameLocalization::GetValue;

void ClanCombatViewMediator::SetupView(const Ref<AbstractCombatView>& view) {
  // The cast is to a reference, so a view of another type throws std::bad_cast here and doesn't
  // pass on as null.
  const auto& clans = dynamic_cast<clans::ClanCombatView&>(*view);
  Listen(clans.StartButton(), &Button::ClickedEvent, {Controller(), &ClanCombatController::TryRequestCombat});
  Listen(clans.ExitFromViewModeButton(), &Button::ClickedEvent, {Controller(), &ClanCombatController::Exit});
  ModeMediator::SetupView(view);
}

void ClanCombatViewMediator::HandleInitEvent() {
  ModeMediator::HandleInitEvent();
  View()->BacktimeView().SetBackTime(Model()->GlobalTimeout);
  ShowClans();
}

void ClanCombatViewMediator::AddGameProcessEventsHandlers() {
  using Mediator = ClanCombatViewMediator;
  ModeMediator::AddGameProcessEventsHandlers();
  // Moving, adding and removing share one handler, as the lists are shown anew from the model and
  // not patched.
  Listen(Events(), &ClanCombatEvents::PlayersMoved, {this, &Mediator::ShowClans});
  Listen(Events(), &ClanCombatEvents::PlayerAdded, {this, &Mediator::ShowClans});
  Listen(Events(), &ClanCombatEvents::PlayerRemoved, {this, &Mediator::ShowClans});
  Listen(Events(), &ClanCombatEvents::SwitchTurn, {this, &Mediator::HandleTurn});
  Listen(Events(), &ClanCombatEvents::Joint, {this, &Mediator::HandleJoint});
}

void ClanCombatViewMediator::HandleJoint() {
  PlaySound(Sounds::COMBAT_START);
  View()->BacktimeView().SetBackTime(Model()->GlobalTimeout);
  ShowClans();
}

void ClanCombatViewMediator::HandleTurn() {
  if (Model()->IsViewMode || !Model()->MyPlayer()) {
    // Others' turns are all that there is to see.
    View()->GameField().SetFieldBlackoutVisible(false);
  }
  ShowTurnNames();
}

// Who fights

void ClanCombatViewMediator::ShowClans() {
  const Dicts dicts = Dependencies()->DictProvider->D();
  for (const bool isOwn : {true, false}) {
    const auto& players = Model()->PlayersOf(isOwn);
    // For a watcher, ShowTurnNames reads the clans' titles back from these lists, so they are
    // filled before ShowFighters leads there.
    View()->PlayersOf(isOwn).Show(Model()->ClanOf(isOwn), players, dicts);
    View()->ShowWaiting(isOwn, players, dicts);
  }
  ShowFighters();
}

void ClanCombatViewMediator::ShowFighters() {
  for (const bool isOwn : {true, false}) {
    // An empty clan has no front; its panel then keeps whomever it showed last.
    if (!Model()->PlayersOf(isOwn).empty()) {
      ShowFighter(isOwn, Model()->PlayersOf(isOwn).front());
    }
  }
  UpdateExperience();
  ShowSpells();
}

void ClanCombatViewMediator::ShowFighter(bool isOwn, const Ref<CombatPlayer>& player) {
  auto& panel = View()->PanelOf(isOwn);
  // ShowClans runs at each change in the lists. Without the comparison, the fighter in front would
  // play APPEAR again whenever somebody else came or went.
  if (player && panel.Player() != player) {
    panel.SetPlayer(player);
    panel.UpdateUserSkill(UserSkillsIndexes::UNKNOWN);
    panel.UpdateBalance();
    panel.UpdateLongEffects();
    panel.Play(FighterMove::APPEAR);
  }
}

void ClanCombatViewMediator::ShowSpells() {
  const auto view = View();
  // View mode counts as having no player, even if the model knows one, so the tests below need
  // only this one value.
  const auto player = Model()->IsViewMode ? Ref<CombatPlayer>() : Model()->MyPlayer();
  // Spells are added one by one below, so the old ones go first; for a watcher the reset is all
  // that happens.
  view->ResetSpells();
  if (player) {
    for (const auto& spell : player->Spells()) {
      if (spell->Visible()) {
        spell->Artifact() ? view->AddElixir(spell) : view->AddSpell(spell);
      }
    }
  }
  const auto war = Model()->ActiveWar();
  view->SetWatching(!player);
  // The war is tested before its state is read, since there may be none.
  view->StartButton().GetObject().SetActive(
      Model()->IsViewMode && war &&
      war->user_current_state() == protocol::clanWar::ProtoGetActiveWarInfoAns::ActiveWarInfo::UNKNOWN);
  ShowTurnNames();
}

void ClanCombatViewMediator::ShowTurnNames() {
  const auto view = View();
  if (Model()->IsViewMode || !Model()->MyPlayer()) {
    view->SetTurnNames(view->PlayersOf(true).ClanTitle(), view->PlayersOf(false).ClanTitle());
    return;
  }
  // A clanmate's turn must not look like the player's own.
  const bool isFriends = view->TurnStatePointer().TurnState() == protocol::combat::LEFT_PLAYER;
  // The label depends on where the turn pointer stands at this moment, which is why HandleTurn
  // comes here at each switch.
  view->SetTurnNames(GetValue(isFriends ? "COMBAT/TURN/FRIEND" : "COMBAT/TURN/MINE"),
                     GetValue("COMBAT/TURN/OPPONENT"));
}

void ClanCombatViewMediator::HandleUserSkillsChangedEvent(const CombatEvents::Players& players) {
  ModeMediator::HandleUserSkillsChangedEvent(players);
  for (const auto& player : players) {
    View()->PlayersOf(Model()->IsOwn(*player)).ShowNumbers(player);
  }
}

// The end

void ClanCombatViewMediator::HandleGameOver() {
  const auto gameOver = As<clans::GameOverData>(Model()->GameOver);
  // The panels take the pair named by the result, not the fronts of the lists, before the base
  // class handles the end. A null player leaves his panel as it is.
  ShowFighter(true, gameOver->MyPlayer);
  ShowFighter(false, gameOver->EnemyPlayer);
  View()->SetWatching(false);
  ModeMediator::HandleGameOver();
}

bool ClanCombatViewMediator::HandleGameOverWindowNextCombatRequestEvent(const GameOverViewRef& gameOverView) {
  return Model()->IsWarActive() ? ModeMediator::HandleGameOverWindowNextCombatRequestEvent(gameOverView)
                                : HandleGameOverWindowCloseRequestEvent(gameOverView);
}

Callback<void()> ClanCombatViewMediator::NextCombat() {
  // The callback holds the game and not this mediator, so it doesn't need the mediator to be alive
  // when it runs.
  return [game = Dependencies()->Game] { ClanCombat::TryRunViewMode(game); };
}
