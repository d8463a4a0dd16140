#pragma once

#include <string>

#include "net/services/AbstractService.h"

namespace protocol::tokenator {
class GenIDTokenCmd_Ans;
}  // namespace protocol::tokenator

/// Tokens that prove to other services who the player is.
class TokenatorService final : public AbstractService {
 public:
  TokenatorService();

  Ref<AnswerToken<protocol::tokenator::GenIDTokenCmd_Ans>> GenIdToken(const std::string& clientId,
                                                                      const std::string& scope);
};
