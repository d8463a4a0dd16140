/*
 * Declares the events for notifications received or clicked, for changed group settings and for
 * the set-up of settings and channels. Received and clicked share one argument type, so a listener
 * can match them by Id.
 */
#pragma once

#include "framework/bus/AbstractEventBusScope.h"

/// Notifications of the device and the groups that the player chose.
class NotificationScope final : public AbstractEventBusScope {
 public:
  struct NotificationEventArgs : BaseEventBusEventArgs {
    std::string Id;
    std::string Title;
    std::string Body;
    // Already in property form, so the extra payload can be handled like other event properties.
    EventProperties DeveloperPayload;
  };

  struct NotificationSettingsEventArgs : BaseEventBusEventArgs {
    Ref<notifications::NotificationGroupData> GroupSettings;
  };

  struct NotificationChannelEventArgs : BaseEventBusEventArgs {
    std::vector<std::string> ChannelIds;
  };

  BusEvent<NotificationEventArgs> NotificationReceivedEvent{this};
  /// The application was opened through it.
  BusEvent<NotificationEventArgs> NotificationClickedEvent{this};
  BusEvent<NotificationSettingsEventArgs> NotificationSettingsChangedEvent{this};
  // Carries no settings, only the fact that they are initialized.
  BusEvent<BaseEventBusEventArgs> NotificationSettingsInitializedEvent{this};
  BusEvent<NotificationChannelEventArgs> NotificationChannelsInitializedEvent{this};
};
