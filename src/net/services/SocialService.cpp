/*
 * Turns each call into one request to the SOCIAL service and hands back the token for its typed
 * answer; the constructor ties no pushes to events and nothing is remembered between calls.
 */
#include "net/services/SocialService.h"

#include "net/services/ServiceTable.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModSocial.pb.h"

using namespace protocol;
using namespace protocol::social;

SocialService::SocialService() : AbstractService(consts::SOCIAL) {}

Ref<AnswerToken<ProtoGetGiftsStatusAns>> SocialService::GetGiftsStatus() {
  return Request<ProtoGetGiftsStatusAns>(GET_GIFTS_STATUS);
}

Ref<AnswerToken<ProtoDefaultAns>> SocialService::SendGift(uint32_t giftId, uint64_t receiverId) {
  return Request<ProtoDefaultAns>(SEND_GIFT, giftId, receiverId);
}

Ref<AnswerToken<ProtoDefaultAns>> SocialService::RateGame(uint32_t rate) {
  return Request<ProtoDefaultAns>(ON_RATE_US, rate);
}
