/*
 * Asks for the discounted items and buys one of them; it registers for no push, so all it learns
 * comes through the tokens.
 */
#include "net/services/AuchanService.h"

#include "net/services/ServiceTable.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModAuchan.pb.h"

using namespace protocol;
using namespace protocol::auchan;

AuchanService::AuchanService() : AbstractService(consts::AUCHAN) {}

Ref<AnswerToken<ProtoGetAuchanItemsInfoAns>> AuchanService::GetAuchanItemsInfo() {
  return Request<ProtoGetAuchanItemsInfoAns>(GET_AUCHAN_ITEMS_INFO);
}

Ref<AnswerToken<ProtoBuyAuchanItemAns>> AuchanService::BuyAuchanItem(uint64_t artifactId, int32_t slotId,
                                                                     const ResourceSet& sellPrice) {
  // The values fill the request's fields in this order, the price as a nested message.
  return Request<ProtoBuyAuchanItemAns>(BUY_AUCHAN_ITEM, artifactId, slotId, sellPrice);
}
