/*
 * Fills the status panel for one other clan, at war or at peace. At war, WarStatusViewMediatorBase
 * reads the war's state and picks a handler; the attacker and defender classes differ in what they
 * offer on the action button, and the click goes straight to the controller. At peace,
 * TruceStatusViewMediator shows whether an attack is allowed and opens the dialog for declaring
 * it. The handlers run after the common defaults are set and override some of them, so the order
 * of calls counts.
 */
#include "clans/wars/ClanWarStatusView.h"

#include "clans/fight/ClanCombat.h"
#include "clans/wars/ClanWarsManager.h"
#include "data/cost/Payer.h"
#include "data/player/UserData.h"
#include "engine/text/EscapeMarkup.h"
#include "engine/ui/FillBar.h"
#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "net/errors/ClanErrors.h"
#include "protocol/Common.pb.h"
#include "protocol/DicContests.pb.h"
#include "protocol/ModClanWar.pb.h"
#include "session/managers/ClansManager.h"
#include "ui/states/ButtonWithCost.h"
#include "ui/windows/PopupController.h"

COMPONENT(office::ClanWarStatusView);

namespace office {

using GameLocalization::GetValue;
namespace clanWar = protocol::clanWar;

namespace {

constexpr const char* REFUSAL = "<color=#F34822>";
constexpr const char* CONSENT = "<color=#49CB4E>";

}  // namespace

void ClanWarStatusView::SetAttackLabel(std::string_view key) { _attackLabel->SetText(GetValue(key)); }
void ClanWarStatusView::SetActionLabel(std::string_view key) { _actionLabel->SetText(GetValue(key)); }
void ClanWarStatusView::SetPrice(const protocol::ResourceSet& price) {
  _price->Init(Game::Instance()->Get<ClansManager>()->Payer(), Money::FromResourceSet(price));
}

void ClanWarStatusView::SetDefendersAndAttackers(uint32_t defenders, uint32_t attackers) {
  _defenders->SetText(std::to_string(defenders));
  _attackers->SetText(std::to_string(attackers));
  // Both counts become floats before the sum, so that two large unsigned numbers can't wrap round.
  const float all = static_cast<float>(defenders) + static_cast<float>(attackers);
  // The bar shows the attackers' share: 30 defenders and 10 attackers give 10 / 40 = 0.25. With
  // nobody on either side it stands in the middle, and there is no division by zero.
  _balance->SetValue(all > 0 ? static_cast<float>(attackers) / all : 0.5f);
}

// At war

WarStatusViewMediatorBase::WarStatusViewMediatorBase(Ref<ClanWarStatusView> view,
                                                     const Ref<ClanWarsController>& controller,
                                                     std::string enemyClanName)
    : WarStatusMediator(std::move(view), controller->Model(), controller->Events(), controller),
      _enemyClanName(std::move(enemyClanName)) {}

// There has to be a war in the model, as its info is read without a check.
void WarStatusViewMediatorBase::SetupView(const Ref<ClanWarStatusView>& view) {
  const bool isHead = Model()->User()->IsClanHead();
  // By default the buttons are for the head alone. This has to come before the state handlers,
  // which open or close single buttons after it.
  view->ActionButton().SetInteractable(isHead);
  view->AttackButton().SetInteractable(isHead);
  view->BacktimeView().SetBackTime(Model()->WarStateBacktime());
  const auto state = Model()->WarInfo()->war_state();
  if (state == clanWar::WAR_STATE_ACTIVE) {
    SetStatusLocalizationKey("CLANS/CLAN_WARS/WAR_WITH_CLAN");
    HandleActiveState();
    return;
  }
  SetStatusLocalizationKey("CLANS/CLAN_WARS/TO_WAR_REMAINING");
  // Any state but active and preparing ends in the two branches below, where CanAccelerate decides
  // between an offer and a blocked one.
  if (state == clanWar::WAR_STATE_PREPAIR) {
    HandlePrepareState();
  } else if (Model()->CanAccelerate()) {
    HandleAcceleratedState();
  } else {
    HandleSoonStartState();
  }
}

// The name is escaped because the status text may have marks; a clan called "<b>x" would otherwise
// change the look of the line.
void WarStatusViewMediatorBase::SetStatusLocalizationKey(std::string_view key) {
  View()->SetStatus(StringExt::Replacer(GetValue(key), {{"clan", EscapeMarkup(_enemyClanName)}}));
}

// Whether the button can be pressed is left as SetupView has set it, so a member who isn't the
// head sees the offer and its price but can't take it.
void WarStatusViewMediatorBase::Offer(std::string_view label, const protocol::ResourceSet& price,
                                      Callback<void()> action) {
  View()->SetCurrentState(ClanWarStatus::PREPARATION);
  View()->SetActionLabel(label);
  View()->SetPrice(price);
  Listen(View()->ActionButton(), &Button::ClickedEvent, std::move(action));
}

void WarStatusViewMediatorBase::HandleActiveState() {
  const auto war = Model()->WarInfo();
  View()->SetCurrentState(ClanWarStatus::WAR_IN_PROGRESS);
  // Undoes the head-only default: the button leads to watching the fight, which is open to the
  // other members too.
  View()->AttackButton().SetInteractable(true);
  View()->SetAttackLabel("START_COMBAT");
  View()->SetDefendersAndAttackers(war->defenders_count(), war->attackers_count());
  Listen(View()->AttackButton(), &Button::ClickedEvent, {this, &WarStatusViewMediatorBase::Watch});
}

// The windows are closed only if the view mode has really started; otherwise the player stays in
// the office.
void WarStatusViewMediatorBase::Watch() {
  if (ClanCombat::TryRunViewMode(Game::Instance())) {
    IApp::Instance().PopupController().CloseAllForce();
  }
}

void AttackerWarStatusViewMediator::HandlePrepareState() {
  const auto season = Model()->CurrenSeasonLeagueDic();
  // The season comes with a request of its own and may not be there yet; the price is then an
  // empty set, and the controller sends nothing without a season.
  Offer("BUILDINGS/ACCELERATE_BUTTON", season ? season->war_speedup_cost() : protocol::ResourceSet(),
        {Controller(), &ClanWarsController::AccelerateWarPreparation});
}
// Doesn't go through Offer, so the button gets its label but no listener, and it is closed for the
// head as well.
void AttackerWarStatusViewMediator::HandleSoonStartState() {
  View()->SetCurrentState(ClanWarStatus::ACCELERATION_BLOCKED);
  View()->SetActionLabel("BUILDINGS/ACCELERATE_BUTTON");
  View()->ActionButton().SetInteractable(false);
}

void DefenderWarStatusViewMediator::HandlePrepareState() {
  Offer("DUEL/PAY_OFF", Model()->WarInfo()->payoff_cost(), {Controller(), &ClanWarsController::PayOff});
}
void DefenderWarStatusViewMediator::HandleAcceleratedState() {
  const auto season = Model()->CurrenSeasonLeagueDic();
  Offer("CLANS/CLAN_WARS/CANCEL_ACCELERATION",
        season ? season->war_cancel_speedup_cost() : protocol::ResourceSet(),
        {Controller(), &ClanWarsController::CancelAcceleration});
}
// The order matters: the offer sets the state to PREPARATION, which is then replaced. Label, price
// and listener stay, so the head can still cancel the acceleration when the attacker can't start
// one any more.
void DefenderWarStatusViewMediator::HandleSoonStartState() {
  HandleAcceleratedState();
  View()->SetCurrentState(ClanWarStatus::ACCELERATION_BLOCKED);
}

// At peace

TruceStatusViewMediator::TruceStatusViewMediator(Ref<ClanWarStatusView> view,
                                                 const Ref<ClanWarsController>& controller,
                                                 Ref<ClanPolicyListElementArgs> clan)
    : WarStatusMediator(std::move(view), controller->Model(), controller->Events(), controller),
      _clan(std::move(clan)) {}

void TruceStatusViewMediator::SetupView(const Ref<ClanWarStatusView>& view) {
  // A war of the own clan goes before whatever the other clan's record says, since that record may
  // have been loaded before the war began.
  const int32_t error =
      Model()->TryGetActiveWar() ? clanWar::YOUR_CLAN_IN_WAR : _clan->ExtraClanInfo->WarDeclarationError;
  // Codes below zero are refusals; zero and above mean that the clan can be attacked. The same
  // test picks the text, the state and the button, so the three agree.
  if (error < 0) {
    const auto text = ExpectedClanWarErrors::GetClanWarErrorLocalization(
        error, _clan->ClanData->ClanInfo()->blitz_mode_enabled());
    // An error without a text of its own leaves the line empty, but the attack stays closed.
    view->SetStatus(REFUSAL + text.value_or("") + "</color>");
  } else {
    view->SetStatus(CONSENT + GetValue("CLANS/CLAN_WARS/CAN_ATTACK") + "</color>");
  }
  view->SetCurrentState(error < 0 ? ClanWarStatus::CAN_NOT_ATTACK : ClanWarStatus::CAN_ATTACK);
  view->AttackButton().SetInteractable(error >= 0 && Model()->User()->IsClanHead());
  view->SetAttackLabel("BOSS/ATTACK");
  view->SetPrice(*_clan->ExtraClanInfo->AttackPrice);
  Listen(view->AttackButton(), &Button::ClickedEvent, {this, &TruceStatusViewMediator::HandleAttack});
}

// Nothing is sent or paid here. The dialog gets the price and the rating change from the clan's
// record, the same price that the panel shows.
void TruceStatusViewMediator::HandleAttack() {
  const auto& policy = *_clan->ExtraClanInfo;
  Game::Instance()->Get<ClanWarsManager>()->ShowDeclareWarDialogWindow(
      _clan->ClanData->ClanId(), *policy.AttackPrice, policy.WarWinRatingDelta,
      _clan->ClanData->ClanInfo()->title());
}

}  // namespace office
