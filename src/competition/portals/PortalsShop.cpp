/*
 * Lists what the portal sells, narrows it by the chosen filters, and runs purchases. The server's
 * answer replaces the model's offers, and the mediator shows them again after each answer or
 * filter change, filtering only at that moment. A purchase runs as a coroutine on its own copies
 * of the data, because the portal may close or change while it waits. The countdown to the closing
 * is read anew from the portal's model whenever stage news arrives.
 */
#include "competition/portals/PortalsShop.h"

#include <algorithm>

#include "data/cost/Payer.h"
#include "data/items/ArtifactData.h"
#include "data/player/UserData.h"
#include "data/tables/DictExt.h"
#include "framework/bus/PortalsScope.h"
#include "framework/EventBus.h"
#include "net/errors/BillingErrors.h"
#include "net/errors/ItemErrors.h"
#include "net/services/PortalsService.h"
#include "protocol/DicItems.pb.h"
#include "protocol/ModPortal.pb.h"
#include "ui/filters/FilterRows.h"
#include "ui/filters/MetaFiltersView.h"

using namespace protocol::portal;

PortalsShopModel::PortalsShopModel(Ref<PortalsModel> portal)
    : AbstractModel(portal->User()), _portal(std::move(portal)) {}

// An offer is taken once if its type is in at least one filter: with filters for types 3, 5 and
// for 5, an offer of type 5 appears a single time. Chosen groups that yield no filters give an
// empty list, unlike no groups at all.
std::vector<EventOffer> PortalsShopModel::ItemsOf(const std::vector<MetaFilter>& groups) const {
  if (groups.empty()) {
    return ShopItems;
  }
  const auto filters = FilterRows::SubFilters(groups, FilterRows::ById(FilterType));
  std::vector<EventOffer> items;
  std::ranges::copy_if(ShopItems, std::back_inserter(items), [&](const EventOffer& offer) {
    return std::ranges::any_of(filters, [&](const ItemFilter& filter) {
      return std::ranges::find(filter->artikul_types(), offer.Item->TypeId()) !=
             filter->artikul_types().end();
    });
  });
  return items;
}

PortalsShopController::PortalsShopController(Ref<PortalsShopModel> model, Ref<PortalsEvents> events,
                                             Ref<PortalsService> service, Ref<Payer> payer)
    : AbstractController(std::move(model), std::move(events)),
      _service(std::move(service)),
      _payer(std::move(payer)) {}
PortalsShopController::~PortalsShopController() = default;

void PortalsShopController::GetStoreItemsInfo() {
  AddRequestToken(_service->GetStoreItemsInfo(), {this, &PortalsShopController::GetStoreItemsInfo})
      ->AddResultHandler({this, &PortalsShopController::HandleStoreItemsInfo});
}

void PortalsShopController::HandleStoreItemsInfo(AnswerToken<ProtoGetArtifactItemsInfoAns>& token) {
  const auto& answer = token.Result();
  Model()->ShopItems.clear();
  for (const auto& item : ShareRecords(answer, *answer->mutable_items())) {
    Model()->ShopItems.push_back(EventShop::MakeOffer(*Model()->Portal()->Game(), item));
  }
  Events()->GetStoreItemsEvent();
}

// The offer comes by value, since the coroutine outlives the call that started it and a reference
// might not. After the wait only locals are used, not the controller's members.
Task<> PortalsShopController::Buy(EventOffer offer) {
  const Ref<PortalsModel> portal = Model()->Portal();
  const auto info = portal->PortalInfo();
  if (!info) {
    co_return;
  }
  // The ids are compared, not the pointers: newer info about the same portal still counts as open,
  // while another portal or none doesn't.
  const auto isOpen = [portal, info] {
    return portal->PortalInfo() && portal->PortalInfo()->portal_id() == info->portal_id();
  };
  // Taken once, so the request and the event below name the same price.
  const auto price = static_cast<uint64_t>(offer.Price.Value());
  const auto request = [service = _service, price, id = offer.Item->ArtifactId()] {
    return service->BuyShopItem(price, id, 0);
  };
  const bool isBought = co_await EventShop::Buy(portal->Game(), _payer, offer, isOpen, request,
                                                &PortalsShopController::IsRefused);
  // The portal may have closed by now. Its id therefore comes from the `info` kept since the
  // start, while the balance is read at this moment.
  if (isBought) {
    EventBus::Instance().PortalsScope->BuyItemEvent.Publish([&](auto& args) {
      args.EventId = info->portal_id();
      args.Amount = static_cast<int64_t>(price);
      args.Balance = portal->Balance();
      args.ArticleId = static_cast<int32_t>(offer.Item->ArtikulId());
      args.Count = offer.Item->CurrentDurability();
    });
  }
}

// Static, so that the purchase can call it without the controller. Billing errors and the portal's
// own item errors both count as a refusal.
bool PortalsShopController::IsRefused(int32_t errorCode) {
  return ExpectedErrorsHandler::HandleErrorChain(errorCode, ExpectedBillingErrors(),
                                                 ExpectedPortalBuyArtifactItemErrors());
}

void PortalsShopView::SetExchange(int64_t from, int64_t to, const std::string& iconAssetId) {
  _fromCount->SetText(std::to_string(from));
  _toCount->SetText(std::to_string(to));
  _icon->SetAssetId(iconAssetId);
}

void PortalsShopView::SetBackTime(const Ref<BackTime>& backTime) {
  // A missing countdown and one that has run out are treated alike: the timer is hidden and given
  // none, so it doesn't keep an old one.
  const bool isKnown = backTime && backTime->Backtime() > 0;
  _timer->GetObject().SetActive(isKnown);
  _timer->SetBackTime(isKnown ? backTime : Ref<BackTime>());
}

void PortalsShopViewMediator::SetupView(const Ref<PortalsShopView>& view) {
  using Mediator = PortalsShopViewMediator;
  Listen(Events(), &PortalsEvents::GetStoreItemsEvent, {this, &Mediator::ShowItems});
  // Stage news can replace the countdown object, so the view has to fetch it again instead of
  // keeping the first one.
  Listen(Events(), &PortalsEvents::StageInfoReceivedEvent, {this, &Mediator::ShowTime});
  Listen(Events(), &PortalsEvents::StageInfoChangedEvent, {this, &Mediator::ShowTime});
  Listen(Ref<EventShopView>(&view->Shop()), &EventShopView::BuyEvent,
         {Controller(), &PortalsShopController::BuyShopItem});
  // Only a view without filters is initialised, so those chosen at an earlier showing remain.
  if (!view->MetaFiltersView().FilterInfo()) {
    view->MetaFiltersView().Init(PortalsShopModel::FilterType,
                                 FilterRows::ById(PortalsShopModel::FilterType));
  }
  Listen(Ref<::MetaFiltersView>(&view->MetaFiltersView()), &::MetaFiltersView::ChangedEvent,
         {this, &Mediator::ShowItems});
  const auto portal = Model()->Portal();
  // With a coefficient of 50 the view shows 50 of the currency against 1.
  view->SetExchange(DictExt::GetLongParameter(portal->Dict(), "currency_convert_coefficient"), 1,
                    portal->CurrencyIcon());
  // The countdown may be known already, in which case no event need come to show it. The offers,
  // in contrast, wait for the answer to the request below.
  ShowTime();
  Controller()->GetStoreItemsInfo();
}

void PortalsShopViewMediator::ShowItems() {
  View()->Shop().Show(Model()->ItemsOf(View()->MetaFiltersView().ActiveMetaFilters()),
                      Controller()->GetPayer());
}

void PortalsShopViewMediator::ShowTime() { View()->SetBackTime(Model()->Portal()->PortalBackTime()); }

COMPONENT(PortalsShopView);
