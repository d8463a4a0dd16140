/*
 * Drives the tab with the event's rules and the button into its fights. Text and picture are set
 * once when the view is set up, whereas price and time are shown again when the model's events
 * tell of a change. A delayed call set to the time left for fights turns the view from `DUELS` to
 * `SHOP_ONLY`, and each new state from the server sets that delay anew.
 */
#include "competition/themeduel/ThemeDuelRules.h"

#include "competition/themeduel/ThemeDuelCombat.h"
#include "competition/themeduel/ThemeDuels.h"
#include "data/cost/Payer.h"
#include "data/rows/DicLiveEventsExt.h"
#include "framework/app/Game.h"
#include "framework/time/DelayedCall.h"
#include "protocol/DicLiveEvents.pb.h"
#include "session/links/OpenPage.h"
#include "session/user/UserManager.h"

COMPONENT(ThemeDuelRulesView);

void ThemeDuelRulesMediator::SetupView(const Ref<ThemeDuelRulesView>& view) {
  using Mediator = ThemeDuelRulesMediator;
  Listen(view->InDuelButton(), &Button::ClickedEvent, {this, &Mediator::HandleInDuel});
  Listen(view->VideoHandBookButton(), &Button::ClickedEvent, {this, &Mediator::HandleHandBook});
  Listen(Events(), &ThemeDuelStateEvents::EventEntryAttemptChanged, {this, &Mediator::ShowPrice});
  Listen(Events(), &ThemeDuelStateEvents::CurrentThemeDuelStateChanged, {this, &Mediator::ShowStage});
  // Both events follow an update of the model, and either may have brought new countdowns.
  Listen(Events(), &ThemeDuelStateEvents::ThemeDuelStateReceived, {this, &Mediator::ShowStage});
  const auto event = Model()->CurrentThemeDuel();
  view->Description().SetText(event ? ThemeDuelDicExt::GetDescription(*event) : "");
  view->Goods().SetAssetId(event ? ThemeDuelDicExt::GetImgForRulesAssetId(*event) : "");
  // Must exist before `ShowStage`, which sets its delay.
  _finish = Make<BackTime::DelayedCall>(this, &Mediator::HandleFinished);
  ShowPrice();
  ShowStage();
}

void ThemeDuelRulesMediator::ResetView(const Ref<ThemeDuelRulesView>&) {
  // Without a setup before it there is nothing to dispose of; the exchange also leaves the field
  // empty for the next setup.
  if (const auto finish = std::exchange(_finish, {})) {
    finish->Dispose();
  }
}

void ThemeDuelRulesMediator::ShowPrice() {
  const auto game = Game::Instance();
  // Without a price the button keeps what it showed before.
  if (const auto price = ThemeDuelCombat::PriceOf(*game)) {
    View()->InDuelButton().Price().Init(game->Get<UserManager>()->Payer(), Money::FromResourceSet(*price));
  }
}

void ThemeDuelRulesMediator::ShowStage() {
  const auto& left = Model()->DuelBackTime();
  View()->CombatStageBackTimer().SetBackTime(left);
  View()->SetCurrentState(ThemeDuelStage::DUELS);
  _finish->SetDelay(left);
}

void ThemeDuelRulesMediator::HandleFinished() { View()->SetCurrentState(ThemeDuelStage::SHOP_ONLY); }

void ThemeDuelRulesMediator::HandleInDuel() { Game::Instance()->Get<ThemeDuels>()->EnterDuel(); }

void ThemeDuelRulesMediator::HandleHandBook() { OpenPage("themeduel_video_handbook_url"); }
