/*
 * Shows a duel from the side of the attacker or of the attacked, and passes the one action button
 * on to the controller. OnShow sets the state and creates the mediator, which fills in what the
 * model already knows and then requests the rest. Price, rewards and skills appear as the
 * controller's events arrive, in whatever order. The role decides the button's meaning, the timer
 * and whether the player can close the window.
 */
#include "competition/duels/DuelWindow.h"

#include "data/cost/Money.h"
#include "data/cost/Payer.h"
#include "data/player/LegendaryUsers.h"
#include "data/player/UserData.h"
#include "data/rewards/RewardInfoExt.h"
#include "data/rows/DicPlayerExt.h"
#include "framework/app/Game.h"
#include "framework/locale/GameLocalization.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/DicSettings.pb.h"
#include "protocol/ModCombat.pb.h"
#include "protocol/ModDuel.pb.h"
#include "session/managers/AudioManager.h"
#include "session/requirements/RequirementsInfoProvider.h"
#include "session/user/UserManager.h"

COMPONENT(DuelStates);
COMPONENT(DuelWindow);
COMPONENT(MarshalUserView);

void MarshalUserView::Init(const Ref<UserData>& user, const Ref<UserManager>& userManager) {
  const auto look = user->Apr() ? user->Apr()->Data() : nullptr;
  _avatar->SetAssetId(look ? AprDicExt::Get1024AssetId(*look) : "");
  _userInfoBar->Init(user, userManager);
}

void DuelWindow::OnShow(DuelWindowArgs& args) {
  ClosableBaseWindow::OnShow(args);
  _duelStates->SetCurrentState(args.DuelState);
  const bool isDefender = args.DuelState == DuelState::DEFENDER;
  // An attacked player gets neither way out. His window is closed by CloseViewEvent or
  // DuelOverEvent, so the mediator has to listen to both.
  BackButton().GetObject().SetActive(!isDefender);
  CloseButton().GetObject().SetActive(!isDefender);
  Own(Make<DuelViewMediator>(this, args.Controller->Model(), args.Controller->Events(), args.Controller));
}

void DuelViewMediator::SetupView(const Ref<DuelWindow>& view) {
  using Mediator = DuelViewMediator;
  const auto events = Events();
  Listen(events, &DuelEvents::SkillsRequestedEvent, {this, &Mediator::ShowSkills});
  Listen(events, &DuelEvents::DuelInfoRequestedEvent, {this, &Mediator::ShowDuel});
  Listen(events, &DuelEvents::CloseViewEvent, {this, &Mediator::CloseView});
  Listen(events, &DuelEvents::DuelOverEvent, {this, &Mediator::HandleDuelOver});
  Listen(view->ActionButton(), &Button::ClickedEvent, {this, &Mediator::HandleAction});

  const auto model = Model();
  const auto game = Game::Instance();
  const auto users = game->Get<UserManager>();
  view->Player().Init(model->Player.Data, users);
  view->Opponent().Init(model->Opponent.Data, users);
  // A legendary opponent gets a view of his own in place of the comparison. His skills are
  // requested all the same, and ShowSkills then fills the hidden comparer.
  const bool isLegendary = LegendaryUsers::Has(*model->Opponent.Data, model->Dict());
  view->LegendaryView().SetActive(isLegendary);
  view->SkillsComparer().GetObject().SetActive(!isLegendary);
  const bool isDefender = view->State() == DuelState::DEFENDER;
  view->ActionButton().GetObject().GetBelow<Text>()->SetText(
      GameLocalization::GetValue(isDefender ? "DUEL/PAY_OFF" : "BOSS/ATTACK"));
  if (isDefender) {
    // The fight comes by itself: to pay is the smaller choice.
    auto& button = view->ActionButton().GetRect();
    button.SetLook("blue");
    button.Style().height = 46;
    button.MarkForRebuild();
    view->Timer().GameAudio = game->Get<AudioManager>()->GameAudio();
    // His time runs out, and ticks.
    view->Timer().TurnState = protocol::combat::MY_TURN;
    // The timer takes whole seconds, and the cast cuts off the rest: 12.9 starts at 12.
    view->Timer().SetDuration(static_cast<int32_t>(model->Backtimer->Backtime()));
  } else {
    // Before its price is known there is nothing to agree to.
    view->ActionButton().SetInteractable(false);
  }
  // This comes last, when the listeners are attached and an attacker's button is disabled. An
  // answer handled before that would raise its event unheard, or have its enabled button disabled
  // again.
  Controller()->RequestNecessaryUserInfos();
}

void DuelViewMediator::HandleAction() {
  if (View()->State() == DuelState::DEFENDER) {
    Controller()->PayOff();
  } else {
    Controller()->AttackUser();
  }
}

void DuelViewMediator::ShowDuel() {
  const auto model = Model();
  const auto view = View();
  // The event also comes for a kind of duel that the static data lacks. An attacker's button then
  // stays disabled.
  if (!model->CurrentDuel) {
    return;
  }
  view->ActionButton().SetInteractable(true);
  view->RewardsRender()
      .SetRewards(RewardInfoExt::ToRewardDataArray(model->CurrentDuel->DuelInfo->rewards()))
      .Render();
  // The window's state picks the attack or the payoff row, and the price in it is already
  // multiplied by this duel's coefficient. Without a row, price and requirements are left as they
  // are.
  if (const auto requirement = model->RequirementOf(view->State())) {
    const auto payer = Game::Instance()->Get<UserManager>()->Payer();
    view->ActionButton().Price().Init(payer, Money::FromResourceSet(requirement->price()));
    view->Requirements().SetData(Make<RequirementsInfoProvider>(
        model->User(), model->User(), requirement->restrictions(), requirement->materials()));
  }
}

void DuelViewMediator::ShowSkills() {
  const auto model = Model();
  // Both optionals can be dereferenced because HandleSkills raises this event only when both are
  // filled.
  View()->SkillsComparer().Init(*model->Player.Skills, *model->Opponent.Skills, model->Dict());
}

void DuelViewMediator::HandleDuelOver() {
  // The controller raises this event whenever it asks and no duel is announced, for instance after
  // a new login. That says nothing about an opponent who is merely looked at, so an attacker keeps
  // his window.
  if (View()->State() == DuelState::DEFENDER) {
    CloseView();
  }
}
