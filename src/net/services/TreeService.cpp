/*
 * Sends the two requests of the TREE service, for a bonus of an owner's tree and for a licence,
 * and raises RegenTree when the server pushes REGEN_TREE.
 */
#include "net/services/TreeService.h"

#include "net/services/ServiceTable.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModTree.pb.h"

using namespace protocol;
using namespace protocol::tree;

TreeService::TreeService() : AbstractService(consts::TREE) { RaiseOn(REGEN_TREE, RegenTree); }

Ref<AnswerToken<ProtoGetBonusAns>> TreeService::GetBonus(uint64_t ownerId, uint32_t bonusId) {
  return Request<ProtoGetBonusAns>(GET_BONUS, ownerId, bonusId);
}

Ref<AnswerToken<ProtoBuyLicenseAns>> TreeService::BuyLicense() {
  return Request<ProtoBuyLicenseAns>(BUY_LICENSE);
}
