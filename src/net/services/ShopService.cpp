/*
 * Sends the requests of the players' shops and of the market, and ties five pushes to events. Each
 * method lists its values in the order of the schema's fields, and Request turns them into a
 * message, a sent command and a token. Artifact and owner ids are 64 bits wide; they pass through
 * int64_t on their way into the message and keep their bits.
 */
#include "net/services/ShopService.h"

#include "net/services/ServiceTable.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModShop.pb.h"

using namespace protocol;
using namespace protocol::shop;

// One handler is kept for each push id, so a second RaiseOn for the same id would replace the
// first.
ShopService::ShopService() : AbstractService(consts::SHOP) {
  RaiseOn(ARTIFACT_BUYED, ArtifactBuyedEvent);
  RaiseOn(ARTIFACT_MOVED, ArtifactMovedEvent);
  RaiseOn(MARKET_ARTIFACTS_ADDED, MarketArtifactsAddedEvent);
  RaiseOn(MARKET_ARTIFACTS_REMOVED, MarketArtifactsRemovedEvent);
  RaiseOn(MARKET_OPTIONS_DISABLED, MarketOptionsDisabledEvent);
}

Ref<AnswerToken<ProtoGetShopItemsInfoAns>> ShopService::GetShopItemsInfo(uint64_t ownerId) {
  return Request<ProtoGetShopItemsInfoAns>(GET_SHOP_ITEMS_INFO, ownerId);
}

Ref<AnswerToken<ProtoBuyArtifactAns>> ShopService::BuyArtifact(uint64_t ownerId, uint64_t artId,
                                                               uint32_t destSlotId) {
  return Request<ProtoBuyArtifactAns>(BUY_ARTIFACT, ownerId, artId, destSlotId);
}

// A null price still uses up the third field but leaves it unset, which the server can tell from a
// price that is present but empty. A price that is given is copied into the request.
Ref<AnswerToken<ProtoMoveArtifactFromUser2ShopAns>> ShopService::MoveArtifactFromUserToShop(
    uint64_t artId, uint32_t destSlotId, const Shared<const ResourceSet>& price) {
  return Request<ProtoMoveArtifactFromUser2ShopAns>(MOVE_ARTIFACT_FROM_USER_TO_SHOP, artId, destSlotId,
                                                    price);
}

Ref<AnswerToken<ProtoMoveArtifactFromShop2UserAns>> ShopService::MoveArtifactFromShopToUser(
    uint64_t artId, uint32_t destSlotId) {
  return Request<ProtoMoveArtifactFromShop2UserAns>(MOVE_ARTIFACT_FROM_SHOP_TO_USER, artId, destSlotId);
}

Ref<AnswerToken<ProtoGetArtifactMinPriceAns>> ShopService::GetArtifactMinPrice(uint64_t artId) {
  return Request<ProtoGetArtifactMinPriceAns>(GET_ARTIFACT_MIN_PRICE, artId);
}

Ref<AnswerToken<ProtoGetMarketArtifactsAns>> ShopService::GetMarketArtifacts() {
  return Request<ProtoGetMarketArtifactsAns>(GET_MARKET_ARTIFACTS);
}

Ref<AnswerToken<ProtoGetUserOtherMarketArtifactsAns>> ShopService::GetUserOtherMarketArtifacts(
    uint64_t artifactId) {
  return Request<ProtoGetUserOtherMarketArtifactsAns>(GET_USER_OTHER_MARKET_ARTIFACTS, artifactId);
}

// Needs no owner, unlike BuyArtifact, but shares its answer type, so both purchases can be handled
// alike.
Ref<AnswerToken<ProtoBuyArtifactAns>> ShopService::BuyMarketArtifact(uint64_t artifactId,
                                                                     uint32_t destSlotId) {
  return Request<ProtoBuyArtifactAns>(BUY_MARKET_ARTIFACT, artifactId, destSlotId);
}

Ref<AnswerToken<ProtoEmptyAns>> ShopService::ExitMarket() { return Request<ProtoEmptyAns>(EXIT_MARKET); }
