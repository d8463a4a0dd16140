#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/Service.h"

struct LocalNotification {
  int32_t id = 0;
  std::string title;
  std::string text;
  /// On the device's clock, in milliseconds since 1970.
  int64_t dueAt = 0;
};

/// Messages that the desktop shows at a time set beforehand, unless the player is looking at the game then. A
/// desktop keeps none for a game that has ended, so they come only while it runs.
class Notifications : public Service<Notifications> {
 public:
  virtual ~Notifications() = default;

  /// Takes the place of one with the same id that is still due.
  void Schedule(LocalNotification notification);
  void Cancel(int32_t id);
  bool IsScheduled(int32_t id) const;
  /// Desktops have no channels that a player could switch off.
  bool IsChannelEnabled(const std::string&) const { return true; }

  /// For the loop.
  void ShowDue();

 protected:
  virtual bool IsGameWatched() const = 0;
  virtual void Show(const LocalNotification& notification) = 0;

 private:
  std::vector<LocalNotification> _scheduled;
};

/// Hands them to the desktop's notification service.
class DesktopNotifications final : public Notifications {
  bool IsGameWatched() const override;
  void Show(const LocalNotification& notification) override;
};
