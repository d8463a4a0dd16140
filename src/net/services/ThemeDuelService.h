/*
 * Declares the requests about the theme duels' state and shop, each with a token for its own type
 * of answer, and the events that tell of changes between requests.
 */
#pragma once

#include "net/services/AbstractService.h"

namespace protocol::themeduel {
// The messages are declared by name only, which keeps the generated protobuf code out of this
// header; whoever reads the fields of an answer or an event must include ModThemeDuel.pb.h.
class ProtoBuyEventStoreItemAns;
class ProtoGetEventStoreItemsInfoAns;
class ProtoGetThemeDuelEventStateAns;
class ProtoThemeDuelStateChangedEvt;
class ProtoUserEntryAttempsChangedEvt;
class ProtoUserScoreChangedEvt;
}  // namespace protocol::themeduel

/// The event of theme duels and its shop.
class ThemeDuelService final : public AbstractService {
 public:
  ThemeDuelService();

  Ref<AnswerToken<protocol::themeduel::ProtoGetThemeDuelEventStateAns>> GetThemeDuelState();
  Ref<AnswerToken<protocol::themeduel::ProtoGetEventStoreItemsInfoAns>> GetEventStoreItemsInfo();
  Ref<AnswerToken<protocol::themeduel::ProtoBuyEventStoreItemAns>> BuyEventShopItem(uint64_t price,
                                                                                    uint64_t artId,
                                                                                    int32_t destSlot);

  /// The player's balance of the event.
  Event<Shared<protocol::themeduel::ProtoUserScoreChangedEvt>> BalanceChangedEvent;
  Event<Shared<protocol::themeduel::ProtoUserEntryAttempsChangedEvt>> EntryAttemptChangedEvent;
  // Raised by a push; to ask for the state at a given moment, use GetThemeDuelState, whose answer
  // is of another type.
  Event<Shared<protocol::themeduel::ProtoThemeDuelStateChangedEvt>> StateChangedEvent;
};
