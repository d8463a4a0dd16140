/*
 * Passes reminders on to the device's notification service, turning a delay into a point in time
 * and a group number into a channel name. Scheduling and announcing channels both go through
 * `ChannelId`, so the two agree on the names.
 */
#include "liveops/notifications/NotificationManager.h"

#include "app/AppParts.h"
#include "data/tables/IDictProvider.h"
#include "engine/device/Notifications.h"
#include "engine/SystemClock.h"
#include "framework/bus/NotificationScope.h"
#include "framework/EventBus.h"
#include "protocol/Dic.pb.h"
#include "protocol/ModNotifier.pb.h"

namespace {
const bool IS_KNOWN = AppParts::AddManager<INotificationManager>(
    "NotificationManager", [](IApp&) { return Make<NotificationManager>(); });
}

void NotificationManager::ScheduleNotification(int32_t id, std::string title, std::string message,
                                               int32_t delaySeconds, const EventProperties&,
                                               int32_t channel) {
  // The delay is widened to 64 bits before it is multiplied: in 32 bits the milliseconds would
  // overflow beyond 2,147,483 seconds, which is about 25 days.
  Notifications::Get().Schedule({.id = id,
                                 .title = std::move(title),
                                 .text = std::move(message),
                                 .channel = ChannelId(static_cast<uint32_t>(channel)),
                                 .dueAt = SystemClock().UtcMillis() + int64_t{delaySeconds} * 1000});
}

void NotificationManager::ClearNotification(int32_t id) { Notifications::Get().Cancel(id); }

void NotificationManager::InitChannels(const IDictProvider& provider) {
  const Dicts dicts = provider.D();
  EventBus::Instance().NotificationScope->NotificationChannelsInitializedEvent.Publish([&](auto& args) {
    for (const auto& group : dicts->notifications_groups()) {
      args.ChannelIds.push_back(ChannelId(group.group_id()));
    }
  });
}

std::string NotificationManager::ChannelId(uint32_t groupId) {
  using protocol::notifier::LocalNotifications;
  // Protobuf gives an empty name for a value that the enum doesn't list, so a group known only to
  // the tables still gets a channel, named by its number.
  const std::string name =
      protocol::notifier::LocalNotifications_Name(static_cast<LocalNotifications>(groupId));
  return name.empty() ? std::to_string(groupId) : name;
}
