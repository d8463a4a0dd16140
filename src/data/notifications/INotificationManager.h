#pragma once

#include <cstdint>
#include <string>

class EventProperties;
class IDictProvider;

/// Reminders that the device shows while the player is away.
class INotificationManager {
 public:
  /// Takes the place of one with the same id that is still due. `channel` is a group's number.
  virtual void ScheduleNotification(int32_t id, std::string title, std::string message, int32_t delaySeconds,
                                    const EventProperties& developerPayload, int32_t channel) = 0;
  virtual void ClearNotification(int32_t id) = 0;
  /// The channels that the player may switch off, as the static data names them.
  virtual void InitChannels(const IDictProvider& provider) = 0;

 protected:
  ~INotificationManager() = default;
};
