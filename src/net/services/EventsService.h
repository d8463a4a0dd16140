/*
 * Declares the inbox requests and one event for arriving entries. The service keeps no list
 * itself, so the caller holds the entries and updates them from answers and events.
 */
#pragma once

#include <vector>

#include "net/services/AbstractService.h"

namespace protocol {
class ProtoEmptyAns;
}  // namespace protocol
namespace protocol::events {
class ProtoGetEventRewardAns;
class ProtoGetEventsListAns;
class ProtoProcessEventAns;
}  // namespace protocol::events

/// The player's inbox: messages with rewards and with questions to answer.
class EventsService final : public AbstractService {
 public:
  EventsService();

  Ref<AnswerToken<protocol::events::ProtoGetEventsListAns>> GetEventsList();
  Ref<AnswerToken<protocol::ProtoEmptyAns>> DeleteEvents(const std::vector<uint64_t>& eventsIds);
  Ref<AnswerToken<protocol::events::ProtoGetEventRewardAns>> GetEventReward(uint64_t eventId);
  Ref<AnswerToken<protocol::events::ProtoProcessEventAns>> ProcessEvent(uint64_t eventId,
                                                                        const std::vector<uint32_t>& actions);
  Ref<AnswerToken<protocol::ProtoEmptyAns>> ClearArchive();

  /// Only the new entries.
  Event<Shared<protocol::events::ProtoGetEventsListAns>> ThereIsNewEvent;
};
