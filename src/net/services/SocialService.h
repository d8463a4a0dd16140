#pragma once

#include "net/services/AbstractService.h"

namespace protocol {
class ProtoDefaultAns;
}  // namespace protocol
namespace protocol::social {
class ProtoGetGiftsStatusAns;
}  // namespace protocol::social

/// Gifts to other players, and the player's verdict on the game.
class SocialService final : public AbstractService {
 public:
  SocialService();

  Ref<AnswerToken<protocol::social::ProtoGetGiftsStatusAns>> GetGiftsStatus();
  Ref<AnswerToken<protocol::ProtoDefaultAns>> SendGift(uint32_t giftId, uint64_t receiverId);
  Ref<AnswerToken<protocol::ProtoDefaultAns>> RateGame(uint32_t rate);
};
