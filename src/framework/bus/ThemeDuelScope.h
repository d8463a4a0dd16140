/*
 * Declares the theme duel's events: a battle's begin and finish, an opened window and a bought
 * item. The argument types share EventId, and the two battle types also share BattleId, by which a
 * finish can be matched to its begin.
 */
#pragma once

#include <map>

#include "framework/bus/AbstractEventBusScope.h"
#include "framework/bus/BattleMoney.h"

/// The theme duel.
class ThemeDuelScope final : public AbstractEventBusScope {
 public:
  struct BaseThemeDuelEventArgs : BaseEventBusEventArgs {
    int64_t EventId = 0;
  };

  // BattleMoney adds SetPrice and SetBalance for the common resources; Balance below isn't touched
  // by them.
  struct BattleBeginEventArgs : BaseThemeDuelEventArgs, BattleMoney {
    int64_t Balance = 0;  // in the event's currency
    uint64_t OpponentId = 0;
    int32_t BattleId = 0;
  };

  struct BattleFinishedArgs : BaseThemeDuelEventArgs {
    int64_t Amount = 0;
    int64_t Balance = 0;
    // An entry {3, 2} stands for two combinations of kind 3.
    std::map<int32_t, int32_t> Combinations{};  // count by kind
    int32_t BattleId = 0;
    int64_t StepTime = 0;
    int32_t StepNumber = 0;
    uint64_t WinnerId = 0;
  };

  struct OpenWindowEventArgs : BaseThemeDuelEventArgs {
    WindowOpenReasonSource OpenReasonSource{};
  };

  struct BuyItemEventArgs : BaseThemeDuelEventArgs {
    int64_t Amount = 0;  // the price
    int64_t Balance = 0;
    int32_t ArticleId = 0;
    int32_t Count = 0;
  };

  BusEvent<BattleBeginEventArgs> BattleBeginEvent{this};
  BusEvent<BattleFinishedArgs> BattleFinishedEvent{this};
  BusEvent<OpenWindowEventArgs> OpenWindowEvent{this};
  BusEvent<BuyItemEventArgs> BuyItemEvent{this};
};
