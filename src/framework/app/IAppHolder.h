#pragma once

#include <string>

/// The device's own switches for the game's notifications.
class INotifications {
 public:
  virtual bool IsNotificationsEnabled(const std::string& channelId) const = 0;

 protected:
  ~INotifications() = default;
};

/// The host that the client runs in.
class IAppHolder {
 public:
  virtual bool IsGooglePlayGamesPC() const = 0;
  /// The same object at each call.
  virtual INotifications& GetNotifications() = 0;

 protected:
  ~IAppHolder() = default;
};
