/*
 * Turns live event arguments into analytics properties, asking EventSources for titles, ids and
 * texts.
 */
#include "framework/bus/GdEventsScope.h"

#include "framework/bus/EventSources.h"
#include "protocol/DicPlayer.pb.h"

// Evt must be set, as it is dereferenced at once; an absent milestone or activity just leaves its
// keys out.
EventProperties GdEventsScope::Args::GetEventProperties() const {
  const EventSources& sources = EventSources::Get();
  EventProperties properties{{"event_name", sources.EventTitle(*Evt)}, {"event_id", sources.EventId(*Evt)}};
  if (Milestone) {
    properties.Set("milestone_name", sources.MilestoneTitle(*Milestone));
  }
  if (GameActivity) {
    properties.Set("activity_name", sources.ActivityText(*GameActivity));
    properties.Set("uri", sources.ActivityUri(*GameActivity));
  }
  return properties;
}

EventProperties GdEventsScope::CompletionsArgs::GetEventProperties() const {
  // Trigger must be set too.
  return {{"trigger_name", Trigger->name()}};
}
