/*
 * Sends the two announcement requests through the base class and raises an event when the server
 * pushes news.
 */
#include "net/services/AnnouncementsService.h"

#include "net/services/ServiceTable.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModAnnouncements.pb.h"

using namespace protocol::announcements;

AnnouncementsService::AnnouncementsService() : AbstractService(protocol::consts::ANNOUNCEMENTS) {
  // Registered at construction, before `SetConnection` can let the first push in.
  RaiseOn(NEW_ANNOUNCEMENT, ThereIsNewAnnouncementsEvent);
}

Ref<AnswerToken<ProtoGetListCmd_Ans>> AnnouncementsService::GetList() {
  return Request<ProtoGetListCmd_Ans>(ServiceCommand::Named(GET_LIST, ""));
}

Ref<AnswerToken<ProtoReadCmd_Ans>> AnnouncementsService::Read(uint64_t id) {
  return Request<ProtoReadCmd_Ans>(ServiceCommand::Named(READ, ""), id);
}
