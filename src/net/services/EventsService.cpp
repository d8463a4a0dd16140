/*
 * Lists, answers and deletes inbox entries, and raises an event when new ones arrive. Reward and
 * processing requests also put the event id into the text that goes with the command.
 */
#include "net/services/EventsService.h"

#include "net/services/ServiceTable.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModEvents.pb.h"

using namespace protocol;
using namespace protocol::events;

EventsService::EventsService() : AbstractService(consts::EVENTS) {
  RaiseOn(THERE_IS_NEW_EVENT, ThereIsNewEvent);
}

Ref<AnswerToken<ProtoGetEventsListAns>> EventsService::GetEventsList() {
  return Request<ProtoGetEventsListAns>(GET_EVENT_LIST);
}

Ref<AnswerToken<ProtoEmptyAns>> EventsService::DeleteEvents(const std::vector<uint64_t>& eventsIds) {
  return Request<ProtoEmptyAns>(DELETE_EVENTS, eventsIds);
}

Ref<AnswerToken<ProtoGetEventRewardAns>> EventsService::GetEventReward(uint64_t eventId) {
  // The id is given twice, once for the text and once as the request argument: event 42 yields the
  // text " 42" and the argument 42.
  return Request<ProtoGetEventRewardAns>({GET_EVENT_REWARD, " {}", eventId}, eventId);
}

Ref<AnswerToken<ProtoProcessEventAns>> EventsService::ProcessEvent(uint64_t eventId,
                                                                   const std::vector<uint32_t>& actions) {
  return Request<ProtoProcessEventAns>({PROCESS_EVENT, " {}", eventId}, eventId, actions);
}

Ref<AnswerToken<ProtoEmptyAns>> EventsService::ClearArchive() {
  return Request<ProtoEmptyAns>(CLEAR_ARCHIVE);
}
