#pragma once

#include "net/services/AbstractService.h"

namespace protocol::auth {
class ProtoBanStatusChangedEvt;
}  // namespace protocol::auth

/// The older account module, of which only the player's ban is heard.
class AuthService final : public AbstractService {
 public:
  AuthService();

  Event<Shared<protocol::auth::ProtoBanStatusChangedEvt>> BanStatusChangedEvent;
};
