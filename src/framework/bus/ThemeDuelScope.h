#pragma once

#include <map>

#include "framework/bus/AbstractEventBusScope.h"

/// The theme duel.
class ThemeDuelScope final : public AbstractEventBusScope {
 public:
  struct BaseThemeDuelEventArgs : BaseEventBusEventArgs {
    int64_t EventId = 0;
  };

  /// The amounts are the entry price, the balances what the player had.
  struct BattleBeginEventArgs : BaseThemeDuelEventArgs {
    int64_t Balance = 0;  // in the event's currency
    uint64_t OpponentId = 0;
    int32_t BattleId = 0;
    int64_t AmountDiamonds = 0;
    int64_t AmountCrystals = 0;
    int64_t AmountEnergy = 0;
    int64_t AmountOnyxes = 0;
    int32_t AmountFragments = 0;
    int64_t BalanceDiamonds = 0;
    int64_t BalanceCrystals = 0;
    int64_t BalanceEnergy = 0;
    int64_t BalanceOnyxes = 0;
    int32_t BalanceFragments = 0;
  };

  struct BattleFinishedArgs : BaseThemeDuelEventArgs {
    int64_t Amount = 0;
    int64_t Balance = 0;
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
