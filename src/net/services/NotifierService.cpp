/*
 * Reads and changes the player's notification groups, with one request for each. Both give the
 * same answer type.
 */
#include "net/services/NotifierService.h"

#include "net/services/ServiceTable.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModNotifier.pb.h"

using namespace protocol::notifier;

NotifierService::NotifierService() : AbstractService(protocol::consts::NOTIFIER) {}

Ref<AnswerToken<GetGroupsCmd_Ans>> NotifierService::GetGroups() {
  return Request<GetGroupsCmd_Ans>(ServiceCommand::Named(GET_GROUPS, "NotifierService.GetGroups"));
}

Ref<AnswerToken<GetGroupsCmd_Ans>> NotifierService::UpdateGroups(
    const std::vector<Shared<GroupSettings>>& groupSettings) {
  // Passes the settings on as one list, unchecked, so an empty vector still makes a request.
  return Request<GetGroupsCmd_Ans>(ServiceCommand::Named(UPDATE_GROUPS, "NotifierService.UpdateGroups"),
                                   groupSettings);
}
