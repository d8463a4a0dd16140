#pragma once

#include "net/services/AbstractService.h"

namespace protocol::tree {
class ProtoBuyLicenseAns;
class ProtoGetBonusAns;
class ProtoRegenTreeEvt;
}  // namespace protocol::tree

/// The tree on an isle and the bonuses that it bears.
class TreeService final : public AbstractService {
 public:
  TreeService();

  Ref<AnswerToken<protocol::tree::ProtoGetBonusAns>> GetBonus(uint64_t ownerId, uint32_t bonusId);
  Ref<AnswerToken<protocol::tree::ProtoBuyLicenseAns>> BuyLicense();

  Event<Shared<protocol::tree::ProtoRegenTreeEvt>> RegenTree;
};
