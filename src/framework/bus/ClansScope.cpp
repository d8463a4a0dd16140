/*
 * Looks up the clan's record through EventSources; ClanData must be set.
 */
#include "framework/bus/ClansScope.h"

#include "framework/bus/EventSources.h"

Shared<protocol::ClanInfo> ClansScope::BaseClansEventArgs::ClanInfo() const {
  return EventSources::Get().ClanInfo(*ClanData);
}
