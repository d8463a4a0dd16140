/*
 * Sends the two location requests, one to change location and one to ask about a user's, and
 * returns for each a token typed to its answer.
 */
#include "net/services/LocationService.h"

#include "net/services/ServiceTable.h"
#include "protocol/Common.pb.h"
#include "protocol/ConstsRecords.pb.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModLocation.pb.h"

using namespace protocol;
using namespace protocol::location;

LocationService::LocationService() : AbstractService(consts::LOCATION) {}

// The type and the id travel together unchecked, so the caller must pair them correctly.
Ref<AnswerToken<ProtoEmptyAns>> LocationService::ChangeLocation(consts::LocationTypes type, uint64_t id) {
  return Request<ProtoEmptyAns>(ServiceCommand::Named(CHANGE_LOCATION, "LocationCommands.ChangeLocation"),
                                type, id);
}

Ref<AnswerToken<ProtoGetLocationInfoAns>> LocationService::GetLocationInfo(uint64_t userId) {
  return Request<ProtoGetLocationInfoAns>(
      ServiceCommand::Named(GET_LOCATION_INFO, "LocationCommands.GetLocationInfo"), userId);
}
