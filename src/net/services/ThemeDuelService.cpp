/*
 * Sends the requests of the THEMEDUEL service and ties three of its pushes to the public events,
 * so that answers come through the returned tokens and changes through the events.
 */
#include "net/services/ThemeDuelService.h"

#include "net/services/ServiceTable.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModThemeDuel.pb.h"

using namespace protocol::themeduel;

ThemeDuelService::ThemeDuelService() : AbstractService(protocol::consts::THEMEDUEL) {
  RaiseOn(BALANCE_CHANGED_EVENT, BalanceChangedEvent);
  RaiseOn(ENTRY_ATTEMP_CHANGED_EVENT, EntryAttemptChangedEvent);
  RaiseOn(STATE_CHANGED_EVENT, StateChangedEvent);
}

Ref<AnswerToken<ProtoGetThemeDuelEventStateAns>> ThemeDuelService::GetThemeDuelState() {
  return Request<ProtoGetThemeDuelEventStateAns>(ServiceCommand::Named(GET_EVENT_STATE, ""));
}

Ref<AnswerToken<ProtoGetEventStoreItemsInfoAns>> ThemeDuelService::GetEventStoreItemsInfo() {
  return Request<ProtoGetEventStoreItemsInfoAns>(ServiceCommand::Named(GET_EVENT_STORE_ITEMS_INFO, ""));
}

// The price is the first parameter but goes last into the request, after artId and destSlot. It
// shares its type with artId, so the compiler does not notice a caller who swaps the two.
Ref<AnswerToken<ProtoBuyEventStoreItemAns>> ThemeDuelService::BuyEventShopItem(uint64_t price, uint64_t artId,
                                                                               int32_t destSlot) {
  return Request<ProtoBuyEventStoreItemAns>(ServiceCommand::Named(BUY_EVENT_SHOP_ITEM, ""), artId, destSlot,
                                            price);
}
