#pragma once

#include "net/services/AbstractService.h"

namespace protocol::cave {
class ProtoGetCaveInfoAns;
class ProtoSearchCaveAns;
}  // namespace protocol::cave

/// The cave under the player's isle and the monster in it.
class CaveService final : public AbstractService {
 public:
  CaveService();

  Ref<AnswerToken<protocol::cave::ProtoSearchCaveAns>> SearchCave();
  Ref<AnswerToken<protocol::cave::ProtoGetCaveInfoAns>> GetCaveInfo();

  Event<Shared<protocol::cave::ProtoGetCaveInfoAns>> NewMonsterInCave;
};
