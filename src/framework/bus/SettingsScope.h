/*
 * Declares two events, for initialized and for changed settings; both carry the settings object,
 * not what changed in it.
 */
#pragma once

#include "framework/bus/AbstractEventBusScope.h"

/// The player's settings.
class SettingsScope final : public AbstractEventBusScope {
 public:
  struct SettingsEventArgs : BaseEventBusEventArgs {
    Ref<::UserSettings> UserSettings;
  };

  BusEvent<SettingsEventArgs> SettingsInitializedEvent{this};
  BusEvent<SettingsEventArgs> SettingsChangedEvent{this};
};
