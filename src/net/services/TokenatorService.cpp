/*
 * Asks the TOKENATOR service for an ID token: the client's id and the scope go into the request in
 * that order, and the answer comes through the returned token.
 */
#include "net/services/TokenatorService.h"

#include "net/services/ServiceTable.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModTokenator.pb.h"

using namespace protocol::tokenator;

TokenatorService::TokenatorService() : AbstractService(protocol::consts::TOKENATOR) {}

Ref<AnswerToken<GenIDTokenCmd_Ans>> TokenatorService::GenIdToken(const std::string& clientId,
                                                                 const std::string& scope) {
  return Request<GenIDTokenCmd_Ans>(GEN_ID_TOKEN, clientId, scope);
}
