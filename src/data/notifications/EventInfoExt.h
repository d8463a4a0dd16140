#pragma once

namespace protocol::events {
class ProtoGetEventsListAns_EventInfo;
}

/// What the flags of a letter tell.
namespace EventInfoExt {

/// The player has thrown it away; the server may still list it.
bool IsDeleted(const protocol::events::ProtoGetEventsListAns_EventInfo& event);

}  // namespace EventInfoExt
