/*
 * Sends no requests; it only turns the ban push into an event.
 */
#include "net/services/AuthService.h"

#include "net/services/ServiceTable.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModAuth.pb.h"

AuthService::AuthService() : AbstractService(protocol::consts::AUTH) {
  RaiseOn(protocol::auth::BAN_STATUS_CHANGED, BanStatusChangedEvent);
}
