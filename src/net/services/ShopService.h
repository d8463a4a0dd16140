/*
 * Declares the requests for players' shops and for the market, with the events that tell of
 * changes to either. Shop requests name an owner or move the player's own artifacts; market
 * requests go by artifact alone. Each returns a token for its answer, while the events come
 * without being asked for. The messages are only declared, so readers of them include
 * protocol/ModShop.pb.h.
 */
#pragma once

#include "net/services/AbstractService.h"

namespace protocol {
class ProtoEmptyAns;
class ResourceSet;
}  // namespace protocol
namespace protocol::shop {
class ProtoArtifactBuyedEvt;
class ProtoArtifactMovedEvt;
class ProtoBuyArtifactAns;
class ProtoGetArtifactMinPriceAns;
class ProtoGetMarketArtifactsAns;
class ProtoGetShopItemsInfoAns;
class ProtoGetUserOtherMarketArtifactsAns;
class ProtoMarketArtifactsAddedEvt;
class ProtoMarketArtifactsRemovedEvt;
class ProtoMarketOptionsDisabledEvt;
class ProtoMoveArtifactFromShop2UserAns;
class ProtoMoveArtifactFromUser2ShopAns;
}  // namespace protocol::shop

/// The shops that players keep on their isles, and the market, whose items are for sale for a time.
class ShopService final : public AbstractService {
 public:
  ShopService();

  Ref<AnswerToken<protocol::shop::ProtoGetShopItemsInfoAns>> GetShopItemsInfo(uint64_t ownerId);
  // Both ids are uint64_t, so the compiler won't catch them swapped: the owner comes first, then
  // the artifact.
  Ref<AnswerToken<protocol::shop::ProtoBuyArtifactAns>> BuyArtifact(uint64_t ownerId, uint64_t artId,
                                                                    uint32_t destSlotId);
  /// Without a price the server sets it.
  Ref<AnswerToken<protocol::shop::ProtoMoveArtifactFromUser2ShopAns>> MoveArtifactFromUserToShop(
      uint64_t artId, uint32_t destSlotId, const Shared<const protocol::ResourceSet>& price = {});
  // The way back takes no price; the slot is the one where the artifact is to go.
  Ref<AnswerToken<protocol::shop::ProtoMoveArtifactFromShop2UserAns>> MoveArtifactFromShopToUser(
      uint64_t artId, uint32_t destSlotId);
  Ref<AnswerToken<protocol::shop::ProtoGetArtifactMinPriceAns>> GetArtifactMinPrice(uint64_t artId);

  Ref<AnswerToken<protocol::shop::ProtoGetMarketArtifactsAns>> GetMarketArtifacts();
  // Takes an artifact's id, not a user's: the server has to find the user from it.
  Ref<AnswerToken<protocol::shop::ProtoGetUserOtherMarketArtifactsAns>> GetUserOtherMarketArtifacts(
      uint64_t artifactId);
  Ref<AnswerToken<protocol::shop::ProtoBuyArtifactAns>> BuyMarketArtifact(uint64_t artifactId,
                                                                          uint32_t destSlotId);
  Ref<AnswerToken<protocol::ProtoEmptyAns>> ExitMarket();

  // A handler gets the message as a Shared and may keep it. The service must stay in place while
  // pushes can come, since RaiseOn refers to these members.
  Event<Shared<protocol::shop::ProtoArtifactBuyedEvt>> ArtifactBuyedEvent;
  Event<Shared<protocol::shop::ProtoArtifactMovedEvt>> ArtifactMovedEvent;
  Event<Shared<protocol::shop::ProtoMarketArtifactsAddedEvt>> MarketArtifactsAddedEvent;
  Event<Shared<protocol::shop::ProtoMarketArtifactsRemovedEvt>> MarketArtifactsRemovedEvent;
  Event<Shared<protocol::shop::ProtoMarketOptionsDisabledEvt>> MarketOptionsDisabledEvent;
};
