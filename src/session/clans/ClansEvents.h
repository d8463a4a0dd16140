#pragma once

#include "framework/AbstractMVCEvents.h"

/// What the player's own clan tells. `InitEvent` comes after each change of it, the first time when it is
/// known whether he has one.
class ClansEvents final : public AbstractMVCEvents {
 public:
  Event<> ClanTreasuryChangedEvent;
  /// He has left his clan, or belongs to another one now; also when the clan's name is another.
  Event<> UserClanStatusChangedEvent;
  /// The player's counters, on which it hangs whether he may found one.
  Event<> UserTriggersChangedEvents;
};
