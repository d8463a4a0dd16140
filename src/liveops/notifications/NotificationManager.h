#pragma once

#include <string>

#include "data/notifications/INotificationManager.h"
#include "framework/app/IBaseManager.h"

class NotificationManager final : public Object, public IBaseManager, public INotificationManager {
 public:
  void Init() override { InitCompleteEvent(*this); }
  /// What is due later still comes.
  void Deinit() override { DeinitCompleteEvent(*this); }
  std::string Name() const override { return "NotificationManager"; }

  /// Desktops have no place for the payload: whoever presses the message comes back without it.
  void ScheduleNotification(int32_t id, std::string title, std::string message, int32_t delaySeconds,
                            const EventProperties& developerPayload, int32_t channel) override;
  void ClearNotification(int32_t id) override;
  void InitChannels(const IDictProvider& provider) override;
  /// "ENERGY_REGEN" for 1; a number without a name as it is.
  static std::string ChannelId(uint32_t groupId);
};
