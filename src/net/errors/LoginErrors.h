#pragma once

#include "net/errors/ExpectedErrorsHandler.h"

namespace protocol::auth2 {
enum LoginCmd_Result : int;
enum RegisterCmd_Result : int;
}  // namespace protocol::auth2

/// Tells the player why nobody is logged in.
namespace ExpectedLoginErrors {
/// True if the login failed. `isContinued` becomes true if the start may go on, to the registration.
bool TryHandle(protocol::auth2::LoginCmd_Result result, bool& isContinued);
}  // namespace ExpectedLoginErrors

namespace ExpectedRegistrationErrors {
/// True if the registration failed.
bool TryHandle(protocol::auth2::RegisterCmd_Result result);
}  // namespace ExpectedRegistrationErrors

/// Setting the account's e-mail address and password.
class ExpectedSetEmailErrors final : public TabledErrors {
 public:
  ExpectedSetEmailErrors();
  bool Handle(int32_t errorCode) const override;
};
