/*
 * Declares the events that tell which part of the player's data changed. They share one argument
 * type holding the whole UserData, so the event chosen is the only sign of what is new, and no old
 * value comes with it.
 */
#pragma once

#include "framework/bus/AbstractEventBusScope.h"

/// Changes of the player's own data.
class UserScope final : public AbstractEventBusScope {
 public:
  struct BaseUserEventArgs : BaseEventBusEventArgs {
    // ClansScope reuses this type for an accepted applicant, so UserData isn't necessarily the
    // local player's.
    Ref<::UserData> UserData;
  };

  BusEvent<BaseUserEventArgs> BalanceChangedEvent{this};
  /// Once for each game, after the login.
  BusEvent<BaseUserEventArgs> UserDataInitializedEvent{this};
  BusEvent<BaseUserEventArgs> TriggersChangedEvent{this};
  BusEvent<BaseUserEventArgs> NickChangedEvent{this};
  BusEvent<BaseUserEventArgs> SkillsChangedEvent{this};
  BusEvent<BaseUserEventArgs> CultChangedEvent{this};
  BusEvent<BaseUserEventArgs> GenderChangedEvent{this};
  BusEvent<BaseUserEventArgs> AprChangedEvent{this};
  BusEvent<BaseUserEventArgs> LevelChangedEvent{this};
  BusEvent<BaseUserEventArgs> ExpChangedEvent{this};
  BusEvent<BaseUserEventArgs> AccountsChangedEvent{this};
  BusEvent<BaseUserEventArgs> TreeLicenceCountChangedEvent{this};
  BusEvent<BaseUserEventArgs> BuyTreeLicenceSuccessEvent{this};
  BusEvent<BaseUserEventArgs> UserClanUpdatedEvent{this};
};
