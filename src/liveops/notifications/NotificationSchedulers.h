#pragma once

#include <optional>
#include <vector>

#include "data/tables/Row.h"
#include "engine/Subscriptions.h"
#include "framework/EventProperties.h"

class IGame;
namespace protocol::dic {
class LocalNotificationDic;
}

namespace notifications {

class GameNotificationsManager;

/// Watches one thing that ends while the player may be away, and keeps the device's reminder of it up to
/// date. A derived class says by `Plan` what there is to tell, and calls `ValidateNotification` when that
/// changes:
///
///     class SpellLeaned final : public LocalNotificationScheduler {
///       using LocalNotificationScheduler::LocalNotificationScheduler;
///       void HandleInit() override { Listen(events, &SchoolEvents::SpellUpdated, {this,
///       &...::ValidateNotification}); } std::optional<Plan> TryPlan() override { return Plan{secondsLeft,
///       {{"title", title}}}; }
///     };
///
/// A new one has its line in `MakeSchedulers`.
class LocalNotificationScheduler : public Object {
 public:
  /// `id` and `channel` are the device's. `notificationId` names the text and the player's setting.
  LocalNotificationScheduler(int32_t id, uint32_t notificationId, int32_t channel)
      : _id(id), _notificationId(notificationId), _channel(channel) {}
  ~LocalNotificationScheduler() override;

  void Init(Ref<IGame> game);
  /// What is due later still comes.
  void Dispose() override;

 protected:
  struct Plan {
    float SecondsLeft = 0;
    /// For the text's tags.
    std::vector<std::pair<std::string_view, std::string>> Texts{};
  };

  virtual void HandleInit() { ValidateNotification(); }
  virtual void HandleSettingsChanged() { ValidateNotification(); }
  /// None if there is nothing to tell.
  virtual std::optional<Plan> TryPlan() = 0;
  /// What the device is given beside the text.
  virtual EventProperties DeveloperPayload() const {
    return {{"notification_dictionary_id", _notificationId}};
  }

  void ValidateNotification();
  const Ref<IGame>& Game() const { return _game; }
  template <class Source, class Owner, class AnyEvent>
  void Listen(Source&& source, AnyEvent Owner::*event, typename AnyEvent::Handler handler) {
    _subscriptions.Listen(source, event, std::move(handler));
  }

 private:
  void HandleSettingsOf(uint32_t notificationId);

  const int32_t _id;
  const uint32_t _notificationId;
  const int32_t _channel;
  Ref<IGame> _game;
  Subscriptions _subscriptions;
};

/// All that there are, in the order of their start.
std::vector<Ref<LocalNotificationScheduler>> MakeSchedulers(const Dicts& dicts);

}  // namespace notifications
