/*
 * Loads the market, keeps the model in step with it and buys lots. The first answer fills the
 * model, schedules the timed options, completes the start and then subscribes to news of lots; two
 * timers bring options in and take them out. Choices of what is shown beside a lot share
 * `_wantedSellerOf`, which keeps a late answer from replacing a newer choice. `Buy` is a routine
 * that goes on through several waits, apart from those requests.
 */
#include "items/market/MarketController.h"

#include "data/cost/Payer.h"
#include "data/SharedRecords.h"
#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "framework/locale/GameLocalization.h"
#include "net/errors/BillingErrors.h"
#include "net/errors/ItemErrors.h"
#include "net/services/ServiceFactory.h"
#include "net/services/ShopService.h"
#include "protocol/ModMain.pb.h"
#include "protocol/ModShop.pb.h"
#include "session/inventory/InventoryController.h"
#include "session/managers/InventoryManager.h"
#include "ui/toasts/ToastController.h"

using protocol::shop::ProtoGetMarketArtifactsAns;
using protocol::shop::ProtoGetUserOtherMarketArtifactsAns;
using protocol::shop::ProtoMarketArtifactsAddedEvt;
using protocol::shop::ProtoMarketArtifactsRemovedEvt;

namespace {

Ref<ShopService> Shops() { return ServiceFactory::GetService<ShopService>(); }

}  // namespace

MarketController::MarketController(Ref<MarketModel> model, Ref<MarketEvents> events, Ref<Payer> payer)
    : AbstractController(std::move(model), std::move(events)), _payer(std::move(payer)) {}
MarketController::~MarketController() = default;

void MarketController::HandleRun() {
  // `HandleStop` uses both timers without a check, so they have to be made here, before anything
  // can stop the controller.
  _removeTimer = Make<BackTime::DelayedCall>(this, &MarketController::HandleOptionExpired);
  _addTimer = Make<BackTime::DelayedCall>(this, &MarketController::HandleAddOption);
}

void MarketController::HandleStop() {
  _removeTimer->Cancel();
  _addTimer->Cancel();
  Shops()->ExitMarket();
}

void MarketController::Dispose() {
  // A controller that is disposed without having run has no timers yet, hence the check.
  for (const auto& timer : {_removeTimer, _addTimer}) {
    if (timer) {
      timer->Dispose();
    }
  }
  AbstractController::Dispose();
}

void MarketController::RequestFirstData() {
  AddRequestToken(Shops()->GetMarketArtifacts())->AddResultHandler({this, &MarketController::HandleMarket});
}

void MarketController::HandleMarket(AnswerToken<ProtoGetMarketArtifactsAns>& token) {
  Model()->PopulateMarketArtifacts(token.Result());
  // Only the first answer schedules options and starts their timers; a further one just populates
  // the model again.
  if (!IsInit()) {
    Model()->ScheduleOptions(*token.Result());
    AwaitNextOptions();
  }
  Events()->MarketArtifactsRequestedEvent();
  // Asked again because the event above goes out while the start is still incomplete.
  if (!IsInit()) {
    CompleteInit();
    // Subscribes once, or news would be handled twice, and only after the model is filled, so that
    // changes apply to a market that is there.
    Listen(Shops(), &ShopService::MarketArtifactsAddedEvent, {this, &MarketController::HandleAdded});
    Listen(Shops(), &ShopService::MarketArtifactsRemovedEvent, {this, &MarketController::HandleRemoved});
  }
}

void MarketController::HandleAdded(const Shared<ProtoMarketArtifactsAddedEvt>& news) {
  // Listeners get what the model reports as added, not the raw news.
  const MarketLotList added = Model()->AddArtifacts(ShareRecords(news, *news->mutable_artifacts()));
  Events()->ArtifactsListChangedEvent(added, {});
}
void MarketController::HandleRemoved(const Shared<ProtoMarketArtifactsRemovedEvt>& news) {
  const MarketLotList removed = Model()->RemoveArtifacts(news->artifact_ids());
  Events()->ArtifactsListChangedEvent({}, removed);
}

// Lots of the guild that come and go by the clock

void MarketController::AwaitNextOptions() {
  // Either time may be missing; then that timer isn't set again.
  if (const auto end = Model()->NextEnd()) {
    _removeTimer->SetDelay(end);
  }
  if (const auto start = Model()->NextStart()) {
    _addTimer->SetDelay(start);
  }
}
void MarketController::HandleOptionExpired() {
  // The model changes first: listeners should find the expired lots gone, and `AwaitNextOptions`
  // asks the same model for the next end.
  Model()->RemoveExpiredElements();
  Events()->MarketLotsChangedEvent();
  AwaitNextOptions();
}
void MarketController::HandleAddOption() {
  Model()->AddScheduledElements();
  Events()->MarketLotsChangedEvent();
  // Sets both timers anew, since an option that has just begun may be the next to end.
  AwaitNextOptions();
}

// Beside a lot

void MarketController::GetUserOtherMarketArtifacts(uint64_t artifactId) {
  // Noted before the cache is asked, so that an answer still on its way for another lot is
  // measured against this choice.
  _wantedSellerOf = artifactId;
  if (Model()->ContainsInCache(artifactId)) {
    Model()->EnableArtifactsFromCache(artifactId);
    Events()->ExtraArtifactsRequestedEvent();
    return;
  }
  AddRequestToken(Shops()->GetUserOtherMarketArtifacts(artifactId))
      ->AddResultHandler({this, &MarketController::HandleOtherArtifacts, artifactId});
}
void MarketController::HandleOtherArtifacts(AnswerToken<ProtoGetUserOtherMarketArtifactsAns>& token,
                                            uint64_t artifactId) {
  // Caches each answer under the lot it was asked for, even if the player has moved on, and shows
  // only what is wanted now. Say lot 7 is asked for, then lot 9: the answer for 7 is cached, but
  // as 9 isn't there yet, nothing is shown until its own answer comes.
  Model()->CacheOtherArtifacts(artifactId, token.Result()->artifact_ids());
  if (Model()->ContainsInCache(_wantedSellerOf)) {
    Model()->EnableArtifactsFromCache(_wantedSellerOf);
    Events()->ExtraArtifactsRequestedEvent();
  }
}

void MarketController::GetSimilarArtifacts(const MarketLotData& target, const MarketLotList& candidates) {
  // Stops waiting for a seller: an answer still due is cached but doesn't replace these lots.
  _wantedSellerOf = 0;
  Model()->GetSimilarArtifacts(target, candidates);
  Events()->ExtraArtifactsRequestedEvent();
}
void MarketController::GetOptionsLots(const MarketLotData& target, const MarketLotList& candidates) {
  _wantedSellerOf = 0;
  Model()->GetOptionsLots(target, candidates);
  Events()->ExtraArtifactsRequestedEvent();
}
void MarketController::GetOtherOptionsArtifacts(const MarketLotList& candidates) {
  _wantedSellerOf = 0;
  Model()->GetRandomOptionsArtifacts(candidates);
  Events()->ExtraArtifactsRequestedEvent();
}

Task<> MarketController::Buy(uint64_t artifactId) {
  const auto inventory = Game::Instance()->Get<InventoryManager>()->Controller();
  const auto pressed = Model()->FindUserLot(artifactId);
  if (!pressed) {
    co_return;
  }
  // For the price that the player has seen.
  const auto isOnSale = [self = Ref<MarketController>(this), artifactId, price = pressed->Lot->Price()] {
    const auto lot = self->IsDisposed() ? MarketLot() : self->Model()->FindUserLot(artifactId);
    return lot && lot->Lot->Price() == price;
  };
  const int32_t slot =
      co_await inventory->MiddlewareActions()->ResolveEmptySlots(1, InvetoryScope::ALL, isOnSale);
  // Ends here before anything is sent or paid, and keeps a negative number out of the unsigned
  // cast below.
  if (slot < 0) {
    co_return;
  }
  const auto isRefused = [](int32_t code) {
    return ExpectedErrorsHandler::HandleErrorChain(code, ExpectedBillingErrors(),
                                                   ExpectedBuyArtifactErrors());
  };
  // Nobody cancels this one: what is paid for has to arrive.
  const auto request = _payer->Await(Shops()->BuyMarketArtifact(artifactId, static_cast<uint32_t>(slot)));
  const bool isBought = co_await inventory->Receive(slot, request, isRefused);
  if (isBought) {
    IApp::Instance().ToastController().Show(ToastTheme::Info, GameLocalization::GetValue("ITEM_BOUGHT"));
  }
}
