#pragma once

class IDictProvider;

/// The application's notifications outside of the game's window.
class INotificationManager {
 public:
  /// The channels that the player may switch off, as the static data names them.
  virtual void InitChannels(const IDictProvider& provider) = 0;

 protected:
  ~INotificationManager() = default;
};
