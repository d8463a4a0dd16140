/*
 * Tests a single bit, so other flags set beside it change nothing.
 */
#include "data/notifications/EventInfoExt.h"

#include "protocol/ModEvents.pb.h"

bool EventInfoExt::IsDeleted(const protocol::events::ProtoGetEventsListAns_EventInfo& event) {
  return (event.flags() & protocol::events::EVENT_DELETED) != 0;
}
