#pragma once

#include <string>

#include "net/services/AbstractService.h"

namespace protocol::auth2 {
enum Provider : int;
class GetPossibleNicksCmd_Ans;
class LoginCmd_Ans;
class MoveUserEvt;
class OTPCodeGetCmd_Ans;
class OTPTokenGenCmd_Ans;
class RegisterCmd_Ans;
}  // namespace protocol::auth2
namespace protocol::consts {
enum ClientPlatform : int;
}  // namespace protocol::consts

/// Logs players in and registers them, and passes an account on to another device by a one-time code.
class Auth2Service final : public AbstractService {
 public:
  Auth2Service();

  Ref<AnswerToken<protocol::auth2::LoginCmd_Ans>> Login(protocol::consts::ClientPlatform platform,
                                                        protocol::auth2::Provider provider,
                                                        const std::string& providerUserId,
                                                        const std::string& token,
                                                        const std::string& languageCode,
                                                        const std::string& version);
  Ref<AnswerToken<protocol::auth2::RegisterCmd_Ans>> Register(
      protocol::auth2::Provider provider, protocol::consts::ClientPlatform platform,
      const std::string& providerUserId, const std::string& token, const std::string& languageCode,
      const std::string& nick, uint32_t aprId, const std::string& version,
      const std::string& marketingParams);
  Ref<AnswerToken<protocol::auth2::GetPossibleNicksCmd_Ans>> GetPossibleNicks(const std::string& nick,
                                                                              const std::string& lang);

  Ref<AnswerToken<protocol::auth2::OTPCodeGetCmd_Ans>> OTPCodeGet();
  /// Redeems a code for the account's credentials.
  Ref<AnswerToken<protocol::auth2::OTPTokenGenCmd_Ans>> OTPTokenGen(const std::string& code);

  /// The player is to log in at another server.
  Event<Shared<protocol::auth2::MoveUserEvt>> MoveUserEvent;
};
