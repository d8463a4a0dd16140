/*
 * Declares one event for a daily quest's taken reward, carrying the quest by its interface.
 */
#pragma once

#include "framework/bus/AbstractEventBusScope.h"

/// Daily quests.
class DailyQuestScope final : public AbstractEventBusScope {
 public:
  struct DailyQuestEventArgs : BaseEventBusEventArgs {
    Ref<quests::IQuest> Quest;
  };

  BusEvent<DailyQuestEventArgs> RewardTakenEvent{this};
};
