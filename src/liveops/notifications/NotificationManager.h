#pragma once

#include <string>

#include "data/tables/Row.h"
#include "framework/app/IBaseManager.h"

/// Reminders that the device shows while the player is away.
class NotificationManager final : public Object, public IBaseManager {
 public:
  void Init() override { InitCompleteEvent(*this); }
  /// What is due later still comes.
  void Deinit() override { DeinitCompleteEvent(*this); }
  std::string Name() const override { return "NotificationManager"; }

  /// Takes the place of one with the same id that is still due.
  void ScheduleNotification(int32_t id, std::string title, std::string message, int32_t delaySeconds);
  void ClearNotification(int32_t id);

  /// The device's channels, one for each group of the static data.
  void InitChannels(const Dicts& dicts);
  /// "ENERGY_REGEN" for 1; a number without a name as it is.
  static std::string ChannelId(uint32_t groupId);
};
