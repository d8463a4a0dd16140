/*
 * Sells items for the event's points. The list is kept in the model once it has come, and later
 * showings take it from there; `GetStoreItemsInfoEvent` is raised either way, and the mediator
 * draws the shop on it. A purchase runs as a coroutine that checks the event, leaves the buying to
 * `EventShop::Buy` and reports only what was bought. The mediator also shows the closing time once
 * the fights are over.
 */
#include "competition/themeduel/ThemeDuelShop.h"

#include "competition/themeduel/ThemeDuels.h"
#include "data/items/ArtifactData.h"
#include "data/player/UserData.h"
#include "framework/bus/ThemeDuelScope.h"
#include "framework/EventBus.h"
#include "framework/time/DelayedCall.h"
#include "net/errors/ItemErrors.h"
#include "net/services/ServiceFactory.h"
#include "net/services/ThemeDuelService.h"
#include "protocol/DicLiveEvents.pb.h"
#include "protocol/ModThemeDuel.pb.h"

COMPONENT(ThemeDuelShopView);

using namespace protocol::themeduel;

// Controller

ThemeDuelShopController::ThemeDuelShopController(Ref<ThemeDuels> duels)
    : AbstractController(Make<ThemeDuelShopModel>(duels->Model()->User()), Make<ThemeDuelEvents>()),
      _duels(std::move(duels)),
      _themeDuelService(ServiceFactory::GetService<ThemeDuelService>()) {}
ThemeDuelShopController::~ThemeDuelShopController() = default;

void ThemeDuelShopController::GetEventStoreItemsInfo() {
  // An empty list counts as an answer too, since the optional then holds a value.
  if (Model()->Items) {
    Events()->GetStoreItemsInfoEvent();
  } else {
    AddRequestToken(_themeDuelService->GetEventStoreItemsInfo(),
                    {this, &ThemeDuelShopController::GetEventStoreItemsInfo})
        ->AddResultHandler({this, &ThemeDuelShopController::HandleStoreItemsInfo});
  }
}

void ThemeDuelShopController::HandleStoreItemsInfo(AnswerToken<ProtoGetEventStoreItemsInfoAns>& token) {
  const auto& answer = token.Result();
  auto& items = Model()->Items.emplace();
  for (const auto& item : ShareRecords(answer, *answer->mutable_items())) {
    items.push_back(EventShop::MakeOffer(*_duels->Game(), item));
  }
  Events()->GetStoreItemsInfoEvent();
}

Task<> ThemeDuelShopController::Buy(EventOffer offer) {
  // The coroutine may go on after the window has closed, so it holds its own reference, and
  // nothing below the `co_await` touches `this`. `offer` is taken by value for the same reason.
  const Ref<ThemeDuels> duels = _duels;
  const auto event = duels->CurrentThemeDuel();
  if (!event) {
    duels->TellFinished();
    co_return;
  }
  // The id is compared because another event may have taken the place of the one this purchase
  // began in.
  const auto isOpen = [duels, id = event->id()] {
    const auto current = duels->CurrentThemeDuel();
    return current && current->id() == id;
  };
  const auto price = static_cast<uint64_t>(offer.Price.Value());
  const auto request = [service = _themeDuelService, price, id = offer.Item->ArtifactId()] {
    return service->BuyEventShopItem(price, id, 0);
  };
  const bool isBought = co_await EventShop::Buy(duels->Game(), duels->Payer(), offer, isOpen, request,
                                                &ThemeDuelShopController::IsRefused);
  if (isBought) {
    EventBus::Instance().ThemeDuelScope->BuyItemEvent.Publish([&](auto& args) {
      args.EventId = static_cast<int64_t>(event->id());
      args.Amount = static_cast<int64_t>(price);
      // Read when the report is sent, so it is what the model holds by then, not the old balance
      // less the price.
      args.Balance = static_cast<int64_t>(duels->EventBalance());
      args.ArticleId = static_cast<int32_t>(offer.Item->ArtikulId());
      args.Count = offer.Item->CurrentDurability();
    });
  }
}

// Static, so that the purchase needs no controller to judge an error.
bool ThemeDuelShopController::IsRefused(int32_t errorCode) {
  return ExpectedErrorsHandler::HandleErrorChain(errorCode, ExpectedFromThemeDuelShop2UserErrors());
}

// Mediator

void ThemeDuelShopMediator::SetupView(const Ref<ThemeDuelShopView>& view) {
  using Mediator = ThemeDuelShopMediator;
  const auto& state = Controller()->Duels()->Events();
  Listen(Events(), &ThemeDuelEvents::GetStoreItemsInfoEvent, {this, &Mediator::ShowItems});
  Listen(state, &ThemeDuelStateEvents::CurrentThemeDuelStateChanged, {this, &Mediator::ShowTime});
  Listen(state, &ThemeDuelStateEvents::ThemeDuelStateReceived, {this, &Mediator::ShowTime});
  Listen(view->Shop(), &EventShopView::BuyEvent, {Controller(), &ThemeDuelShopController::BuyShopItem});
  _duelsEnd = Make<BackTime::DelayedCall>(this, &Mediator::HandleDuelsOver);
  ShowTime();
  // Comes last, because with the items already there the event is raised within this call, and
  // `ShowItems` has to be listening by then.
  Controller()->GetEventStoreItemsInfo();
}

void ThemeDuelShopMediator::ResetView(const Ref<ThemeDuelShopView>&) {
  if (const auto duelsEnd = std::exchange(_duelsEnd, {})) {
    duelsEnd->Dispose();
  }
}

void ThemeDuelShopMediator::ShowItems() {
  // The event is raised only with `Items` filled, so they can be dereferenced unchecked.
  View()->Shop().Show(*Model()->Items, Controller()->Duels()->Payer());
}

void ThemeDuelShopMediator::ShowTime() {
  const auto& state = Controller()->Duels()->Model();
  View()->Timer().SetBackTime(state->EventBackTime());
  View()->Timer().GetObject().SetActive(false);
  // With 1 hour of fights and 3 hours of the event left, the timer appears after an hour and shows
  // 2. It is hidden before the delay is set, so that `HandleDuelsOver` has the last word.
  _duelsEnd->SetDelay(state->DuelBackTime());
}

void ThemeDuelShopMediator::HandleDuelsOver() { View()->Timer().GetObject().SetActive(true); }
