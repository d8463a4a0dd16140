/*
 * Reports one property, the user id as text, looked up through the event's Provider, which must be
 * set by then.
 */
#include "framework/bus/AuthScope.h"

#include "framework/bus/EventSources.h"

EventProperties AuthScope::BaseAuthEventArgs::GetEventProperties() const {
  return {{"game_user_id", std::to_string(EventSources::Get().UserId(*Provider))}};
}
