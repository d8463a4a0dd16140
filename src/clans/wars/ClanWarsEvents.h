#pragma once

#include "framework/AbstractMVCEvents.h"

/// What the own clan's war tells. `InitEvent` comes once, when it is known whether there is one.
class ClanWarsEvents final : public AbstractMVCEvents {
 public:
  /// War has begun, is over, or is in another state; also when it was asked for anew.
  Event<> WarStateChangedEvent;
  Event<> ClanWarDeclaredEvent;
  Event<> SeasonChangedEvent;
};
