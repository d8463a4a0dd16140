/*
 * Declares one event for a goal's taken reward, carrying the goal as a quest.
 */
#pragma once

#include "framework/bus/AbstractEventBusScope.h"

/// Goals.
class GoalsScope final : public AbstractEventBusScope {
 public:
  struct GoalEventArgs : BaseEventBusEventArgs {
    Ref<quests::IQuest> Quest;
  };

  BusEvent<GoalEventArgs> RewardTakenEvent{this};
};
