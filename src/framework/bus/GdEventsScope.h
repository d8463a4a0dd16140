/*
 * Declares the live event notices: a milestone selected, a move to an activity, and the completion
 * of a milestone or an event. The first two name the event itself, the completions only a trigger.
 */
#pragma once

#include "framework/bus/AbstractEventBusScope.h"

/// The timed live events.
class GdEventsScope final : public AbstractEventBusScope {
 public:
  /// The milestone and the activity may be none.
  struct Args : BaseEventBusEventArgs {
    Ref<liveevents::GdEventData> Evt;
    Ref<liveevents::MilestoneData> Milestone;
    Ref<liveevents::GameActivityData> GameActivity;
    EventProperties GetEventProperties() const override;
  };

  // Both completion events report the same single property, so only the event tells them apart.
  struct CompletionsArgs : BaseEventBusEventArgs {
    Shared<const protocol::dic::TriggerDic> Trigger;
    EventProperties GetEventProperties() const override;
  };

  BusEvent<Args> MilestoneSelectedEvent{this};
  BusEvent<Args> GameActivityNavigationEvent{this};
  BusEvent<CompletionsArgs> MilestoneCompleteEvent{this};
  BusEvent<CompletionsArgs> CompleteEvent{this};
};
