#pragma once

#include "engine/Object.h"
#include "framework/app/IAppHolder.h"

/// The host as the phone's services describe it.
class AppHolder final : public Object, public IAppHolder {
 public:
  bool IsGooglePlayGamesPC() const override;
  INotifications& GetNotifications() override { return _notifications; }

 private:
  class Notifications final : public INotifications {
   public:
    // A desktop has no channels that a player could switch off.
    bool IsNotificationsEnabled(const std::string&) const override { return true; }
  };

  Notifications _notifications;
};
