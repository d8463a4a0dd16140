/*
 * Turns the login, registration and one-time code calls into AUTH2 commands, and raises an event
 * when the server moves the player. The base class lets this module's requests through while a
 * running game waits for its login, when it drops those of the others.
 */
#include "net/services/Auth2Service.h"

#include "net/services/ServiceTable.h"
#include "protocol/Consts.pb.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModAuth2.pb.h"

using namespace protocol;
using namespace protocol::auth2;

Auth2Service::Auth2Service() : AbstractService(consts::AUTH2) { RaiseOn(MOVE_USER, MoveUserEvent); }

Ref<AnswerToken<LoginCmd_Ans>> Auth2Service::Login(consts::ClientPlatform platform, Provider provider,
                                                   const std::string& providerUserId,
                                                   const std::string& token, const std::string& languageCode,
                                                   const std::string& version) {
  // The request follows the schema, not the parameter list: `platform` comes first in the method
  // but fifth here. Values in another order would land in the wrong fields.
  return Request<LoginCmd_Ans>(ServiceCommand::Named(LOGIN, "AuthService.Login"), provider, providerUserId,
                               token, languageCode, platform, version);
}

Ref<AnswerToken<RegisterCmd_Ans>> Auth2Service::Register(
    Provider provider, consts::ClientPlatform platform, const std::string& providerUserId,
    const std::string& token, const std::string& languageCode, const std::string& nick, uint32_t aprId,
    const std::string& version, const std::string& marketingParams) {
  // Starts with the same six values as `Login`; the nick and what follows it are added behind
  // them.
  return Request<RegisterCmd_Ans>(ServiceCommand::Named(REGISTER, "AuthService.Register"), provider,
                                  providerUserId, token, languageCode, platform, version, nick, aprId,
                                  marketingParams);
}

Ref<AnswerToken<GetPossibleNicksCmd_Ans>> Auth2Service::GetPossibleNicks(const std::string& nick,
                                                                         const std::string& lang) {
  // The nick becomes part of the command's name, so "Bob" ends it in "Cmd_Bob". In the request the
  // language goes before the nick.
  return Request<GetPossibleNicksCmd_Ans>(
      ServiceCommand::Named(GET_POSSIBLE_NICKS, "AuthService.ProtoGetPossibleNicksCmd_{}", nick), lang, nick);
}

Ref<AnswerToken<OTPCodeGetCmd_Ans>> Auth2Service::OTPCodeGet() {
  return Request<OTPCodeGetCmd_Ans>(OTP_CODE_GET);
}

Ref<AnswerToken<OTPTokenGenCmd_Ans>> Auth2Service::OTPTokenGen(const std::string& code) {
  return Request<OTPTokenGenCmd_Ans>(OTP_TOKEN_GEN, code);
}
