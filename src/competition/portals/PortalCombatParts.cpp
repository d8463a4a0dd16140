/*
 * Takes a portal fight from its paid request to the choice of what follows it. The controller asks
 * for the fight and passes on portal changes as its own events; the mediator hears those and keeps
 * the result's buttons up to date. When the fight is over, the mediator first fetches the current
 * monster, stores its price in the model and only then lets the base handle the end. The model
 * hands out that price only while another fight is possible.
 */
#include "competition/portals/PortalCombatParts.h"

#include <algorithm>

#include "combat/scene/RewardToBalanceTweener.h"
#include "competition/portals/PortalCombat.h"
#include "competition/portals/Portals.h"
#include "data/cost/Payer.h"
#include "data/player/UserData.h"
#include "data/rows/DicLiveEventsExt.h"
#include "framework/app/IGame.h"
#include "net/errors/BillingErrors.h"
#include "net/errors/CombatErrors.h"
#include "net/services/PortalsService.h"
#include "protocol/Common.pb.h"
#include "protocol/ConstsRewards.pb.h"
#include "protocol/DicLiveEvents.pb.h"
#include "protocol/ModCombat.pb.h"
#include "protocol/ModPortal.pb.h"
#include "session/managers/ArtifactDropManager.h"
#include "session/user/UserManager.h"
#include "ui/states/ButtonWithCost.h"

using ExpectedErrorsHandler::HandleErrorChain;
using protocol::ResourceSet;
using namespace protocol::consts;

// Model

Ref<Portals> PortalCombatModel::Portals() const { return Dependencies()->Game->Get<::Portals>(); }

void PortalCombatModel::SetNextCombatCost(Shared<const ResourceSet> cost) {
  _nextCombatCost = std::move(cost);
}

// A beaten boss rules out another fight, but a lost boss fight may be tried again if the portal,
// its monster and its stage still allow it. Without a portal the row stays empty and the last line
// stops at its first test.
bool PortalCombatModel::IsNextCombatAvailable() const {
  const auto portal = Portals()->Model();
  const auto& stage = portal ? portal->CurrentPortalStageDic() : Row<protocol::dic::PortalStageDic>();
  const bool isBossBeaten = stage && stage->is_boss_stage() && GameOver && GameOver->IsWin;
  return portal && portal->Monster() && portal->IsCombatAvailable() && portal->IsStageOpen() && !isBossBeaten;
}

Shared<ResourceSet> PortalCombatModel::GetNextCombatCost() const {
  // Availability is tested on each call, so a price stored earlier is withheld as soon as the
  // stage closes. The caller gets a copy and can't change the stored one.
  return _nextCombatCost && IsNextCombatAvailable()
             ? Shared<ResourceSet>(std::make_shared<ResourceSet>(*_nextCombatCost))
             : Shared<ResourceSet>();
}

// Controller

PortalCombatController::PortalCombatController(Ref<PortalCombatModel> model, Ref<PortalCombatEvents> events,
                                               Ref<ICombatService> service,
                                               Ref<PortalsService> portalsService)
    : ModeController(std::move(model), std::move(events), std::move(service)),
      _portalsService(std::move(portalsService)) {}
PortalCombatController::~PortalCombatController() = default;

void PortalCombatController::HandleRun() {
  using Self = PortalCombatController;
  const auto portal = Model()->Portals()->Events();
  // The four are merged into InfoChangedEvent, at which the mediator works out the button for the
  // next fight anew.
  for (const auto event : {&PortalsEvents::StageInfoReceivedEvent, &PortalsEvents::StageInfoChangedEvent,
                           &PortalsEvents::UserInfoChangedEvent, &PortalsEvents::PortalStateChangedEvent}) {
    Listen(portal, event, {this, &Self::HandleInfoChanged});
  }
  Listen(Model()->Dependencies()->Game->Get<ArtifactDropManager>()->Events(),
         &ArtifactDropEvents::OnArtifactDropRemoveEvent, {this, &Self::HandleDropRemoved});
  ModeController::HandleRun();
}

void PortalCombatController::RequestFight() {
  const auto payer = Model()->Dependencies()->Game->Get<UserManager>()->Payer();
  // The call may come before the answer.
  StartAwaitJumpToCombatEvent();
  AddBusyRequestToken(payer->Await(_portalsService->RequestCombat()))
      ->AddResultHandler({this, &PortalCombatController::HandleRequested});
}

void PortalCombatController::HandleRequested(
    AnswerToken<protocol::portal::ProtoRequestPortalCombatAns>& token) {
  // Billing errors are expected here because the request goes through the payer. An answer without
  // an error starts nothing by itself.
  if (HandleErrorChain(token.Result()->error_code(), ExpectedBillingErrors(), ExpectedPortalCommonErrors())) {
    Leave();
  }
}

bool PortalCombatController::TryHandleJoinError(int32_t errorCode) {
  const bool isRefused = HandleErrorChain(errorCode, ExpectedPortalCommonErrors());
  if (isRefused) {
    Leave();
  }
  return isRefused;
}

// Mediator

void PortalCombatViewMediator::SetupView(const Ref<AbstractCombatView>& view) {
  using Mediator = PortalCombatViewMediator;
  const auto portals = Model()->Portals();
  _result = Ref<PortalGameOverView>(&dynamic_cast<PortalGameOverView&>(view->GameOverView()));
  // The next fight may be called off while one looks at the result.
  _result->RunCombatButton().GetObject().SetAsLastSibling();
  _balance = portals->Model()->Balance();
  Listen(Ref<Button>(&_result->ShopButton()), &Button::ClickedEvent, {this, &Mediator::HandleShop});
  Listen(Ref<Button>(&_result->GetRewardButton()), &Button::ClickedEvent, {this, &Mediator::FlyReward});
  ModeMediator::SetupView(view);
  // A fight that was taken up knows neither. They wait until he has joined it.
  if (!portals->Model()->PortalStageInfo()) {
    portals->Controller()->GetStageInfo();
  }
  if (!portals->Model()->Monster()) {
    portals->Controller()->GetCurrentMonster();
  }
}

void PortalCombatViewMediator::AddGameProcessEventsHandlers() {
  using Mediator = PortalCombatViewMediator;
  ModeMediator::AddGameProcessEventsHandlers();
  Listen(Events(), &PortalCombatEvents::InfoChangedEvent, {this, &Mediator::UpdateNextButton});
  Listen(Events(), &PortalCombatEvents::DropRemovedEvent, {this, &Mediator::FlyReward});
}

// The base's handling is put off until the price is known; AskNextCost calls it.
void PortalCombatViewMediator::HandleGameOver() { View()->StartRoutine(AskNextCost()); }

Task<> PortalCombatViewMediator::AskNextCost() {
  const auto monster = co_await Model()->Portals()->GetMonster();
  // With no monster the price is cleared, and the result still follows, just without the button
  // for another fight.
  Model()->SetNextCombatCost(monster ? monster->AttackCost() : Shared<const ResourceSet>());
  // It may have been left meanwhile.
  if (View() && Dependencies()->CombatWrapper->IsRun()) {
    ModeMediator::HandleGameOver();
  }
}

void PortalCombatViewMediator::HandleGameOverShown(const GameOverViewRef& gameOverView) {
  ModeMediator::HandleGameOverShown(gameOverView);
  const auto rewards = Model()->GameOver->PlayerProfit.ToRewards();
  const auto has = [&](uint32_t type) {
    return std::ranges::any_of(rewards, [&](const auto& reward) { return reward.RewardId() == type; });
  };
  _result->ShopButton().GetObject().SetActive(Model()->GameOver->IsWin);
  // With an artifact among the rewards this button stays hidden, and the flight begins with
  // DropRemovedEvent instead.
  _result->GetRewardButton().GetObject().SetActive(has(PORTAL_CURRENCY_REWARD) && !has(ARTIFACTS_REWARD));
  UpdateNextButton();
}

void PortalCombatViewMediator::UpdateNextButton() {
  // Portal events may also arrive during the fight, when there is nothing to update;
  // HandleGameOverShown calls this again once the result is there.
  if (!_result || !_result->GetObject().IsActive()) {
    return;
  }
  ButtonWithCost& button = _result->RunCombatButton();
  const auto cost = Model()->GetNextCombatCost();
  button.GetObject().SetActive(bool(cost));
  if (cost) {
    button.Price().Init(Dependencies()->Game->Get<UserManager>()->Payer(), Money::FromResourceSet(*cost));
  }
}

void PortalCombatViewMediator::FlyReward() {
  const auto& gameOver = Model()->GameOver;
  // The flag is tested last, so a call that comes before the result is shown doesn't use up the
  // single flight.
  if (!gameOver || !_result || !_result->GetObject().IsActive() || std::exchange(_hasFlown, true)) {
    return;
  }
  _result->GetRewardButton().GetObject().SetActive(false);
  const auto& profit = gameOver->PlayerProfit.Data;
  const auto flight = _result->GetObject().GetBelow<RewardToBalanceTweener>(true);
  const auto& portal = Model()->Portals()->GetConfig();
  // Only currency flies. With a purse of 500 before the fight and a reward of 40, the balance is
  // set to 500 and 40 is sent on its way; a reward without parameters sends 0.
  if (flight && portal && profit && profit->reward().reward_id() == PORTAL_CURRENCY_REWARD) {
    flight->Ballance().Icon().SetAssetId(PortalDicExt::GetCurrencyIcon60x66(*portal));
    flight->Ballance().SetValue(static_cast<double>(_balance));
    flight->Play(profit->reward().params_size() ? profit->reward().params(0) : 0, 0);
  }
}

void PortalCombatViewMediator::HandleShop() {
  // The flag has to be set before the request, for WayBack to pick the shop over the monster.
  _leadsToShop = true;
  HandleGameOverWindowCloseRequestEvent(_result);
  // Held back, the player may also leave by the other button.
  _leadsToShop = false;
}

Callback<void()> PortalCombatViewMediator::WayBack() {
  const auto portals = Model()->Portals();
  const auto target = _leadsToShop ? PortalsTargets::Shop : PortalsTargets::Monster;
  // Portals and target are captured by value, so the callback needs neither the mediator nor the
  // flag when it runs.
  return [portals, target] { portals->ShowWindow(target, WindowOpenReasonSource::PortalCombat); };
}

Callback<void()> PortalCombatViewMediator::NextCombat() {
  // The price is taken now, while the model is at hand. Without one the callback does nothing, and
  // TryRun refuses while a PortalCombat is still there.
  const auto cost = Model()->GetNextCombatCost();
  const auto game = Dependencies()->Game;
  return [game, cost] {
    if (cost) {
      PortalCombat::TryRun(game, *cost);
    }
  };
}

COMPONENT(PortalGameOverView);
