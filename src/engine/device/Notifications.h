#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/Service.h"

struct LocalNotification {
  int32_t id = 0;
  std::string title;
  std::string text;
  /// Of the device's, which the player may switch off one by one.
  std::string channel{};
  /// On the device's clock, in milliseconds since 1970.
  int64_t dueAt = 0;
};

/// Messages that the desktop shows at a time set beforehand, unless the player is looking at the game then. A
/// desktop keeps none for a game that has ended, so they wait in the data folder for the next start.
class Notifications : public Service<Notifications> {
 public:
  virtual ~Notifications() = default;

  /// Takes the place of one with the same id that is still due.
  void Schedule(LocalNotification notification);
  void Cancel(int32_t id);
  bool IsScheduled(int32_t id);
  /// Desktops have no channels that a player could switch off.
  bool IsChannelEnabled(const std::string&) const { return true; }

  /// For the loop.
  void ShowDue();

 protected:
  virtual bool IsGameWatched() const = 0;
  virtual void Show(const LocalNotification& notification) = 0;

 private:
  /// Only the first frame knows that all of the engine is there.
  std::vector<LocalNotification>& Scheduled();
  void Restore();
  void Save() const;

  std::vector<LocalNotification> _scheduled;
  bool _isRestored = false;
  bool _isChanged = false;
};

/// Hands them to the desktop's notification service.
class DesktopNotifications final : public Notifications {
  bool IsGameWatched() const override;
  void Show(const LocalNotification& notification) override;
};
