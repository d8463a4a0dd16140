#include "net/services/CaveService.h"

#include "net/services/ServiceTable.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModCave.pb.h"

using namespace protocol;
using namespace protocol::cave;

CaveService::CaveService() : AbstractService(consts::CAVE) { RaiseOn(NEW_MONSTER_IN_CAVE, NewMonsterInCave); }

Ref<AnswerToken<ProtoSearchCaveAns>> CaveService::SearchCave() {
  return Request<ProtoSearchCaveAns>(ServiceCommand::Named(SEARCH_CAVE, "CaveCommands.SearchCaveCmd"));
}

Ref<AnswerToken<ProtoGetCaveInfoAns>> CaveService::GetCaveInfo() {
  return Request<ProtoGetCaveInfoAns>(ServiceCommand::Named(GET_CAVE_INFO, "CaveCommands.GetCaveInfoCmd"));
}
